// The hall of the three guards, entered from the tower or directly.
#include <gtest/gtest.h>

#include "Classes/app/global_manager.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/json.h"
#include "Classes/world/portals/portal.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

// Plays the hall of the guards as a level of its own and as a side level of the tower, and checks
// where the player ends up and what the server is told. arrive() waits until a certain level is
// being fought. beatAll() is meant to be called once per frame: it kills whoever is there, and
// when nobody is left it moves the hero a step towards the exit. The derived fixture starts in the
// tower instead and enters side levels through its doors.
struct GuardsHallTest : testing::Test {
  explicit GuardsHallTest(int level = kGuardsHall) : run(level, folder.folder) {}

  static unsigned place() { return game().getCurrentLevelId(); }
  bool fights() { return run.getGame().getState() == GameStates::STATE_BATTLE; }
  QZRoleObj& hero() { return *run.getFight().getCurRole(); }
  void arrive(unsigned level) {
    int frames = 0;
    // The level's id may change before its fight runs, so both conditions are needed. The limit of
    // 1500 frames ends a wait that would never succeed, and the check below reports it.
    do run.wait();
    while ((place() != level || !fights()) && ++frames < 1500);
    ASSERT_EQ(place(), level);
    run.wait(2);  // until it has faded in
  }
  /// Defeats all enemies, and goes to the way out.
  void beatAll() {
    constexpr float kStep = 12;
    // Renewed with every call, so the hero can't die on the way.
    hero().setInvincibleEnabled(true, 1);
    // Looked up before the blows fall, so the hero doesn't start walking until a call finds nobody
    // alive.
    bool anybody = false;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run.getFight().forEachFoe(pool, [&](QZGameObj& foe) { anybody |= !foe.isDead(); });
    // Killing may change the pools, so the enemies are collected before the first one is struck.
    std::vector<Ref<QZGameObj>> foes;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run.getFight().forEachFoe(pool, [&](QZGameObj& foe) { foes.emplace_back(&foe); });
    for (const auto& foe : foes) foe->takeDamageFromAttacker(&hero(), QZGameObj::UNREDUCED, 1e9f, false);
    const QZPortal* out = nullptr;
    for (const auto& one : run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS))
      if (auto* portal = static_cast<QZPortal*>(one.get()); !portal->is(QZPortal::DOOR)) out = portal;
    // Moves 12 units per call until the hero reaches the exit: a distance of 600 takes 50 calls.
    if (!anybody && out && hero().getPosition().x < out->getPosition().x)
      hero().QZMovableObj::setPosition(hero().getPosition() + Point{kStep, 0});
  }

  const Folder folder;
  LevelRun run;
};

TEST_F(GuardsHallTest, HallEnteredDirectlyIsAnOrdinaryLevel) {
  const Ref<QZLevelSpotInfo> alone = levels().getLevelSpotInfo(kGuardsHall);
  ASSERT_TRUE(alone);
  // Stops as soon as the fight is over, since beatAll() needs a running one.
  for (int frames = 0; fights() && frames < 1800; ++frames) beatAll(), run.wait();
  EXPECT_EQ(run.getGame().getState(), GameStates::STATE_BATTLE_RESULT);
  EXPECT_TRUE(levels().isSubLevelPassed(kGuardsHall));
}

struct FromTheTowerTest : GuardsHallTest {
  FromTheTowerTest() : GuardsHallTest(kEndlessTower) {}
  void goThrough(int level) {
    goThroughTowerDoor(level);
    arrive(static_cast<unsigned>(level));
  }
};

