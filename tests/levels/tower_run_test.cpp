// The checkpoint of a run through the tower: enemies, their drops, and what is kept when the game ends.
#include <cstdlib>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/floor_enemies.h"
#include "Classes/lib/item_ids.h"
#include "Classes/world/objects/game_obj.h"
#include "tests/account/role_at_play.h"

namespace {

using Tower = QZLevelEndlessSpotInfo;

struct TowerRunTest : RoleAtPlay {
  // The floor is set before `initLevelSpotInfo()`, and the run is then handed to the level
  // manager, so that helpers such as `enterHigherFloor()` work on the object returned here.
  static Tower& begin(int floor) {
    Tower* run = make<Tower>(kEndlessTower);
    run->beginAt(floor);
    EXPECT_TRUE(run->initLevelSpotInfo());
    levels().setLevelSpotInfo(run);
    return *run;
  }
  // Reads a checkpoint into a new object, so nothing comes over from the old run except through
  // the JSON. A refused document gives null.
  static Ref<Tower> readAgain(const Json::Value& json) {
    const Ref<Tower> run = make<Tower>(kEndlessTower);
    return run->deserializeFromJsonValue(json) ? run : nullptr;
  }
};

TEST_F(TowerRunTest, HigherFloorsHaveMoreEnemiesOfMoreKinds) {
  const auto& level = *gameData().getData<QZSubLevelData>(kEndlessTower);
  const struct {
    int floor, most;
    size_t kinds;
  } cases[] = {{1, 12, 2}, {21, 13, 3}, {61, 16, 4}, {101, 19, 5}, {301, 20, 5}};
  for (const auto& [floor, most, kinds] : cases) {
    SCOPED_TRACE(floor);
    const FloorEnemies picked(level, floor, true, true);
    ASSERT_EQ(picked.sections.size(), 29u);
    int bosses = 0, elites = 0;
    size_t mostKinds = 0;
    for (const auto& section : picked.sections) {
      int count = 0;
      std::set<int> ids;
      for (const auto& gang : section[0]) {
        count += gang.count;
        if (gang.count) ids.insert(gang.gameObjId);
        bosses += gang.gameObjId == picked.boss, elites += gang.gameObjId == picked.elite;
      }
      EXPECT_LE(count, most);
      mostKinds = std::max(mostKinds, ids.size());
    }
    EXPECT_LE(mostKinds, kinds);
    EXPECT_EQ(bosses, 1);
    EXPECT_EQ(picked.sections.back()[0][0].gameObjId, picked.boss);
    // `elite` is 0 on a floor without one, and then no gang may have that id; otherwise exactly
    // one gang must be the elite.
    EXPECT_EQ(elites, picked.elite != 0);
  }
}

/// The process is killed: loot from lower floors is kept, and the player continues on the same floor.
TEST_F(TowerRunTest, KilledGameContinuesOnTheSameFloor) {
  levels().passSubLevel(700041, 1);
  // The run starts on floor 13 because of this variable, and the two climbs below lead to 14 and
  // 15. It is removed after the entry so that it can't decide the floor when the player comes
  // back.
  setenv("GAME_FLOOR", "13", 1);
  levels().enterLevel(kEndlessTower, 1, ENTER_ANEW);
  runFrames(2);
  unsetenv("GAME_FLOOR");
  ASSERT_TRUE(towerRun());
  bag().addItemToBag(502125, 3);
  enterHigherFloor();
  // Taken on floor 14 and compared on floor 15 after the restart, so neither the climb nor reading
  // the checkpoint may pick the enemies anew.
  const std::string foes = jsonText(towerRun()->serializedJsonValue()["emitterinfo"]);
  // From here on saves fail until `clearFaults()`, so the last two items, the revival and floor 15
  // have to survive on the device alone.
  server.injectFault("savedata", {.status = 500});
  bag().addItemToBag(502124, 2);
  towerRun()->takeFreeRevival();
  enterHigherFloor();

  // The faults are cleared only after leaving, so that no late save can reach the server.
  leave();
  server.clearFaults();
  comeBack();
  EXPECT_EQ(getAmountInBag(502125), 3u);
  EXPECT_EQ(getAmountInBag(502124), 2u) << "it waited on this device";
  levels().enterLevel(kEndlessTower, 1, ENTER_GO_ON);
  runFrames(2);
  ASSERT_TRUE(towerRun());
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 15);
  EXPECT_EQ(towerRun()->getRestReviveTimes(), 9);
  EXPECT_EQ(jsonText(towerRun()->serializedJsonValue()["emitterinfo"]), foes);
}

