#pragma once
#include "Classes/ui/layout/layout.h"

/// A short text on an item's picture, usually on a label that fits its width.
struct WordPlate {
  int tag;            ///< tag and z-order in the cell
  const char* frame;  ///< null: only the text
  ui::Place place;
  float room;  ///< margin beside the text
  Color color;
  float size = 10;

  /// Writes `words` onto the cell, or hides the plate if they are empty.
  void write(Node& cell, const std::string& words) const;
};
