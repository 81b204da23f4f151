/*
 * Draws the part of a tile map that the canvas shows. The range of tiles in view is computed once
 * per draw, then each visible layer is drawn from back to front, tile set by tile set. Rows count
 * from the top, but y goes up, so both the range and the places turn rows over.
 */
#include "engine/figures/tile_map.h"

#include <algorithm>

#include "engine/draw/canvas.h"

namespace engine {

const TileMap::Layer* TileMap::findLayer(std::string_view name) const {
  for (const auto& layer : layers_)
    if (layer.name == name) return &layer;
  return nullptr;
}

TileMap::Range TileMap::inView(const Canvas& canvas) const {
  const Rect view = canvas.transform().inverse()(canvas.getView()).intersection(Rect({}, getContentSize()));
  const auto cut = [](float edge, int most) { return std::clamp(static_cast<int>(edge), 0, most); };
  // With 10 rows of height 32 and a view from y 64 to 200, the top is 10 - 7 = 3 and the bottom 10
  // - 2 = 8, so rows 3 to 7 are drawn.
  return {cut(view.minX() / tile_.width, columns_), cut(std::ceil(view.maxX() / tile_.width), columns_),
          rows_ - cut(std::ceil(view.maxY() / tile_.height), rows_), rows_ - cut(view.minY() / tile_.height, rows_)};
}

void TileMap::draw(Canvas& canvas) {
  const Range range = inView(canvas);
  for (const auto& layer : layers_)
    if (layer.visible)
      for (const auto& set : sets_) draw(canvas, layer, set, range);  // one call per texture
}

void TileMap::draw(Canvas& canvas, const Layer& layer, const TileSet& set, const Range& range) const {
  const Paint paint{set.texture, getShaderProgram(), getBlendFunc()};
  const uint32_t color = premultiplied(getDisplayedColor(), getDisplayedOpacity());
  for (int row = range.top; row < range.bottom; ++row)
    for (int column = range.left; column < range.right; ++column) {
      const uint32_t tile = layer.at(column, row) - set.first;  // unsigned: numbers below `first` become very large
      // Also skips empty tiles: 0 - 1 gives 4294967295.
      if (tile >= set.count) continue;
      const int index = static_cast<int>(tile);
      const Point corner{set.origin.x + set.step.x * static_cast<float>(index % set.columns),
                         set.origin.y + set.step.y * static_cast<float>(index / set.columns)};
      const Point place{static_cast<float>(column) * tile_.width, static_cast<float>(rows_ - 1 - row) * tile_.height};
      canvas.picture(paint, {place, tile_}, {corner, set.size}, color);
    }
}

}  // namespace engine
