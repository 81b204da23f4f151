#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "tools/contentpack/files/output.h"

namespace contentpack {

/// A part of a level, at most as wide as the widest phone. It is written like a map (makers/maps.cpp); digits mark
/// positions for enemies and objects.
struct Piece {
  static constexpr int kColumns = 45, kFewest = 38, kRows = 23;
  static constexpr float kPoints = 16;  // size of a tile in points; each character in `rows` is a tile

  std::vector<std::string> rows;        // from top to bottom, all of the same width, without the marks
  std::map<char, engine::Point> marks;  // positions on the ground, relative to the piece's lower left corner

  float width() const { return static_cast<float>(rows.back().size()) * kPoints; }
  Piece mirrored() const;
};

/// All pieces in a folder. A file contains several pieces. Each is a line with its name, and then its rows from the top
/// down to the ground.
class Pieces {
 public:
  /// Reports pieces with platforms that a hero can't reach, or with marks in the air.
  Pieces(const std::string& folder, Problems& problems);
  std::optional<Piece> find(const std::string& name) const;  ///< "bridge", or "bridge mirrored"

 private:
  void read(const std::string& file, Problems& problems);
  std::map<std::string, Piece> pieces_;
};

}  // namespace contentpack
