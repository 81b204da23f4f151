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

void giveLessonItems(std::initializer_list<std::pair<int, unsigned>> needed) {
  for (const auto& [item, amount] : needed)
    if (const unsigned has = getAmountInBag(item); has < amount)
      bag().addItemToBag(static_cast<unsigned>(item), amount - has, false, true);
}

void giveLessonSpirit(int needed) {
  if (const int has = bag().getSpirit(); has < needed) bag().addSpirit(needed - has);
}
