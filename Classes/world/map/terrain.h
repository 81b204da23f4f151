#pragma once
#include <cstdint>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

/// The solid parts of a map: a byte for each tile. Objects stand on the ground line in the middle of a tile, so their
/// position is inside solid ground. The lowest row is always solid. Beyond the left and right edge, the outermost
/// columns continue.
class Terrain {
 public:
  enum Tile : uint8_t {
    FREE = 0,
    SOLID = 1,
    TERRACE = 2,  ///< only stops falling objects
  };

  Terrain() = default;
  /// Creates a map that is free except for its lowest row.
  Terrain(int columns, int rows, Size tile);

  void set(int column, int row, Tile tile) { tiles_[place(column, row)] = tile; }
  /// Row 0 is the lowest row.
  Tile at(int column, int row) const;
  Tile at(Point point) const { return at(columnOf(point.x), rowOf(point.y)); }

  int getColumns() const { return columns_; }
  int getRows() const { return rows_; }
  Size getTileSize() const { return tile_; }

  /// Returns whether something is in the way. `reached` is then the ground to stand on, or the last free point.
  /// Otherwise it doesn't change. An object that starts inside a wall can leave it.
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
