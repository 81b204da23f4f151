/*
 * Turns lines and convex polygons into quads for the canvas. Each line of a path becomes one quad
 * whose ends are cut along the joints, so neighbours share their corners. A polygon is filled as a
 * fan around its first corner, then outlined with the same line code.
 */
#include "engine/draw/shapes.h"

#include "engine/draw/canvas.h"

namespace engine {
namespace {

constexpr float kLongestSpike = 5;  // miter limit, in half line widths

uint32_t inVertex(ColorA c) { return premultiplied({c.r, c.g, c.b}, c.a); }

/// Returns the vector from a point of the line to the left corner of the joint there.
Point towardsEdge(Point before, Point after, float width) {
  // `middle.dot(left)` is the cosine of half the turn, so a sharper turn gives a longer vector.
  // For a width of 2 and a turn from (1, 0) to (0, 1) it is .71, which gives a length of 1.41 and
  // the corner (-1, 1).
  const Point left{-before.y, before.x}, leftAfter{-after.y, after.x};
  const Point middle = (left + leftAfter).normalized();
  return middle * (width / 2 * std::min(kLongestSpike, 1 / std::max(.01f, middle.dot(left))));
}

void drawLine(Canvas& canvas, const std::vector<Point>& points, float width, ColorA color, bool closed) {
  const size_t count = points.size(), lines = closed ? count : count - 1;
  // `count - 1` wraps around for an empty list, so this must return before `lines` is used.
  if (count < 2 || width <= 0 || !canvas.shows(color.a)) return;
  const auto direction = [&](size_t from) { return (points[(from + 1) % count] - points[from % count]).normalized(); };
  const Transform& t = canvas.transform();
  Vertex* vertex = canvas.quads({}, lines);
  for (size_t i = 0; i < lines; ++i) {
    const Point way = direction(i);
    const Point before = closed || i > 0 ? direction(i + count - 1) : way;
    const Point after = closed || i + 1 < lines ? direction(i + 1) : way;
    const Point from = points[i], to = points[(i + 1) % count];
    const Point atFrom = towardsEdge(before, way, width), atTo = towardsEdge(way, after, width);
    for (Point p : {t(from + atFrom), t(to + atTo), t(from - atFrom), t(to - atTo)})
      *vertex++ = {p.x, p.y, 0, 0, inVertex(color)};
  }
}

}  // namespace

void drawLine(Canvas& canvas, const std::vector<Point>& points, float width, ColorA color) {
  drawLine(canvas, points, width, color, false);
}

void drawPolygon(Canvas& canvas, const std::vector<Point>& corners, ColorA fill, float width, ColorA border) {
  if (canvas.shows(fill.a))
    for (size_t i = 1; i + 1 < corners.size(); i += 2) {
      // Two triangles that share the first corner.
      Vertex* vertex = canvas.quads({});
      // Five corners give the quads 1, 0, 2, 3 and 3, 0, 4, 4: with an odd count, the last
      // triangle is empty.
      for (Point corner : {corners[i], corners[0], corners[i + 1], corners[std::min(i + 2, corners.size() - 1)]}) {
        const Point place = canvas.transform()(corner);
        *vertex++ = {place.x, place.y, 0, 0, inVertex(fill)};
      }
    }
  drawLine(canvas, corners, width, border, true);
}

}  // namespace engine
