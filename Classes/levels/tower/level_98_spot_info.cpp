#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/levels/tower/endless_spot_info.h"

namespace {

/// The checkpoint of the hall of the three guards. All guards appear again, but those that were defeated before drop
/// nothing more.
class QZLevel98SpotInfo final : public QZLevelNormalSpotInfo {
 public:
  bool getEmittingEnemyInfo(GangPlace, GangEnemies&) const override { return false; }
  bool deserializeFromJsonValue(const Json::Value& json) override;
};

const SpotKind registration({.firstLevel = kGuardsHall,
                             .create = createSpot<QZLevel98SpotInfo>,
                             .sentOnEntering = true,
                             .place = [](int) -> std::string { return "玉虚殿"; }});

}  // namespace

/// An old format only stored whether all of them were defeated.
bool QZLevel98SpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(json)) return false;
  if (json.isMember("haskilledboss")) enemies_->markAllBossesDead();
  return true;
}
