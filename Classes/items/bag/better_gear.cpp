/*
 * Searches the bag for gear that would raise the hero's power, one type at a time; the version
 * without a parameter repeats the search for weapon, armour and accessory.
 */
#include "Classes/items/bag/better_gear.h"

#include "Classes/account/hero_stats.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/account_interfaces.h"

QZItem* findBetterGear(int type) {
  const int hero = session().getCurrentRoleDataID();
  // The worn piece sets the mark to beat, and `best` rises with each find, so of two equally
  // strong pieces the first one wins.
  int best = powerOf(bag().equipedItem(type));
  QZItem* better = nullptr;
  for (const auto& item : bag().getItems()) {
    const auto* equip = dynamic_cast<const QZEquipItem*>(item.get());
    if (!equip || equip->getEquipType() != type || equip->getIsExpired()) continue;
    const QZEquipData& data = *equip->getEquipData();
    const int power = powerOf(item);
    if (data.isFor(hero) && data.equip_require_level <= playerHero().getLevel() && power > best)
      best = power, better = item;
  }
  return better;
}

Bag::Items findBetterGear() {
  Bag::Items all;
  for (const int type : {QZEquipItem::WEAPON, QZEquipItem::ARMOR, QZEquipItem::ACCESSORY})
    if (QZItem* better = findBetterGear(type)) all.emplace_back(better);
  return all;
}
