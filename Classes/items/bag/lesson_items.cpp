// What lessons put into the hero's hands.
#include "Classes/items/bag/lesson_items.h"

#include "Classes/account/player.h"
#include "Classes/app/account_interfaces.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/item.h"

namespace {

constexpr struct {
  unsigned lesson;
  int hero;
  unsigned item;
} kNeeded[] = {{900016, 1, 511005}};

constexpr unsigned kForge = 900020, kCompose = 900015;
constexpr struct {
  unsigned lesson;
  int item;
  unsigned amount;
} kMaterials[] = {
    {kForge, 513003, 1}, {kForge, 503105, 2}, {kForge, 503106, 2}, {kForge, 502123, 1}, {kCompose, 502122, 3}};

}  // namespace

unsigned QZPlayer::getRequiredItemForGuide(unsigned id) const {
  for (const auto& row : kNeeded)
    if (row.lesson == id && row.hero == session().getCurrentRoleDataID()) return row.item;
  return 0;
}

bool QZPlayer::equipRequiredItemForGuide(unsigned id) {
  const unsigned needed = getRequiredItemForGuide(id);
  for (const auto& worn : bag().getEquipedItems())
    if (worn->getData()->id == needed) return true;
  return needed && bag().equipItem(bag().anyItemByDataID(needed), false);
}

void giveLessonItems(unsigned lesson) {
  for (const auto& [of, item, amount] : kMaterials)
    if (const unsigned has = getAmountInBag(item); of == lesson && has < amount)
      bag().addItemToBag(static_cast<unsigned>(item), amount - has, false, true);
}

void giveLessonSpirit(int needed) {
  if (const int has = bag().getSpirit(); has < needed) bag().addSpirit(needed - has);
}
