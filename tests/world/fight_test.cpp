#include "tests/world/fight.h"

namespace {

using FightTest = Fight;

TEST_F(FightTest, WalksToADestinationAndFallsToTheGround) {
  const Ref<QZGameObj> one(foe({100, 80}));
  run(1);
  EXPECT_EQ(one->getPosition(), (Point{100, 8}));
  EXPECT_TRUE(one->getIsOnTerra());
  EXPECT_TRUE(one->moveToDestinationNaturally({131, 8}));
  EXPECT_EQ(one->getOrientation(), 1);
  run(.7f);
  EXPECT_EQ(one->getPosition(), (Point{131, 8}));
  EXPECT_FALSE(one->hasDestination());
}

TEST_F(FightTest, AHurtHoldsItForAMoment) {
  const Ref<QZGameObj> one(foe({100, 8}));
  EXPECT_TRUE(one->setState(QZGameObj::HURT));
  EXPECT_FALSE(one->setState(QZGameObj::MOVING));
  run(.3f);
  EXPECT_EQ(one->getState(), QZGameObj::IDLE);
}

TEST_F(FightTest, DeathLeavesNothingBehind) {
  const Ref<QZGameObj> one(foe({100, 8}));
  run(.1f);
  EXPECT_EQ(one->takeDamage(QZGameObj::UNREDUCED, 99.5f, false), 99.5f);
  EXPECT_TRUE(one->isDead());
  EXPECT_EQ(one->getHP(), 0);
  EXPECT_EQ(one->takeDamage(QZGameObj::UNREDUCED, 5, false), 0);
  one->setState(QZGameObj::DEAD);
  run(.1f);
  EXPECT_TRUE(field.getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES).empty());
  one->cleanup();
  EXPECT_EQ(one->holders(), 1u);
}

}  // namespace
