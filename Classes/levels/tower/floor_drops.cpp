/*
 * Rolls the loot and currency amounts for tower enemies from the enemy's kind and the floor.
 * generateEnemyFloorDrops hands bosses, elites, the phoenix and the bonus game enemies to their
 * own helpers, and gives the others just a chance of fame. Boss and elite helpers build a weighted
 * list, let pickFrom draw at most one id from it, and raise the piece's degree through addRaised.
 * Fame and spirit grow in steps of completed floors, floor - 1. No results are kept between calls,
 * so asking again rolls again.
 */
#include "Classes/levels/tower/floor_drops.h"

#include <algorithm>
#include <array>
#include <climits>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/outfit_ids.h"
#include "Classes/lib/random.h"

namespace {

using Items = QZLevelSpotInfo::Items;

/// Returns a random whole number in this range.
int between(int low, int high) { return low + static_cast<int>(qzRandomIndex(static_cast<size_t>(high - low + 1))); }

/// The tower's gear. Floors 10 to 19, 30 to 39 and so on drop armour, the others weapons.
constexpr std::array kArmour{1505, 2505, 3505, 4505, 5505}, kWeapons{1307, 2307, 3307, 4308, 5307};
const auto& equipmentOf(int floor) { return floor / 10 % 2 ? kArmour : kWeapons; }

// The share is a probability from 0 to 1. Keep the sum of a list at 1 or less, because entries
// beyond that sum could never be drawn.
struct Chance {
  int id;
  float share;
};
/// Picks one of the ids at random. Returns 0 for none, which is possible if the probabilities add up to less than 1.
int pickFrom(const std::vector<Chance>& chances) {
  // One draw is used up share by share. With shares .03, .03 and .01, a draw of .05 leaves .02,
  // then -.01, so the second id is returned.
  float left = qzChance();
  for (const auto& [id, share] : chances)
    if ((left -= share) < 0) return id;
  return 0;
}

// Appends nothing for id 0, for an amount below 1 or if no item can be created, so callers may
// pass the result of a failed pick. The id is adapted to the player's hero first, or to hero 1 if
// there is none.
void add(Items& items, int id, int amount = 1) {
  const Hero* hero = player().getHero();
  const int own = hero ? static_cast<int>(hero->getData().id) : 1;
  QZItem* item = id && amount > 0 ? createItemByID(OutfitIds::forHero(id, own)) : nullptr;
  if (!item) return;
  item->setAmount(static_cast<unsigned>(amount));
  items.emplace_back(item);
}
void addRaised(Items& items, int id, int degree) {
  const size_t before = items.size();
  add(items, id);
  // The size shows whether add appended something. Without this test, a failed pick would raise
  // the fame item before it, or read the back of an empty list.
  if (items.size() > before && degree > 0) raiseDegreeWithoutAnyConditionAndConsume(items.back(), degree);
}
void addFame(Items& items, int amount) {
  for (const int id : {ID_REWARD_AURA_, ID_EXPLOITS_}) add(items, id, amount);
}

constexpr int kBetterGear = 20;  // bosses and elites drop the tower's gear above this floor

Items bossDrops(int floor, int below) {
  // The first row whose limit reaches the floor applies, and the INT_MAX row makes sure that the
  // search finds one. Floor 61 gives at most 2 degrees and, with 60 floors below, at least 1.
  constexpr struct { int upTo, degrees; } kMax[] = {{40, 0}, {60, 1}, {80, 2}, {120, 3}, {180, 4}, {INT_MAX, 5}};
  const int least = std::min(3, below / 60),
            most = std::find_if(std::begin(kMax), std::end(kMax), [&](auto&row) { return floor <= row.upTo; })->degrees;
  Items items;
  addFame(items, (below / 10 + 5) * 2);
  std::vector<Chance> chances{{502124, .03f}, {502125, .03f}, {504008, .01f}};
  constexpr size_t kPieces = 4;
  // Uses the first four of the five pieces. Together with the .07 above, a boss then drops one of
  // these items with a chance of .67, or .07 on floors up to 20.
  for (size_t i = 0; i < kPieces && floor > kBetterGear; ++i) chances.push_back({equipmentOf(floor)[i], .15f});
  addRaised(items, pickFrom(chances), between(std::min(least, most), most));
  return items;
}

Items eliteDrops(int floor, int below) {
  constexpr int kFirstPetGear = 504200, kPetGears = 8;
  Items items;
  addFame(items, below / 10 + 5);
  std::vector<Chance> chances;
  for (int i = 0; i < kPetGears; ++i) chances.push_back({kFirstPetGear + i, .02f});
  chances.insert(chances.end(), {{504005, .03f}, {504006, .1f}, {504004, .03f}});
  if (floor > kBetterGear)
    for (const int id : equipmentOf(floor)) chances.push_back({id, .05f});
  chances.insert(chances.end(), {{503021, .01f}, {503022, .005f}, {503027, .001f}});
  const int id = pickFrom(chances);
  const bool isPets = kFirstPetGear <= id && id < kFirstPetGear + kPetGears;
  // Pet gear ignores the floor and gets 0 to 3 degrees. For other items the limit grows by one
  // every 50 floors: 2 on floor 101, and 5 from floor 251.
  addRaised(items, id, between(0, isPets ? 3 : std::min(5, below / 50)));
  return items;
}

/// Returns a phoenix as a pet, or otherwise an item.
Items phoenixDrops() {
  constexpr unsigned kFirstPet = 210, kLastPet = 299, kFirstThing = 1300;
  const auto* record = gameData().findData<QZPetData>(kPhoenixId);
  const Hero* hero = player().getHero();
  const float luck = hero ? hero->getSumLuck() / 100 : 0;
  const auto pick = [&](unsigned first, unsigned last) {
    return record ? static_cast<int>(dropIDInLevel(record->drop_info, kEndlessTower, qzChance(), first, last, luck))
                  : 0;
  };
  Items items;
  add(items, pick(kFirstPet, kLastPet));
  // A second, separate draw that only happens if the first gave no pet. Without a record both
  // picks return 0, and the list stays empty.
  if (items.empty()) add(items, pick(kFirstThing, UINT_MAX));
  return items;
}

/// Returns the drops in the bonus games.
Items richDrops(FLOOR_ENEMY who, int floor, float chanceOfGear, bool withCurrencies) {
  constexpr int kMaxDegrees = 3;
  Items items;
  if (qzChance() < chanceOfGear) addRaised(items, anyTowerEquipment(), between(0, kMaxDegrees));
  for (const int id : {ID_REWARD_AURA_, ID_EXPLOITS_, ID_REWARD_SPIRIT_})
    if (withCurrencies) add(items, id, static_cast<int>(calculateBonusEnemyLootDropCount(who, id, floor)));
  return items;
}

}  // namespace

