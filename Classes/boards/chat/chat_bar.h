#pragma once
#include "Classes/boards/chat/channel_choice.h"
#include "Classes/ui/texts/prompt_box.h"

namespace engine {
class ProgressBar;
}

/// The bar for writing a message: its channel, recipient and text, and whether it is pinned, which costs points. After
/// each message there is a cooldown.
class QZChatBar : public Layer {
 public:
  static QZChatBar* create() { return make<QZChatBar>(); }
  bool init() override;
  void onEnter() override;

  void turnToChannelByType(CHAT_CHANNEL_TYPE channel);

 private:
  void layOut(CHAT_CHANNEL_TYPE channel);
  void send(Object*);
  void togglePin(Object*);
  void setPinPrice(int price);
  void beginPause();
  void updateButtonCD(float seconds);

  Ref<QZChatChannelSelectLayer> channels_;
  Ref<PromptBox> words_;
  Ref<Node> target_;
  Ref<QZSingleButton> send_, trumpet_;
  Ref<ProgressBar> shade_;  // covers the send button during the cooldown
  Ref<Node> forbidden_;     // crosses out the trumpet button while messages aren't pinned
  int pinPrice_ = 0;        // accepted price of each pinned message, 0 = messages aren't pinned
  float pause_ = 0;
  int shownSeconds_ = 0;  // seconds of the cooldown that the hint shows now
  std::string hint_;
};
