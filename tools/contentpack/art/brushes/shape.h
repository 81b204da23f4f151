#pragma once
#include <functional>
#include <vector>

#include "engine/core/geometry.h"

namespace art {

using engine::Point;
using engine::Rect;
using engine::Size;

/// A shape says how far a place lies outside of it; negative within. Rims, bevels and shadows follow
/// from that distance. In points, y up, as in the game.
using Shape = std::function<float(Point)>;

Shape box(const Rect& rect, float radius = 0);
Shape disc(Point centre, float radius);
Shape ellipse(Point centre, float halfWidth, float halfHeight);
Shape line(std::vector<Point> path, float width);  ///< with round ends
/// Closed outlines; one that runs the other way round cuts a hole.
Shape polygon(std::vector<std::vector<Point>> outlines);
Shape polygon(std::vector<Point> corners, float rounding = 0);

Point onCircle(Point centre, float radius, float degrees);  ///< clockwise from the top
/// Corners around a centre, the first one above it: three make a triangle. With `inner` a star.
std::vector<Point> around(Point centre, float radius, int corners, float inner = 0, float degrees = 0);
/// A part of a circle as a path for lines.
std::vector<Point> arc(Point centre, float radius, float from, float to);

Shape grown(Shape shape, float by);
Shape border(Shape shape, float width);  ///< the band along the inside of its edge
Shape moved(Shape shape, Point by);
Shape turned(Shape shape, Point centre, float degrees);  ///< clockwise
Shape flipped(Shape shape, Point centre, bool sideways, bool upsideDown);
Shape mirrored(Shape shape, float x);  ///< what lies left of x, on both sides
Shape operator|(Shape a, Shape b);     ///< both
Shape operator&(Shape a, Shape b);     ///< what they share
Shape operator-(Shape a, Shape b);     ///< the first without the second

}  // namespace art
