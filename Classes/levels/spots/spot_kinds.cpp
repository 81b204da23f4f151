#include "Classes/levels/spots/spot_kinds.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/spots/normal_spot_info.h"

namespace {

template <class Spot>
QZLevelSpotInfo* create(int subLevelId) {
  return make<Spot>(subLevelId);
}

constexpr SpotKind kKinds[] = {
    {.firstLevel = 700100, .lastLevel = 700106, .create = create<QZLevelNormalSpotInfo>, .sentOnEntering = true},
    {.spotInfoType = 1, .create = create<QZLevelNormalSpotInfo>},
};

}  // namespace

const SpotKind* spotKindOf(int subLevelId) {
  const auto* level = QZDataManager::sharedManager()->getData<QZSubLevelData>(subLevelId);
  const auto* kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](const SpotKind& one) {
    if (one.spotInfoType) return level && level->spot_info_type == one.spotInfoType;
    return one.firstLevel <= subLevelId && subLevelId <= one.lastLevel;
  });
  return kind == std::end(kKinds) ? nullptr : kind;
}
