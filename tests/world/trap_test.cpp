/*
 * Checks two kinds of trap that share one bullet record: spikes, whose bullet stays and keeps
 * hurting, and a crossbow, which shoots when the hero is near and then reloads. The constructor
 * enters the record before trap() makes a trap whose row names it.
 */
#include "Classes/world/mechanisms/trap.h"

#include "tests/world/heroic_fight.h"

namespace {

struct TrapTest : HeroicFight {
  TrapTest() {
    enter<QZBulletData>(299001, R"({"effectValue": 2, "boudingCount": 1, "boudings": [-5, -40, 10, 80],
        "movingDuration": 1, "aniRepeatTimes": -1, "bulletType": [8], "hurtInterval": 0.3})");
  }
  QZTrap* trap(const char* row) {
    auto* trap = make<QZTrap>(record<QZTrapData>(row).get(), field.getFightScheduler(), field.getFightActionManager());
    field.placeOnMap(POOL_TRAPS, *trap, {500, 20});
    trap->setBullet();
    return trap;
  }
};

TEST_F(TrapTest, SpikesKeepHurtingNearbyFighters) {
  const Ref<QZGameObj> one(friendAt({510, 8}));
  const Ref<QZTrap> spikes(trap(R"({"bullet_id": 299001, "trapType": false})"));
  run(.1f);
  EXPECT_EQ(one->getHP(), 80) << "a tenth of the HP, times the bullet's effect value of 2";
  run(1);
  // Hits come every 0.3 seconds, so four of them fit into 1.1 seconds: 100 - 4 * 20 = 20.
  EXPECT_EQ(one->getHP(), 20);
  EXPECT_EQ(count(POOL_BULLETS), 1u);
  spikes->cleanup();
  run(.1f);
  EXPECT_EQ(count(POOL_BULLETS), 0u);
}

TEST_F(TrapTest, CrossbowWaitsForTheHeroAndReloads) {
  constexpr float kRange = 120;
  const Ref<QZTrap> crossbow(trap(R"({"bullet_id": 299001, "trapType": true, "directionX": -5, "detect_range": 120})"));
  const auto stand = [&](float distance) { static_cast<QZMovableObj&>(*hero).setPosition({500 - distance, 8}); };
  // At exactly 120 the hero is still out of range; 119 is enough.
  stand(kRange);
  run(1);
  EXPECT_EQ(count(POOL_BULLETS), 0u);
  stand(kRange - 1);
  // The first pause makes .1 + 1 + 1.9 = 3 seconds from one shot to the next.
  for (const float pause : {1.9f, 0.f}) {
    const float before = hero->getHP();
    run(.1f);
    EXPECT_EQ(count(POOL_BULLETS), 1u);
    run(1);
    const float after = hero->getHP();
    EXPECT_LT(after, before);
    EXPECT_GT(after, before - hero->getSumHPBase() * .21f) << "one bolt hits once";
    EXPECT_EQ(count(POOL_BULLETS), 0u);
    run(pause);
  }
}

}  // namespace
