#pragma once
#include <cmath>
#include <map>

#include "engine/draw/image.h"
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// Places for many things without a pattern: between 0 and 1, the same on every machine.
inline float scatter(int i, float step = .618034f) {
  const float x = static_cast<float>(i + 1) * step;
  return x - std::floor(x);
}

/// What levels are made of.
struct Scenery {
  Size size;
  Point foot;                                ///< what comes to stand on the ground, from its lower left corner
  std::function<void(const Pen& pen)> draw;  ///< from its foot
  float haze = 0;                            ///< how much of it the air hides: it stands far away
  Color air = 0xe2eeec;
  float unit = 1;  ///< of its pen

  Scenery inTheDistance(Color air) const;
};
engine::Image paint(const Scenery& scenery);

/// What one walks on: what grows there, a trodden path, and the earth that shows below terraces.
struct Soil {
  Color light = 0xb9e070, middle = 0x6fae3e, dark = 0x3f7a34, path = 0xe9cf9a, pathDark = 0xc79a62, earth = 0xb58552,
        earthDark = 0x6e4528;
};

void drawBamboo(const Pen& pen, float x, float top, float lean, bool isFar);
Scenery ground(const Soil& soil);  ///< a strip that begins anew where it ends
/// A town's stones: the road, the square behind it, and what grows between and beyond them.
struct Paving {
  Color road = 0xeadfc8, roadDark = 0xcdb995, square = 0xf4ead4, squareDark = 0xd9c6a2, kerb = 0xfff8e8,
        kerbDark = 0xa8987e, joint = 0xa8b47a, grass = 0x8cc552, grassDark = 0x5d9438;
};
Scenery street(float depth, const Paving& paving);  ///< as ground, so deep that one can go up and down on it
Scenery terrace(float width, const Soil& soil);     ///< stands at its left end
/// What carries terraces: part on part from the ground up, all alike, so that a map needs few pictures for it.
struct Post {
  Color light, dark;
  float half = 0;  ///< of its width; 0: nothing carries them
  float part = 16, corner = 1;
  int shafts = 1;
  Color ring = Color(0, 0), ringDark = kShadow;  ///< between two parts
};
Scenery post(float height, const Post& post);
/// Something liquid in a hollow, with what floats on it.
struct Pool {
  Color rim, rimDark, light, dark, glint;
};
void paintPool(Drawing& d, const PictureEntry& wanted, const Pool& pool);  ///< it moves; more when somebody wades

std::map<char, Scenery> townHouses();
const Scenery& sceneryOf(char sign);

/// The map of the world: the land, and what lies on it, each from its foot.
struct WorldThing {
  Scenery thing;
  Point place;
};
engine::Image paintWorld();
const std::vector<WorldThing>& worldThings();

}  // namespace art
