#pragma once
#include "Classes/lib/cooked_num.h"
#include "engine/core/geometry.h"

/// A point that is masked in memory, so that cheating tools can't find or change a fighter's position. It converts to
/// and from a plain `Point`.
struct QZCKPoint {
  using Point = engine::Point;

  QZCKPoint() = default;
  QZCKPoint(float x, float y) : x(x), y(y) {}
  QZCKPoint(Point point) : x(point.x), y(point.y) {}

  Point toPoint() const { return {x, y}; }
  operator Point() const { return toPoint(); }
  float getLength() const { return toPoint().length(); }
  Point normalize() const { return toPoint().normalized(); }

  QZCKPoint& operator+=(Point way) { return *this = toPoint() + way; }
  QZCKPoint& operator-=(Point way) { return *this = toPoint() - way; }
  friend Point operator+(const QZCKPoint& a, Point b) { return a.toPoint() + b; }
  friend Point operator-(const QZCKPoint& a, Point b) { return a.toPoint() - b; }
  friend Point operator*(const QZCKPoint& a, float k) { return a.toPoint() * k; }
  friend Point operator/(const QZCKPoint& a, float k) { return a.toPoint() / k; }
  friend bool operator==(const QZCKPoint& a, const QZCKPoint& b) { return a.toPoint() == b.toPoint(); }
  friend bool operator==(const QZCKPoint& a, Point b) { return a.toPoint() == b; }

  QZCookedNum<float> x, y;
};
