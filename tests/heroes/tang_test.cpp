// The special skills of hero 2: an interrupted chant continues, it swaps places with its shadow, and its orb explodes.
#include "Classes/world/bullets/bullet_obj.h"
#include "tests/world/heroic_fight.h"

namespace {

struct TangTest : HeroicFight {
  TangTest() : HeroicFight(2, {600, 8}) { hero->setOrientation(1); }
  Ref<Boxer> boxer(float x) {
    Ref<Boxer> one(foe({x, 8}));
    one->setHP(kWholeHP);
    return one;
  }
  // The list holds just this skill, so a second call doesn't add to the first.
  void learn(int skill) { hero->getRoleInfoDesc()->setInitialSkillList({{skill, 1}}); }
  /// Returns the seconds until a bullet appears.
  float chants(unsigned skill) {
    EXPECT_TRUE(hero->castSkill(skill));
    float seconds = 0;
    // The time is counted in steps of 1/30 s, so a tolerance of .1 allows three of them. A chant
    // that never ends gives up at about 5 and fails the caller's check instead of hanging.
    for (; hero->getCurrSkillPhase() == 0 && seconds < 5; seconds += 1 / 30.f) run(1 / 30.f);
    run(1);
    return seconds;
  }
  // Null stays null through the cast, so the result also tells whether there is a shadow. Fetch it
  // again after each run(), which may end its life.
  QZRoleObj* shadow() { return static_cast<QZRoleObj*>(hero->controllableObjByID(52)); }

