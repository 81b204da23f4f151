#pragma once
#include "Classes/levels/spots/enemy_emit_spot_info.h"

class QZSubLevelData;

/// Who comes on the ten floors of a block of the tower. In each section there are more of them, and of more kinds, the
/// higher it lies. An elite waits among them, and a boss in the last section.
struct FloorEnemies {
  /// The block of that floor. Of boss and elite none comes who has fallen already.
  FloorEnemies(const QZSubLevelData& level, int floor, bool withBoss, bool withElite);

  std::vector<QZLevelEnemyEmitSpotInfo::Section> sections;
  int boss = 0, elite = 0;  ///< 0: none
};
