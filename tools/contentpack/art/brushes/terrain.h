#pragma once
#include <cmath>
#include <map>

#include "engine/draw/image.h"
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// Returns irregular positions between 0 and 1, the same on every machine.
inline float scatter(int i, float step = .618034f) {
  const float x = static_cast<float>(i + 1) * step;
  return x - std::floor(x);
}

/// An object of a level's landscape.
struct Scenery {
  Size size;
  Point foot;                                ///< the point that stands on the ground, from the lower left corner
  std::function<void(const Pen& pen)> draw;  ///< the pen's origin is at `foot`
  float haze = 0;                            ///< haze of distant objects, 0 to 1
  Color air = 0xe2eeec;
  float unit = 1;  ///< scale of its pen

  Scenery inTheDistance(Color air) const;
};
engine::Image paint(const Scenery& scenery);

/// Colours of the ground: grass, path, and the earth below.
struct Soil {
  Color light = 0xb9e070, middle = 0x6fae3e, dark = 0x3f7a34, path = 0xe9cf9a, pathDark = 0xc79a62, earth = 0xb58552,
        earthDark = 0x6e4528;
};

void drawBamboo(const Pen& pen, float x, float top, float lean, bool isFar);
Scenery ground(const Soil& soil);  ///< a strip that can be repeated
/// Colours of a town's street: the road, the square behind it, and plants.
struct Paving {
  Color road = 0xeadfc8, roadDark = 0xcdb995, square = 0xf4ead4, squareDark = 0xd9c6a2, kerb = 0xfff8e8,
        kerbDark = 0xa8987e, joint = 0xa8b47a, grass = 0x8cc552, grassDark = 0x5d9438;
};
Scenery street(float depth, const Paving& paving);  ///< like `ground`, but deep enough for walking up and down
Scenery terrace(float width, const Soil& soil);     ///< a platform; its origin is at the left end
/// The posts of platforms: equal parts on top of each other, so that a map needs few tiles for them.
struct Post {
  Color light, dark;
  float half = 0;  ///< half of the width; 0: no posts
  float part = 16, corner = 1;
  int shafts = 1;
  Color ring = Color(0, 0), ringDark = kShadow;  ///< colours of the ring between two parts
};
Scenery post(float height, const Post& post);
/// Colours of a liquid in a hollow, and of the light on it.
struct Pool {
  Color rim, rimDark, light, dark, glint;
};
/// Draws a frame of an animated pool. The ripples are longer while a fighter wades through it.
void paintPool(Drawing& d, const PictureEntry& wanted, const Pool& pool);

std::map<char, Scenery> townHouses();
const Scenery& sceneryOf(char sign);

/// Objects of the world map; the origin is at their base.
struct WorldThing {
  Scenery thing;
  Point place;
};
engine::Image paintWorld();
const std::vector<WorldThing>& worldThings();

}  // namespace art
