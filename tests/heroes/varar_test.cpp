// The special skills of hero 4: two kinds of weapons, marks that explode, a voodoo doll, and a blade to follow.
#include "Classes/heroes/kinds/voodoo_doll.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "tests/world/heroic_fight.h"

namespace {

struct VararTest : HeroicFight {
  VararTest() : HeroicFight(4, {600, 8}) { hero->setOrientation(1); }
  Ref<Boxer> boxer(float x) {
    Ref<Boxer> one(foe({x, 8}));
    one->setHP(kWholeHP);
    run(.1f);
    return one;
  }
  // The hero is already in the fight, so heroChanged() has to follow the new ID for attacks and
  // skills to change with it.
  void take(int weapon) {
    hero->getRoleInfoDesc()->setWeaponID(weapon);
    hero->heroChanged(HeroBody::NewLooks);
  }
  // The ID is read right after the press, while the blow still runs. The wait of .9 s ends the
  // blow but is short enough for the next press to continue the combo, as from 4000 to 4010.
  unsigned strikes() {
    EXPECT_TRUE(hero->attack());
    const unsigned blow = hero->getCurrSkillID();
    run(.9f);
    return blow;
  }
  unsigned casts(unsigned skill) {
    EXPECT_TRUE(hero->castSkill(skill));
    const unsigned form = hero->getCurrSkillID();
    run(2.5f);
    return form;
  }
  // Applies the marks directly instead of hitting, so the target's HP changes only if they
  // explode.
  void mark(QZGameObj& target, int times) {
    for (int i = 0; i < times; ++i) battles().applyBuffToGameObj(kMark, &target, hero);
  }
  QZVoodooDoll* doll() { return static_cast<QZVoodooDoll*>(hero->controllableObjByID(QZVoodooDoll::kRecord)); }

  static constexpr float kWholeHP = 1e6f;
  static constexpr unsigned kMark = 200107;
  static constexpr int kSpade = 511041, kSabre = 511043;
};

TEST_F(VararTest, WeaponTypeChangesAttacksAndSkills) {
  take(kSpade);
  EXPECT_EQ(strikes(), 4000u);
  EXPECT_EQ(strikes(), 4010u);
  EXPECT_EQ(casts(4100), 4100u);
  // Leaves a combo under way when the weapon changes. The sabre must still begin with 4030, and
  // its combo of three blows (4030, 4030, 4040) then starts over.
  strikes();
  take(kSabre);
  for (const unsigned blow : {4030u, 4030u, 4040u, 4030u}) EXPECT_EQ(strikes(), blow) << "the combo begins anew";
  const float mp = hero->getMP();
  EXPECT_EQ(casts(4100), 4300u);
  EXPECT_EQ(mp - hero->getMP(), 20) << "for the same price";
  EXPECT_EQ(casts(4110), 4110u) << "the others stay what they are";
  take(kSpade);
  EXPECT_EQ(strikes(), 4000u);
}

TEST_F(VararTest, SixthMarkExplodesIfTheSkillIsLearned) {
  const Ref<Boxer> target = boxer(900);
  // The seventh mark shows the limit: the count stays at 6, and nothing explodes without skill
  // 4140.
  mark(*target, 7);
  EXPECT_EQ(target->getHP(), kWholeHP);
  EXPECT_EQ(target->buffCount(kMark), 6u);
  target->removeBuff(kMark, true);

  hero->getRoleInfoDesc()->setInitialSkillList({{4140, 1}});
  // At 1 HP any healing from the explosion shows.
  hero->setHP(1);
  mark(*target, 5);
  EXPECT_EQ(target->getHP(), kWholeHP);
  mark(*target, 1);
  // Kept for the end of the test, where the HP must not have dropped below this point.
  const float dealt = kWholeHP - target->getHP();
  EXPECT_GE(dealt, hero->getAttackValue() * 9 - 1);
  EXPECT_GT(hero->getHP(), 1);
  EXPECT_EQ(target->buffCount(kMark), 0u);

  mark(*hero, 6);
  EXPECT_FALSE(hero->isDead()) << "these marks don't harm the hero";
  mark(*target, 5);
  // The sixth mark now comes from a dying hero, so it must neither harm the target nor take it
  // along.
  hero->setState(QZGameObj::DYING, true);
  mark(*target, 1);
  run(2);
  EXPECT_EQ(target->getHP(), kWholeHP - dealt);
  EXPECT_FALSE(target->getSleep()) << "the marked enemy outlives the hero";
  EXPECT_EQ(count(POOL_ENEMIES), 1u);
}

TEST_F(VararTest, DollPassesHitsOnAndEndsWithItsTarget) {
  const Ref<Boxer> target = boxer(800), far = boxer(1000);
  ASSERT_TRUE(hero->castSkill(4120));
  run(.8f);
  // The reference keeps the doll usable for the checks after the hero has let go of it.
  const Ref<QZVoodooDoll> one(doll());
  ASSERT_TRUE(one);
  EXPECT_TRUE(hero->isSkillStillTakingEffect(4120));
  // The doll counts as an enemy, beside the two boxers.
  EXPECT_EQ(count(POOL_ENEMIES), 3u);
  EXPECT_FALSE(one->holdsUpLevel());
  mark(*one, 1);
  EXPECT_TRUE(one->getBuffArray().empty());

  EXPECT_EQ(one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 40, false), 40);
  EXPECT_EQ(target->getHP(), kWholeHP - 40);
  // Outside PK the target lost all 40. On PK the doll passes on 40 / 4 = 10, which makes 50 in
  // total.
  hero->setIsOnPK(true);
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 40, false);
  EXPECT_EQ(target->getHP(), kWholeHP - 50) << "on PK a quarter";
  hero->setIsOnPK(false);
  ASSERT_TRUE(hero->attack());  // the doll is in front of the hero
  run(.5f);
  EXPECT_LT(target->getHP(), kWholeHP - 60);

  run(4);
  EXPECT_NEAR(one->getPosition().x, target->getPosition().x, 6) << "it has run to the target";
  EXPECT_EQ(one->getState(), QZGameObj::IDLE);
  // A hit of 40 passed on to a target with 10 HP kills it. The doll must end in the same call, as
  // no run() comes between.
  target->setHP(10);
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 40, false);
  EXPECT_TRUE(target->isDead());
  EXPECT_FALSE(doll());
  run(.1f);
  EXPECT_EQ(count(POOL_ENEMIES), 2u) << "nobody holds it any more";
  EXPECT_EQ(count(POOL_GRAVEYARD), 0u);
}

