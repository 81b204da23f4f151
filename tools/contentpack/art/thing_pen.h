#pragma once
#include "tools/contentpack/art/brushes/drawing.h"

namespace art {

/// Draws a thing, or a part of it, around (0, 0) and within a disc of radius 1.
struct ThingPen {
  Drawing& d;
  Point centre;
  float radius;
  float turn = 0;  // clockwise

  Shape placed(const Shape& shape) const;
  void put(const Shape& shape, Colour light, Colour dark, float gloss = 0) const;
  /// For a smaller part, which has that place.
  ThingPen at(Point place, float size, float turned = 0) const;
};

/// What a thing is made of. The crest lies on each piece of an outfit, whatever that is, and on no other's.
struct ThingLook {
  Colour light, dark;
  void (*crest)(const ThingPen& pen) = nullptr;
};

struct Outfit {
  std::string_view words[3];  // one of them is in the names of its pieces
  ThingLook look;
  bool hasColours() const { return look.light.a > 0; }  ///< else each piece has its own
};
const Outfit* outfitOf(std::string_view name);  ///< null for what belongs to none

}  // namespace art
