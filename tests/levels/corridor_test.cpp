// The random parts of the endless corridor.
#include "Classes/battle/special/plate_effects.h"
#include "Classes/levels/tower/corridor_spot_info.h"
#include "Classes/lib/json.h"
#include "tests/world/heroic_fight.h"

namespace {

struct CorridorTest : HeroicFight {
  /// Adds a level to the tables, and returns its id.
  int enterLevel(const char* row) {
    // Each call uses the next id, so the levels of one test don't replace each other.
    const Ref<QZSubLevelData> level = record<QZSubLevelData>(row, 700900 + levels_++);
    Problems problems;
    level->finish(*parseJson(row), problems);
    // The rows in these tests don't give a type, so it is set by hand before the record is added.
    level->type = SUBLEVEL_DATA;
    gameData().addNewData(level);
    return static_cast<int>(level->id);
  }
  static Ref<QZCorridorSpotInfo> pickSpot(int level) {
    Ref<QZCorridorSpotInfo> spot = make<QZCorridorSpotInfo>(level);
    // The random choices for a visit are made here, so a new spot means a new draw.
    EXPECT_TRUE(spot->initLevelSpotInfo());
    return spot;
  }
  // A place is section, wave and gang, counted from 0: {0, 1, 0} is the first gang of the second
  // wave in the first section.
  static GangEnemies whoComes(const QZCorridorSpotInfo& spot, GangPlace place) {
    GangEnemies who;
    EXPECT_TRUE(spot.getEmittingEnemyInfo(place, who));
    return who;
  }
  unsigned levels_ = 0;
};

TEST_F(CorridorTest, EachSectionExceptTheLastHasFourEnemies) {
  // The numbers in the row add up to 19 for the first section, yet 4 enemies come, split at random
  // among its three gangs. The last section gets none from here.
  const int level = enterLevel(R"({"sec": [
      {"x": 0, "max": 608, "wave": [[{"random_enemy_id_list": [302, 314], "gang_type": 1, "num": 9},
                                     {"random_enemy_id_list": [317], "gang_type": 1, "num": 9}], [{"id": 301, "num": 1}]]},
      {"x": 608, "max": 1216, "wave": [[{"id": 301, "num": 9}]]}]})");
  std::set<int> first, kinds;
  // One visit can't show randomness. Over 40, both ids of the first gang should turn up, and its
  // size should take at least three values.
  for (int visit = 0; visit < 40; ++visit) {
    const auto spot = pickSpot(level);
    const int a = whoComes(*spot, {0, 0, 0}).count, b = whoComes(*spot, {0, 0, 1}).count,
              c = whoComes(*spot, {0, 1, 0}).count;
    EXPECT_EQ(a + b + c, 4);
    EXPECT_EQ(whoComes(*spot, {0, 0, 1}).id, 317);
    EXPECT_EQ(whoComes(*spot, {1, 0, 0}).count, 0);
    first.insert(a), kinds.insert(whoComes(*spot, {0, 0, 0}).id);
  }
  EXPECT_GT(first.size(), 2u);
  EXPECT_EQ(kinds, (std::set{302, 314}));
}

TEST_F(CorridorTest, LandscapeIsPickedAtRandomAndSaved) {
  const int level =
      enterLevel(R"({"element_conf_list": [4100001, 4100002], "conf_count": 6, "trap_organ_appear_rate": 1,
      "trap_organ_list": [1010007, 1010008, 1010009], "sec": [],
      "extra_elements_related": [{"group_id": 1, "related_ids": [405, 406], "can_drop": 1}, {"group_id": 2, "related_ids": [407]}]})");
  // Sections are 608 wide and counted from 1. The first plate, in sections 3 to 5, lies between
  // 608 * 2 = 1216 and 608 * 5 = 3040.
  constexpr struct { int id, first, last; } kSections[] = {{1010007, 3, 5}, {1010008, 9, 11}, {1010009, 19, 21}};
  std::set<int> guards, effects;
  // Three plates a visit make 600 draws, enough for each of the 18 effects to turn up.
  for (int visit = 0; visit < 200; ++visit) {
    const auto spot = pickSpot(level);
    const auto& landscape = *spot->getLandscape();
    ASSERT_EQ(landscape.pieces.size(), 6u);
    // An appearance rate of 1 puts out all three plates, so their positions can be checked on
    // every visit.
    ASSERT_EQ(landscape.plates.size(), 3u);
    for (size_t i = 0; i < landscape.plates.size(); ++i) {
      const auto& plate = landscape.plates[i];
      EXPECT_EQ(plate.id, kSections[i].id);
      EXPECT_GE(plate.place.x, 608 * (kSections[i].first - 1));
      EXPECT_LE(plate.place.x, 608 * kSections[i].last);
      effects.insert(plate.effect);
    }
    // Group 1 has two candidates, and both should be picked over the visits.
    guards.insert(landscape.guards.at(1));
    if (visit > 0) continue;
    const Json::Value saved = spot->serializedJsonValue();
    // The copy isn't initialised but filled from the saved value, so its landscape must match the
    // saved one instead of being drawn again.
    const Ref<QZCorridorSpotInfo> read = make<QZCorridorSpotInfo>(level);
    ASSERT_TRUE(read->deserializeFromJsonValue(saved));
    EXPECT_EQ(read->serializedJsonValue(), saved);
  }
  EXPECT_EQ(guards, (std::set{405, 406}));
  EXPECT_EQ(effects, (std::set{1, 2, 5, 7, 8, 10, 13, 14, 15, 16, 17, 18, 23, 24, 25, 26, 27, 28}));
  // Each effect that can be drawn must have something to run. An unknown number gives an empty
  // function.
  for (const int effect : effects) EXPECT_TRUE(preparePlateEffect(effect, field, 1)) << effect;
  EXPECT_FALSE(preparePlateEffect(99, field, 1));
}

TEST_F(CorridorTest, GuardDropsItsTreasureOnce) {
  // With a single candidate in the group, the guard is certain to be enemy 302.
  const auto spot = pickSpot(
      enterLevel(R"({"sec": [], "extra_elements_related": [{"group_id": 1, "related_ids": [302], "can_drop": 1}]})"));
  const auto guard = make<Boxer>(gameData().getData<QZEnemyData>(302), nullptr, nullptr);
  const auto loot = spot->getEnemyDrops(guard, true);
  ASSERT_TRUE(loot);
  EXPECT_EQ(loot->size(), 4u);
  // The spot remembers that the treasure is gone. The second answer is an empty list, not null.
  EXPECT_TRUE(spot->getEnemyDrops(guard, true)->empty());
}

TEST_F(CorridorTest, PlatesStrengthenSummonEnemiesOrDropTreasure) {
  constexpr int kStrength = 1, kFoes = 14, kThing = 25;
  const float before = hero->getSumStr();
  // Preparing gives back a function, and calling it with a place sets the plate off. The result is
  // checked after the battle has run for a moment.
  preparePlateEffect(kStrength, field, 1)({300, 100});
  run(.2f);
  EXPECT_GT(hero->getSumStr(), before * 1.3f);
  preparePlateEffect(kFoes, field, 5)({300, 100});
  // The field is shared by the three plates, so the counts below include what earlier ones left in
  // the same pool.
  run(.2f);
  EXPECT_EQ(count(POOL_ENEMIES), 2u);
  preparePlateEffect(kThing, field, 1)({500, 100});
  run(.2f);
  EXPECT_EQ(count(POOL_LOOT), 1u);
}

}  // namespace
