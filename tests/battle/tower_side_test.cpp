// The levels behind the tower's doors: the corridor, the treasury and the bonus games.
//   PICTURES=FOLDER ./test TowerSide   saves pictures
#include <gtest/gtest.h>

#include "Classes/app/global_manager.h"
#include "Classes/battle/special/bonus_game.h"
#include "Classes/battle/special/running_game_scene.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/levels/tower/tower_manager.h"
#include "Classes/net/error.h"
#include "Classes/world/portals/portal.h"
#include "tests/battle/answer.h"
#include "tests/battle/photographer.h"
#include "tests/folder.h"

namespace {

// The tower's spot info holds the state of the whole run: the current floor, the corridor offered
// and whether a bonus game was entered. Each test therefore starts with a new one. The
// constructor's body runs after the members are built, so the LevelRun already exists when the
// spot info is registered.
struct TowerSideTest : testing::Test {
  TowerSideTest() {
    const Ref<QZLevelSpotInfo> tower = QZLevelSpotInfo::create(kEndlessTower);
    EXPECT_TRUE(tower->initLevelSpotInfo());
    levels().setLevelSpotInfo(tower);
  }
  /// Runs until the next fight has begun.
  void arrive(int level) {
    // The state alone isn't enough, because the level that is being left is also in STATE_BATTLE
    // until the change begins.
    const auto isThere = [&] {
      return game().getCurrentLevelId() == static_cast<unsigned>(level) &&
             game().getState() == GameStates::STATE_BATTLE;
    };
    // The limit of 1500 frames keeps a level that never starts from hanging the test; the
    // assertions below then tell whether the level or the state was wrong.
    for (int frames = 0; !isThere() && frames < 1500; ++frames) run.wait();
    ASSERT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(level));
    ASSERT_EQ(game().getState(), GameStates::STATE_BATTLE);
    run.wait(5);  // until it has faded in and counted down
  }
  // Prepares the run as if the player had already gone through the corridor's door on this floor.
  // What is played is the tower, and the flag and the corridor's spot info make it lead to
  // kRunningLevel, which is why arrive() waits for that ID. Both must be set before play().
  void enterCorridor(int floor) {
    auto& tower = *towerRun();
    const Ref<QZLevelSpotInfo> corridor = QZLevelSpotInfo::create(kRunningLevel);
    EXPECT_TRUE(corridor->initLevelSpotInfo());
    tower.setCurFloorIndex(floor);
    tower.setCorridorSpotInfo(corridor);
    tower.setHasEnteredCorridor(true);
    levels().play(kEndlessTower);
    arrive(kRunningLevel);
  }
  // The cast to a reference throws std::bad_cast if the current fight isn't the corridor, so call
  // this only after enterCorridor().
  const ChasingWall& wall() { return dynamic_cast<QZRunningGameScene&>(run.getFight()).getWall(); }
  void beatAll() {
    // Foes are collected first, so that the pools aren't changed by a death while forEachFoe walks
    // through them. The Refs keep each foe alive until its turn.
    std::vector<Ref<QZGameObj>> foes;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run.getFight().forEachFoe(pool, [&](QZGameObj& foe) { foes.emplace_back(&foe); });
    for (const auto& foe : foes) foe->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 1e7, false);
  }

  /// Returns the door of this kind, a flag of QZPortal.
  const QZPortal* findDoor(unsigned where) {
    for (const auto& one : run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS))
      if (const auto* door = static_cast<QZPortal*>(one.get()); door->is(where)) return door;
    return nullptr;
  }
  // Steers towards the last coin in the pool. With the hero at 100 and that coin at 60, way is -40
  // and "left" is held; with the coin at 105, way is 5 and both keys are released, so the hero
  // doesn't tremble around the spot. Without coins way stays 0 and the hero stops.
  void runToCoins() {
    const float own = run.getFight().getCurRole()->getPosition().x;
    float way = 0;
    for (const auto& coin : run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT))
      way = coin->getPosition().x - own;
    constexpr float kThere = 8;
    run.getGame().key("left", way < -kThere);
    run.getGame().key("right", way > kThere);
  }
  // Gives a null value if nothing was reported, so a comparison with one of its fields fails
  // instead of reading past the end of an empty list.
  Json::Value lastReport() {
    const auto reports = run.getServer().receivedRequests("lvvictory");
    return reports.empty() ? Json::Value() : reports.back();
  }

  const Photographer photographer;
  const Folder folder;
  LevelRun run{700001, folder.folder};
};

