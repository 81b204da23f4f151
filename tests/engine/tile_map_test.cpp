/*
 * Checks that a tile map is read correctly and that just the tiles within the canvas reach the
 * device. The first test looks up single tiles of a small map. The second writes a map of 1000 by
 * 100 tiles, puts a counting device in place of the current one, and draws the map at several
 * positions and scales.
 */
#include "engine/figures/tile_map.h"

#include <gtest/gtest.h>

#include "engine/draw/canvas.h"
#include "engine/stage/director.h"
#include "tests/folder.h"

namespace engine {
namespace {

struct TileMapTest : testing::Test, Folder {
  ~TileMapTest() override { endFrame(); }
};

TEST_F(TileMapTest, ReadsTilesInAllEncodings) {
  Ref<TileMap> map = TileMap::create("tests/data/figures/hill.tmx");
  ASSERT_TRUE(map);
  const float scale = director().getContentScaleFactor();
  // The file counts in pixels, the map in points.
  EXPECT_EQ(map->getTileSize(), (Size{16 / scale, 16 / scale}));
  EXPECT_EQ(map->getContentSize(), (Size{96 / scale, 64 / scale}));
  EXPECT_FALSE(map->findLayer("water"));
  const auto* solid = map->findLayer("solid");  // base64
  ASSERT_TRUE(solid);
  EXPECT_FALSE(solid->visible);
  EXPECT_EQ(solid->at(1, 1), 2u);
  EXPECT_EQ(solid->at(5, 3), 1u);
  EXPECT_EQ(solid->at(5, 2), 0u);
  // The map has 96 / 16 = 6 columns and 64 / 16 = 4 rows, so column -1 and row 4 are outside. They
  // read as 0, like an empty tile.
  EXPECT_EQ(solid->at(-1, 3), 0u);
  EXPECT_EQ(solid->at(0, 4), 0u);
  EXPECT_EQ(map->findLayer("ground")->at(2, 3), 3u);  // csv
}

/// Counts the tiles that are drawn.
struct CountingDevice : Device {
  void draw(const Batch& batch) override {
    ++calls;
    // Each tile has four vertices.
    quads += batch.vertices.size() / 4;
  }
  size_t calls = 0, quads = 0;
};

TEST_F(TileMapTest, OnlyVisibleTilesAreDrawn) {
  std::filesystem::copy("tests/data/figures/ground.png", folder);
  std::ofstream file(folder + "wide.tmx");
  file << R"(<map orientation="orthogonal" width="1000" height="100" tilewidth="16" tileheight="16">
    <tileset firstgid="1" tilewidth="16" tileheight="16" spacing="2" margin="1"><image source="ground.png"/></tileset>
    <layer name="ground"><data encoding="csv">1)";
  // The first tile is already in the text above, so the loop adds the other 99999.
  for (int i = 1; i < 100000; ++i) file << ',' << 1 + i % 4;
  file << "</data></layer></map>";
  // Writes out what is still buffered before the map is read.
  file.close();
  Ref<TileMap> map = TileMap::create(folder + "wide.tmx");
  ASSERT_TRUE(map);

  Device& before = Device::current();
  CountingDevice device;
  Device::use(&device);
  const float tile = map->getTileSize().width;
  // The canvas shows 10 by 5 tiles. Shifted by 100.5 and 20.25 tiles, it cuts through tiles at its
  // edges, so 11 columns and 6 rows are partly visible. At half scale, twice as many fit each way.
  struct {
    Point position;
    float scale;
    size_t quads;
  } cases[] = {
      {{0, 0}, 1, 10 * 5},
      {{-100.5f * tile, -20.25f * tile}, 1, 11 * 6},
      {{-999 * tile, -99 * tile}, 1, 1},  // only the upper right tile
      {{0, 0}, .5f, 20 * 10},
      {{11 * tile, 0}, 1, 0},
      {{0, 0}, 0, 0},
  };
  for (auto& [position, scale, quads] : cases) {
    device.calls = device.quads = 0;
    map->setPosition(position);
    map->setScale(scale);
    Canvas canvas;
    canvas.begin({10 * tile, 5 * tile});
    map->visit(canvas);
    canvas.end();
    EXPECT_EQ(device.quads, quads) << position.x << " × " << scale;
    // The visible tiles go out in a single batch, and without one there is no call at all.
    EXPECT_EQ(device.calls, quads > 0 ? 1u : 0u);
  }
  // `device` ends with this function, so it can't stay in use.
  Device::use(&before);
}

}  // namespace
}  // namespace engine
