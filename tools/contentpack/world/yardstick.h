#pragma once
#include <map>
#include <string>

#include "tools/contentpack/tables.h"

namespace contentpack {

/// How strong a hero is at each level, and what a run through a level gives him. Foes, gear and prizes follow from it.
struct Yardstick {
  Yardstick(const std::string& file, Problems& problems);

  /// A value at level 1, and what each further level adds.
  struct Line {
    float first = 0, more = 0;
    float at(float level) const { return first + more * (level - 1); }
  };
  /// By level; in between it changes evenly.
  struct Curve {
    std::map<int, float> points;
    float at(int level) const;
  };

  Line str, hp, def;                    ///< of all that he wears
  float foeHP, foeDef;                  ///< what a level adds to a foe, as a share of what it has at first
  Line foeStr;                          ///< the same: of one who has 8 at first, and for each point more
  Curve runs, spirit;                   ///< how many of them a level of his takes; what each of them gives
  std::map<int, unsigned> petFood;      ///< what else it gives, from that level on
  unsigned petFoodAt(int level) const;  ///< 0: nothing yet
};

}  // namespace contentpack
