#pragma once
#include "Classes/levels/spots/level_spot_info.h"

/// Those in the tower whom its spot knows one by one, and by whom goes what they leave.
enum FLOOR_ENEMY : int {
  FLOOR_COMMON = 10000000,
  FLOOR_BOSS = 20000000,
  FLOOR_ELITE = 30000000,
  FLOOR_PHOENIX = 30000001,
  FLOOR_CHAOS = 30000002,
  // Of the bonus games
  FLOOR_RICH = 40000000,   ///< somebody who carries a lot
  FLOOR_CHEST = 40000001,  ///< drops something at each blow
};

// Whose records are always the same. Bosses and elites are drawn.
inline constexpr int kPhoenixId = 233, kHunDunId = 410, kChestId = 408, kRichId = 413;

/// What that one leaves there. `forBonusReward`: at a blow, not at its end.
QZLevelSpotInfo::Items generateEnemyFloorDrops(FLOOR_ENEMY who, int floor, bool forBonusReward = false);
/// And how much spirit.
unsigned calculateEnemyFloorSpiritDropCount(FLOOR_ENEMY who, int floor);
/// How much of a currency, of those in the bonus games.
unsigned calculateBonusEnemyLootDropCount(FLOOR_ENEMY who, int rewardItemId, int floor);
/// A piece of armour or a weapon, as the tower has them.
int anyTowerEquipment();
