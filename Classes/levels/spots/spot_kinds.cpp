#include "Classes/levels/spots/spot_kinds.h"

#include <vector>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/lib/find.h"

static std::vector<SpotKind::Row>& rows() {
  static std::vector<SpotKind::Row> all;
  return all;
}

SpotKind::SpotKind(const Row& row) { rows().push_back(row); }

/// Finds the row of a level. A row for the level itself wins over one for its type.
const SpotKind::Row* SpotKind::find(int subLevelId) {
  const auto* level = gameData().getData<QZSubLevelData>(subLevelId);
  const int type = level ? level->spot_info_type : 0;
  const auto first = [](auto fits) { return findIf(rows(), fits); };
  const Row* named = first([&](const Row& row) { return row.firstLevel <= subLevelId && subLevelId <= row.lastLevel; });
  return named || type == 0 ? named : first([&](const Row& row) { return row.spotInfoType == type; });
}
