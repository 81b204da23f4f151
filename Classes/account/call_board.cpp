/*
 * Builds a framed window around a scrolling text and refreshes that text whenever the window
 * enters the scene. A creator stored in Notices lets a caller open it without knowing this class.
 * The label starts with a placeholder, which onEnter replaces with the login manager's current
 * announcement.
 */
#include "Classes/account/call_board.h"

#include "Classes/account/login_manager.h"
#include "Classes/app/notices.h"
#include "Classes/lib/game_events.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kFrame{410, 275}, kPaper{350, 205};
constexpr float kMargin = 5;

const bool registration = [] {
  Notices::createCallBoard = [](QZWndLayerDelegate* delegate) -> Node* {
    QZCallBoard* board = QZCallBoard::create();
    board->setWndDelegate(delegate);
    return board;
  };
  return true;
}();

}  // namespace

void QZCallBoard::loadLayerResources() { loadResources("interface/layers/layer_callboard/layer_callboard.plist"); }

bool QZCallBoard::initWithPaper() {
  if (!initWithFrameSize(kFrame)) return false;
  words_ =
      text("获取公告中......", {.size = 13, .width = kPaper.width - 2 * kMargin, .align = HorizontalAlignment::left});
  // The paper less a margin of 5 on each side leaves a view of 340 by 195. The label has the same
  // width, so long lines wrap.
  view_ = QZScrollView::createForReading({kPaper.width - 2 * kMargin, kPaper.height - 2 * kMargin}, words_);
  QZSprite* title = picture("title_callboard.png");
  title->setScale(.85f);
  QZScale9Sprite* paper = patch("frm_board_substrate.png", kPaper);
  lay(getWindowNode(), {{paper, at(kCentre, 0, -14)}, {title, at(kTop, 0, -20)}});
  lay(*paper, {{view_, at(kMargin, kMargin)}});
  return true;
}

void QZCallBoard::updateAnnouncement(const std::string& words) {
  // The text goes first, since its height decides the scroll range that the next two calls use.
  words_->setString(words);
  view_->setBounceableIfNecessary();
  view_->setContentOffset(view_->getMinOffset());
}

void QZCallBoard::onEnter() {
  PaperWindow::onEnter();
  updateAnnouncement(login().getAnnouncement());
}

void QZCallBoard::windowHasBeenRemoved() { post(QZ_EVENT_UI_CALL_BOARD_EXIT); }
