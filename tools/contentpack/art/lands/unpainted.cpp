#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/art/paint.h"

// Lands that borrow their things from the valley until somebody paints them. Whoever does gives his a file of its own.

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

/// {light, middle, dark, path, its shade, earth, its shade}
const Land swords({.name = "swords",
                   .soil = {0xc8c6a2, 0x8f8c68, 0x565438, 0xd8d0b0, 0xa09a7c, 0x8a8474, 0x46423a},
                   .sky = hills({0x8aa4b4, 0xf0ead4, 0xa9aea0, 0x6a6e60}, 15),
                   .lastSky = hills({0x4a3f4c, 0xe0a078, 0x84685f, 0x473a3a}, 1),
                   .light = 0xd2ccb0,
                   .lastLight = 0xe6b8a0});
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
const Land orchard({.name = "orchard",
                    .soil = {0xe2f08a, 0x9cc44c, 0x4e7c34, 0xf4dca6, 0xcfa672, 0xc09058, 0x74482a},
                    .sky = hills({0x74c4e8, 0xfff4d6, 0xb4d8b0, 0x76b070}, 8),
                    .lastSky = hills({0x7a5aa0, 0xffc8b0, 0xc898a8, 0x7c6080}, 10),
                    .light = 0xfff0d0,
                    .lastLight = 0xf6c4c0,
                    .far = "tt"});
const Land moon({.name = "moon",
                 .soil = {0xd2dcf6, 0x93a2d0, 0x4f5c94, 0xe6ecfa, 0xb0bcdc, 0x8f9cc8, 0x3c4474},
                 .sky = hills({0x141c46, 0x8fa4dc, 0x5060a0, 0x2a3468}, 9),
                 .lastSky = hills({0x0c0f2e, 0xb494d8, 0x584a90, 0x241f50}, 11),
                 .light = 0xa4b4ee,
                 .lastLight = 0xc0b0f0,
                 .far = "tp"});
const Land palace({.name = "palace",
                   .soil = {0xfff0b4, 0xe8c060, 0xa87426, 0xfffbe6, 0xeedcae, 0xe0b45c, 0x8a5a20},
                   .sky = hills({0x6aa8e0, 0xfff6d8, 0xf0d8a0, 0xd8a860}, 13),
                   .lastSky = hills({0x7a3a50, 0xffc870, 0xc88458, 0x7c4434}, 15),
                   .light = 0xffe8b0,
                   .lastLight = 0xffc89c,
                   .far = "pt"});
const Land purgatory({.name = "purgatory",
                      .soil = {0x9a5a6a, 0x5e2f42, 0x2e1424, 0xa87078, 0x6e4450, 0x5a2434, 0x1e0a16},
                      .sky = hills({0x2a0c1c, 0xa03038, 0x581a28, 0x260a14}, 14),
                      .lastSky = hills({0x0e0610, 0x5a1a50, 0x300c2c, 0x12040f}, 16),
                      .light = 0xb0687c,
                      .lastLight = 0xb080b8});

}  // namespace
}  // namespace art
