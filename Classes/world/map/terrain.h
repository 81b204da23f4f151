#pragma once
#include <cstdint>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

/// The ground that bodies stand on and run against: a byte for each tile of a map. Feet rest on a tile's middle, the
/// ground line, so that whoever stands is still on solid ground. The lowest row always carries, and beyond its left and
/// right edge the map goes on as it ends.
class Terrain {
 public:
  enum Tile : uint8_t {
    FREE = 0,
    SOLID = 1,
    TERRACE = 2,  ///< stops only what falls
  };

  Terrain() = default;
  /// All free but the floor.
  Terrain(int columns, int rows, Size tile);

  void set(int column, int row, Tile tile) { tiles_[place(column, row)] = tile; }
  /// Row 0 is the lowest one.
  Tile at(int column, int row) const;
  Tile at(Point point) const { return at(columnOf(point.x), rowOf(point.y)); }

  int getColumns() const { return columns_; }
  int getRows() const { return rows_; }
  Size getTileSize() const { return tile_; }

  /// True when something is in the way: then `reached` is the ground to stand on, or the last free point. Else it is
  /// left as it was. Who begins inside of a wall may leave it.
  bool findObstacle(Point from, Point to, Point& reached) const;

 private:
  size_t place(int column, int row) const {
    return static_cast<size_t>(row) * static_cast<size_t>(columns_) + static_cast<size_t>(column);
  }
  int columnOf(float x) const;
  int rowOf(float y) const;
  bool findGround(Point from, Point to, Point& reached) const;
  bool findWall(Point from, Point to, Point& reached) const;

  int columns_ = 0, rows_ = 0;
  Size tile_{16, 16};
  std::vector<Tile> tiles_;
};
