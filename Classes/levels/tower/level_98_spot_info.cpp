#include "Classes/levels/tower/level_98_spot_info.h"

#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/levels/tower/endless_spot_info.h"

static const SpotKind kind({.firstLevel = kGuardsHall,
                            .create = createSpot<QZLevel98SpotInfo>,
                            .sentOnEntering = true,
                            .place = [](int) -> std::string { return "玉虚殿"; }});

/// An older form only knew whether all of them had fallen.
bool QZLevel98SpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(json)) return false;
  if (json.isMember("haskilledboss")) enemies_->markAllBossesDead();
  return true;
}