// An enemy with the given share of its full HP: .5 is wounded, 0 is dead.
Ref<QZGameObj> somebody(unsigned id, float share) {
  auto* enemy = make<QZGameObj>(gameData().getData(ENEMY_DATA, id), nullptr, nullptr);
  enemy->setHP(enemy->getSumHPBase() * share);
  return enemy;
}

TEST_F(TowerRunTest, ChaosEnemyKeepsItsHP) {
  Tower& run = begin(1);
  const int first = run.getHunDunAppearFloor();
  EXPECT_TRUE(32 <= first && first <= 39) << first;
  run.updateSpotInfoWithFloorIdx(first, false);
  EXPECT_EQ(run.getWaitingEnemy(first).id, 410);
  EXPECT_EQ(run.getWaitingEnemy(first + 1).id, 233) << "the phoenix, elsewhere";

  run.handleBossHPChanged(somebody(410, .5f), {});
  enterHigherFloor();
  // The wounded enemy moves from the thirties to the forties and keeps half of its HP, even
  // through JSON.
  const int next = run.getHunDunAppearFloor();
  EXPECT_TRUE(42 <= next && next <= 49) << next;
  const Ref<Tower> later = readAgain(run.serializedJsonValue());
  ASSERT_TRUE(later);
  EXPECT_FLOAT_EQ(later->getWaitingEnemy(next).hpShare, .5f);

  later->handleGameObjBeenKilled(somebody(410, 0), {});
  later->updateSpotInfoWithFloorIdx(next, false);
  EXPECT_EQ(readAgain(later->serializedJsonValue())->getWaitingEnemy(next).id, 233);
}

/// After an update of the game, only the enemies may change.
TEST_F(TowerRunTest, NewerVersionKeepsTheFloor) {
  Tower& run = begin(41);
  run.updateSpotInfoWithFloorIdx(44, false);
  run.setRestReviveTimes(3);
  Json::Value json = run.serializedJsonValue();
  // A version that differs makes the reader pick new enemies, while the floor, the revivals and
  // both special floors are taken over.
  json["spotappversion"] = "4.7.0";
  const Ref<Tower> newer = readAgain(json);
  ASSERT_TRUE(newer);
  EXPECT_EQ(newer->getCurFloorIndex(), 44);
  EXPECT_EQ(newer->getRestReviveTimes(), 3);
  EXPECT_EQ(newer->getLevel98PortalFloor(), run.getLevel98PortalFloor());
  EXPECT_EQ(newer->getHunDunAppearFloor(), run.getHunDunAppearFloor());
  EXPECT_NE(newer->serializedJsonValue()["emitterinfo"], json["emitterinfo"]);

  // This old form has no `emitterinfo`. Its portal floor 3 isn't taken as it stands: the result
  // has to lie within 91 to 99, the block of floors around 95.
  const Ref<Tower> oldest = readAgain(::json(R"({"sublevelid": 700097, "spotappversion": "1.9.0", "spotdatapkgversion":
      "1.0.0", "spotrespkgversion": "1.0.0", "flooridx": 95, "restrevivetimes": 2, "bonusportalfloor": 3,
      "typeforexclamation": 1, "typeforquestion": 2, "haskilledphoenix": 1})"));
  ASSERT_TRUE(oldest);
  EXPECT_EQ(oldest->getCurFloorIndex(), 95);
  EXPECT_EQ(oldest->getRestReviveTimes(), 2);
  EXPECT_TRUE(91 <= oldest->getLevel98PortalFloor() && oldest->getLevel98PortalFloor() <= 99);
  EXPECT_EQ(oldest->getWaitingEnemy(96).id, 0) << "the phoenix had fallen";
  EXPECT_FALSE(readAgain(::json(R"({"sublevelid": 700097, "flooridx": 2})")));
}

