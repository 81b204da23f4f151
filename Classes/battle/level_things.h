#pragma once
#include <vector>

#include "Classes/levels/map_element_template.h"

class BattleField;
class QZSubLevelData;

/// What a level has beside its fighters: traps, and a landscape that carries, stops or slows the hero.
class LevelThings {
 public:
  LevelThings(BattleField& field, const QZSubLevelData& level);
  /// Once a frame.
  void update();

 private:
  void placeTraps(const QZSubLevelData& level);

  BattleField& field_;
  std::vector<Ref<QZMapElementTemplate>> landscape_;
};
