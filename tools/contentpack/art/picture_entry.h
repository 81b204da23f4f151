#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "tools/contentpack/files/output.h"

namespace contentpack {

/// A picture that the game needs.
struct PictureEntry {
  std::string name;
  std::vector<std::string> sheets;  // sheets that contain the picture, without ".plist"; empty = a file of its own
  engine::Size size;                // in points
  std::string caption;
  std::string colour;   // a colour name, or a text that decides the colour
  std::string subject;  // name of the item, skill or pet in the tables
  // description of the look: for a creature as in creatures/kinds.tsv, for an item as in art/things.cpp
  std::string looks{};

  bool has(std::string_view word) const { return name.find(word) != name.npos; }
  int number() const;  ///< returns the last number in the name, except a version such as "ver2"; 0 = none
};

/// Reads the pictures listed in `folder`.
std::vector<PictureEntry> readPictureEntries(const std::string& folder, Problems& problems);

}  // namespace contentpack
