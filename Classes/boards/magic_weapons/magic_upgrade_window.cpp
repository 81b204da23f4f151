/*
 * Runs the window that raises a magic weapon's level step by step. init() lets the base class
 * build the window first, then adds the button and calls update(), which renews the preview and
 * the price. upgrade() calls update() again unless the upgrade was refused.
 */
#include "Classes/boards/magic_weapons/magic_upgrade_window.h"

#include "Classes/boards/slots/cost_line.h"
#include "Classes/items/craft/magic_upgrade.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/magic_growth.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"

using namespace ui;

bool QZMagicUpgradeWindow::init(QZEquipItem* weapon) {
  if (!QZEnhancementWindow::init(weapon, preview)) return false;
  weapon_ = weapon;
  lay(getWindowNode(),
      {{button(0, "btn_common_green_m.png", "btn_text_upgrade_l.png", {this, &QZMagicUpgradeWindow::upgrade}),
        at(kBottom, 0, 35)}});
  update();
  return true;
}

void QZMagicUpgradeWindow::update() {
  constexpr float kPriceAndButton = 85;
  show("升级后 ", weapon_, enhanceToNew(weapon_, 1), kPriceAndButton);
  // On the first call there is no price yet. Later the old line has to go before another is laid
  // in its place.
  if (price_) price_->removeFromParent();
  const int spirit = _COMPUTE_UPGRADE_SPIRIT_COST_(weapon_), tears = _COMPUTE_UPGRADE_TEAR_COST_(weapon_);
  // If both costs are zero, there is no further level to pay for, and a plain text replaces the
  // price.
  if (spirit || tears) {
    auto* cost = CostLine::create(spirit ? ID_REWARD_SPIRIT_ : ID_DRAGON_GIRL_TEARS_, CostLine::withOwned);
    cost->setNeeded(spirit + tears);
    price_ = Node::create();
    lay(*price_,
        {{text(spirit ? "费用:" : "消耗眼泪数: ", {15}), at(-15, 0).by(kRight)}, {cost, at(-10, 0).by(kLeft)}});
  } else {
    price_ = text("当前法宝已达到最顶级! ", {13});
  }
  lay(getWindowNode(), {{price_, at(kBottom, spirit ? -30 : 0, 70)}});
}

void QZMagicUpgradeWindow::upgrade(Object*) {
  if (!showRefusal(_UPGRADE_MAGIC_ITEM_(weapon_))) update();
}
