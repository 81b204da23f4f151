/*
 * Decides what a defeated or wounded enemy leaves behind. Experience goes straight to the hero and
 * his pet, orbs float to the hero, and items fall on the map. The level is asked first: what it
 * has decided for spirit or items replaces the enemy's own table, and chance decides only where
 * the level is silent. sampleLoots goes through the table and the common lists without any dice,
 * so a change to those drops usually concerns it too.
 */
#include "Classes/enemies/enemy_drops.h"

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/outfit_ids.h"
#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/drops.h"
#include "Classes/pets/wild/wild_pets.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/loot/loot.h"

namespace {

constexpr unsigned kHealth = 510000, kMana = 510001, kSpirit = 510002, kHyperEnergy = 510003;

constexpr unsigned kOrbs[] = {510004, 510005, 510006}, kFruit[] = {502000, 502001, 502002},
                   kPlainEquipment[] = {1300, 1500, 2300, 2500, 3300, 3500, 4300, 4500, 5300, 5500};

// Outside a fight this is 0, which is also the key for all levels in forLevel.
int level() {
  const auto* fight = QZGameSceneProtocol::running();
  return fight ? static_cast<int>(fight->getLevelId()) : 0;
}

/// Returns the table's value for the current level, or else the one for all levels.
unsigned forLevel(const auto& byLevel) {
  // With {0: 10, 7: 25}, level 7 gives 25 and other levels give 10. With neither key the result is
  // 0.
  const auto here = byLevel.find(level()), anywhere = byLevel.find(0);
  return here != byLevel.end() ? here->second.raw() : anywhere != byLevel.end() ? anywhere->second.raw() : 0;
}

// --- Rewards that need no collecting

/// A pet that fights beside the hero gets half of the experience, unless it has reached its highest level.
void contributeExperience(const QZEnemyObj& enemy) {
  if (!player().getHero()) return;
  Hero& hero = shownHero();  // a hired hero gets its own experience
  const int exp = static_cast<int>(forLevel(enemy.getEnemyData()->contributed_exp)) * hero.getExpMultiple();
  const auto* fight = QZGameSceneProtocol::running();
  auto* pet = fight ? dynamic_cast<QZPetObject*>(fight->getCurPet()) : nullptr;
  if (!QZGameObj::isFightable(pet) || pet->getPet().getLevel() >= Pet::MAX_LEVEL) return hero.increaseEXP(exp);
  // Whole numbers are halved, so 25 points give 12 to each.
  hero.increaseEXP(exp / 2);
  pet->getPet().increaseEXP(exp / 2);
}

void floatToHero(unsigned id, unsigned amount, Point at) {
  constexpr float kAround = 15;
  const auto* record = gameData().getData<QZLootData>(id);
  const auto* fight = QZGameSceneProtocol::running();
  if (!record || !fight) return;
  auto* orb = QZFloatLoot::create(record, fight->getFightScheduler(), fight->getFightActionManager());
  // An amount of 0 leaves the orb with the value it was created with.
  if (amount) orb->setSpirit(static_cast<int>(amount));
  const float x = qzChance(), y = qzChance();
  orb->enterFight(at + Point{x - .5f, y - .5f} * kAround);
}

void contributeFloatLoot(const QZEnemyObj& enemy, Point at) {
  // The fraction is cut off: a chance of 0.5 gives 2.5 and so two orbs.
  for (int left = static_cast<int>(qzChance() * 3 + 1); left > 0; --left) {
    const unsigned id = anyOf({kHealth, kMana, kHyperEnergy});
    floatToHero(id, id == kHyperEnergy ? 0 : enemy.getEnemyData()->contributed_spirit.raw(), at);
  }
}

void dropSpirit(const QZEnemyObj& enemy, Point at) {
  const QZLevelSpotInfo* spot = levels().currentSpot();
  // An empty optional means that the level hasn't decided, and the table counts. A decided 0 means
  // no spirit at all, so the two must be kept apart.
  const auto here = spot ? spot->getSpirit(&enemy) : std::nullopt;
  if (const unsigned spirit = here ? *here : forLevel(enemy.getEnemyData()->drop_spirit_counts))
    floatToHero(kSpirit, spirit, at);
}

// --- Dropped items

unsigned forPlayer(unsigned id) {
  // Without a hero, the item is chosen as for the hero with id 1.
  const Hero* hero = player().getHero();
  const int own = hero ? static_cast<int>(hero->getData().id) : 1;
  return static_cast<unsigned>(OutfitIds::forHero(static_cast<int>(id), own));
}

void dropRecord(unsigned id, Point at) { battles().dropLoot(gameData().getData<QZLootData>(id), at); }

/// Returns whether the level is in one of the first places, where the player still needs ordinary equipment.
bool isEarlyLevel() {
  constexpr unsigned kLaterPlaces = 100007;
  // Outside a fight, or in an unknown level, there is no record, and the level doesn't count as
  // early.
  const auto* data = gameData().getData<QZSubLevelData>(static_cast<unsigned>(level()));
  return data && data->level_id < kLaterPlaces;
}

/// Drops something that any enemy may leave: an item from the server's list, or fruit if there is no list. The list's
/// probabilities may also select nothing.
void dropByLuck(Point at) {
  constexpr float kWeights = 1e6;
  const auto& list = levels().getGlobalDropList();
  if (list.empty()) return dropRecord(anyOf(kFruit), at);
  // Weights are millionths. With weights 200000 and 300000, a chance of 0.4 starts at 400000,
  // falls to 200000 and then below 0, so the second item drops. A chance of 0.6 still has 100000
  // left at the end, and nothing drops.
  float left = qzChance() * kWeights;
  for (const auto& [item, weight] : list) {
    if ((left -= static_cast<float>(weight)) >= 0) continue;
    // The list keeps its item for later enemies, so a new one is built for the map. If that fails,
    // nothing drops; no other item is tried.
    const Ref<QZItem> copy = createItemByJson(item->serializedJsonValue());
    if (copy) battles().dropLoot(copy, at, item->getResourcesID());
    return;
  }
}

void dropLoot(QZEnemyObj& enemy, float luck, Point at) {
  constexpr float kOrb = .15f, kLucky = .05f;
  // This roll stands apart: an orb may fall in addition to whatever follows.
  if (qzChance() <= kOrb) dropRecord(anyOf(kOrbs), at);
  // Once the level has decided, even on an empty list, the enemy's table and the lucky drops are
  // skipped.
  if (const auto drops = levels().getDrops(level(), &enemy, true)) return dropInARow(*drops, enemy, at);

  const QZEnemyData& data = *enemy.getEnemyData();
  // The table and the plain equipment share this roll. Luck is subtracted from it: with a luck of
  // 0.03, a roll of 0.07 counts as 0.04 and passes the limit of 0.05. The last branch rolls anew,
  // because a roll that has just failed this limit would fail it again.
  const float roll = qzChance();
  if (const unsigned id =
          dropIDInLevel(data.drop_info, static_cast<unsigned>(level()), roll, kFirstThing, UINT_MAX, luck))
    dropRecord(forPlayer(id), at);
  else if (data.drop_common_equip && roll - luck <= kLucky && isEarlyLevel())
    dropRecord(forPlayer(anyOf(kPlainEquipment)), at);
  else if (qzChance() - luck <= kLucky)
    dropByLuck(at);
}

/// Returns what an enemy drops when it is hit: items that the level has chosen, or one of its own.
std::vector<QZDropLoot*> dropForBlow(const QZEnemyObj& enemy, Point at) {
  std::vector<QZDropLoot*> fallen;
  // As with spirit, an empty optional leads to the enemy's own table, while a decided but empty
  // list means that nothing falls. Luck is 0 for the table here, so the hero's luck doesn't matter
  // for blows.
  if (QZLevelSpotInfo* spot = levels().currentSpot();
      const auto decided = spot ? spot->getHurtDrops(&enemy) : std::nullopt) {
    for (const auto& item : *decided)
      if (mayDrop(*item)) fallen.push_back(battles().dropLoot(item, at));
  } else if (const unsigned id = dropIDInLevel(enemy.getEnemyData()->drop_info, static_cast<unsigned>(level()),
                                               qzChance(), kFirstThing, UINT_MAX, 0)) {
    fallen.push_back(battles().dropLoot(gameData().getData<QZLootData>(forPlayer(id)), at));
  }
  return fallen;
}

}  // namespace

