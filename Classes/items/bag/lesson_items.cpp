// Items that lessons give the hero.
#include "Classes/items/bag/lesson_items.h"

#include "Classes/account/player.h"
#include "Classes/items/bag/better_gear.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/equip_item.h"

/// Returns the gear that the player must put on in a lesson, or null. One lesson needs a better weapon than the current
/// one. If there is none, that lesson isn't needed.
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
