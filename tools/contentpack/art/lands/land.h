#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "tools/contentpack/art/brushes/earth.h"

namespace art {

/// The look of a land. Each land registers its own:
///   const Land sunset({.name = "sunset", .soil = {…}, .sky = under(paintEvening, {…}), …});
/// The characters in level pieces mean the same in all lands: T: something high, h: a building, b: something low,
/// r: a rock, l: a light, f: a fence, t and p: distant objects, usually T and h seen from afar. If a land lacks a
/// picture, that of the valley is used, tinted with the land's light.
struct LandLook {
  std::string name;
  Soil soil = {};
  Earth earth = paintEarth;                    ///< painter of the earth below the ground
  std::function<void(Drawing&)> sky, lastSky;  ///< background of the levels; `lastSky` is that of the land's last level
  Color light = 0xffffff;                      ///< tint of pictures taken from the valley
  Color lastLight = 0xffffff;                  ///< tint of the last level, except for its sky
  Color flame = 0xffcc8a;                      ///< colour of lantern light
  std::map<char, Scenery> things = {};
  std::string far = "t";  ///< characters of the objects that repeat in the distance
  Color air = 0xe2eeec;   ///< colour that distant objects fade to
  /// draws platforms from their left end; by default they are made of earth
  std::function<Scenery(float width)> terrace = {};
  Post post = {};
  Paving paving = {};  ///< for lands with a town
};

class Land {
 public:
  explicit Land(LandLook look);
};
/// Throws if there is no such land.
const LandLook& landOf(std::string_view name);

/// Binds a painter to the colours of a time of day.
template <class Hour>
std::function<void(Drawing&)> under(void (*paint)(Drawing&, const Hour&), const std::type_identity_t<Hour>& hour) {
  return [=](Drawing& d) { paint(d, hour); };
}

}  // namespace art
