#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/art/paint.h"

// The first two lands: theirs are the valley's things, which others borrow.

namespace art {
namespace {

std::function<void(Drawing&)> painted(void (*paint)(Drawing&, const Wanted&), Colour light = 0xffffff) {
  return [=](Drawing& d) { paint(d, {}), d.light(light); };
}

const Land blossom({.name = "blossom",
                    .sky = painted(paintValley),
                    .lastSky = painted(paintValley, 0xffc79a),
                    .lastLight = 0xffd8b4,
                    .far = "ttpt"});
const Land bamboo({.name = "bamboo",
                   .sky = painted(paintBambooForest),
                   .lastSky = painted(paintBambooByNight),
                   .lastLight = kMoonlight,
                   .things = {{'T', sceneryOf('B')}, {'t', sceneryOf('i')}, {'b', sceneryOf('v')}}});

}  // namespace
}  // namespace art
