/*
 * Draws a strip with two one-line previews of the chat and a trumpet that opens it. The nodes are
 * built once in `init`. While the strip is on stage, it observes the preview event and keeps the
 * chat manager's preview schedule running; each event refills the lines from the manager.
 */
#include "Classes/boards/chat/tiny_chat_board.h"

#include "Classes/boards/chat/chat_pieces.h"
#include "Classes/features/chat/chat_manager.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr Size kStrip{333, 40};
constexpr float kText = 290;

constexpr ChatLook kLook{
    .channels = {{0, 0, 0}, {255, 255, 255}, {179, 20, 179}, {150, 230, 125}, {255, 255, 0}, {255, 255, 0}},
    .me = {179, 20, 0},
    .others = {0, 20, 179},
    .font = "Helvetica-Bold"};

TextPieces* emptyLine() { return TextPieces::create({}, kText, 1); }

}  // namespace

bool QZTinyChatBoardLayer::init(Callback<> opens) {
  trumpet_ = button(1, "img_trumpet.png", "", [opens](Object*) { opens(); });
  unread_ = glowOf("img_trumpet.png", 2);
  pinned_.text = emptyLine(), latest_.text = emptyLine();
  setAnchorPoint(kBottomLeft);  // the strip unrolls from here, to the right
  Node* strip = patch("tiny_chat_bg.png", kStrip);
  lay(*this, {{strip, at(10, 4).by(kBottomLeft)}});
  lay(*strip, {{picture("tiny_chat_top_split_line.png"), at(kCentre)},
               {trumpet_, at(kLeft, 20, 0).by(kCentre)},
               {unread_, at(kLeft, 20, 0)},
               {pinned_.text, at(38, 30).by(kLeft)},
               {latest_.text, at(38, 10).by(kLeft)}});
  return true;
}

void QZTinyChatBoardLayer::onEnter() {
  Layer::onEnter();
  // Starts with no width, so that the strip unrolls from its left edge.
  setScaleX(0);
  runAction(act::scaleTo(.2f, 1, 1)->ease(ease::elasticOut()));
  observe(this, QZ_EVENT_CHAT_PREVIEW_CHANGED, &QZTinyChatBoardLayer::chatPreviewChanged);
  // The event only reports later changes, so the current state is fetched once by hand.
  chatPreviewChanged(nullptr);
  chats().startRecieveChatlogsSchedule(QZChatManager::PREVIEW);
}

// Undoes what `onEnter` began. Both must stay paired, or the schedule would go on without a strip
// to show its messages.
void QZTinyChatBoardLayer::onExit() {
  events().forget(this);
  chats().stopRecieveChatlogsSchedule(QZChatManager::PREVIEW);
  Layer::onExit();
}

void QZTinyChatBoardLayer::chatPreviewChanged(Object*) {
  show(pinned_, chats().getChatTopPreview());
  show(latest_, chats().getChatPreview());
  unread_->setVisible(chats().getHasAnyMsgUnread());
}

void QZTinyChatBoardLayer::show(Line& line, QZChatMsg* message) {
  // Without a message the line keeps its last text, and an unchanged message isn't laid out again.
  if (!message || message == line.message) return;
  line.message = message;
  line.text->setPieces(piecesOf(*message, kLook));
}
