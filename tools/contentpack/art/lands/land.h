#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "tools/contentpack/art/brushes/terrain.h"

namespace art {

/// How a place of the world looks. It is entered by the file that has it:
///   const Land sunset({.name = "sunset", .soil = {…}, .sky = hills({…}), …});
/// Signs mean the same in all lands, so that every piece of a level fits each of them: T high, t the same far away,
/// h a building, b low, r rock, l light, f fence. What a land has no picture for it borrows from the valley, in its own
/// light.
struct LandLook {
  std::string name;
  Soil soil = {};
  std::function<void(Drawing&)> sky, lastSky;  ///< above its last level there is another one
  Colour light = 0xffffff;                     ///< on what is borrowed
  Colour lastLight = 0xffffff;                 ///< on all of the last level
  std::map<char, Scenery> things = {};
  std::string far = "t";                             ///< what stands in the distance, again and again
  std::function<Scenery(float width)> terrace = {};  ///< from its left end; without it they are of earth
};

class Land {
 public:
  explicit Land(LandLook look);
};
/// Throws when nobody has entered it.
const LandLook& landOf(std::string_view name);

/// Row behind row of hills, and a sun or moon; `shift` tells one land's from another's.
struct Mood {
  Colour high, low, far, near;
};
void paintHills(Drawing& d, const Mood& mood, float shift);
inline std::function<void(Drawing&)> hills(const Mood& mood, float shift) {
  return [=](Drawing& d) { paintHills(d, mood, shift); };
}

}  // namespace art
