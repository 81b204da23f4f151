/*
 * Six landscape constants are built here from colours and from backgrounds that other code paints.
 * Two of them reuse complete valley or bamboo paintings through painted(), while the other four
 * give their own soil colours and let hills() make their skies. The sky fields hold functions, so
 * a background is painted when one is called with a Drawing.
 */
#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/art/paint.h"

// Lands that borrow their things from the valley until somebody paints them. Whoever does gives his a file of its own.

namespace art {
namespace {

// Adapts a painter to the one-argument form of the sky fields. The painter gets an empty Wanted,
// so its result can't depend on a picture's name, and the light is applied after it. Capturing by
// copy lets the function outlive this call.
std::function<void(Drawing&)> painted(void (*paint)(Drawing&, const Wanted&), Colour light = 0xffffff) {
  return [=](Drawing& d) { paint(d, {}), d.light(light); };
}

// Both skies come from the same painter; just the light 0xffc79a sets the last one apart.
const Land blossom({.name = "blossom",
                    .sky = painted(paintValley),
                    .lastSky = painted(paintValley, 0xffc79a),
                    .lastLight = 0xffd8b4,
                    .far = "ttpt"});
// The last sky has a painter of its own, so it keeps the white default light.
const Land bamboo({.name = "bamboo",
                   .sky = painted(paintBambooForest),
                   .lastSky = painted(paintBambooByNight),
                   .lastLight = kMoonlight,
                   .things = {{'T', sceneryOf('B')}, {'t', sceneryOf('i')}, {'b', sceneryOf('v')}}});

/// {light, middle, dark, path, its shade, earth, its shade}
const Land swords({.name = "swords",
                   .soil = {0xc8c6a2, 0x8f8c68, 0x565438, 0xd8d0b0, 0xa09a7c, 0x8a8474, 0x46423a},
                   .sky = hills({0x8aa4b4, 0xf0ead4, 0xa9aea0, 0x6a6e60}, 15),
                   .lastSky = hills({0x4a3f4c, 0xe0a078, 0x84685f, 0x473a3a}, 1),
                   .light = 0xd2ccb0,
                   .lastLight = 0xe6b8a0});
// The soil colours follow the order given above swords: here 0xf6ecd2 is the path and 0xd0be98 its
// shade.
const Land bones({.name = "bones",
                  .soil = {0xf2e6c4, 0xd2c094, 0x927c56, 0xf6ecd2, 0xd0be98, 0xc4ae84, 0x746040},
                  .sky = hills({0x7a9a9a, 0xf4ecd0, 0xc0bc9e, 0x8f8a6a}, 10),
                  .lastSky = hills({0x2e2c40, 0x9a8a86, 0x5c5458, 0x302c36}, 16),
                  .light = 0xe2d4ac,
                  .lastLight = 0xa8a0b4});
const Land jade({.name = "jade",
                 .soil = {0xd6f4e2, 0x8fd0b4, 0x3f8a72, 0xf2faf2, 0xbcd8ca, 0xa6d2c0, 0x3f6e62},
                 .sky = hills({0x5ab0c8, 0xf6fbe6, 0xb6dccf, 0x74b4a2}, 0),
                 .lastSky = hills({0x38508a, 0xffd9a0, 0xa49ab0, 0x5c6a84}, 2),
                 .light = 0xc4f0dc,
                 .lastLight = 0xffdcc0});
const Land cave({.name = "cave",
                 .soil = {0xb4745a, 0x7c4636, 0x40221e, 0xc08a6c, 0x8a5a48, 0x7a3f30, 0x301614},
                 .sky = hills({0x2a1418, 0xb04c2c, 0x5c2420, 0x2c1214}, 4),
                 .lastSky = hills({0x1a0a10, 0xf07428, 0x7a2818, 0x340f10}, 6),
                 .light = 0xd08a70,
                 .lastLight = 0xf0a488});

}  // namespace
}  // namespace art
