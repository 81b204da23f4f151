#include "Classes/world/map/terrain.h"

#include <algorithm>
#include <cmath>

Terrain::Terrain(int columns, int rows, Size tile)
    : columns_(columns),
      rows_(rows),
      tile_(tile),
      tiles_(static_cast<size_t>(columns) * static_cast<size_t>(rows), FREE) {
  std::fill_n(tiles_.begin(), columns, SOLID);
}

Terrain::Tile Terrain::at(int column, int row) const {
  if (row >= rows_) return FREE;
  return tiles_[place(std::clamp(column, 0, columns_ - 1), std::max(row, 0))];
}

// Objects that aren't on the map yet have coordinates of ±FLT_MAX, so these are limited before the conversion to int.
int Terrain::columnOf(float x) const {
  return static_cast<int>(std::clamp(x / tile_.width, 0.f, static_cast<float>(columns_ - 1)));
}
int Terrain::rowOf(float y) const {
  return static_cast<int>(std::clamp(y / tile_.height, 0.f, static_cast<float>(rows_)));
}

bool Terrain::findObstacle(Point from, Point to, Point& reached) const {
  constexpr float kNoWay = 10000;  // in tiles; if it is longer, one point isn't on the map
  const Point way = to - from;
  const float length = std::max(std::abs(way.x) / tile_.width, std::abs(way.y) / tile_.height);
  if (!(length < kNoWay)) return false;
  const float steps = std::ceil(length * 2);  // half a tile at most, so that no step skips a tile
  Point last = from;
  for (float step = 1; step < steps; ++step) {
    const Point next = from + way * (step / steps);
    if (findGround(last, next, reached) || findWall(last, next, reached)) return true;
    last = next;
  }
  return findGround(last, to, reached) || findWall(last, to, reached);
}

/// Finds the ground line that a movement down crosses, or that an object rests on.
bool Terrain::findGround(Point from, Point to, Point& reached) const {
  if (to.y > from.y || (to.y == from.y && to.x != from.x)) return false;
  const int row = rowOf(from.y - tile_.height / 2);  // an object below the lowest ground line is lifted onto it
  const float line = (static_cast<float>(row) + .5f) * tile_.height;
  if (line < to.y || at(columnOf(to.x), row) == FREE) return false;
  reached = {to.x, line};
  return true;
}

bool Terrain::findWall(Point from, Point to, Point& reached) const {
  constexpr float kHair = 1.f / 64;  // keeps the point outside the wall, which includes its border
  if (at(from) == SOLID) return false;
  const int column = columnOf(to.x), row = rowOf(to.y);
  if (at(column, rowOf(from.y)) == SOLID) {
    const bool right = to.x > from.x;
    reached = {static_cast<float>(right ? column : column + 1) * tile_.width - (right ? kHair : 0), from.y};
    return true;
  }
  if (to.y <= from.y || at(column, row) != SOLID) return false;
  reached = {to.x, static_cast<float>(row) * tile_.height - kHair};
  return true;
}