TEST_F(VararTest, HomingBladeIgnoresDolls) {
  const Ref<Boxer> target = boxer(900);
  ASSERT_TRUE(hero->castSkill(4120));
  run(.8f);
  ASSERT_TRUE(doll());
  ASSERT_TRUE(hero->castSkill(4110));
  const float before = target->getHP();
  // A hit on the doll would be passed on to the target at once, so unchanged HP proves that the
  // blade has left the doll alone.
  run(.3f);
  EXPECT_EQ(target->getHP(), before) << "it flies past the doll";
  run(1.5f);
  EXPECT_LT(target->getHP(), before);
  // With the waits before, 11.1 seconds have passed since the doll was cast, more than its ten.
  run(8.5f);
  EXPECT_FALSE(doll()) << "it lives for ten seconds";
  EXPECT_EQ(count(POOL_ENEMIES), 1u);
}

TEST_F(VararTest, HeroCanMoveToItsBlade) {
  const Point start = hero->getPosition();
  ASSERT_TRUE(hero->castSkill(4230));
  run(1);
  // Holding the blade keeps its position readable after the jump. It also keeps its address from
  // being reused, which the comparison with the next blade relies on.
  const Ref<QZMovableObj> blade(hero->controllableObjByID(4231));
  ASSERT_TRUE(blade);
  ASSERT_TRUE(hero->castSkill(4230));
  run(.1f);
  EXPECT_NEAR(hero->getPosition().x, blade->getPosition().x, 1);
  EXPECT_GT(hero->getPosition().x, start.x + 200);
  run(.5f);
  EXPECT_EQ(hero->getPosition().y, start.y);

  hero->setPosition(start);
  // The blade is beyond x 800 by now and the region ends at 700, so the press can't take the hero
  // there.
  hero->setLimitationRegion({0, 0, 700, 400});
  ASSERT_TRUE(hero->castSkill(4230));
  run(1);
  EXPECT_EQ(hero->getPosition().x, start.x) << "the hero can't jump there, and throws another blade";
  EXPECT_NE(hero->controllableObjByID(4231), blade);
  run(4);
  EXPECT_TRUE(hero->getControllableObjs().empty());
}

}  // namespace
