/*
 * Shows help pages in a window with a close button, and with arrows if there is more than one
 * page. init builds the frame, and setDataSource adds the pages and arrows afterwards. The page
 * view reports each page it has presented, which updates the arrows. Closing tells either the
 * board beneath or the listeners of an event.
 */
#include "Classes/boards/help/help_layer.h"

#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"
#include "engine/core/events.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZHelpLayer::init() {
  director().touches().setModal(this, true);
  lay(*this, {{QZBackgroundSpr::create(), at(kCentre), TAG_BACKGROUND},
              {QZFrmBoardBgSpr::create({380, 260}), at(kCentre, 0, -6)},
              {picture("title_help.png"), at(kTop, 0, -21), TAG_TITLE, TAG_TITLE},
              {closeButton(TAG_CLOSE, {this, &QZHelpLayer::buttonClicked}), at(kTopRight, -13, -15)}});
  return true;
}

void QZHelpLayer::setDataSource(QZHelpTableDataSource* source) {
  if (pages_) return;
  pages_ = QZHelpTable::createWithDataSource(source);
  pages_->setPageViewDelegate(this);
  lay(*this, {{pages_, atDesign(50, 30), TAG_PAGES, TAG_PAGES}});
  // A single page needs no arrows, so they are never created and updateIndicator has to look them
  // up by tag and allow for null.
  if (pages_->getTotalPageCountsForShow() < 2) return;
  addArrow(TAG_PREVIOUS, 33);
  addArrow(TAG_NEXT, 447);
  updateIndicator();
}

void QZHelpLayer::addArrow(TAG tag, float x) {
  QZSprite* arrow = picture("btn_arrow.png");
  arrow->setFlipX(tag == TAG_NEXT);
  auto* button =
      QZSingleButton::createWithScalingSelectedEffect(tag, arrow, nullptr, {this, &QZHelpLayer::buttonClicked}, 1.1f);
  lay(*this, {{button, atDesign(x, 160), tag, tag}});
}

/// Hides the arrows that lead to no page.
void QZHelpLayer::updateIndicator() {
  // With three pages, last is 2: page 0 hides the left arrow, page 2 the right one, and page 1
  // shows both.
  const int page = pages_->getCurrentPageIndexForShow(), last = pages_->getTotalPageCountsForShow() - 1;
  if (Node* previous = getChildByTag(TAG_PREVIOUS)) previous->setVisible(page > 0);
  if (Node* next = getChildByTag(TAG_NEXT)) next->setVisible(page < last);
}

void QZHelpLayer::buttonClicked(Object* sender) {
  constexpr float kTurn = .4f;
  const int tag = static_cast<Node*>(sender)->getTag();
  // The arrows exist only once pages_ is set, so it can't be null here. A tag other than theirs
  // closes the window.
  if (tag == TAG_PREVIOUS) return pages_->pageUp(kTurn);
  if (tag == TAG_NEXT) return pages_->pageDown(kTurn);
  close();
}

void QZHelpLayer::close() {
  // Holds the window until the end of the method, even if the board or a listener removes it
  // during the call.
  const Ref<Node> alive(this);
  // The parent must be read before the window is removed from it. A board that isn't a
  // QZHelpLayerDelegate gets no call, and the event is posted instead.
  if (auto* board = dynamic_cast<QZHelpLayerDelegate*>(getParent()))
    board->setEnable(true);
  else
    post(QZ_EVENT_GAME_HELP_DID_SHOWED, this);
  removeFromParent();
}
