#include "Classes/world/bullets/trap.h"

#include "Classes/data/data_manager.h"
#include "tests/world/fight.h"

namespace {

struct TrapTest : Fight {
  TrapTest() {
    const auto shot = record<QZBulletData>(R"({"effectValue": 2, "boudingCount": 1, "boudings": [-5, -40, 10, 80],
        "movingDuration": 1, "aniRepeatTimes": -1, "bulletType": [8], "hurtInterval": 0.3})",
                                           299001);
    shot->type = BULLET_DATA;
    QZDataManager::sharedManager()->addNewData(shot);
  }
  QZTrap* trap(const char* row) {
    auto* trap = make<QZTrap>(record<QZTrapData>(row).get(), field.getFightScheduler(), field.getFightActionManager());
    trap->setCollisionDelegate(&field);
    trap->addSpriteToMap(field.getCurGameLayer(), {500, 20});
    trap->awake();
    trap->setBullet();
    return trap;
  }
  size_t flying() { return field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).size(); }
};

TEST_F(TrapTest, OneStaysADangerForWhoIsNear) {
  const Ref<QZGameObj> one(friendAt({510, 8}));
  const Ref<QZTrap> spikes(trap(R"({"bullet_id": 299001, "trapType": false})"));
  run(.1f);
  EXPECT_EQ(one->getHP(), 40);
  run(1);
  EXPECT_EQ(one->getHP(), 0);
  EXPECT_EQ(flying(), 1u);
  spikes->cleanup();
  run(.1f);
  EXPECT_EQ(flying(), 0u);
}

}  // namespace
