#pragma once
#include "Classes/boards/chat/channel_choice.h"
#include "Classes/ui/texts/prompt_box.h"

namespace engine {
class ProgressBar;
}

/// Where the player writes: on which channel, to whom, his words, and whether they are pinned, for points. After each
/// message he has to wait for a while.
class QZChatBar : public Layer {
 public:
  static QZChatBar* create() { return make<QZChatBar>(); }
  bool init() override;
  void onEnter() override;

  void turnToChannelByType(CHAT_CHANNEL_TYPE channel);

 private:
  void layAnew(CHAT_CHANNEL_TYPE channel);
  void send(Object*);
  void turnPin(Object*);
  void setPinPrice(int price);
  void beginPause();
  void updateButtonCD(float seconds);

  Ref<QZChatChannelSelectLayer> channels_;
  Ref<PromptBox> words_;
  Ref<Node> target_;
  Ref<QZSingleButton> send_, trumpet_;
  Ref<ProgressBar> shade_;  // lies on the button as long as he has to wait
  Ref<Node> forbidden_;     // and this on the trumpet as long as his messages aren't pinned
  int pinPrice_ = 0;        // what he has agreed to pay for each, 0 = they aren't
  float pause_ = 0;
  int secondsTold_ = 0;  // of the pause, in the hint
  std::string hint_;
};
