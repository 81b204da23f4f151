// The special skills of hero 3: its shield, the ring of stars, and thick skin.
#include "Classes/world/bullets/bullet_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

struct VurorTest : HeroicFight {
  VurorTest() : HeroicFight(3, {600, 8}) {}
  Ref<Boxer> boxer(float x) {
    Ref<Boxer> one(foe({x, 8}));
    one->setHP(1e5f);
    return one;
  }
  // Deals a hit of 40 and returns the damage the hero reports. The attacker may be null.
  float hitBy(QZGameObj* attacker, int type = QZGameObj::UNREDUCED) {
    return hero->takeDamageFromAttacker(attacker, type, 40, false);
  }
  size_t bullets() { return field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).size(); }
};

TEST_F(VurorTest, ShieldReturnsHalfOfEachHit) {
  const Ref<Boxer> far = boxer(900), dead = boxer(1000);
  // The same hit without the shield comes first, for comparison. With it the hero still takes all
  // 40, and the attacker gets 20 back.
  EXPECT_EQ(hitBy(far), 40);
  EXPECT_EQ(far->getHP(), 1e5f) << "without it nothing comes back";
  ASSERT_TRUE(hero->castSkill(3240));
  EXPECT_FALSE(hero->isBindable());
  EXPECT_EQ(hitBy(far), 40);
  EXPECT_EQ(far->getHP(), 1e5f - 20);
  // The flag marks damage that a shield has sent back. It isn't returned again, or two shields
  // would pass a hit between them endlessly.
  hitBy(far, QZGameObj::UNREDUCED | QZGameObj::REFLECTED);
  EXPECT_EQ(far->getHP(), 1e5f - 20) << "for ever to and fro";
  EXPECT_EQ(hero->getCurrSkillID(), 3240u) << "attacks don't interrupt the skill";
  // Neither a dying attacker nor a missing one can take the returned half, and the shield has to
  // cope with both.
  dead->setState(QZGameObj::DYING, true);
  hitBy(dead);
  hitBy(nullptr);
  run(7.5f);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE) << "it doesn't last for ever";
  EXPECT_TRUE(hero->isBindable() && hero->getVisible());
}

TEST_F(VurorTest, SecondPressSendsTenStarsToTheNearestEnemy) {
  // The hero stands at 600, so the distances are 200 and 350, on opposite sides.
  const Ref<Boxer> near = boxer(800), far = boxer(250);
  ASSERT_TRUE(hero->castSkill(3240));
  run(.5f);
  EXPECT_FALSE(hero->castSkill(3240)) << "not before the hero is inside";
  run(1);
  EXPECT_FALSE(hero->getVisible());
  ASSERT_TRUE(hero->castSkill(3240));
  EXPECT_TRUE(hero->getVisible());
  run(.1f);
  EXPECT_EQ(bullets(), 10u);
  EXPECT_TRUE(hero->isSkillOnCD(3240));
  run(2);
  // Half of the ten stars at .45 attack values each, so the check allows for some that miss.
  EXPECT_LT(near->getHP(), 1e5f - 5 * hero->getAttackValue() * .45f);
  EXPECT_EQ(far->getHP(), 1e5f);
  EXPECT_EQ(bullets(), 0u);

  near->cleanup(), far->cleanup();
  ASSERT_TRUE(hero->castSkill(3240));
  run(1.5f);
  ASSERT_TRUE(hero->castSkill(3240)) << "also when nobody is there";
  run(.5f);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
}

TEST_F(VurorTest, ThickSkinHealsAndReducesDamageInTheHyperState) {
  const Ref<Boxer> attacker = boxer(900);
  hero->getRoleInfoDesc()->setInitialSkillList({{3120, 1}});
  int healings = 0;
  for (int i = 0; i < 1000; ++i) {
    hero->setHP(100);
    hitBy(attacker);
    // A hit of 40 leaves 60 of 100 HP, so anything above means healing.
    healings += hero->getHP() > 60;
  }
  // One hit in ten heals. The margin of 35 is more than three standard deviations (about 9.5), so
  // chance rarely fails the test.
  EXPECT_NEAR(healings, 100, 35);
  hero->increaseHyperEnergy(100);
  ASSERT_TRUE(hero->enterHyperState());
  // A quarter of 40, even for the unreduced type. For 2 the quarter would be .5, which is raised
  // to 1.
  EXPECT_EQ(hitBy(attacker), 10);
  EXPECT_EQ(hero->calculateDamage(2, QZGameObj::UNREDUCED), 1) << "but never less than one";
}

}  // namespace
