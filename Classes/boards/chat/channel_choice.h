#pragma once
#include "Classes/features/chat/chat_msg.h"
#include "Classes/ui/layout/layout.h"

/// The button that shows on which channel the player writes. It opens the list of channels. A tap outside closes the
/// list.
class QZChatChannelSelectLayer : public Layer {
 public:
  static QZChatChannelSelectLayer* create(Callback<CHAT_CHANNEL_TYPE> changed) {
    return make<QZChatChannelSelectLayer>(std::move(changed));
  }
  using Layer::init;
  bool init(Callback<CHAT_CHANNEL_TYPE> changed);

  CHAT_CHANNEL_TYPE getSelectedChanelType() const { return channel_; }
  /// Selects a channel. If players can't write on it, selects the world channel.
  void turnToChannelByType(CHAT_CHANNEL_TYPE channel);

  bool touchBegan(Touch* touch) override;

 private:
  void showPullDownMenu(Object*);
  void hidePullDownMenu();

  CHAT_CHANNEL_TYPE channel_ = CHAT_CHANNEL_WORLD;
  Callback<CHAT_CHANNEL_TYPE> changed_;
  Ref<QZSingleButton> top_;
  Ref<Node> menu_;
};
