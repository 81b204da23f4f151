#pragma once
#include <functional>
#include <vector>

#include "engine/core/geometry.h"

namespace art {

using engine::Point;
using engine::Rect;
using engine::Size;

/// A signed distance function: positive outside of the shape, negative inside. Borders, bevels and shadows are
/// calculated from it. In points, y up, as in the game.
using Shape = std::function<float(Point)>;

Shape box(const Rect& rect, float radius = 0);
Shape disc(Point centre, float radius);
Shape ellipse(Point centre, float halfWidth, float halfHeight);
Shape line(std::vector<Point> path, float width);  ///< with round ends
/// Closed outlines; one in the opposite direction cuts a hole.
Shape polygon(std::vector<std::vector<Point>> outlines);
Shape polygon(std::vector<Point> corners, float rounding = 0);

Point onCircle(Point centre, float radius, float degrees);  ///< clockwise from the top
/// Returns the corners of a regular polygon, the first one at `degrees` from the top. With `inner`, those of a star.
std::vector<Point> around(Point centre, float radius, int corners, float inner = 0, float degrees = 0);
/// Returns a part of a circle as a path for lines.
std::vector<Point> arc(Point centre, float radius, float from, float to);

Shape grown(Shape shape, float by);
Shape border(Shape shape, float width);  ///< a band along the inner side of its edge
Shape moved(Shape shape, Point by);
Shape turned(Shape shape, Point centre, float degrees);  ///< clockwise
Shape flipped(Shape shape, Point centre, bool sideways, bool upsideDown);
Shape mirrored(Shape shape, float x);  ///< the part left of x, mirrored to the right
Shape operator|(Shape a, Shape b);     ///< union
Shape operator&(Shape a, Shape b);     ///< intersection
Shape operator-(Shape a, Shape b);     ///< difference

}  // namespace art
