/*
 * Builds a small sublevel from hand-written JSON and checks how its barriers, plate, treasure,
 * portals and mission enemy react to the hero. The fixture enters the records, creates LevelThings
 * on the fight's field and runs it briefly. Each test then moves the hero with stand, lets time
 * pass with run, and looks at the pools, the portals or a barred path. Ids tie the barriers to
 * what opens them, so they must agree between the records. Tests that fill shared managers or set
 * the server's clock reset them at the end.
 */
#include "Classes/battle/level_things.h"

#include "Classes/app/global_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/map_data.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/portals/portal.h"
#include "tests/world/heroic_fight.h"

namespace {

struct LevelThingsTest : HeroicFight {
  LevelThingsTest() {
    enter<QZMapElementData>(4000001, R"({"map_element_type": 4, "l2r_test": 1, "bounding": [0, 0, 20, 100]})");
    enter<QZMohistOrganData>(2, R"({"mohist_organ_type": 2, "trigger_duration": 0.5, "bounding": [-20, -8, 40, 20]})");
    // Barriers stand at 600, 800 and 900. Group 7 needs only trap 2, the plate at 500, while group
    // 8 needs both trap 2 and 443. The barrier at 900 has no group, so it stays shut. Trap 510004
    // at 700 is the treasure counted in POOL_LOOT.
    level = record<QZSubLevelData>(R"({"trap": [{"id": 2, "x": 500, "y": 8}, {"id": 510004, "x": 700, "y": 60}],
        "extra_elements": [{"element_id": 4000001, "pos": [600, 0], "related_group": 7},
                           {"element_id": 4000001, "pos": [800, 0], "related_group": 8},
                           {"element_id": 4000001, "pos": [900, 0]}],
        "extra_elements_related": [{"group_id": 7, "related_ids": [2]}, {"group_id": 8, "related_ids": [2, 443]}], "tx": 1000, "ty": 40, "nextlevelid": 5})",
                                   6);
    level->level_id = 3;
    // The first two portals name sublevel 6 as their place and as their target, which makes them a
    // pair. The third names sublevel 9, although it has the same position as the first.
    const char* swirls[] = {
        R"({"category": 2048, "levelID": 6, "nextLevelID": 6, "x": 100, "y": 30, "w": 40, "h": 50})",
        R"({"category": 2048, "levelID": 6, "nextLevelID": 6, "x": 800, "y": 30, "w": 40, "h": 50})",
        R"({"category": 17, "levelID": 9, "x": 100, "y": 30, "w": 40, "h": 50})"};
    for (unsigned i = 0; i < 3; ++i) enter<QZPortalData>(10 + i, swirls[i]);
    enter<QZLevelData>(3, R"({"portals": [10, 11, 12]})");
    things = std::make_unique<LevelThings>(field, *level);
    run(.1f);
  }
  ~LevelThingsTest() override { things = nullptr; }

  void stand(Point place) { static_cast<QZMovableObj&>(*hero).setPosition(place); }
  // Tries a walk from 20 units left of x to 20 units right of it, so x has to be the position of
  // the barrier itself.
  bool isBarred(float x) const {
    Point reached;
    return battles().searchReachablePosWithSolidTest({x - 20, 20}, {x + 20, 20}, reached, true);
  }

  Ref<QZSubLevelData> level;
  std::unique_ptr<LevelThings> things;
};

TEST_F(LevelThingsTest, PlateOpensItsBarrier) {
  EXPECT_TRUE(isBarred(600));
  stand({500, 8});
  run(1);
  EXPECT_FALSE(isBarred(600));
  EXPECT_TRUE(isBarred(900));
  EXPECT_EQ(count(POOL_LOOT), 1u);
}

TEST_F(LevelThingsTest, BarrierOpensWhenAllItsGuardsAreDefeated) {
  stand({500, 8});
  run(1);
  EXPECT_TRUE(isBarred(800));
  things->open(444);
  EXPECT_TRUE(isBarred(800));
  things->open(443, 700);  // one of the barrier's guards, but not the last one
  EXPECT_TRUE(isBarred(800));
  things->open(443);
  EXPECT_FALSE(isBarred(800));
}

/// The enemy appears until the player has defeated it.
TEST_F(LevelThingsTest, MissionAddsAnEnemy) {
  qzUpdateServerTimeStamp(1000);
  const auto comes = [&](int done) {
    Json::Value json =
        *parseJson(R"({"tilili": [{"tid": 1, "state": 2, "levelid": 6, "endtime": 9999, "target": [302, 1]}]})");
    // The progress is compared with the target [302, 1]: 1 of 1 is done, 0 of 1 is still open.
    // Level and time fit in both cases, so only the progress decides.
    json["tilili"][0]["targetprogress"].append(302), json["tilili"][0]["targetprogress"].append(done);
    missions().deserializeFromJsonValue(json);
    const size_t before = count(POOL_ENEMIES);
    stand({400, 8});
    things = std::make_unique<LevelThings>(field, *level);
    run(.1f);
    return count(POOL_ENEMIES) - before;
  };
  EXPECT_EQ(comes(1), 0u);
  EXPECT_EQ(comes(0), 1u);
  QZMissionManager::purgeSharedManager();
  qzInitServerTimeStamp();
}

TEST_F(LevelThingsTest, ResumedLevelKeepsItsObjects) {
  level->type = SUBLEVEL_DATA, level->spot_info_type = 1;
  gameData().addNewData(level);
  game().setCurrentLevelId(level->id);
  const auto begin = [&] {
    // The old things go first, then the pools, so that what is counted or barred afterwards comes
    // from the new LevelThings alone.
    things = nullptr;
    field.getCurElementPoolCluster().releaseAllPools();
    things = std::make_unique<LevelThings>(field, *level);
    run(.1f);
  };
  auto* spot = QZLevelSpotInfo::create(static_cast<int>(level->id));
  EXPECT_TRUE(spot && spot->initLevelSpotInfo());
  levels().setLevelSpotInfo(spot);
  begin();
  stand({700, 60}), run(1);
  EXPECT_EQ(count(POOL_LOOT), 0u);
  stand({500, 8}), run(1);

  levels().readLevelSpotInfos(levels().composeLevelSpotInfoJsonValue());
  // The hero leaves the plate before the restart. Standing on it would open the barrier at 600
  // anew and hide a state that wasn't restored.
  stand({100, 8}), begin();
  EXPECT_EQ(count(POOL_LOOT), 0u) << "a treasure is found once";
  EXPECT_FALSE(isBarred(600)) << "an opened gate stays open";
  EXPECT_TRUE(isBarred(800));
  QZLevelManager::purgeSharedManager();
  QZGlobalManager::purgeSharedManager();
}

TEST_F(LevelThingsTest, PortalsLeadToEachOtherAndTheLastOneOut) {
  EXPECT_FALSE(things->findEnteredPortal());
  stand({800, 8});
  run(.1f);
  QZPortal* swirl = things->findEnteredPortal();
  ASSERT_TRUE(swirl);
  EXPECT_EQ(things->findOtherEnd(*swirl)->getPosition(), (Point{100, 30}));
  stand({1000, 8});
  run(.1f);
  EXPECT_FALSE(things->findEnteredPortal()) << "it is closed while they fight";
  things->getWayOut()->awake();
  run(.1f);
  EXPECT_EQ(things->findEnteredPortal(), things->getWayOut());
  EXPECT_FALSE(things->findOtherEnd(*things->getWayOut()));
}

}  // namespace
