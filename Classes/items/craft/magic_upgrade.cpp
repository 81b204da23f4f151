/*
 * Raises magic weapons by one level for a price, or rerolls their growth and elements. Both paths
 * end in _enhance_impl, which sets the level bonuses, and a report to the bag. An upgrade changes
 * the weapon only after the Exchange has succeeded.
 */
#include "Classes/items/craft/magic_upgrade.h"

#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/magic_growth.h"
#include "Classes/lib/item_ids.h"

std::string _UPGRADE_MAGIC_ITEM_(QZEquipItem* weapon) {
  const int spirit = _COMPUTE_UPGRADE_SPIRIT_COST_(weapon), tears = _COMPUTE_UPGRADE_TEAR_COST_(weapon);
  if (!spirit && !tears) return "法宝最多只能升级到15级！";
  Exchange exchange;
  exchange.pays(ID_REWARD_SPIRIT_, spirit).gives(ID_DRAGON_GIRL_TEARS_, static_cast<unsigned>(tears));
  if (!exchange.take()) return spirit ? "灵魂不足！ " : "龙女的眼泪数量不足!";
  _enhance_impl(weapon, 1);
  bag().itemImproved(weapon);  // the next upload tells the server
  return {};
}

void _RESET_MAGIC_ITEM(QZEquipItem* weapon) {
  weapon->setAttribute(GROWTH, rollMagicGrowth(weapon));
  weapon->setFiveElementAttributes();
  // The bonuses depend on the growth and elements set above, so they are calculated after both.
  _enhance_impl(weapon, 0);
  bag().itemImproved(weapon);
}
