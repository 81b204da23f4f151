/*
 * Places the levels' buildings on a scaled world map and checks how they move and look as time
 * passes. place() creates an object, adds it to the map and keeps it in `places`, whose order the
 * test relies on for its indices.
 */
#include "Classes/levels/level_obj.h"

#include "Classes/pictures/sprite.h"
#include "tests/ui/stage.h"

namespace {

struct LevelObjTest : UiTest {
  LevelObjTest() {
    qz_preload_plist_img_res("interface/scenes/scene_world_map/scene_world_map.plist", false);
    map->setAnchorPoint({0, 0});
    map->setScale(.64f);
    scene->addChild(map);
  }
  QZLevelObj* place(int id) {
    places.push_back(QZLevelObj::create(id));
    places.back()->addToMap(*map);
    return places.back();
  }
  Ref<Node> map = Node::create();
  std::vector<Ref<QZLevelObj>> places;
};

// `PICTURES=/tmp ./test levelobj` saves a picture of the places.
TEST_F(LevelObjTest, DrawsPlacesWithIslandsHighlightsAndClouds) {
  for (const int id : {100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008, 100009, 100010, 100011,
                       100012, 100025, 100026, 100027, 100028, 100032, 100033, 100038, 100045, 100046})
    place(id)->setFloat(true, id == 100046);
  places[0]->setFlicker();
  places[9]->setLevelGray();
  const QZSprite *island = places[2]->getBuildItem(), *ground = places[1]->getBuildItem();
  play(2);
  // Taken after 2 seconds. 1.5 seconds later the island must have moved, yet stay within 3 of its
  // place in the data, while the building on the ground hasn't moved at all.
  const float height = island->getPosition().y;
  EXPECT_EQ(ground->getPosition(), places[1]->getLevelData().building);
  play(1.5f);
  EXPECT_NE(island->getPosition().y, height);
  EXPECT_LE(std::abs(island->getPosition().y - places[2]->getLevelData().building.y), 3);
  EXPECT_FALSE(places[20]->getBuildItem()->isVisible()) << "it is locked, and has a picture for that";
  EXPECT_FALSE(places[0]->tryToShowDistinctIslandAni());
  EXPECT_TRUE(places[19]->tryToShowDistinctIslandAni());
}

}  // namespace
