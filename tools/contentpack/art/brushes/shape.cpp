/*
 * Describes shapes as functions from a point to a signed distance. Simple bodies calculate it
 * directly, while lines and polygons search all their edges. The other functions wrap a shape:
 * they change the point before they ask it, as for moving and turning, or change the distance that
 * it returns, as for growing and combining. Each result keeps copies of its inputs, so it can
 * outlive them.
 */
#include "tools/contentpack/art/brushes/shape.h"

#include <limits>
#include <numbers>

namespace art {
namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

/// The edges as arrays of numbers, so that the compiler can vectorise the loop.
struct Edges {
  std::vector<float> x, y, dx, dy, perSquare;

  void add(Point from, Point to) {
    const Point way = to - from;
    const float square = way.dot(way);
    // A repeated point adds no edge, so the division below never gets a zero.
    if (square == 0) return;
    x.push_back(from.x), y.push_back(from.y), dx.push_back(way.x), dy.push_back(way.y);
    perSquare.push_back(1 / square);
  }
  // Projects the point onto each edge; the clamp to 0…1 makes the nearer end count beyond the
  // edge. Without edges the result is the largest float: far outside.
  float squareDistance(Point p) const {
    float nearest = std::numeric_limits<float>::max();
    for (size_t i = 0; i < x.size(); ++i) {
      const float px = p.x - x[i], py = p.y - y[i];
      const float part = std::min(1.f, std::max(0.f, (px * dx[i] + py * dy[i]) * perSquare[i]));
      const float qx = px - part * dx[i], qy = py - part * dy[i];
      nearest = std::min(nearest, qx * qx + qy * qy);
    }
    return nearest;
  }
  // Counts the edges that a ray to the right crosses, +1 upwards and -1 downwards, so a hole in
  // the opposite direction brings the sum back to 0. A corner exactly at the height of the point
  // counts as below it, which keeps two joined edges from both being counted.
  bool contains(Point p) const {
    int turns = 0;
    for (size_t i = 0; i < x.size(); ++i) {
      const bool above = y[i] > p.y, endsAbove = y[i] + dy[i] > p.y;
      const bool left = dx[i] * (p.y - y[i]) > dy[i] * (p.x - x[i]);
      turns += ((above != endsAbove) & (left == endsAbove)) ? (endsAbove ? 1 : -1) : 0;
    }
    return turns != 0;
  }
};

}  // namespace

Point onCircle(Point centre, float radius, float degrees) {
  return centre + Point{std::sin(degrees * kDegree), std::cos(degrees * kDegree)} * radius;
}

// Measures the distance to a box without its rounding, then subtracts the radius. With half sides
// 2 and 1 and radius .5, a point 3 right of the centre gets x = 1.5, y = -.5 and 1.5 - .5 = 1. The
// radius must not exceed half the shorter side.
Shape box(const Rect& rect, float radius) {
  const Point centre = rect.center(), half{rect.size.width / 2 - radius, rect.size.height / 2 - radius};
  return [=](Point p) {
    const float x = std::abs(p.x - centre.x) - half.x, y = std::abs(p.y - centre.y) - half.y;
    return Point{std::max(x, 0.f), std::max(y, 0.f)}.length() + std::min(std::max(x, y), 0.f) - radius;
  };
}

Shape disc(Point centre, float radius) {
  return [=](Point p) { return p.distance(centre) - radius; };
}

Shape ellipse(Point centre, float halfWidth, float halfHeight) {
  return [=](Point p) {  // an approximation of the distance
    const Point q{(p.x - centre.x) / halfWidth, (p.y - centre.y) / halfHeight};
    const float length = q.length();
    const float slope = Point{q.x / halfWidth, q.y / halfHeight}.length();
    // The slope is 0 only at the centre, where the division is impossible. With equal half axes
    // the formula gives the exact distance of a disc.
    return slope > 0 ? length * (length - 1) / slope : -std::min(halfWidth, halfHeight);
  };
}

Shape line(std::vector<Point> path, float width) {
  Edges edges;
  for (size_t i = 1; i < path.size(); ++i) edges.add(path[i - 1], path[i]);
  return [=](Point p) { return std::sqrt(edges.squareDistance(p)) - width / 2; };
}

