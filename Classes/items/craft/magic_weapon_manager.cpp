/*
 * Upgrades and resets magic weapons. One price lookup supplies both the thing to pay with and the
 * amount, where 0 means that the top level is reached. An upgrade changes the weapon only after
 * the deed has been taken.
 */
#include "Classes/items/craft/magic_weapon_manager.h"

#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/exchange.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/magic_upgrades.h"

namespace {

QZBagManager& bag() { return *QZBagManager::sharedManager(); }

}  // namespace

std::string QZMagicWeaponManager::upgrade(QZEquipItem* weapon) {
  const auto [thing, amount] = getMagicUpgradePrice(weapon);
  if (!amount) return "法宝最多只能升级到15级！";
  const bool forSpirit = thing == ID_REWARD_SPIRIT_;
  Exchange deed;
  forSpirit ? deed.pays(thing, amount) : deed.gives(thing, static_cast<unsigned>(amount));
  if (!deed.take()) return forSpirit ? "灵魂不足！ " : "龙女的眼泪数量不足!";
  _enhance_impl(weapon, 1);
  bag().itemImproved(weapon);  // the next save tells the server
  return {};
}

void QZMagicWeaponManager::reset(QZEquipItem* weapon) {
  weapon->setAttribute(GROWTH, rollMagicGrowth(weapon));
  weapon->setFiveElementAttributes();
  // Zero levels: this only recalculates the bonuses from the new growth and elements.
  _enhance_impl(weapon, 0);
  bag().itemImproved(weapon);
}
