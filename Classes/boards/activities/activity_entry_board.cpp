/*
 * Shows the current activity on a sheet of paper: a title, text that scrolls, and a link if there
 * is a web address. `init` builds the window with a waiting text, and `onEnter` puts the real
 * description in its place. Both go through `updateContent`, which builds a new scroll view at
 * each call. It tests the same address as `init`, so that the text leaves room for the link.
 */
#include "Classes/boards/activities/activity_entry_board.h"

#include "Classes/app/global_manager.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/texts/underline_label.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_ACTIVITIES,
                          .create = QZActivityEntryBoardLayer::create,
                          .sign = "btn_activity_entry.png",
                          .isOpen = [](std::string*) { return !game().getActivityDesc().empty(); }});

constexpr Size kFrame{466, 305}, kPaper{412, 240};
constexpr float kLinkHeight = 24;

}  // namespace

void QZActivityEntryBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_activity_entry_board/layer_activity_entry_board.plist");
}

bool QZActivityEntryBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  QZSprite* title = picture("title_activity_entry.png");
  title->setScale(.85f);
  paper_ = patch("frm_board_substrate.png", kPaper);
  lay(getWindowNode(), {{paper_, at(kCentre, 0, -14)}, {title, at(kTop, 0, -20)}});
  updateContent("获取活动中......");
  if (qzIsWebAddress(game().getActivityEntryURL())) addLink();
  return true;
}

void QZActivityEntryBoardLayer::onEnter() {
  PaperWindow::onEnter();
  updateContent(game().getActivityDesc());
}

void QZActivityEntryBoardLayer::updateContent(const std::string& words) {
  const float foot = qzIsWebAddress(game().getActivityEntryURL()) ? kLinkHeight : 0;
  // The view measures 404 by 220, or 404 by 196 above a link.
  const Size view{kPaper.width - 8, kPaper.height - 20 - foot};
  constexpr float kGap = 12, kMargin = 5;
  Label* title = text(game().getActivityTitle(), {.size = 14});
  Label* all = text(words, {.size = 12, .width = view.width - 2 * kMargin, .align = HorizontalAlignment::left});
  Node* content = Node::create();
  const float both = title->getContentSize().height + kGap + all->getContentSize().height;
  // At least as tall as the view, so that a short text starts at the top: 128 becomes 220.
  content->setContentSize({view.width, std::max(both, view.height)});
  // The text's offset comes to minus the title's height and the gap, so it begins below the title:
  // -28 for a title 16 high.
  lay(*content,
      {{title, at(kTop).by(kTop)}, {all, at(kTopLeft, kMargin, all->getContentSize().height - both).by(kTopLeft)}});
  // The view starts at height 8, or at 32 to clear the link.
  replaceChild(*paper_, view_, QZScrollView::createForReading(view, content), at(5, 8 + foot));
}

/// Adds the link to the activity's web page, in the lower right corner.
void QZActivityEntryBoardLayer::addLink() {
  const auto open = [](Object*) { qzOpenStrategyWebView(game().getActivityEntryURL(), nullptr); };
  Node* link = createLink(game().getActivityURLName(), open, 14);
  lay(*paper_, {{link, at(kBottomRight, -12, 13).by(kBottomRight), 1, 1}});
}
