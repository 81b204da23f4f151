#pragma once
#include "Classes/levels/spots/level_spot_info.h"

/// The kinds of enemies in the tower, which decide about their drops.
enum FLOOR_ENEMY : int {
  FLOOR_COMMON = 10000000,
  FLOOR_BOSS = 20000000,
  FLOOR_ELITE = 30000000,
  FLOOR_PHOENIX = 30000001,
  FLOOR_CHAOS = 30000002,
  // In the bonus games:
  FLOOR_RICH = 40000000,   ///< a rich man
  FLOOR_CHEST = 40000001,  ///< a chest, which drops something at each hit
};

// Enemies with a fixed record. Bosses and elites are picked at random.
inline constexpr int kPhoenixId = 233, kHunDunId = 410, kChestId = 408, kRichId = 413;

/// Returns the drops of an enemy on this floor. `forBonusReward`: when it is hit, not when it is defeated.
QZLevelSpotInfo::Items generateEnemyFloorDrops(FLOOR_ENEMY who, int floor, bool forBonusReward = false);
/// Returns the amount of spirit that an enemy drops.
unsigned calculateEnemyFloorSpiritDropCount(FLOOR_ENEMY who, int floor);
/// Returns the amount of a currency dropped in the bonus games.
unsigned calculateBonusEnemyLootDropCount(FLOOR_ENEMY who, int rewardItemId, int floor);
/// Returns a random piece of armour or weapon of the tower.
int anyTowerEquipment();
