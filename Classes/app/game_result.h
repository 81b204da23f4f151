#pragma once
#include "Classes/lib/cooked_num.h"

/// The result of a battle. Rewards depend on these values, so they are stored encoded, against cheating.
struct GameResultInfo {
  QZCookedNum<int> subLevelId;
  QZCookedNum<int> nextLevelId;  ///< the level behind the last portal
  QZCookedNum<int> roleId;
  QZCookedNum<float> battleSeconds;
  QZCookedNum<int> hpPercent;
  QZCookedNum<int> maxCombo;
  QZCookedNum<bool> won;
  QZCookedNum<int> reserved;  ///< not set by battles
  QZCookedNum<bool> levelFlag = true, sceneFlag;
  QZCookedNum<bool> unhurt;  ///< the hero has taken no damage
  long entryTime = 0;        ///< server time at the end, minus the time fought; identifies the battle in requests
};
