#pragma once
#include <vector>

#include "engine/core/color.h"
#include "engine/core/geometry.h"

namespace engine {

class Canvas;

// Lines and areas for custom `draw` functions. Positions and widths are in the node's space.
//   drawPolygon(canvas, {{0, 0}, {20, 0}, {10, 10}}, kBlack, 1, kWhite);

/// Draws a line through all points, with pointed corners.
void drawLine(Canvas& canvas, const std::vector<Point>& points, float width, ColorA color);
/// Draws a convex polygon and its outline.
void drawPolygon(Canvas& canvas, const std::vector<Point>& corners, ColorA fill, float width = 0, ColorA border = {});

}  // namespace engine
