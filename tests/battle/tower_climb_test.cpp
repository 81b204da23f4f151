// An invincible hero climbs the tower.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/level_section.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/lib/game_events.h"
#include "Classes/net/error.h"
#include "tests/battle/answer.h"
#include "tests/battle/level_run.h"
#include "tests/battle/photographer.h"
#include "tests/folder.h"

namespace {

// The constructor's body runs after run has been created, so only enemies that enter from then on
// are counted.
struct TowerClimbTest : testing::Test {
  TowerClimbTest() {
    count(QZ_EVENT_GAME_ENEMY_DID_ENTER_THE_MAP, foes);
    count(QZ_EVENT_GAME_BOSS_DID_ENTER_THE_MAP, bosses);
  }
  // The floor is read when the event arrives, not when the observer is added. The observer keeps a
  // reference to counts, so this must be a map that lives as long as the fixture.
  void count(Event<> event, std::map<int, int>& counts) {
    observe(ear, event, [&](Object*) { ++counts[floor()]; });
  }

  // Needs a current tower run. After a reset by the server there is none, and a test has to set
  // one again before it calls this.
  int floor() const { return towerRun()->getCurFloorIndex(); }
  bool fights() { return run.getGame().getState() == GameStates::STATE_BATTLE; }
  QZRoleObj& hero() { return *run.getFight().getCurRole(); }
  /// Returns the enemies without those that sleep beside the way.
  std::vector<Ref<QZGameObj>> rivals() {
    // Collects the enemies first, so that act() doesn't damage them while it goes through the
    // pools. The graveyard is included, so callers have to check isDead().
    std::vector<Ref<QZGameObj>> all;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES, POOL_GRAVEYARD})
      run.getFight().forEachFoe(pool, [&](QZGameObj& foe) {
        if (foe.holdsUpLevel()) all.emplace_back(&foe);
      });
    return all;
  }

  void climbTo(int goal) {
    constexpr int kLongest = 60 * 30;  // frames for each floor
    // Reaching the floor isn't enough, its battle must have begun too. The limit of 1800 frames
    // starts again on each new floor.
    for (int frames = 0, last = floor(); floor() < goal || !fights(); ++frames) {
      // exchange() stores the current floor in last and returns the former one, so this is true
      // just once for each change.
      if (std::exchange(last, floor()) != floor()) {
        frames = 0;
        EXPECT_EQ(fights() ? rivals().size() : 0, 0u) << "left on floor " << floor() - 1;
      }
      // A failed ASSERT leaves only climbTo(), and the calling test goes on.
      ASSERT_LT(frames, kLongest) << "on floor " << floor();
      if (fights()) act();
      run.wait();
    }
    run.wait(1);  // the previous ten floors may still be on stage
    while (!fights()) run.wait();
  }
  /// Defeats all enemies, and goes on if there are none.
  void act() {
    constexpr float kStep = 15;
    // Renewed in each frame, as fall() switches it off.
    hero().setInvincibleEnabled(true, 1);
    bool anybody = false;
    for (const auto& foe : rivals())
      if (!foe->isDead()) foe->takeDamageFromAttacker(&hero(), QZGameObj::UNREDUCED, 1e9f, false), anybody = true;
    const Point place = hero().getPosition();
    const auto* level = gameData().getData<QZSubLevelData>(kEndlessTower);
    // Moves the hero towards the exit only in a frame that began without living rivals, by 15 at
    // most and never beyond tx: from tx - 5 it moves by 5. The qualified call uses the version of
    // QZMovableObj, even if the hero's class has its own.
    if (!anybody) hero().QZMovableObj::setPosition({std::min(place.x + kStep, level->tx), place.y});
  }

  /// Lets the hero be defeated, until the player is asked what to do. The hero may be protected at first.
  bool fall() {
    constexpr int kLongest = 600;  // in frames
    // act() may have left the hero invincible, in which case no damage would defeat it.
    hero().setInvincibleEnabled(false, 1);
    for (int frames = 0; frames < kLongest && !run.getFight().isPaused(); ++frames) {
      // Repeated in each frame until the scene pauses, because a single hit could fall into the
      // time of protection.
      hero().takeDamage(QZGameObj::UNREDUCED, 1e9f, false, false);
      run.wait();
    }
    run.wait();
    return run.getFight().isPaused();
  }

  /// Loads the tower's state as after a restart.
  void comeBack() {
    // The state takes the way through JSON into a new object, so only what is serialized survives,
    // as with a saved game.
    const Ref<QZLevelSpotInfo> kept = QZLevelSpotInfo::create(kEndlessTower);
    ASSERT_TRUE(kept->deserializeFromJsonValue(towerRun()->serializedJsonValue()));
    levels().setLevelSpotInfo(kept);
    levels().play(kEndlessTower);
    // One frame passes before the state is checked, since the fight that is being left may still
    // count as a battle.
    run.wait();
    while (!fights()) run.wait();
  }

  /// Enters the tenth floor, after which the corridor is offered.
  void offerCorridor() {
    const Ref<QZLevelSpotInfo> corridor = QZLevelSpotInfo::create(kRunningLevel);
    ASSERT_TRUE(corridor->initLevelSpotInfo());
    // The floor and the corridor are set before comeBack(), which puts a copy in the place of this
    // run.
    towerRun()->updateSpotInfoWithFloorIdx(10, true);
    towerRun()->setCorridorSpotInfo(corridor);
    comeBack();
  }

  // Closed doors are on stage too, but asleep, so their presence alone says nothing.
  bool isDoorOpen() {
    const auto& doors = run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS);
    return std::any_of(doors.begin(), doors.end(), [](const auto& door) { return !door->getSleep(); });
  }
  // Needs a sleeper on stage. The hero is put 40 to its left at its own height, and the camera
  // moves along so that both are in view.
  void goToSleeper() {
    const Point beside{sleeper()->getPosition().x - 40, hero().getPosition().y};
    hero().QZMovableObj::setPosition(beside);
    run.getFight().getCurGameLayer()->setCameraPosition({beside.x - 240, 0}, 0);
  }
  // Finds the boss that rivals() leaves out, whether it is asleep or awake, or returns null. The
  // tests ask again each time instead of keeping the pointer, since the floor may change in
  // between.
  QZGameObj* sleeper() {
    QZGameObj* found = nullptr;
    run.getFight().forEachFoe(POOL_BOSSES, [&](QZGameObj& foe) {
      if (!foe.holdsUpLevel()) found = &foe;
    });
    return found;
  }

  Folder folder;
  // Has to be declared after folder, whose path it is given.
  LevelRun run{kEndlessTower, folder.folder};
  Ref<Object> ear = box(0);
  std::map<int, int> foes, bosses;  // by floor
};

