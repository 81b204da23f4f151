#pragma once
#include <vector>

#include "engine/core/color.h"
#include "engine/core/geometry.h"

namespace engine {

class Canvas;

// Lines and areas for own `draw` functions, in the node's space; so are their widths.
//   drawPolygon(canvas, {{0, 0}, {20, 0}, {10, 10}}, black, 1, white);

/// One line through all points, with pointed corners.
void drawLine(Canvas& canvas, const std::vector<Point>& points, float width, ColorA color);
/// A closed area that bulges inwards nowhere, and the line around it.
void drawPolygon(Canvas& canvas, const std::vector<Point>& corners, ColorA fill, float width = 0, ColorA border = {});

}  // namespace engine
