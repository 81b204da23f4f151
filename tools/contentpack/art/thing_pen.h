#pragma once
#include "tools/contentpack/art/brushes/drawing.h"

namespace art {

/// Draws an item, or a part of one, around (0, 0) in a disc of radius 1.
struct ThingPen {
  Drawing& d;
  Point centre;
  float radius;
  float turn = 0;  // clockwise

  Shape placed(const Shape& shape) const;
  void put(const Shape& shape, Color light, Color dark, float gloss = 0) const;
  /// Returns a pen for a smaller part.
  ThingPen at(Point place, float size, float turned = 0) const;
};

/// The sign of an outfit, which is drawn on all its pieces.
using Crest = void (*)(const ThingPen& pen);
Crest findCrest(std::string_view word);  ///< null for an empty word

/// The look of an item: its colours, and the sign of its outfit. Null: the item belongs to no outfit.
struct ThingLook {
  Color light, dark;
  Crest crest = nullptr;
};

ThingLook lookOfThing(const std::string& looks);  ///< reads `PictureEntry::looks`

}  // namespace art
