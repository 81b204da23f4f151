/*
 * Builds a ball from child nodes that are found again by tag, so the cell keeps no pointers to its
 * parts. A Part value serves as both the tag and the drawing order. The ball itself is laid once
 * in init(), the picture and the tip are laid anew when they change, and the lock and the mask are
 * created when first shown and then switched between visible and hidden. Touches tint the ball and
 * hand the cell to the page's callback.
 */
#include "Classes/boards/slots/item_ball_cell.h"

#include "Classes/boards/items/word_plate.h"

using namespace ui;

namespace {

/// The parts of a ball, from bottom to top.
enum Part : int { BALL, PICTURE, MASK, TIP, LOCK, LEVEL, AMOUNT, SHORT_AMOUNT, RED_TIP };

// Indexed by BALL_TYPE, so the order must stay that of the enum: YELLOW is 2 and takes the third
// picture.
constexpr const char* kBalls[] = {"img_bg_ball_light_blue.png", "img_bg_ball_blue.png", "img_bg_ball_yellow.png"};
constexpr Color kShort{255, 140, 120};
// This plate and the next share one place and differ in colour; setItemAmountInfo() gives words to
// one of them at most.
const WordPlate kAmount{AMOUNT, "frm_gray_substrate.png", at(kBottom, -2, 0).by(kTop), 10, kWhite};
const WordPlate kShortAmount{SHORT_AMOUNT, "frm_gray_substrate.png", at(kBottom, -2, 0).by(kTop), 10, kShort};
const WordPlate kLevel{LEVEL, "item_token_lt_bg.png", at(kCentre, -21.5f, 21.5f).by(kTopLeft), 8, kYellow};
const WordPlate kRedTip{RED_TIP, nullptr, at(kBottom).by(kCentre), 0, kRed};

}  // namespace

bool QZItemBallCell::init(BALL_TYPE type) {
  setSwallowsTouches(false);
  setAnchorIgnoredForPosition(false);
  setAnchorPoint(kCentre);
  setCascadeOpacityEnabled(true);
  Node* ball = picture(kBalls[type]);
  // The cell takes the size of the ball, so the positions of the other parts are relative to the
  // ball.
  setContentSize(ball->getContentSize());
  lay(*this, {{ball, at(kCentre), BALL, BALL}});
  return true;
}

void QZItemBallCell::setData(QZItem* item) {
  item_ = item;
  // The old picture goes first, so null leaves an empty ball and a new item never lies over the
  // previous one.
  removeChildByTag(PICTURE);
  if (item) lay(*this, {{QZSprite::create(item->getItemImgPath()), at(kCentre), PICTURE, PICTURE}});
  const int level = item ? static_cast<int>(valueOr(item->getAttribute(ENHANCEMENT))) : 0;
  kLevel.write(*this, level > 0 ? "+" + std::to_string(level) : "");
}

// --- Labels and marks

void QZItemBallCell::setItemAmountInfo(long long owned, long long needed, bool visible) {
  const std::string words = "数量：" + std::to_string(owned) + "/" + std::to_string(needed);
  // Both plates are written on each call, so the one that no longer applies loses its words.
  // Owning 3 of 5 fills the red plate, 5 of 5 the white one.
  kAmount.write(*this, visible && owned >= needed ? words : "");
  kShortAmount.write(*this, visible && owned < needed ? words : "");
}

void QZItemBallCell::show(int part, bool shown, const char* frame) {
  // `frame` matters when the part is first shown. Hiding a part that was never created does
  // nothing.
  if (Node* there = getChildByTag(part))
    there->setVisible(shown);
  else if (shown)
    lay(*this, {{picture(frame), at(kCentre), part, part}});
}

void QZItemBallCell::setLockVisible(bool visible) { show(LOCK, visible, "img_lock.png"); }
void QZItemBallCell::setMaskVisible(bool visible) { show(MASK, visible, "img_bg_ball_white_mask.png"); }
bool QZItemBallCell::getIsLockVisible() const {
  const Node* lock = getChildByTag(LOCK);
  // A lock that was never shown has no node, which counts as unlocked.
  return lock && lock->isVisible();
}

void QZItemBallCell::showBallTip(std::string_view words, bool visible) {
  constexpr float kTwoSigns = 24;
  removeChildByTag(TIP);
  if (visible) lay(*this, {{text(words, {.size = 10, .width = kTwoSigns}), at(kCentre), TIP, TIP}});
}

void QZItemBallCell::setBottomRedTip(std::string_view words) { kRedTip.write(*this, std::string(words)); }

// --- Touches

void QZItemBallCell::showPressed(Node&, bool pressed) {
  getChildByTag(BALL)->setColor(pressed ? QZSingleButton::kPressed : kWhite);
}
void QZItemBallCell::tapped(Node&) { tapped_(this); }
