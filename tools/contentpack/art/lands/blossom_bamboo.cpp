/*
 * Describes two lands as constants, each with its skies, objects or distant scenery, and posts.
 */
#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/art/paint.h"

// The first two lands. Other lands also use their objects.

namespace art {
namespace {

// Fits a painter to a sky, which gets only the Drawing. The painter receives a default
// PictureEntry, so it must not need a name.
std::function<void(Drawing&)> painted(void (*paint)(Drawing&, const PictureEntry&)) {
  return [=](Drawing& d) { paint(d, {}); };
}

const Land blossom({.name = "blossom",
                    .sky = painted(paintValley),
                    .lastSky = painted(paintValleyAtDusk),
                    .lastLight = 0xf4ccdc,
                    .far = "ttpt",
                    .post = {.light = 0xc89a6c, .dark = 0x7c5234, .half = 4, .part = 32, .ring = 0x8fc05a}});
// The objects are borrowed: what sceneryOf finds for 'B' stands here under 'T', and so on. The
// lookup runs while this constant is set up.
const Land bamboo({.name = "bamboo",
                   .soil = {0xb8dc74, 0x639c44, 0x2f6a3a, 0xdcd29c, 0xac9c68, 0x948656, 0x484630},
                   .sky = painted(paintBambooForest),
                   .lastSky = painted(paintBambooByNight),
                   .lastLight = kMoonlight,
                   .things = {{'T', sceneryOf('B')}, {'t', sceneryOf('i')}, {'b', sceneryOf('v')}},
                   .post = {
                       .light = 0xc4e486, .dark = 0x5c9c48, .half = 5, .part = 32, .shafts = 2, .ring = kWoodLight}});

}  // namespace
}  // namespace art
