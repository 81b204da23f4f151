#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/stage/node.h"

namespace engine {

/// A background made of tiles, from a .tmx file. Its origin is the lower left corner, its content size the size of all
/// tiles in points. Only visible tiles are drawn.
class TileMap : public Node {
 public:
  /// Returns null and logs the error if the file or one of its pictures is missing or damaged.
  static TileMap* create(std::string_view file);

  struct Layer {
    std::string name;
    bool visible;
    int columns, rows;
    std::vector<uint32_t> tiles;  // row by row from the top

    /// Returns the tile number as it is in the file; 0: no tile, or outside the map. Row 0 is the top row.
    uint32_t at(int column, int row) const {
      const bool inside = column >= 0 && row >= 0 && column < columns && row < rows;
      return inside ? tiles[static_cast<size_t>(row) * static_cast<size_t>(columns) + static_cast<size_t>(column)] : 0;
    }
  };
  const std::vector<Layer>& getLayers() const { return layers_; }  ///< from back to front
  const Layer* findLayer(std::string_view name) const;
  int getColumns() const { return columns_; }
  int getRows() const { return rows_; }
  Size getTileSize() const { return tile_; }  ///< in points

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  friend class TileMapReader;
  struct TileSet {
    uint32_t first, count;
    Ref<Texture> texture;
    int columns;
    Point origin, step;  // in the texture: upper left corner of the first tile, and distance to the next
    Size size;
  };
  struct Range {
    int left, right, top, bottom;
  };
  Range inView(const Canvas& canvas) const;
  void draw(Canvas& canvas, const Layer& layer, const TileSet& set, const Range& range) const;

  int columns_ = 0, rows_ = 0;
  Size tile_;
  std::vector<TileSet> sets_;
  std::vector<Layer> layers_;
};

}  // namespace engine
