#include <gtest/gtest.h>

#include "Classes/heroes/body/role_obj.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

/// With all that its enemies leave behind. He takes each chance.
TEST(HyperTest, AHeroComesToTheHyperStateInEachLevel) {
  for (const int level : {700001, 700003}) {
    const Folder folder;
    LevelRun run(level, folder.folder);
    const Ref<QZRoleObj> hero(run.getFight().getCurRole());
    int times = 0;
    constexpr float kTooLong = 300;
    while (run.fight() && !hero->isDead() && run.getSeconds() < kTooLong) times += hero->enterHyperState();
    EXPECT_GE(times, 1) << level;
    EXPECT_LE(times, 2) << level;
  }
}

}  // namespace
