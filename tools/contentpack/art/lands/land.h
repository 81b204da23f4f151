#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "tools/contentpack/art/brushes/earth.h"

namespace art {

/// How a place of the world looks. It is entered by the file that has it:
///   const Land sunset({.name = "sunset", .soil = {…}, .sky = under(paintEvening, {…}), …});
/// Signs mean the same in all lands, so that every piece of a level fits each of them: T high, h a building, t and p
/// the same far away, b low, r rock, l light, f fence. What a land has no picture for it borrows from the valley, in
/// its own light.
struct LandLook {
  std::string name;
  Soil soil = {};
  Earth earth = paintEarth;                    ///< below it
  std::function<void(Drawing&)> sky, lastSky;  ///< above its last level there is another one
  Color light = 0xffffff;                      ///< on what is borrowed
  Color lastLight = 0xffffff;                  ///< on all of the last level
  Color flame = 0xffcc8a;                      ///< what its lanterns shed on it
  std::map<char, Scenery> things = {};
  std::string far = "t";                             ///< what stands in the distance, again and again
  Color air = 0xe2eeec;                              ///< into which it fades
  std::function<Scenery(float width)> terrace = {};  ///< from its left end; without it they are of earth
  Post post = {};
  Paving paving = {};  ///< where it has a town
};

class Land {
 public:
  explicit Land(LandLook look);
};
/// Throws when nobody has entered it.
const LandLook& landOf(std::string_view name);

/// A painter, and the hour in whose colours he paints.
template <class Hour>
std::function<void(Drawing&)> under(void (*paint)(Drawing&, const Hour&), const std::type_identity_t<Hour>& hour) {
  return [=](Drawing& d) { paint(d, hour); };
}

}  // namespace art