TEST_F(TowerRunTest, FloorsAreLimitedToTheTowersHeight) {
  Json::Value json = begin(1).serializedJsonValue();
  // Without a limit, the step to the next floor would overflow `int`.
  json["flooridx"] = INT_MAX;
  const Ref<Tower> later = readAgain(json);
  ASSERT_TRUE(later);
  EXPECT_EQ(later->getCurFloorIndex(), 9999);
}

/// If the corridor skips the chaos enemy's floor, that enemy moves to a later one, unless the player declines.
TEST_F(TowerRunTest, SkippedFloorsLoseNothing) {
  Tower& run = begin(21);
  // The corridor doesn't appear on each update, so the update is repeated until `ends` holds, at
  // most 500 times. Floor 35 is set anew each time because the try before may have moved it.
  const auto passBlocks = [&](auto ends) {
    for (int tries = 0; tries < 500; ++tries) {
      run.setHunDunAppearFloor(35);
      run.updateSpotInfoWithFloorIdx(21, false);
      if (ends()) return true;
    }
    return false;
  };
  ASSERT_TRUE(passBlocks([&] { return run.getCorridorSpotInfo() != nullptr; }));
  // Floor 35 lies in the skipped part, so the enemy moves ten floors up; declining brings back 35
  // and removes the corridor.
  EXPECT_EQ(run.getHunDunAppearFloor(), 45);
  run.declineCorridor();
  EXPECT_EQ(run.getHunDunAppearFloor(), 35);
  EXPECT_FALSE(run.getCorridorSpotInfo());
}

TEST_F(TowerRunTest, DropsOfTowerEnemies) {
  const auto amount = [](const Tower::Items& items, int id) {
    unsigned sum = 0;
    for (const auto& item : items) sum += item->getData()->id == static_cast<unsigned>(id) ? item->getAmount() : 0;
    return sum;
  };
  EXPECT_EQ(amount(generateEnemyFloorDrops(FLOOR_BOSS, 50), ID_REWARD_AURA_), 18u);
  EXPECT_EQ(amount(generateEnemyFloorDrops(FLOOR_ELITE, 50), ID_EXPLOITS_), 9u);
  const struct {
    FLOOR_ENEMY who;
    int floor;
    unsigned spirit;
  } cases[] = {{FLOOR_BOSS, 10, 100}, {FLOOR_BOSS, 20, 200}, {FLOOR_ELITE, 11, 100}, {FLOOR_COMMON, 51, 12}};
  for (const auto& [who, floor, spirit] : cases) EXPECT_EQ(calculateEnemyFloorSpiritDropCount(who, floor), spirit);

  // With 3000 kills, about 450 and 90 drops are expected. The margins of 90 and 45 are more than
  // four standard deviations (about 20 and 9), so chance alone hardly fails the test.
  std::map<unsigned, int> seen;
  constexpr int kTries = 3000;
  for (int i = 0; i < kTries; ++i)
    for (const auto& item : generateEnemyFloorDrops(FLOOR_BOSS, 30)) ++seen[item->getData()->id];
  EXPECT_NEAR(seen[1505], kTries * .15, kTries * .03) << "better gear above floor 20";
  EXPECT_NEAR(seen[502124], kTries * .03, kTries * .015);
}

}  // namespace