// Runs once the enemy is beaten. A dead hero gets no experience, but the other rewards still
// appear; without a hero in the field, it is the other way round. Summoned enemies give nothing,
// or summoning would be a source of endless loot.
void dropEnemyLoots(QZEnemyObj& enemy, Point at) {
  if (enemy.isSummoned()) return;
  const Ref<QZRoleObj> hero = QZRoleObj::fighting();
  if (!hero || !hero->isDead()) contributeExperience(enemy);
  if (!hero) return;
  contributeFloatLoot(enemy, at);
  dropSpirit(enemy, at);
  // Luck is kept in percent: 3 becomes 0.03, to be compared with chances.
  const float luck = hero->getHero().getSumLuck() / 100;
  // Items are moved to a reachable spot, while the orbs above start where the enemy was, since
  // they fly to the hero.
  dropLoot(enemy, luck, reachable(enemy, at));
  dropWildPet(enemy, enemy.getEnemyData()->drop_info, luck);
}

void dropLootsOfCopy(QZGameObj& copy, unsigned spirit, Point at) {
  if (spirit) floatToHero(kSpirit, spirit, at);
  // A copy has no table to fall back on: if the level hasn't decided, no items drop.
  if (const auto drops = levels().getDrops(level(), &copy, true)) dropInARow(*drops, copy, reachable(copy, at));
}

