// What lessons put into the hero's hands.
#include "Classes/account/player.h"
#include "Classes/app/account_interfaces.h"
#include "Classes/items/bag/bag_manager.h"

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
  auto* bag = QZBagManager::sharedManager();
  for (const auto& worn : bag->getEquipedItems())
    if (worn->getData()->id == needed) return true;
  return needed && bag->equipItem(bag->anyItemByDataID(needed), false);
}
