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
  void put(const Shape& shape, Color light, Color dark, float gloss = 0) const;
  /// For a smaller part, which has that place.
  ThingPen at(Point place, float size, float turned = 0) const;
};

/// A sign that lies on each piece of an outfit, whatever that is.
using Crest = void (*)(const ThingPen& pen);
Crest findCrest(std::string_view word);  ///< null without a word

/// What a thing is made of.
struct ThingLook {
  Color light, dark;
  Crest crest = nullptr;
};

ThingLook lookOfThing(const std::string& looks);  ///< what `PictureEntry::looks` says

}  // namespace art
