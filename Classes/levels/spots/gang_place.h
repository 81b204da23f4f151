#pragma once
#include <json/value.h>

#include "Classes/world/objects/attributes.h"

/// The origin of enemies: the third gang of the first wave in a level's second section is {1, 0, 2}.
struct GangPlace {
  int section = -1, emitter = -1, gang = -1;
};

/// The enemies of a gang.
struct GangEnemies {
  int id = 0;
  int count = 0;
  int level = 0;
  LEVEL_MODE mode = NORMAL_LEVEL;
  float hpShare = 1;    ///< remaining HP, as a share
  bool isMain = false;  ///< the enemies are bosses
  Json::Value boss;     ///< description of another player's hero, for enemies that are copies of it
};
