/*
 * Inverts affine transforms and finds the upright box around a transformed rectangle.
 */
#include "engine/core/geometry.h"

namespace engine {

Transform Transform::inverse() const {
  const float area = a * d - b * c;
  if (area == 0) return {0, 0, 0, 0, 0, 0};  // scaled to 0: there is no inverse, so every point maps to the origin
  const float k = 1 / area;
  // For a scale by 2 with tx = 6, the area is 4 and k is 0.25, so the inverse has a = 0.5 and tx =
  // -12 * 0.25 = -3.
  return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

Rect Transform::operator()(const Rect& r) const {
  // After a rotation or mirroring, any corner can be the lowest, so all four are compared.
  const Point corners[] = {(*this)(Point{r.minX(), r.minY()}), (*this)(Point{r.maxX(), r.minY()}),
                           (*this)(Point{r.minX(), r.maxY()}), (*this)(Point{r.maxX(), r.maxY()})};
  Point low = corners[0], high = corners[0];
  for (Point p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low, {high.x - low.x, high.y - low.y}};
}

}  // namespace engine