TEST_F(TowerSideTest, WallReachesAHeroThatStandsStill) {
  enterCorridor(11);
  QZRoleObj& hero = *run.getFight().getCurRole();
  run.getGame().key("right", true);
  run.wait(.5f);
  run.getGame().key("right", false);
  // A Ref, since the foe is still asked isDead() after the wall has killed it.
  const Ref<QZGameObj> foe = [&] {
    QZGameObj* any = nullptr;
    for (int frames = 0; !any && frames < 300; ++frames) {
      run.wait();
      run.getFight().forEachFoe(POOL_ENEMIES, [&](QZGameObj& one) { any = &one; });
    }
    return any;
  }();
  ASSERT_TRUE(foe);
  const float hp = hero.getSumHPBase();
  hero.setInvincibleEnabled(true, 1);  // until the wall is near
  // Ten units behind the hero, on the side the wall comes from, so one advance of the wall meets
  // both.
  foe->setPosition(hero.getPosition() - Point{10, 0});
  float front = wall().getFront();
  // The wall moves to the right, so its front grows from frame to frame. The loop ends at the
  // first frame in which it is smaller than before, which means that the wall has caught the hero
  // and was set back.
  for (int frames = 0; wall().getFront() >= front && frames < 600; ++frames) {
    front = wall().getFront();
    if (hero.getPosition().x - front < 20) hero.setInvincibleEnabled(false, 1);
    run.wait();
  }
  EXPECT_TRUE(foe->isDead());
  // One catch has to hurt but not kill: with 1000 HP the hero must be left with more than 500 and
  // less than 950.
  EXPECT_LT(hero.getHP(), hp * .95f);
  EXPECT_GT(hero.getHP(), hp * .5f);
  EXPECT_GT(hero.getPosition().x - wall().getFront(), 250) << "the hero gets another chance";
}

/// The wall takes more HP each time, until the hero falls. After a revival the hero can go on.
TEST_F(TowerSideTest, HeroWithoutVictoriesFallsSoon) {
  enterCorridor(11);
  QZRoleObj& hero = *run.getFight().getCurRole();
  int catches = 0;
  float front = wall().getFront();
  // The fight pauses when the hero falls, because the player is then asked about a revival. That
  // question is answered below.
  for (int frames = 0; !run.getFight().isPaused() && frames < 1800; ++frames) {
    // protects against everything except the wall
    hero.setInvincibleEnabled(hero.getPosition().x - wall().getFront() > 20, 1);
    run.wait();
    // Counts the frames in which the wall was set back. Fronts of 300, 310 and 40 make one catch.
    catches += wall().getFront() < front;
    front = wall().getFront();
  }
  EXPECT_LE(catches, 5);
  ASSERT_TRUE(answer(run, QZAlertLayer::TAG_OK));
  run.wait(1);
  EXPECT_EQ(game().getState(), GameStates::STATE_BATTLE);
  EXPECT_FALSE(run.getFight().isPaused());
  EXPECT_FALSE(hero.isDead());
  EXPECT_GT(wall().getFront(), -1000);
}

