#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "tools/contentpack/files/output.h"

namespace contentpack {

/// A picture that the game asks for.
struct PictureEntry {
  std::string name;
  std::vector<std::string> sheets;  // without ".plist"; none: it is a file of its own
  engine::Size size;                // in points
  std::string caption;
  std::string colour;   // names one, or makes one of its own
  std::string subject;  // what a thing from the tables is called
  std::string looks{};  // of a creature: its plan and its words, as in creatures/kinds.tsv; of a thing: art/things.cpp

  bool has(std::string_view word) const { return name.find(word) != name.npos; }
  int number() const;  ///< the last one in its name, but for its version; 0 without
};

/// All that the lists in `folder` name.
std::vector<PictureEntry> readPictureEntries(const std::string& folder, Problems& problems);

}  // namespace contentpack
