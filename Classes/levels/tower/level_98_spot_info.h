#pragma once
#include "Classes/levels/spots/normal_spot_info.h"

/// Where the player has left off in the hall of the three guards. All of them stand there when he comes back, but who
/// has fallen once leaves nothing more.
class QZLevel98SpotInfo final : public QZLevelNormalSpotInfo {
 public:
  bool getEmittingEnemyInfo(GangPlace, GangEnemies&) const override { return false; }
  bool deserializeFromJsonValue(const Json::Value& json) override;
};