TEST_F(TowerSideTest, EndOfTheCorridorSkipsTenFloors) {
  enterCorridor(11);
  QZRoleObj& hero = *run.getFight().getCurRole();
  hero.setInvincibleEnabled(true, 1);
  constexpr size_t kLast = 21;  // index of the last section, where the hero waits in the door
  for (int frames = 0; game().getState() == GameStates::STATE_BATTLE && frames < 9000; ++frames) {
    beatAll();
    run.getGame().key("right", true);
    // Jump is held for two frames out of twenty, since a key that stays down would be a single
    // press. In the last section the hero must stay on the ground to remain in the door.
    run.getGame().key("jump", frames % 20 < 2 && run.getFight().getSectionIndex() < kLast);
    run.wait();
  }
  run.getGame().key("right", false);
  arrive(kEndlessTower);
  // The corridor was entered at index 11, and ten floors further is 21. The highest floor is one
  // less, as floor 21 has only been reached.
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 21);
  EXPECT_FALSE(towerRun()->getHasEnteredCorridor()) << "the player isn't sent there again";
  EXPECT_EQ(lastReport()["levelid"], kEndlessTower);
  EXPECT_EQ(lastReport()["battleresult"], LEAVE_TO_NEXT_FLOOR);
  EXPECT_EQ(levels().getHighestFloorIndex(), 20) << "skipped floors count for later jumps";
  tower().requestEndlessLevelData();
  run.wait(1);
  EXPECT_EQ(tower().getMyEndelssRank(), 10) << "skipped floors don't count for the ranks";
}

TEST_F(TowerSideTest, TreasuryClosesAndLeadsBackToTheFloor) {
  towerRun()->setCurFloorIndex(10);
  goThroughTowerDoor(kTreasury);
  arrive(kTreasury);
  EXPECT_GT(run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT).size(), 5u);
  // The treasury must still be open after half a minute. It then closes by itself, without any key
  // pressed, and arrive() waits for that.
  run.wait(30);
  EXPECT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(kTreasury));
  arrive(kEndlessTower);
  // The treasury isn't a floor of its own, so the index is the same as before the door.
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 10);
  EXPECT_TRUE(run.getServer().receivedRequests("lvvictory").empty()) << "nothing is sent";
}

/// The player can leave the tower from any of these levels.
TEST_F(TowerSideTest, LevelsBehindTheDoorsCountAsTheTower) {
  towerRun()->setCurFloorIndex(4);
  goThroughTowerDoor(kTreasury);
  arrive(kTreasury);
  run.getFight().willReturnToWorldMap(nullptr);
  run.wait(5);
  EXPECT_EQ(game().getState(), GameStates::STATE_WORLD_MAP);
  // The report names the tower although the treasury was being played.
  const Json::Value report = lastReport();
  EXPECT_EQ(report["levelid"], kEndlessTower);
  EXPECT_EQ(report["battleresult"], LEAVE_ABORTED);
}

TEST_F(TowerSideTest, ResetOfTheTowerAppliesInSideLevels) {
  for (const int level : {kTreasury, kRunningLevel}) {
    SCOPED_TRACE(level);
    // The reset in the first round removes the run, so the second one needs a new tower.
    const Ref<QZLevelSpotInfo> tower = QZLevelSpotInfo::create(kEndlessTower);
    EXPECT_TRUE(tower->initLevelSpotInfo());
    levels().setLevelSpotInfo(tower);
    if (level == kRunningLevel) {
      enterCorridor(11);
    } else {
      goThroughTowerDoor(level);
      arrive(level);
    }
    // Gives the player something that could be lost. More may be picked up before the level ends,
    // so the check below allows a larger amount.
    bag().addSpirit(100);
    const long long spirit = bag().getSpirit();
    levels().levelResetByServer(kEndlessTower, make<QZError>(QZError::ERROR_ACTION, "", "昆仑山已经重置"));
    EXPECT_FALSE(towerRun());
    run.wait(8);
    EXPECT_EQ(game().getState(), GameStates::STATE_WORLD_MAP);
    EXPECT_GE(bag().getSpirit(), spirit) << "the player keeps collected items";
  }
}

