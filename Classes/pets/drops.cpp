/*
 * Decides what appears where an enemy or a pet falls. For a pet, the first source that gives a
 * result ends the search: the list decided by the level, then a wild pet, then one roll among the
 * other things in the same drops. Lists go through dropInARow, which applies the drop limits and
 * lays the loot side by side.
 */
#include "Classes/pets/drops.h"

#include <algorithm>
#include <climits>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pets/wild/wild_pets.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/loot/loot.h"

bool mayDrop(const QZItem& item) {
  const QZItemData* data = item.getItemData();
  const int kind = data ? data->drop_limit_type.raw() : 0;
  // Asking also counts the drop, so this should run once for each item about to appear. Kind 0, or
  // an item without data, has no limit.
  return kind == 0 || player().updateDropLimitNums(kind);
}

void dropInARow(const std::vector<Ref<QZItem>>& items, QZGameObj& fallen, Point at) {
  constexpr float kApart = 3, kLargest = 2.5f;
  for (const auto& item : items) {
    if (const auto* wild = dynamic_cast<QZPetItem*>(item.get())) {
      placeWildPet(wild->getPet(), fallen);
      continue;
    }
    if (!mayDrop(*item)) continue;
    QZDropLoot* loot = battles().dropLoot(item, at);
    if (!loot) continue;
    // One item gives scale 1, 11 give 2, and 16 or more give the largest.
    const float size = std::min(static_cast<float>(item->getAmount() + 9) / 10, kLargest);
    loot->setScale(item->getData()->id == ID_GHOST_COIN_ ? size / 2 : size);
    at.x += kApart;
  }
}

void dropLootsOfPet(QZPetObject& pet, Point at) {
  constexpr unsigned kLowStage = 2;
  const auto* fight = QZGameSceneProtocol::running();
  const Pet& fallen = pet.getPet();
  if (!fight || pet.getIsClone()) return;
  if (fallen.isOwned() && fallen.getStage() <= kLowStage) return;
  const unsigned level = fight->getLevelId();
  const auto& drops = pet.getPetData().drop_info;
  const Ref<QZRoleObj> hero = QZRoleObj::fighting();
  const float luck = hero ? hero->getHero().getSumLuck() / 100 : 0;
  at = reachable(pet, at);
  // A list that is present ends the search even if it is empty.
  if (const auto decided = levels().getDrops(static_cast<int>(level), &pet, true)) return dropInARow(*decided, pet, at);
  if (dropWildPet(pet, drops, luck)) return;
  const auto roll = qzChance();
  const unsigned thing = dropIDInLevel(drops, level, roll, kFirstThing, UINT_MAX, luck);
  battles().dropLoot(gameData().getData<QZLootData>(thing), at);
}