TEST_F(TowerClimbTest, TwentyFloorsHaveTheirEnemiesAndTwoBosses) {
  const auto reported = [&] { return run.getServer().receivedRequests("lvvictory").back()["levelnum"].asInt(); };
  climbTo(11);
  EXPECT_EQ(reported(), 11);
  climbTo(21);
  EXPECT_EQ(reported(), 21);
  constexpr int kMaxInSection = 12, kSections = 3;
  // A floor gets an entry only when an enemy enters, so 20 entries mean that no floor was empty.
  EXPECT_EQ(foes.size(), 20u);
  // Up to 36 enemies are allowed on a floor, 12 in each of 3 sections.
  for (const auto& [floor, count] : foes) EXPECT_LE(count, kSections * kMaxInSection) << "floor " << floor;
  EXPECT_EQ(bosses, (std::map<int, int>{{10, 1}, {20, 1}}));
}

/// The sleeping enemy lets the hero pass. An attack beside it wakes it. On a later floor, it appears again with its
/// remaining HP.
TEST_F(TowerClimbTest, SleepingEnemyFightsOnlyIfItIsAttacked) {
  constexpr unsigned kHunDun = 410;
  const Photographer photographer;
  // Set while the hero is still on the first floor, before the second one is built.
  towerRun()->setHunDunAppearFloor(2);
  run.wait(1);
  ASSERT_TRUE(sleeper());
  EXPECT_EQ(sleeper()->getSumHPBase(), 105'000) << "the phoenix of the first floor";
  climbTo(2);
  ASSERT_TRUE(sleeper());
  EXPECT_EQ(sleeper()->getData()->id, kHunDun);
  while (!isDoorOpen()) act(), run.wait();
  // The door has opened although this enemy is alive and asleep, so it doesn't block the way.
  EXPECT_TRUE(sleeper()->getSleep());

  goToSleeper();
  run.getGame().key("attack", true);
  run.wait(1);
  run.getGame().key("attack", false);
  EXPECT_FALSE(sleeper()->getSleep());
  photographer.watch(true);
  run.wait(1);
  photographer.keep("chaos enemy");
  photographer.watch(false);
  sleeper()->takeDamageFromAttacker(&hero(), QZGameObj::UNREDUCED, sleeper()->getHP() / 2, false);
  const float left = sleeper()->getHP() / sleeper()->getSumHPBase();
  // Half of the HP was just taken, so .5 or less is left, and .51 leaves room for rounding.
  EXPECT_LT(left, .51f);
  ASSERT_TRUE(fall()) << "to lose against it costs as much as anywhere";
  EXPECT_EQ(towerRun()->getRestReviveTimes(), 9);
  ASSERT_TRUE(answer(run, QZAlertLayer::TAG_OK));
  // Even awake, this enemy doesn't hold up the level, so act() spares it and its HP can be carried
  // on.
  climbTo(3);
  EXPECT_LE(towerRun()->getFloorHunDunHpLeft(), left);
  EXPECT_GT(towerRun()->getFloorHunDunHpLeft(), 0);
  EXPECT_GT(towerRun()->getHunDunAppearFloor(), 10);
}

TEST_F(TowerClimbTest, SkillWakesTheSleepingEnemy) {
  while (!isDoorOpen()) act(), run.wait();
  ASSERT_TRUE(sleeper() && sleeper()->getSleep());
  goToSleeper();
  run.getGame().key("skill1", true);
  run.wait();
  run.getGame().key("skill1", false);
  run.wait(.2f);
  // Makes sure that a skill was really cast, and that nothing else woke the enemy.
  EXPECT_EQ(hero().getState(), QZRoleObj::CASTING);
  EXPECT_FALSE(sleeper()->getSleep());
}

TEST_F(TowerClimbTest, ServerCanResetTheTowerWhileTheCorridorIsOffered) {
  for (const int button : {QZAlertLayer::TAG_OK, QZAlertLayer::TAG_CANCEL}) {
    offerCorridor();
    for (int frames = 0; !run.getFight().isPaused() && frames < 3000; ++frames) act(), run.wait();
    // The reset removes the run from the levels. This reference keeps it alive, so that it can be
    // put back for the second button.
    const Ref<QZLevelSpotInfo> ended = towerRun();
    levels().levelResetByServer(kEndlessTower, make<QZError>(QZError::ERROR_ACTION, "", "昆仑山已经重置"));
    ASSERT_TRUE(answer(run, button));
    run.waitFor(GameStates::STATE_WORLD_MAP);
    EXPECT_EQ(run.getGame().getState(), GameStates::STATE_WORLD_MAP);
    EXPECT_FALSE(towerRun());
    levels().setLevelSpotInfo(ended);
  }
}

TEST_F(TowerClimbTest, RewardsAreKeptAfterTheTenthFloor) {
  offerCorridor();
  // Read after the tenth floor has been entered, so that only this floor's rewards count.
  const long long exploits = bag().getExploits();
  for (int frames = 0; !run.getFight().isPaused() && frames < 3000; ++frames) act(), run.wait();
  EXPECT_GT(bag().getExploits(), exploits) << "although the hero ran straight to the door";
  ASSERT_TRUE(answer(run, QZAlertLayer::TAG_OK)) << "into the corridor";
  EXPECT_EQ(levels().getHighestFloorIndex(), 10);
}

TEST_F(TowerClimbTest, HeroIsntTakenBackByTheDoorItCameFrom) {
  climbTo(2);
  towerRun()->setLevel98PortalFloor(2);
  while (!isDoorOpen()) act(), run.wait();
  // Holding the old scene keeps its address in use, so the new one can't get the same address and
  // make the comparison below fail.
  const Ref<QZGameScene> before = &run.getFight();
  comeBack();
  ASSERT_NE(&run.getFight(), before);
  // Gives the open door time to take the hero away, if it were going to.
  run.wait(5);
  EXPECT_TRUE(fights() && isDoorOpen());
  EXPECT_EQ(run.getFight().getLevelId(), static_cast<unsigned>(kEndlessTower));
}

TEST_F(TowerClimbTest, AfterTenDefeatsThePlayerPaysOrStartsAgain) {
  climbTo(2);
  // Ten defeats are free: the first leaves 9 revivals, the tenth 0, and the points stay at 1000
  // throughout. The eleventh, after the loop, costs points.
  for (int left = 9; left >= 0; --left) {
    ASSERT_TRUE(fall());
    EXPECT_EQ(towerRun()->getRestReviveTimes(), left);
    ASSERT_TRUE(answer(run, QZAlertLayer::TAG_OK));
    EXPECT_FALSE(run.getFight().isPaused());
    EXPECT_EQ(player().getPoints(), 1000);
  }
  ASSERT_TRUE(fall());
  ASSERT_TRUE(answer(run, QZAlertLayer::TAG_OK));
  EXPECT_FALSE(run.getFight().isPaused());
  EXPECT_LT(player().getPoints(), 1000);

  ASSERT_TRUE(fall());
  comeBack();  // the game is restarted before the player answers
  run.wait(4);
  ASSERT_TRUE(run.getFight().isPaused()) << "the hero hasn't been revived yet";
  ASSERT_TRUE(answer(run, QZAlertLayer::TAG_CANCEL));
  run.wait(3);
  // Giving up reports the floor that was reached, and the run can't be continued afterwards.
  EXPECT_EQ(run.getServer().receivedRequests("lvvictory").back()["levelnum"], 2);
  EXPECT_FALSE(levels().canGoOnFightingInLevel(kEndlessTower));
}

}  // namespace
