/*
 * Shows an icon with the amount needed and, unless the look is `alone`, the amount the player
 * owns. While on stage it compares the owned amount with the last one shown in each frame, and
 * rewrites the texts when they differ. Setting a new price invalidates the remembered amount,
 * which sends it down the same path.
 */
#include "Classes/boards/slots/cost_line.h"

#include <algorithm>

#include "Classes/items/bag/stacks.h"
#include "Classes/items/item.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/icon_component.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

constexpr struct CurrencyIcon {
  int thing;
  const char* icon;
} kIcons[] = {{ID_REWARD_SPIRIT_, "icon_spirit.png"},
              {ID_REWARD_AURA_, "icon_aura.png"},
              {ID_EXPLOITS_, "icon_exploit.png"},
              {ID_POINT_, "icon_point.png"},
              {ID_GUILD_CONTRIBUTION_, "icon_guild_contribution.png"},
              {ID_GHOST_COIN_, "icon_ghost_coin.png"}};

constexpr float kIcon = 20;

}  // namespace

// Tries the table of currencies first, then the item's own picture. An unknown thing gets an empty
// node, so the layout has something to place.
Node* CostLine::iconOf(int thing) {
  const auto* row = std::ranges::find(kIcons, thing, &CurrencyIcon::thing);
  const QZItem* item = row == std::end(kIcons) ? createItemByID(thing) : nullptr;
  Node* icon = row != std::end(kIcons) ? picture(row->icon)
               : item                  ? QZSprite::create(item->getItemImgPath())
                                       : Node::create();
  // Shrinks wide icons and leaves small ones alone: a width of 40 gives a scale of 0.5.
  if (const float width = icon->getContentSize().width; width > kIcon) icon->setScale(kIcon / width);
  return icon;
}

bool CostLine::init(int thing, Look look) {
  constexpr float kGap = 5;
  thing_ = thing;
  look_ = look;
  Node* icon = iconOf(thing);
  setContentSize({kIcon, kIcon});
  lay(*this, {{icon, at(kCentre)},
              {needs_ = text("0", {15}), at(kRight, kGap).by(kLeft)},
              {has_ = text("", {15}), rightOf(needs_, 0)}});
  setNeeded(0);
  return true;
}

long long CostLine::owned() const {
  return Bag::isCurrency(thing_) ? bag().getCurrency(thing_) : getAmountInBag(thing_);
}

void CostLine::setNeeded(long long needed) {
  needed_ = needed;
  // No owned amount is expected to equal -1, so the update below can't return early and the new
  // price is written.
  shown_ = -1;
  update(0);
}

void CostLine::setNeeded(long long needed, long long usual) {
  constexpr int kUsual = 1;
  constexpr float kLine = 1.5f;
  // Comes first because it also positions has_, beside which the usual price is placed.
  setNeeded(needed);
  removeChildByTag(kUsual);
  // Without a discount there is nothing to strike out; an earlier struck price is already gone by
  // now.
  if (usual == needed) return;
  Label* struck = text(std::to_string(usual), {12});
  lay(*struck, {{ColorLayer::create(kRed, {struck->getContentSize().width, kLine}), at(kLeft)}});
  lay(*this, {{struck, rightOf(has_, 6), kUsual}});
}

void CostLine::onEnter() {
  Node::onEnter();
  scheduleUpdate();
  // Brings the amount up to date at once, as it may have changed while the line was off stage.
  update(0);
}

void CostLine::update(float) {
  const long long owned = this->owned();
  // Leaves early in frames without a change, which keeps the polling cheap.
  if (std::exchange(shown_, owned) == owned) return;
  // Needing 100 and owning 80 gives red; owning exactly 100 is enough for brown. With the look
  // `alone`, the price itself takes this colour, since the owned amount is left blank.
  const Color color = owned < needed_ ? kRed : kBrown;
  needs_->setString(std::to_string(needed_));
  needs_->setColor(look_ == alone ? color : kBrown);
  has_->setString(look_ == alone ? "" : " / " + roundedAmount(owned));
  has_->setColor(color);
  // The new price may be wider or narrower, so the text after it has to be placed again.
  lay(*this, {{has_, rightOf(needs_, 0)}});
}
