#pragma once
#include <json/value.h>

#include "Classes/world/objects/attributes.h"

/// Where enemies come from: the third gang of the first wave in a level's second section is {1, 0, 2}.
struct GangPlace {
  int section = -1, emitter = -1, gang = -1;
};

/// Who comes with a gang.
struct GangEnemies {
  int id = 0;
  int count = 0;
  int level = 0;
  LEVEL_MODE mode = NORMAL_LEVEL;  ///< how that level counts
  float hpShare = 1;               ///< what he has left of his HP
  bool isMain = false;             ///< a boss
  Json::Value boss;                ///< another player, as the server describes him: some ids are made after him
};
