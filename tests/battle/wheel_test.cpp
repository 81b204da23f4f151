// Several opponents one after the other, without healing between them.
#include <gtest/gtest.h>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/ghost_town/wheel_spot_info.h"
#include "Classes/levels/level_manager.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

constexpr int kWheel = 700114;

// Plays one wheel level in which the opponents come singly, and drives it by walking right until
// the next one is there.
struct WheelTest : testing::Test {
  /// Returns the next opponent once it has appeared.
  QZGameObj* rival() {
    QZGameObj* found = nullptr;
    // Waits at most 20 seconds of game time. Dead opponents are passed over, because a beaten one
    // can still be in the pool when the next is awaited.
    for (const float end = run.getSeconds() + 20; !found && run.getSeconds() < end;) {
      run.getGame().key("right", true);
      run.goOn();
      run.getFight().forEachFoe(POOL_BOSSES, [&](QZGameObj& one) { found = one.isDead() ? found : &one; });
    }
    run.getGame().key("right", false);
    if (!found) throw std::runtime_error("nobody comes");
    return found;
  }
  static const QZLevelWheelFightingSpotInfo& spot() {
    return dynamic_cast<QZLevelWheelFightingSpotInfo&>(*levels().getLevelSpotInfo(kWheel));
  }
  void reach(GameStates::GLOBAL_STATE state) {
    for (int i = 0; i < 1800 && run.getGame().getState() != state; ++i) run.wait();
    ASSERT_EQ(run.getGame().getState(), state);
  }

  const Folder folder;
  LevelRun run{kWheel, folder.folder};
};

TEST_F(WheelTest, ResumedFightKeepsTheOpponentAndItsHP) {
  rival()->takeDamage(QZGameObj::UNREDUCED, 1e9, false);
  run.wait(1);
  Ref<QZGameObj> second = rival();
  QZRoleObj& hero = *run.getFight().getCurRole();
  const unsigned kind = second->getData()->id;
  // Otherwise the damage below might be ignored while the fighters are still protected after their
  // appearance.
  second->disableInvincibleForcely(), hero.disableInvincibleForcely();
  // Taking 60% leaves 0.4 of the HP, the share expected both in the report and after the return.
  second->takeDamage(QZGameObj::UNREDUCED, .6f * second->getSumHPBase(), false);
  hero.takeDamage(QZGameObj::UNREDUCED, .7f * hero.getSumHPBase(), false);
  const float left = hero.getHP();
  // Lets go of the opponent before its fight is left, so that the test doesn't keep it alive. Only
  // its kind is remembered.
  second = nullptr;
  run.getFight().willReturnToWorldMap(nullptr);
  reach(GameStates::STATE_PURGATORY);
  const Json::Value report = run.getServer().receivedRequests("lvvictory").back();
  // The first opponent was beaten and the second one is still standing, so this is round 2.
  EXPECT_EQ(report["round"], 2);
  EXPECT_NEAR(report["bosshp"].asDouble(), .4, .02);

  levels().requestLevelData(100041);
  run.wait(.5f);
  ASSERT_TRUE(levels().canGoOnFightingInLevel(kWheel)) << "the server has kept it";
  levels().enterLevel(kWheel, 1, levels().getPreferredLevelEnterMode(kWheel));
  reach(GameStates::STATE_BATTLE);
  EXPECT_NEAR(run.getFight().getCurRole()->getHP(), left, 2);
  EXPECT_EQ(spot().getRound(), 2u);
  const QZGameObj* again = rival();
  EXPECT_EQ(again->getData()->id, kind);
  EXPECT_NEAR(again->getHP() / again->getSumHPBase(), .4, .02);
}

}  // namespace
