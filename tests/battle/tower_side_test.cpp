// What lies behind the tower's doors, played as in the game: the corridor, the treasury.
#include <gtest/gtest.h>

#include "Classes/app/global_manager.h"
#include "Classes/battle/bonus_game.h"
#include "Classes/battle/running_game_scene.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/world/portals/portal.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

struct TowerSideTest : testing::Test {
  TowerSideTest() {
    const Ref<QZLevelSpotInfo> tower = QZLevelSpotInfo::create(kEndlessTower);
    EXPECT_TRUE(tower->initLevelSpotInfo());
    levels().setLevelSpotInfo(tower);
  }
  static QZGlobalManager& game() { return *QZGlobalManager::sharedManager(); }
  /// Until the next fight has begun.
  void arrive(int level) {
    const auto isThere = [&] {
      return game().getCurrentLevelId() == static_cast<unsigned>(level) &&
             game().getState() == GameStates::STATE_BATTLE;
    };
    for (int frames = 0; !isThere() && frames < 1500; ++frames) run.wait();
    ASSERT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(level));
    ASSERT_EQ(game().getState(), GameStates::STATE_BATTLE);
    run.wait(5);  // it has faded in, and counted to three
  }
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
  const ChasingWall& wall() { return dynamic_cast<QZRunningGameScene&>(run.getFight()).getWall(); }
  void beatAll() {
    std::vector<Ref<QZGameObj>> foes;
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run.getFight().forEachFoe(pool, [&](QZGameObj& foe) { foes.emplace_back(&foe); });
    for (const auto& foe : foes) foe->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, 1e7, false);
  }

  void runToCoins(const BonusGame& game) {
    const float own = run.getFight().getCurRole()->getPosition().x;
    float way = 0;
    for (const auto& coin : run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT))
      if (static_cast<QZLoot&>(*coin).getLootDelegate() == &game) way = coin->getPosition().x - own;
    constexpr float kThere = 8;
    run.getGame().key("left", way < -kThere);
    run.getGame().key("right", way > kThere);
  }
  Json::Value lastReport() {
    const auto reports = run.getServer().heard("lvvictory");
    return reports.empty() ? Json::Value() : reports.back();
  }

  const Folder folder;
  LevelRun run{700001, folder.folder};
};

TEST_F(TowerSideTest, WhoStandsStillIsCaughtAndSoIsWhoStandsBesideHim) {
  enterCorridor(11);
  QZRoleObj& hero = *run.getFight().getCurRole();
  run.getGame().key("right", true);
  run.wait(.5f);
  run.getGame().key("right", false);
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
  hero.setInvincibleEnabled(true, 1);  // against all but the wall
  foe->setPosition(hero.getPosition() - Point{10, 0});
  float front = wall().getFront();
  for (int frames = 0; wall().getFront() >= front && frames < 600; ++frames) {
    front = wall().getFront();
    if (hero.getPosition().x - front < 20) hero.setInvincibleEnabled(false, 1);
    run.wait();
  }
  EXPECT_TRUE(foe->isDead());
  EXPECT_LT(hero.getHP(), hp * .95f);
  EXPECT_GT(hero.getHP(), hp * .5f);
  EXPECT_GT(hero.getPosition().x - wall().getFront(), 250) << "he gets another chance";
}

TEST_F(TowerSideTest, WhoGetsThroughTheCorridorHasSkippedTenFloors) {
  enterCorridor(11);
  QZRoleObj& hero = *run.getFight().getCurRole();
  hero.setInvincibleEnabled(true, 1);
  constexpr size_t kLast = 21;  // there he waits in the door
  for (int frames = 0; game().getState() == GameStates::STATE_BATTLE && frames < 9000; ++frames) {
    beatAll();
    run.getGame().key("right", true);
    run.getGame().key("jump", frames % 20 < 2 && run.getFight().getSectionIndex() < kLast);
    run.wait();
  }
  run.getGame().key("right", false);
  arrive(kEndlessTower);
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 21);
  EXPECT_FALSE(towerRun()->getHasEnteredCorridor()) << "he isn't sent there again";
  EXPECT_EQ(lastReport()["levelid"], kEndlessTower);
  EXPECT_EQ(lastReport()["battleresult"], LEAVE_TO_NEXT_FLOOR);
}

TEST_F(TowerSideTest, TheTreasuryClosesAndHeIsBackOnHisFloor) {
  towerRun()->setCurFloorIndex(10);
  goThroughTowerDoor(kTreasury);
  arrive(kTreasury);
  EXPECT_GT(run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT).size(), 5u);
  run.wait(30);
  EXPECT_EQ(game().getCurrentLevelId(), static_cast<unsigned>(kTreasury));
  arrive(kEndlessTower);
  EXPECT_EQ(towerRun()->getCurFloorIndex(), 10);
  EXPECT_TRUE(run.getServer().heard("lvvictory").empty()) << "nothing is sent";
}

/// From wherever he is he leaves the tower.
TEST_F(TowerSideTest, BehindItsDoorsHeIsInTheTower) {
  towerRun()->setCurFloorIndex(4);
  goThroughTowerDoor(kTreasury);
  arrive(kTreasury);
  run.getFight().willReturnToWorldMap(nullptr);
  run.wait(5);
  EXPECT_EQ(game().getState(), GameStates::STATE_WORLD_MAP);
  const Json::Value report = lastReport();
  EXPECT_EQ(report["levelid"], kEndlessTower);
  EXPECT_EQ(report["battleresult"], LEAVE_ABORTED);
}

TEST_F(TowerSideTest, EachBonusGameEndsByItselfAndGaveSomething) {
  auto& tower = *towerRun();
  tower.setCurFloorIndex(5);
  const auto portals = [&] { return run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS); };
  const auto wealth = [] { return bag().getSpirit() + bag().getAura() + bag().getExploits(); };
  for (const int type : {BONUS_COINS, BONUS_CHEST, BONUS_RICH}) {
    SCOPED_TRACE(type);
    goThroughTowerDoor(kTreasury);  // where nobody else fights
    arrive(kTreasury);
    const size_t usual = portals().size();
    tower.setBonusTypeForQuestionPortal(type);
    const long long before = wealth();
    *run.getFight().getCurRole()->getBuffBonus(QZGameObj::STR) += 1000;  // as one who has come so far
    const Ref game(fresh<BonusGame>(run.getFight()));
    game->loadLooks(tower);
    game->openDoors({type == BONUS_COINS ? 1200.f : 400.f, 43});  // not in his way
    run.wait(.1f);
    ASSERT_EQ(portals().size(), usual + 2);
    game->goThrough(static_cast<QZPortal&>(*portals().back()));
    EXPECT_TRUE(game->isOn());
    for (float seconds = 0; game->isOn() && seconds < 30; seconds += LevelRun::kFrame) {
      type == BONUS_COINS ? runToCoins(*game) : run.act();
      run.goOn();
      game->advance(LevelRun::kFrame);
    }
    run.wait(2);
    EXPECT_FALSE(game->isOn());
    EXPECT_GT(wealth(), before);
    EXPECT_EQ(portals().size(), usual) << "its doors are gone";
    EXPECT_FALSE(run.getFight().getCurRole()->getInvincibleEnabled());
    EXPECT_TRUE(tower.getHasEnteredBonusLevel());
    EXPECT_TRUE(run.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).empty());
  }
}

}  // namespace
