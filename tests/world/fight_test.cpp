#include <gtest/gtest.h>

#include "Classes/data/bullet_data.h"
#include "Classes/data/game_obj_data.h"
#include "Classes/heroes/role_obj.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_field.h"
#include "Classes/world/field/battle_manager.h"
#include "engine/stage/director.h"

namespace {

/// Boxes on a flat floor, which they stand on at a height of 8.
struct FightTest : testing::Test {
  FightTest() { field.setGameLayer(QZGameLayer::createFlat(1600)); }
  ~FightTest() override {
    field.clear();
    endFrame();
  }

  QZGameObj* fighter(Point place) {
    const Ref<QZEnemyData> data(new QZEnemyData);
    data->base_hp = 100;
    data->gravity_effect = -.6f;
    data->pace_len = 2;
    auto* one = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    one->setGroupIndex(2);
    field.placeEnemy(one, place);
    return one;
  }
  void run(float seconds) {
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) field.advance(1.f / 30), endFrame();
  }

  BattleField field;
};

TEST_F(FightTest, WalksToADestinationAndFallsToTheGround) {
  const Ref<QZGameObj> one(fighter({100, 80}));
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
  const Ref<QZGameObj> one(fighter({100, 8}));
  EXPECT_TRUE(one->setState(QZGameObj::HURT));
  EXPECT_FALSE(one->setState(QZGameObj::MOVING));
  run(.3f);
  EXPECT_EQ(one->getState(), QZGameObj::IDLE);
}

TEST_F(FightTest, DeathLeavesNothingBehind) {
  const Ref<QZGameObj> one(fighter({100, 8}));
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