TEST_F(FromTheTowerTest, HallLeadsBackToTheTower) {
  // A floor other than the first shows later whether the progress has survived the visit.
  towerRun()->setCurFloorIndex(4);
  goThrough(kGuardsHall);
  hero().setInvincibleEnabled(true, 1);
  const QZPortal* back = nullptr;
  for (const auto& one : run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS))
    if (auto* portal = static_cast<QZPortal*>(one.get()); portal->is(QZPortal::DOOR)) back = portal;
  ASSERT_TRUE(back);
  // Copied, because the portal may vanish with its scene while the loop below still needs the
  // place.
  const Point door = back->getPosition();
  for (int frames = 0; place() == kGuardsHall && frames < 300; ++frames) {
    // The id still names the hall while the scene changes, so the hero is touched just during a
    // fight.
    if (fights()) hero().QZMovableObj::setPosition(door);
    run.wait();
  }
  arrive(kEndlessTower);
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 4);
  EXPECT_FALSE(towerRun()->getHasEnteredLevel98()) << "the guards are still there";

  // The second visit ends with a victory, unlike the first, in which the hero merely walked back
  // through the door.
  goThrough(kGuardsHall);
  for (int frames = 0; place() == kGuardsHall && frames < 1800; ++frames) {
    if (fights()) beatAll();
    run.wait();
  }
  arrive(kEndlessTower);
  EXPECT_TRUE(towerRun()->getHasEnteredLevel98());
  // A victory on the way through the tower marks the guards as beaten in the tower's run, but
  // doesn't pass the hall as a level.
  EXPECT_FALSE(levels().isSubLevelPassed(kGuardsHall));
  EXPECT_TRUE(run.getServer().receivedRequests("lvvictory").empty()) << "nothing is sent";
}

TEST_F(FromTheTowerTest, LeavingByTheMenuAfterTheVictoryContinuesInTheTower) {
  towerRun()->setCurFloorIndex(4);
  goThrough(kGuardsHall);
  // The victory is noted before the hero has left the hall, and the loop ends there so that the
  // menu can be used instead of the exit.
  for (int frames = 0; !towerRun()->getHasEnteredLevel98() && frames < 1800; ++frames) beatAll(), run.wait();
  ASSERT_TRUE(towerRun()->getHasEnteredLevel98()) << "the guards aren't beaten";
  run.getFight().willReturnToWorldMap(nullptr);
  run.waitFor(GameStates::STATE_WORLD_MAP);
  const auto reports = run.getServer().receivedRequests("lvvictory");
  // One report is sent, and it is about the tower, not the hall: the run was interrupted, not won.
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports.back()["levelid"], kEndlessTower);
  EXPECT_EQ(reports.back()["battleresult"], LEAVE_ABORTED);
  // Entering again must continue the interrupted run on the same floor.
  levels().enterLevel(kEndlessTower, 1, levels().getPreferredLevelEnterMode(kEndlessTower));
  arrive(kEndlessTower);
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 4);
}

/// After the reset, the player has to leave each level behind the tower's doors.
TEST_F(FromTheTowerTest, ServerCanResetTheTowerDuringASideLevel) {
  for (const int level : {kGuardsHall, kTreasury, kRunningLevel}) {
    SCOPED_TRACE(level);
    // The reset ends the run, so from the second round on a new one has to be started.
    if (!towerRun()) levels().enterLevel(kEndlessTower, 1, ENTER_ASK_PRICE);
    arrive(kEndlessTower);
    const Ref<QZLevelSpotInfo> corridor = QZLevelSpotInfo::create(kRunningLevel);
    ASSERT_TRUE(corridor->initLevelSpotInfo());
    // Gives the run a corridor to lead to, which the last of the three levels needs.
    towerRun()->setCorridorSpotInfo(corridor);
    goThrough(level);
    bag().addSpirit(7);  // just picked up
    const long long spirit = bag().getSpirit();
    // Just one save gets this answer; later ones are handled normally again.
    run.getServer().injectFault("savedata",
                                {.reply = *parseJson(R"({"code": 1100, "errorMsg": "昆仑山已重置"})"), .times = 1});
    savedGame().sendUserDataToServer({});
    run.waitFor(GameStates::STATE_WORLD_MAP);
    // The wait may also end without success, so the state is checked.
    EXPECT_EQ(run.getGame().getState(), GameStates::STATE_WORLD_MAP);
    EXPECT_FALSE(towerRun());
    // The reset takes the tower's run, but must not take back the spirit picked up since the last
    // save.
    EXPECT_GE(bag().getSpirit(), spirit);
    run.wait(2);
  }
}

}  // namespace
