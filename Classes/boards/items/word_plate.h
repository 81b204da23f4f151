#pragma once
#include "Classes/ui/layout/layout.h"

/// A few words on an item's picture, mostly on a small plate that is as wide as they need.
struct WordPlate {
  int tag;            ///< in the cell, and how high it lies there
  const char* frame;  ///< null = the words alone
  ui::Place place;
  float room;  ///< beside the words
  Color color;
  float size = 10;

  /// Without words it isn't there.
  void write(Node& cell, const std::string& words) const;
};
