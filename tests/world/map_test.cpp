/*
 * Checks the ground that objects stand on and the layer that shows it. The terrain tests draw
 * small maps as text and ask where a movement from one point to another is stopped. The layer
 * tests build a map from a file or a flat one, then push, limit, move and shake its camera.
 * Movement that takes time advances only through pass(), which updates the director's action
 * manager in small steps.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Classes/data/levels/level_data.h"
#include "Classes/world/map/game_layer.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "tests/folder.h"

namespace {

// Creates terrain from a drawing. Each character is a tile of 16 points: # solid, = terrace.
Terrain draw(const std::vector<std::string>& rows) {
  // The first string is the top of the map, but rows of the terrain count from the bottom. The
  // loop starts at row 1, so the last string is never read: the bottom row stays as the
  // constructor of Terrain leaves it, and the cases rely on that being ground.
  const int height = static_cast<int>(rows.size());
  Terrain terrain(static_cast<int>(rows[0].size()), height, {16, 16});
  for (int row = 1; row < height; ++row)
    for (size_t column = 0; column < rows[0].size(); ++column) {
      // With 5 strings, row 1 is rows[3] and row 4 is rows[0].
      const char mark = rows[static_cast<size_t>(height - 1 - row)][column];
      terrain.set(static_cast<int>(column), row,
                  mark == '#'   ? Terrain::SOLID
                  : mark == '=' ? Terrain::TERRACE
                                : Terrain::FREE);
    }
  return terrain;
}

TEST(TerrainTest, StopsFallingAndRunningObjects) {
  const Terrain terrain = draw({"      ",  //
                                " ==  #",  // begins at 48, its ground line is at 56
                                "     #",  // 32
                                "     #",  // 16
                                "######"});
  // Stands for "no obstacle" in the cases below.
  const Point kFree{-1, -1};
  struct {
    const char* what;
    // Ground lines lie in the middle of a tile, so the floor is at 8 and the terrace at 48 + 8 =
    // 56. Walls stop an object 1/64 of a point before the tile: the one in column 5 begins at 5 *
    // 16 = 80.
    Point from, to, reached;
  } cases[] = {
      {"lands on the floor", {8, 30}, {8, 2}, {8, 8}},
      {"falls on through the air", {8, 60}, {8, 20}, kFree},
      {"stands", {8, 8}, {8, 7}, {8, 8}},
      {"stands without moving", {8, 8}, {8, 8}, {8, 8}},
      {"a long fall skips no terrace", {24, 78}, {24, 9}, {24, 56}},
      {"jumps through a terrace", {24, 20}, {24, 70}, kFree},
      {"runs beneath a terrace", {8, 52}, {60, 52}, kFree},
      {"runs into a wall", {60, 20}, {95, 20}, {80 - 1.f / 64, 20}},
      {"leaves a wall", {84, 20}, {60, 20}, kFree},
      {"runs on the floor, with its position inside it", {8, 8}, {70, 8}, kFree},
      {"below the level is ground too", {8, 9}, {8, -300}, {8, 8}},
      {"the floor continues beyond the edge", {-50, 20}, {-50, 0}, {-50, 8}},
      {"not on the map yet", {-3.4e38f, -3.4e38f}, {8, 8}, kFree},
  };
  for (const auto& [what, from, to, expected] : cases) {
    // Preset, so that the comparison below also shows that the point is left alone when nothing is
    // in the way.
    Point reached = kFree;
    EXPECT_EQ(terrain.findObstacle(from, to, reached), expected != kFree) << what;
    EXPECT_EQ(reached, expected) << what << ": " << reached.x << ", " << reached.y;
  }
  Point ceiling;
  // The top row begins at 3 * 16 = 48, and a rising object stops just beneath it. Unlike a
  // terrace, solid tiles also stop movement from below.
  const Terrain cave = draw({"##", "  ", "  ", "##"});
  ASSERT_TRUE(cave.findObstacle({8, 20}, {8, 60}, ceiling));
  EXPECT_EQ(ceiling, (Point{8, 48 - 1.f / 64}));
}

struct GameLayerTest : testing::Test, Folder {
  GameLayerTest() { layer = QZGameLayer::createFlat(2000); }
  // The search paths are shared by all tests and have to be reset. The layer is released before
  // the frame ends.
  ~GameLayerTest() override {
    layer = nullptr;
    files().setSearchPaths({});
    endFrame();
  }
  // Steps are 0.05 seconds long, so the time that passes is rounded up to a whole step.
  void pass(float seconds) {
    for (; seconds > 0; seconds -= .05f) director().getActionManager()->update(.05f);
  }
  Ref<QZGameLayer> layer;
  const Size view = director().getWinSize();
};

TEST_F(GameLayerTest, TerrainComesFromAMapFileOrIsFlat) {
  write("levels/maps/map_7.tmx", R"(<map orientation="orthogonal" width="3" height="3" tilewidth="32" tileheight="32">
    <layer name="solid" visible="0"><data encoding="csv">0,0,0, 0,2,1, 1,1,1</data></layer></map>)");
  // Has to be set before the layer is created, since the map is looked up in the test's folder.
  // The number in fore selects map_7.tmx.
  files().setSearchPaths({folder});
  Ref<QZSubLevelData> level(new QZSubLevelData);
  level->fore = 7;
  level->walltest = true;
  layer = QZGameLayer::createWithSubLevelData(level);
  EXPECT_TRUE(layer->isObjNeedsWallTestWhileMoving());
  EXPECT_EQ(layer->mapSizeInTiles(), (Size{3, 3}));
  // The file's tiles of 32 pixels are 16 points wide on the map.
  EXPECT_EQ(layer->mapTileSizeInPoints(), (Size{16, 16}));
  const Point terrace = layer->tileCoordinateForPosition({20, 24});
  EXPECT_EQ(terrace, (Point{1, 1}));
  // The second argument selects what is asked for: true finds terraces, such as tile 2 in the
  // file, and false finds solid tiles, such as tile 1. A solid tile is therefore no match for
  // true.
  EXPECT_TRUE(layer->isMapGridSolid(terrace, true));
  EXPECT_FALSE(layer->isMapGridSolid({2, 1}, true));
  EXPECT_TRUE(layer->isMapGridSolid({2, 1}, false));
  EXPECT_FALSE(layer->isMapPostitionSoild({8, 24}, false));

  level->fore = 8;  // there is no such map: the level is flat, and as wide as its sections
  level->sections = {Ref<const QZLevelSectionData>(new QZLevelSectionData), new QZLevelSectionData,
                     new QZLevelSectionData};
  layer = QZGameLayer::createWithSubLevelData(level);
  EXPECT_GE(layer->getLevelTotalRegion().size.width, 3 * view.width);
  Point reached;
  EXPECT_TRUE(layer->searchReachablePosWithSolidTest({500, 30}, {500, 0}, reached));
  EXPECT_EQ(reached, (Point{500, 8}));
}

TEST_F(GameLayerTest, KeepsPositionsInTheirRegion) {
  // The results show the order left, right, bottom, top. An empty region means the whole map, here
  // 2000 points wide, so the largest x is 1990. In the region from 100 to 400, it is 390, and the
  // largest y is 200 - 50 = 150.
  const QZRegionMargin margin{10, 10, 8, 50};
  const auto limited = [&](Point position, const Rect& region) {
    return layer->positionLimiter(position, region, margin);
  };
  EXPECT_EQ(limited({-5, -5}, {}), (Point{10, 8}));
  EXPECT_EQ(limited({5000, 100}, {}), (Point{1990, 100}));
  EXPECT_EQ(limited({5000, 5000}, {100, 0, 300, 200}), (Point{390, 150}));
  // Between 100 and 110, margins of 10 on both sides leave no room, so the middle is used.
  EXPECT_EQ(limited({5000, 20}, {100, 0, 10, 200}), (Point{105, 20}));  // the region is too narrow
  // A negative margin lets a position lie outside the map, here up to 30 points to the left.
  EXPECT_EQ(layer->positionLimiter({-5, 20}, {}, {-30, 0, 0, 0}), (Point{-5, 20}));
}

TEST_F(GameLayerTest, CameraStaysAheadOfTheHero) {
  struct Delegate : QZGameLayerCameraDelegate {
    void cameraMovingFinished(Point camera) override { arrived.push_back(camera); }
    std::vector<Point> arrived;
  } delegate;
  layer->setCameraDelegate(&delegate);
  const Point start{view.width / 2, view.height / 2 - layer->getEarthBelow()};
  EXPECT_EQ(layer->getCameraPosition(), start);
  // Walks in steps of 3 points in either direction and returns where the camera ends up. The last
  // step may fall short of the goal by less than 3, hence the tolerance in the checks.
  const auto run = [&](float from, float to) {
    const float step = to > from ? 3 : -3;
    for (float x = from; (to - x) * step >= 0; x += step) layer->pushCameraByPosition({x, 8}, 0, false);
    return layer->getCameraPosition().x;
  };
  const float ahead = view.width * .1f;
  // One point before the camera would have to move: the hero's position plus the lead hasn't
  // reached the camera's place at the left edge.
  EXPECT_EQ(run(40, start.x - ahead - 1), start.x);
  EXPECT_NEAR(run(start.x - ahead, 1000), 1000 + ahead, 3);
  EXPECT_NEAR(run(1000, 1000 - ahead / 2), 1000 + ahead, 3);  // the camera ignores a few steps back
  // Going back 300 points is a real turn, so the camera changes sides and now leads to the left.
  EXPECT_NEAR(run(1000, 700), 700 - ahead, 3);
  EXPECT_EQ(layer->convertScreenPosToMapSpace({0, 0}), layer->cameraRegionToMapSpace().origin);

  layer->setCameraLimitationRegion({0, 0, 800, 400});
  // The limit takes effect at once, without another push: half a view has to fit between the
  // camera and the edge at 800.
  EXPECT_FLOAT_EQ(layer->getCameraPosition().x, 800 - view.width / 2);
  layer->setCameraLimitationRegion({});
  layer->setCameraPosition({1200, 0}, 1);
  layer->pushCameraByPosition({0, 0}, 0, false);  // ignored while the camera moves
  pass(.5f);
  EXPECT_TRUE(layer->getIsCameraPanning());
  EXPECT_TRUE(delegate.arrived.empty());
  // 1.1 seconds have passed since the movement of one second began, so the delegate has heard of
  // its end once. The requested height of 0 was raised to the lowest one allowed.
  pass(.6f);
  EXPECT_FALSE(layer->getIsCameraPanning());
  ASSERT_EQ(delegate.arrived.size(), 1u);
  EXPECT_EQ(delegate.arrived[0], (Point{1200, start.y}));
}

/// Otherwise, the buttons would cover the enemies on the ground.
TEST_F(GameLayerTest, TheGroundStaysInViewBelowAPlatform) {
  const float below = layer->getCameraPosition().y;
  constexpr float kPlatform = 150, kJump = 240;
  const auto cameraAt = [&](float y) {
    // The x stays the same in each call, so only the height can move the camera.
    layer->pushCameraByPosition({300, y}, 0, false);
    return layer->getCameraPosition().y;
  };
  EXPECT_EQ(cameraAt(kPlatform), below);
  EXPECT_GT(cameraAt(kJump), below);
  EXPECT_EQ(cameraAt(kPlatform), below) << "the camera comes down with the hero";
}

TEST_F(GameLayerTest, ShakesAndComesToRest) {
  Ref<Node> stone = Node::create();
  layer->addGameNodeToMap(stone, 100);
  const float rest = stone->toWorld({}).x;
  layer->shakeMap(SHAKE_HORIZONTAL, 1, 4, 0, false);
  layer->shakeMap(SHAKE_HORIZONTAL, 9, 50, 0, false);  // ignored while the map shakes
  float least = rest, most = rest;
  // Watches half a second in steps, because the extremes occur in between. The reach must be the 4
  // of the first call, not the 50 of the second, and the stone must end exactly where it began.
  for (int i = 0; i < 10; ++i) {
    pass(.05f);
    least = std::min(least, stone->toWorld({}).x);
    most = std::max(most, stone->toWorld({}).x);
  }
  EXPECT_NEAR(least, rest - 4, .1f);
  EXPECT_NEAR(most, rest + 4, .1f);
  EXPECT_EQ(stone->toWorld({}).x, rest);
  layer->shakeMap(SHAKE_VERTICAL, 1, 4, 0, false);
  pass(.1f);
  EXPECT_NE(stone->toWorld({}).y, 0);
}

}  // namespace
