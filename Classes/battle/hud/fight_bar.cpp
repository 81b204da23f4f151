/*
 * Draws a bar as two patches on a ground: the front one jumps to a new value at once, and the pale
 * one behind it follows later, so the gap between them shows the loss.
 */
#include "Classes/battle/hud/fight_bar.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

bool QZFightBar::init(Size size, std::string_view front, std::string_view ground, float textSize) {
  constexpr Color kLoss{255, 236, 150};
  const Size corner{3, 2}, inside{size.width - 2, size.height - 2};
  setContentSize(size);
  setAnchorPoint(kLeft);
  front_ = patch(front, inside, corner);
  loss_ = patch(front, inside, corner);
  loss_->setColor(kLoss);
  const Place left = at(kLeft, 1).by(kLeft);
  lay(*this, {{patch(ground, size, corner), at(kCentre)}, {loss_, left}, {front_, left}});
  if (textSize > 0) {
    numbers_ = text("", {textSize, kWhite});
    numbers_->setOutline({{{60, 20, 10}, .6f}});
    lay(*this, {{numbers_, at(kCentre)}});
  }
  return true;
}

void QZFightBar::setValue(float now, float full) {
  constexpr float kNarrowest = 4;
  const float share = full > 0 ? std::clamp(now / full, 0.f, 1.f) : 0;
  const float before = loss_->getPreferredSize().width, height = front_->getPreferredSize().height;
  // Even a share of 0 keeps 4 units of bar. In a bar 190 wide, half gives 0.5 * 184 + 4 = 96, and
  // full gives 188.
  const float width = share * (getContentSize().width - 2 - kNarrowest) + kNarrowest;
  if (numbers_) numbers_->setString(std::to_string(int(now)) + "/" + std::to_string(int(full)));
  // Returning before stopAllActions() lets a loss that is still shrinking finish when the same
  // value comes again.
  if (width == front_->getPreferredSize().width) return;
  front_->setPreferredSize({width, height});
  stopAllActions();
  // Healing beyond the pale bar moves it at once. Otherwise it shrinks from its present width,
  // even in the middle of an earlier loss.
  if (width >= before) return setLossWidth(width);
  runAction(act::sequence({act::wait(.25f), act::value(.35f, before, width, {this, &QZFightBar::setLossWidth})}));
}

void QZFightBar::setLossWidth(float width) { loss_->setPreferredSize({width, loss_->getPreferredSize().height}); }
