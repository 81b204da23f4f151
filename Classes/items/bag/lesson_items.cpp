// What lessons put into the hero's hands.
#include "Classes/items/bag/lesson_items.h"

#include "Classes/account/player.h"
#include "Classes/items/bag/better_gear.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/equip_item.h"

/// On the world map he gets the best weapon that he has; whoever holds it already needn't be told.
static QZItem* neededFor(unsigned lesson) {
  constexpr unsigned kBetterWeapon = 900016;
  return lesson == kBetterWeapon ? findBetterGear(QZEquipItem::WEAPON) : nullptr;
}

unsigned QZPlayer::getRequiredItemForGuide(unsigned id) const {
  const QZItem* item = neededFor(id);
  return item ? item->getData()->id.raw() : 0;
}

bool QZPlayer::equipRequiredItemForGuide(unsigned id) { return bag().equipItem(neededFor(id), false); }

void giveLessonItems(std::initializer_list<std::pair<int, unsigned>> needed) {
  for (const auto& [item, amount] : needed)
    if (const unsigned has = getAmountInBag(item); has < amount)
      bag().addItemToBag(static_cast<unsigned>(item), amount - has, false, true);
}

void giveLessonSpirit(int needed) {
  if (const int has = bag().getSpirit(); has < needed) bag().addSpirit(needed - has);
}