TEST_F(TowerSideTest, DeclinedCorridorIsNotOfferedAgain) {
  auto& tower = *towerRun();
  tower.setCurFloorIndex(10);
  const Ref<QZLevelSpotInfo> corridor = QZLevelSpotInfo::create(kRunningLevel);
  EXPECT_TRUE(corridor->initLevelSpotInfo());
  tower.setCorridorSpotInfo(corridor);
  // Declining drops the corridor's spot info, and with it the level that the tower would lead to.
  tower.declineCorridor();
  EXPECT_FALSE(tower.getCorridorSpotInfo());
  EXPECT_EQ(tower.getLevelInside(), 0);
}

TEST_F(TowerSideTest, EachBonusGameEndsAndGivesRewards) {
  constexpr unsigned kDoors = QZPortal::TO_BONUS_LEVEL | QZPortal::OUT_OF_BONUS_LEVEL;
  auto& tower = *towerRun();
  // One sum of three currencies lets the same check serve all three games, whichever of these they
  // pay in.
  const auto wealth = [] { return bag().getSpirit() + bag().getAura() + bag().getExploits(); };
  for (const int type : {BONUS_COINS, BONUS_CHEST, BONUS_RICH}) {
    SCOPED_TRACE(type);
    // Every round goes back to floor 5 and puts the question door there with the next type of
    // game. This has to happen before play().
    tower.updateSpotInfoWithFloorIdx(5, true);
    tower.setBonusPortalFloor(5);
    tower.setBonusTypeForQuestionPortal(type);
    levels().play(kEndlessTower);
    // The previous game may have ended while runToCoins() or act() was holding one of these keys.
    for (const char* key : {"left", "down"}) run.getGame().key(key, false);
    arrive(kEndlessTower);
    QZRoleObj& hero = *run.getFight().getCurRole();
    hero.setInvincibleEnabled(true, 1);
    *hero.getBuffBonus(QZGameObj::STR) += 1000;  // as strong as a hero on this floor usually is
    for (int frames = 0; !findDoor(QZPortal::QUESTION) && frames < 1500; ++frames) {
      beatAll();
      run.getGame().key("right", true);
      run.wait();
    }
    run.getGame().key("right", false);
    const QZPortal* door = findDoor(QZPortal::QUESTION);
    ASSERT_TRUE(door);
    // the door may have opened at the hero's position
    hero.QZMovableObj::setPosition(door->getPosition() - Point{150, 0});
    run.wait(.2f);
    // The qualified call runs QZMovableObj's own version even if a derived class overrides it.
    // Coming back from 150 units away makes the hero enter the door anew.
    hero.QZMovableObj::setPosition(door->getPosition());
    run.wait(1.2f);
    EXPECT_FALSE(findDoor(QZPortal::QUESTION));
    ASSERT_TRUE(findDoor(QZPortal::OUT_OF_BONUS_LEVEL));
    // Taken inside the bonus level, so that loot from the foes on the way doesn't count as a
    // reward.
    const long long before = wealth();
    float seconds = 0;
    for (; findDoor(kDoors) && seconds < 30; seconds += LevelRun::kFrame) {
      // True for one frame in every three seconds. With frames of 0.02 s, 3.01 leaves 0.01 and is
      // shown, while 3.03 leaves 0.03 and isn't.
      const bool shows = std::fmod(seconds, 3.f) < LevelRun::kFrame;
      photographer.watch(shows);
      type == BONUS_COINS ? runToCoins() : run.act();
      run.goOn();
      if (shows) photographer.keep("bonus-" + std::to_string(type) + "-" + std::to_string(static_cast<int>(seconds)));
    }
    // The loop gives up only at 30 seconds, so a game that doesn't end by itself fails here.
    EXPECT_LT(seconds, 21);
    EXPECT_GT(wealth(), before);
    EXPECT_TRUE(tower.getHasEnteredBonusLevel());
    EXPECT_TRUE(run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).empty());
    // Takes back the protection set by this test. If the hero is still invincible, the bonus game
    // has left some of its own behind.
    hero.setInvincibleEnabled(false, 1);
    EXPECT_FALSE(hero.getInvincibleEnabled());
  }
}

}  // namespace
