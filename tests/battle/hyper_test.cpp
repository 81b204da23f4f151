/*
 * Plays real levels through `LevelRun` to check how often the hyper state can be entered, and that
 * what fights for the hero in it does damage and is gone after the level.
 */
#include <gtest/gtest.h>

#include "Classes/app/global_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

/// The player uses the hyper state as soon as possible.
TEST(HyperTest, HyperStateIsReachedUpToThreeTimesInALevel) {
  for (const int level : {700001, 700003}) {
    const Folder folder;
    LevelRun run(level, folder.folder);
    const Ref<QZRoleObj> hero(run.getFight().getCurRole());
    int times = 0;
    // Ends a fight that drags on. `enterHyperState` is tried after every frame and adds one to the
    // count when it succeeds.
    constexpr float kTooLong = 300;
    while (run.fight() && !hero->isDead() && run.getSeconds() < kTooLong) times += hero->enterHyperState();
    EXPECT_GE(times, 1) << level;
    EXPECT_LE(times, 3) << level;
  }
}

/// The hero doesn't act; only its fashion and suit do.
TEST(HyperTest, FashionAndSuitActInTheHyperStateAndEndWithTheLevel) {
  const Folder folder;
  LevelRun run(700001, folder.folder);
  // Weak references don't keep the objects alive, so they turn empty once the level has released
  // them. The block below ends before the level does, which drops the strong references to hero
  // and foe as well.
  std::vector<Weak<QZMovableObj>> made;
  {
    const Ref<QZRoleObj> hero(run.getFight().getCurRole());
    hero->setLevel(80);
    for (const int piece : {501150, 511007, 511107, 511207}) {
      QZItem* item = createItemByID(piece);
      ASSERT_TRUE(bag().addItemToBag(item) && bag().equipItem(item, false)) << piece;
    }
    const auto foes = [&] {
      return run.getFight().seekTargetInRegion(hero->getObjCenter(), 100, QZGameFieldDetectionDelegate::FOES_ALIVE);
    };
    while (foes().empty()) ASSERT_TRUE(run.fight());
    // `wait` gives no commands, so a key left down by `fight` would stay down and the hero would
    // go on acting.
    for (const char* key : {"left", "right", "down", "attack"}) run.getGame().key(key, false);
    hero->interruptAnySkillCastingForcibly();
    run.wait(1);
    // The foes are looked up again, since the one found before may have died or moved away during
    // the second of waiting.
    const Ref<QZGameObj> foe(foes().empty() ? nullptr : foes().front());
    ASSERT_TRUE(foe);
    const float whole = foe->getHP();
    // Adding the whole base amount fills the bar, whatever it held before.
    hero->increaseHyperEnergy(hero->getHyperEnergyBase());
    run.getGame().key("hyper", true);
    run.wait(2);
    EXPECT_LT(foe->getHP(), whole);
    EXPECT_TRUE(hero->getHyperEnabled());
    for (const auto& one : hero->getControllableObjs()) made.emplace_back(one);
    EXPECT_EQ(made.size(), 2u);
  }
  game().setState(GameStates::STATE_TO_WORLD_MAP);
  run.wait(3);
  for (const auto& one : made) EXPECT_FALSE(one);
}

}  // namespace
