#pragma once
#include "Classes/ui/layout/layout.h"

class QZChatMsg;
class TextPieces;

/// The chat strip at the lower edge of towns and of the guild's board. It has a line for the latest pinned message, and
/// one for the latest other message. Its trumpet opens the chat, and blinks while there are unread messages.
class QZTinyChatBoardLayer : public Layer {
 public:
  static QZTinyChatBoardLayer* create(Callback<> opens) { return make<QZTinyChatBoardLayer>(std::move(opens)); }
  using Layer::init;
  bool init(Callback<> opens);
  void setEnabled(bool enabled) { trumpet_->setEnabled(enabled); }

  void onEnter() override;
  void onExit() override;

 private:
  void chatPreviewChanged(Object*);

  struct Line {
    Ref<TextPieces> text;
    Weak<QZChatMsg> message;
  };
  static void show(Line& line, QZChatMsg* message);

  Ref<QZSingleButton> trumpet_;
  Ref<Node> unread_;
  Line pinned_, latest_;
};