namespace {

constexpr float kFar = 30;  // in points: radius of the largest glow around a polygon

/// Returns a polygon. Points further than `reach` from its bounding box get their distance to the box, which is faster
/// to calculate.
Shape polygonWithin(float reach, const std::vector<std::vector<Point>>& outlines) {
  Edges edges;
  Point low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const auto& outline : outlines)
    for (size_t i = 0; i < outline.size(); ++i) {
      edges.add(outline[i], outline[(i + 1) % outline.size()]);
      low = {std::min(low.x, outline[i].x), std::min(low.y, outline[i].y)};
      high = {std::max(high.x, outline[i].x), std::max(high.y, outline[i].y)};
    }
  const Shape around = box({low, {high.x - low.x, high.y - low.y}});
  return [=](Point p) {
    // The box encloses all outlines, so its distance is at most the real one.
    if (const float away = around(p); away > reach) return away;
    const float distance = std::sqrt(edges.squareDistance(p));
    return edges.contains(p) ? -distance : distance;
  };
}

}  // namespace

Shape polygon(std::vector<std::vector<Point>> outlines) { return polygonWithin(kFar, outlines); }

Shape polygon(std::vector<Point> corners, float rounding) {
  // Growing takes the rounding off each distance, so the reach is extended by the same amount.
  const Shape sharp = polygonWithin(kFar + rounding, {std::move(corners)});
  return rounding ? grown(sharp, rounding) : sharp;
}

std::vector<Point> around(Point centre, float radius, int corners, float inner, float degrees) {
  std::vector<Point> points;
  const float step = 360.f / static_cast<float>(corners);
  for (int i = 0; i < corners; ++i) {
    const float at = degrees + step * static_cast<float>(i);
    points.push_back(onCircle(centre, radius, at));
    if (inner) points.push_back(onCircle(centre, inner, at + step / 2));
  }
  return points;
}

std::vector<Point> arc(Point centre, float radius, float from, float to) {
  std::vector<Point> points;
  // About one step per 8 degrees: -60 to 180 gives 30 steps and 31 points, as both ends are
  // included.
  const int steps = std::max(2, static_cast<int>(std::abs(to - from) / 8));
  for (int i = 0; i <= steps; ++i)
    points.push_back(onCircle(centre, radius, from + (to - from) * static_cast<float>(i) / static_cast<float>(steps)));
  return points;
}

Shape grown(Shape shape, float by) {
  return [=](Point p) { return shape(p) - by; };
}

Shape border(Shape shape, float width) {
  // For width .2, distances 0 and -.2 both become 0, -.1 becomes -.1, and -.5 becomes .3, outside
  // again.
  return [=](Point p) { return std::abs(shape(p) + width / 2) - width / 2; };
}

Shape moved(Shape shape, Point by) {
  return [=](Point p) { return shape(p - by); };
}

Shape turned(Shape shape, Point centre, float degrees) {
  const float c = std::cos(degrees * kDegree), s = std::sin(degrees * kDegree);
  // Turning the point anticlockwise turns the picture clockwise.
  return [=](Point p) {
    const Point q = p - centre;
    return shape(centre + Point{c * q.x - s * q.y, s * q.x + c * q.y});
  };
}

Shape flipped(Shape shape, Point centre, bool sideways, bool upsideDown) {
  return [=](Point p) { return shape({sideways ? 2 * centre.x - p.x : p.x, upsideDown ? 2 * centre.y - p.y : p.y}); };
}

Shape mirrored(Shape shape, float x) {
  // Points right of x are looked up on the left, so whatever the shape has on the right
  // disappears.
  return [=](Point p) { return shape({x - std::abs(p.x - x), p.y}); };
}

Shape operator|(Shape a, Shape b) {
  return [=](Point p) { return std::min(a(p), b(p)); };
}
Shape operator&(Shape a, Shape b) {
  return [=](Point p) { return std::max(a(p), b(p)); };
}
Shape operator-(Shape a, Shape b) {
  return [=](Point p) { return std::max(a(p), -b(p)); };
}

}  // namespace art
