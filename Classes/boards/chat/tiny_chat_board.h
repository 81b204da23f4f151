#pragma once
#include "Classes/ui/layout/layout.h"

class QZChatMsg;
class TextPieces;

/// The strip at a town's lower edge: the latest pinned message, and below it the latest of all, a line each. Its
/// trumpet opens the chat, and blinks while there is something that the player hasn't read.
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
