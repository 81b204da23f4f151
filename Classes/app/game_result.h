#pragma once

/// How a battle ended.
struct GameResultInfo {
  int subLevelId = 0;
  int nextLevelId = 0;  ///< behind the level's last portal
  int roleId = 0;
  float battleSeconds = 0;
  int hpPercent = 0;
  int maxCombo = 0;
  bool won = false;
  int reserved = 0;  ///< battles don't set it
  bool levelFlag = true, sceneFlag = false;
};
