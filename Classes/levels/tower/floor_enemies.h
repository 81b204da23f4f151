#pragma once
#include "Classes/levels/spots/enemy_emit_spot_info.h"

class QZSubLevelData;

/// Chooses the enemies for a block of ten floors. Higher blocks have more enemies, of more kinds. One section has an
/// elite, and the last one a boss.
struct FloorEnemies {
  /// Chooses the enemies for the block that contains `floor`. `withBoss` and `withElite`: false if they were defeated
  /// before.
  FloorEnemies(const QZSubLevelData& level, int floor, bool withBoss, bool withElite);

  std::vector<QZLevelEnemyEmitSpotInfo::Section> sections;
  int boss = 0, elite = 0;  ///< 0: none
};
