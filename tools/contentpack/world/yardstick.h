#pragma once
#include <map>
#include <string>

#include "tools/contentpack/tables.h"

namespace contentpack {

/// The strength of a hero at each level, and what a run through a level gives. The values of enemies, gear and rewards
/// are calculated from it.
struct Yardstick {
  Yardstick(const std::string& file, Problems& problems);

  /// A value at level 1, and the gain of each further level.
  struct Line {
    float first = 0, more = 0;
    float at(float level) const { return first + more * (level - 1); }
  };
  /// Values by level; in between they are interpolated.
  struct Curve {
    std::map<int, float> points;
    float at(int level) const;
  };

  Line str, hp, def;    ///< attributes from all gear
  float foeHP, foeDef;  ///< gain of HP and defence per level of an enemy, as a share of the value at level 1
  Line foeStr;          ///< gain of strength per level: for an enemy with strength 8, and for each further point
  Curve runs, spirit;   ///< number of runs needed for a level, and spirit given by each run
  std::map<int, unsigned> petFood;      ///< food for pets that levels give, from each hero level on
  unsigned petFoodAt(int level) const;  ///< 0: none yet
};

}  // namespace contentpack