QZMovableObj::Samples sampleLoots(const QZEnemyData& enemy) {
  QZMovableObj::Samples samples = sampleWildPets(enemy.drop_info);
  const auto add = [&](unsigned id, int picture) { addSampleLoot(samples, id, picture); };
  const auto here = static_cast<unsigned>(level());
  // A marker of 0 holds for all levels, another one only for the level with that number. Ids pass
  // through forPlayer, as they do when dropped, so that the preloaded pictures are the ones that
  // appear.
  for (const DropInfo& drops : enemy.drop_info)
    if (drops.marker == 0 || drops.marker == here)
      for (const unsigned id : drops.items) add(forPlayer(id), 0);
  const auto& anywhere = levels().getGlobalDropList();
  for (const auto& [item, weight] : anywhere) add(item->getData()->id, item->getResourcesID());
  // Fruit is a substitute for an empty list, just as in dropByLuck.
  if (anywhere.empty())
    for (const unsigned id : kFruit) add(id, 0);
  if (enemy.drop_common_equip && isEarlyLevel())
    for (const unsigned id : kPlainEquipment) add(id, 0);
  return samples;
}

void dropLootsForHurt(QZEnemyObj& enemy, float damage, float every) {
  constexpr float kNear = 5, kScattered = 20, kScale = 1.5f;
  if (enemy.isSummoned()) return;
  // Counts how many full portions of `every` are contained in the lost health, so `every` must be
  // above 0.
  const auto times = [&](float lost) { return static_cast<int>(lost / every); };
  // The damage must already be taken off the enemy's health. With `every` at 100 and a blow of 120
  // that brings the loss from 130 to 250, the difference is 2 - 1 = 1 drop. Small blows add up in
  // this way, since a drop is due whenever the total passes a multiple.
  const float lost = enemy.getSumHPBase() - enemy.getHP();
  const auto aside = [] {
    // Keeps at least 5 from the centre on both axes, so the items don't lie on top of the enemy.
    const float way = kNear + kScattered * qzChance();
    return qzChance() > .5f ? -way : way;
  };
  for (int left = times(lost) - times(lost - damage); left > 0; --left) {
    const float x = aside(), y = aside();
    // The list can contain null, so each entry is tested before it is enlarged.
    for (QZDropLoot* loot : dropForBlow(enemy, reachable(enemy, enemy.getObjCenter() + Point{x, y})))
      if (loot) loot->setScale(kScale);
  }
}