  static constexpr float kWholeHP = 1e6f;
};

TEST_F(TangTest, InterruptedChantContinuesWhereItStopped) {
  EXPECT_NEAR(chants(2100), 2, .1f);
  ASSERT_TRUE(hero->castSkill(2100));
  // Of the 2 seconds 1.5 have passed when the hit comes, so the next chant takes only the
  // remaining .5. The one after that takes 2 again, and skill 2230 halves it to 1.
  run(1.5f);
  hero->setState(QZGameObj::HURT);
  run(1);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  EXPECT_NEAR(chants(2100), .5f, .1f);
  EXPECT_NEAR(chants(2100), 2, .1f) << "that was used up";
  learn(2230);
  EXPECT_NEAR(chants(2100), 1, .1f);
}

TEST_F(TangTest, CalmStrengthensSkillsButNotAttacks) {
  const Ref<Boxer> target = boxer(640);
  // Restores HP and position before each act, since an earlier hit may have pushed the target out
  // of reach.
  const auto damage = [&](auto act) {
    target->setHP(kWholeHP);
    target->setPosition({640, 8});
    act();
    run(2);
    return kWholeHP - target->getHP();
  };
  const auto strikes = [&] { return damage([&] { hero->attack(); }); };
  const auto casts = [&] { return damage([&] { hero->castSkill(2120); }); };
  // Both values have to be measured before skill 2230 is learned, as they are what the later ones
  // are compared with.
  const float blow = strikes(), skill = casts();
  learn(2230);
  EXPECT_GT(blow, 0);
  EXPECT_NEAR(strikes(), blow, 1);
  EXPECT_NEAR(casts(), skill * 1.3f, 2);
}

TEST_F(TangTest, SwappingPlacesWithTheShadowIsFree) {
  const float mp = hero->getMP();
  ASSERT_TRUE(hero->castSkill(2220));
  EXPECT_EQ(hero->getMP(), mp - 40);
  EXPECT_FALSE(hero->isSkillStillTakingEffect(2220)) << "the shadow still stands at the hero's position";
  run(1);
  ASSERT_TRUE(shadow());
  EXPECT_TRUE(hero->isSkillStillTakingEffect(2220));
  const Point there = shadow()->getPosition();
  EXPECT_GT(there.x, hero->getPosition().x + 40) << "it has gone on";
  // Without MP the second press can only succeed if it costs nothing. The MP stays at 0, so the
  // last cast below, a new one for 40, is refused.
  hero->setMP(0);
  ASSERT_TRUE(hero->castSkill(2220));
  EXPECT_EQ(hero->getPosition(), there);
  EXPECT_FALSE(shadow());
  run(.5f);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
  EXPECT_FALSE(hero->castSkill(2220)) << "the next one has its price";
}

TEST_F(TangTest, ShadowStaysInTheHerosRegionForAWhile) {
  // The region spans x from 400 to 700. The shadow stops at 685, half its width before the edge.
  hero->setLimitationRegion({400, 0, 300, 400});
  ASSERT_TRUE(hero->castSkill(2220));
  run(3);
  ASSERT_TRUE(shadow());
  EXPECT_NEAR(shadow()->getPosition().x, 685, 3) << "half of it";
  EXPECT_EQ(shadow()->getState(), QZRoleObj::IDLE);
  run(3.2f);
  EXPECT_FALSE(shadow());

  ASSERT_TRUE(hero->castSkill(2220));
  run(1);
  // The right edge moves from 700 to 650. The shadow has to end within this call, as no run()
  // follows before the check.
  hero->setLimitationRegion({400, 0, 250, 400});
  EXPECT_FALSE(shadow()) << "the hero couldn't follow it there";
}

TEST_F(TangTest, ShadowTakesPartInSkills) {
  ASSERT_TRUE(hero->castSkill(2220));
  run(2);
  const Ref<Boxer> far = boxer(shadow()->getPosition().x + 20);
  // Low HP leaves room for the healing: two casters times 5 times 3% give 30% of the base HP on
  // top of the 10.
  hero->setHP(10);
  ASSERT_TRUE(hero->castSkill(2130));
  run(.1f);
  EXPECT_EQ(shadow()->getState(), QZRoleObj::CASTING);
  EXPECT_FALSE(shadow()->castSkill(52140)) << "one after the other";
  run(3);
  EXPECT_LT(far->getHP(), kWholeHP) << "the shadow has hit it, since the hero is too far away";
  EXPECT_NEAR(hero->getHP(), 10 + 2 * 5 * .03f * hero->getSumHPBase(), 8) << "both heal the hero";
  EXPECT_FALSE(shadow()) << "its life ends with its skill";
}

TEST_F(TangTest, SecondPressMakesTheOrbExplode) {
  // The hero at 600 faces larger x, so one boxer is ahead of the orb and the other behind the
  // hero, where the explosion must not reach.
  const Ref<Boxer> far = boxer(820), near = boxer(560);
  ASSERT_TRUE(hero->castSkill(2240));
  run(1.3f);
  EXPECT_GT(hero->getPosition().y, 50) << "the hero has risen";
  // Taken just before the second press, so that only damage from the explosion on counts.
  const float before = far->getHP();
  ASSERT_TRUE(hero->castSkill(2240));
  EXPECT_TRUE(hero->isSkillOnCD(2240));
  run(.6f);
  EXPECT_LT(far->getHP(), before - 4 * hero->getAttackValue());
  EXPECT_EQ(near->getHP(), kWholeHP);
  EXPECT_FALSE(hero->isSkillOnCD(2240)) << "the cooldown is short";
  run(1);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
}

/// Never acts by itself.
struct Idle : QZIntelligentRoleProtocol {
  void decide(QZRoleObj&, float) override {}
};

TEST_F(TangTest, OrbOfACopyExplodesWhenItHits) {
  const Ref<Boxer> target = boxer(760);
  // This mind never presses again, so the orb has to explode by itself on hitting. More than 4
  // attack values show that it did, and fewer than 12 that it did so once.
  hero->setMind(fresh<Idle>());
  hero->setIsOnPK(true);
  ASSERT_TRUE(hero->castSkill(2240));
  run(1.2f);
  EXPECT_LT(target->getHP(), kWholeHP - 4 * hero->getAttackValue());
  EXPECT_GT(target->getHP(), kWholeHP - 12 * hero->getAttackValue()) << "once";
  run(2);
  EXPECT_EQ(hero->getState(), QZRoleObj::IDLE);
}

}  // namespace
