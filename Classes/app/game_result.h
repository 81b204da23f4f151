#pragma once
#include "Classes/lib/cooked_num.h"

/// How a battle ended. What the player gets for it hangs on these, so they are hidden in memory.
struct GameResultInfo {
  QZCookedNum<int> subLevelId;
  QZCookedNum<int> nextLevelId;  ///< behind the level's last portal
  QZCookedNum<int> roleId;
  QZCookedNum<float> battleSeconds;
  QZCookedNum<int> hpPercent;
  QZCookedNum<int> maxCombo;
  QZCookedNum<bool> won;
  QZCookedNum<int> reserved;  ///< battles don't set it
  QZCookedNum<bool> levelFlag = true, sceneFlag;
  QZCookedNum<bool> unhurt;  ///< nobody has scratched him
  long entryTime = 0;        ///< by the server's clock: so it knows the fight
};
