/*
 * Builds the common shell of full-screen boards: a background that subclasses choose through
 * `createGround`, and a close button.
 */
#include "Classes/ui/boards/full_board.h"

#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool FullBoard::init() {
  constexpr int kBelow = -1000, kAbove = 1;
  if (!QZSelfControlResourcesLayer::init()) return false;
  director().touches().setModal(this, true);
  closeButton_ = closeButton(0, {this, &FullBoard::closeClicked});
  // Content that a subclass adds with order 0 lies between the ground at -1000 and the button at
  // 1.
  lay(*this,
      {{createGround(), at(0, 0).by(kBottomLeft), kBelow, kBelow}, {closeButton_, at(kTopRight, -13, -15), 0, kAbove}});
  return true;
}

QZSingleButton* FullBoard::getCloseButton() const { return closeButton_; }

Node* FullBoard::createGround() { return QZBackgroundSpr::create(); }
Node* GoldBoard::createGround() { return QZGoldBackgroundSpr::create(); }