QZLevelSpotInfo::Items generateEnemyFloorDrops(FLOOR_ENEMY who, int floor, bool forBonusReward) {
  const int below = std::max(0, floor - 1);
  switch (who) {
    case FLOOR_BOSS:
      return bossDrops(floor, below);
    case FLOOR_ELITE:
      return eliteDrops(floor, below);
    case FLOOR_PHOENIX:
      return phoenixDrops();
    case FLOOR_CHEST:
      // A chest gives currencies at each hit but no gear, and has a .05 chance of gear but no
      // currencies when it is defeated.
      return richDrops(who, floor, forBonusReward ? 0 : .05f, forBonusReward);
    case FLOOR_RICH:
      return richDrops(who, floor, .01f, true);
    case FLOOR_COMMON:
    case FLOOR_CHAOS:
      break;
  }
  constexpr float kUsually = .8f;
  Items items;
  // Floor 250 has 249 floors below it, so each of the two fame items comes with an amount of 3.
  // The limit of 4 is reached on floor 301.
  if (qzChance() < kUsually) addFame(items, std::min(4, below / 100 + 1));
  return items;
}

unsigned calculateEnemyFloorSpiritDropCount(FLOOR_ENEMY who, int floor) {
  const int below = std::max(0, floor - 1);
  // On floor 35 a boss gives 400 and an elite 200, while the other kinds give 10.
  const int count = who == FLOOR_BOSS    ? 100 * (below / 10) + 100
                    : who == FLOOR_ELITE ? 50 * (below / 10) + 50
                                         : below / 50 * 2 + 10;
  return static_cast<unsigned>(count);
}

unsigned calculateBonusEnemyLootDropCount(FLOOR_ENEMY who, int rewardItemId, int floor) {
  // Counts started blocks of ten floors: floor 25 gives 3. Floors below 1 count as floor 1, and
  // growth ends at 40, from floor 391 on.
  const int tens = std::min((std::max(1, floor) - 1) / 10 + 1, 40);
  const bool isSpirit = rewardItemId == ID_REWARD_SPIRIT_,
             isFame = rewardItemId == ID_REWARD_AURA_ || rewardItemId == ID_EXPLOITS_;
  if (!isSpirit && !isFame) return 0;
  if (who == FLOOR_RICH) return static_cast<unsigned>(isSpirit ? tens * 10 + 90 : tens * 10 + 20);
  if (who != FLOOR_CHEST) return 0;
  // The amount for a chest is random at each call, unlike the fixed one for FLOOR_RICH. On floor
  // 25 it is 3 to 12 spirit, or 1 to 8 of either fame item.
  return static_cast<unsigned>(isSpirit ? between(tens, tens + 9) : between(1, tens + 5));
}

int anyTowerEquipment() {
  // One index runs across both arrays, so each piece is equally likely. Index 7 is past the five
  // armour pieces and means kWeapons[2].
  const size_t at = qzRandomIndex(kArmour.size() + kWeapons.size());
  return at < kArmour.size() ? kArmour.at(at) : kWeapons.at(at - kArmour.size());
}
