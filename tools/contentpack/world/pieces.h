#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "tools/contentpack/files/output.h"

namespace contentpack {

/// A stretch of a level, as wide as the widest phone shows, or a little less. It is written as maps are
/// (makers/maps.cpp); digits mark where somebody or something may stand.
struct Piece {
  static constexpr int kColumns = 45, kFewest = 38, kRows = 23;
  static constexpr float kPoints = 16;  // of a sign

  std::vector<std::string> rows;        // the highest first, all as wide as it is; without its marks
  std::map<char, engine::Point> marks;  // where feet stand there, from its lower left corner

  float width() const { return static_cast<float>(rows.back().size()) * kPoints; }
  Piece mirrored() const;
};

/// All pieces in a folder. A file holds several: a name on a line of its own, and the picture down to its ground.
class Pieces {
 public:
  /// Refuses what a hero could not reach, and marks in the air.
  Pieces(const std::string& folder, Problems& problems);
  std::optional<Piece> find(const std::string& name) const;  ///< "bridge", or "bridge mirrored"

 private:
  void read(const std::string& file, Problems& problems);
  std::map<std::string, Piece> pieces_;
};

}  // namespace contentpack
