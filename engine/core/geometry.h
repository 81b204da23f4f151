#pragma once
#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

/// A position or a vector, in points: x to the right, y up.
struct Point {
  float x = 0, y = 0;

  Point operator+(Point p) const { return {x + p.x, y + p.y}; }
  Point operator-(Point p) const { return {x - p.x, y - p.y}; }
  Point operator-() const { return {-x, -y}; }
  Point operator*(float k) const { return {x * k, y * k}; }
  Point operator/(float k) const { return {x / k, y / k}; }
  Point& operator+=(Point p) { return *this = *this + p; }
  Point& operator-=(Point p) { return *this = *this - p; }
  bool operator==(const Point&) const = default;

  float length() const { return std::sqrt(x * x + y * y); }
  float distance(Point p) const { return (*this - p).length(); }
  float dot(Point p) const { return x * p.x + y * p.y; }
  /// The same direction with length 1; (0, 0) points to the right.
  Point normalized() const {
    const float size = length();
    return size > 0 ? *this / size : Point{1, 0};
  }
  /// Returns where (1, 0) points after a clockwise turn. Doesn't call the C library's sine: its last bit differs
  /// between devices, and a fight must run the same on all of them.
  static Point direction(float degrees) {
    const long quarters = std::lrint(degrees * (1 / 90.f));
    const double x = (90. * quarters - degrees) * (std::numbers::pi / 180), xx = x * x;
    const auto sine =
        static_cast<float>(x * (1 - xx * (1. / 6 - xx * (1. / 120 - xx * (1. / 5040 - xx * (1. / 362880))))));
    const auto cosine = static_cast<float>(
        1 - xx * (1. / 2 - xx * (1. / 24 - xx * (1. / 720 - xx * (1. / 40320 - xx * (1. / 3628800))))));
    const Point way = quarters % 2 ? Point{sine, -cosine} : Point{cosine, sine};
    return quarters & 2 ? -way : way;
  }
};

struct Size {
  float width = 0, height = 0;

  Size operator*(float k) const { return {width * k, height * k}; }
  bool operator==(const Size&) const = default;
};

struct Rect {
  Point origin;
  Size size;

  Rect() = default;
  Rect(Point o, Size s) : origin(o), size(s) {}
  Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}
  bool operator==(const Rect&) const = default;

  float minX() const { return origin.x; }
  float minY() const { return origin.y; }
  float maxX() const { return origin.x + size.width; }
  float maxY() const { return origin.y + size.height; }
  Point center() const { return {origin.x + size.width / 2, origin.y + size.height / 2}; }
  bool contains(Point p) const { return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY(); }
  bool intersects(const Rect& r) const {
    return minX() <= r.maxX() && r.minX() <= maxX() && minY() <= r.maxY() && r.minY() <= maxY();
  }
  /// Returns the area common to both. If they don't overlap, its width or height is 0.
  Rect intersection(const Rect& r) const {
    const float x = std::max(minX(), r.minX()), y = std::max(minY(), r.minY());
    return {x, y, std::max(0.f, std::min(maxX(), r.maxX()) - x), std::max(0.f, std::min(maxY(), r.maxY()) - y)};
  }
};

/// An affine transform: (x, y) → (a x + c y + tx, b x + d y + ty).
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// Combines two transforms: `inner` is applied first.
  Transform operator*(const Transform& inner) const {
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  Transform inverse() const;
  /// Returns the bounding box of the transformed rectangle.
  Rect operator()(const Rect& r) const;
};

}  // namespace engine
