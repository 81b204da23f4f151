// Tests the effects of buffs, and that these effects end with them.
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "tests/world/heroic_fight.h"

namespace {

/// A type of buff, its effect value, and a function that reads what it changes.
struct Kind {
  unsigned type;
  // The tests never compare this number with the change it causes. They only need it to move what
  // `look` reads away from its starting value.
  float effect;
  // Flags are read as 0 or 1, so that switches and sums fit the same comparison. Lambdas without
  // captures convert to this pointer type.
  float (*look)(QZGameObj&);
};
// The cast is unchecked, so a reader that uses it may only be given a hero. That is why kOfHeroes
// is never tried on an enemy.
QZRoleObj& asHero(QZGameObj& fighter) { return static_cast<QZRoleObj&>(fighter); }

// Several rows read the same value: 5 and 38, 7 and 39, 8 and 40, 13 and 21, 15 and 26. When all
// of them are active at once, undoing one must not disturb what its partner changed. A new row
// needs an effect that visibly changes its reading, or the first check of the overlap test fails.
const Kind kOfHeroes[] = {{5, 50.7f, [](QZGameObj& one) { return one.getSumHPBase(); }},
                          {6, 50, [](QZGameObj& one) { return one.getSumMPBase(); }},
                          {7, 30, [](QZGameObj& one) { return one.getSumStr(); }},
                          {8, 4, [](QZGameObj& one) { return one.getSumDef(); }},
                          {9, 2, [](QZGameObj& one) { return asHero(one).getHero().getSumHPRecover(); }},
                          {12, 100, [](QZGameObj& one) { return one.getBuffBonus(QZGameObj::SHIELD)->raw(); }},
                          {13, 1.5f, [](QZGameObj& one) { return asHero(one).getHealPercent(); }},
                          {14, 0, [](QZGameObj& one) -> float { return one.getSuperArmorEnabled(); }},
                          {15, .5f, [](QZGameObj& one) -> float { return one.getInvincibleEnabled(); }},
                          {21, 0, [](QZGameObj& one) { return asHero(one).getHealPercent(); }},
                          {22, 2, [](QZGameObj& one) { return one.getDamageMultiplicator(); }},
                          {26, 0, [](QZGameObj& one) -> float { return one.getInvincibleEnabled(); }},
                          {32, .5f, [](QZGameObj& one) { return one.getPaceLength(); }},
                          {37, .5f, [](QZGameObj& one) { return one.getJumpSpeed(); }},
                          {38, .5f, [](QZGameObj& one) { return one.getSumHPBase(); }},
                          {39, .5f, [](QZGameObj& one) { return one.getSumStr(); }},
                          {40, 2, [](QZGameObj& one) { return one.getSumDef(); }}};
const Kind kOfEnemies[] = {{27, 3, [](QZGameObj& one) { return one.getSumDef(); }},
                           {28, .25f, [](QZGameObj& one) { return one.getSumMagDefRate(); }}};

struct BuffTest : HeroicFight {
  /// Applies a buff. By default it takes effect immediately, and lasts half a second. In a test, `columns` only counts
  /// for the first buff of each type.
  QZBuffObj* give(QZGameObj& target, unsigned type, float effect, const std::string& columns = {},
                  QZGameObj* launcher = nullptr) {
    // `columns` takes the place of the duration, so a caller that passes it must name a duration
    // too if it wants one. It comes last so that a key it repeats, such as "launch_instantly":
    // false, replaces the default before it.
    const std::string row =
        "{\"buff_type\": " + std::to_string(type) + ", \"effect_value\": " + std::to_string(effect) +
        R"(, "visible": false, "launch_instantly": true, "launch_times": 1, "launch_interval": -1,)" +
        (columns.empty() ? R"("duration": 0.5})" : columns + "}");
    // The record's ID is derived from the type: type 7 becomes 299007. A second buff of that type
    // finds this record and shares its duration and limits.
    const auto* known = gameData().findData<QZBuffData>(kFirst + type);
    if (!known) known = enter<QZBuffData>(kFirst + type, row.c_str());
    // This reference ends with the function. The returned pointer then lives on only through
    // whatever else holds the applied buff, so tests that look at a buff after its end keep a Ref
    // of their own.
    const Ref<QZBuffObj> buff(
        QZBuffFactory::sharedFactory()->createBuff(known, field.getFightScheduler(), field.getFightActionManager()));
    EXPECT_TRUE(buff) << type;
    // A reused record still has the effect of the first call. Giving type 43 with 1 and later with
    // 0.1 works only because the value is set on the buff itself.
    buff->setEffectValue(effect);
    return buff->applyToTarget(&target, launcher) ? buff.get() : nullptr;
  }
  QZEnemyObj* enemy(float x) {
    auto* one =
        QZEnemyFactory::sharedFactory()->createEnemy(301, field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(one, {x, 8});
    return one;
  }
  static constexpr unsigned kFirst = 299000;
};

// Each buff lasts 0.5 s and the second starts at 0.3 s, so they end at 0.5 s and 0.8 s. The checks
// at 0.6 s and 0.9 s fall just after each end.
TEST_F(BuffTest, OverlappingBuffsOnlyUndoTheirOwnEffects) {
  const auto check = [&](QZGameObj& target, const Kind& kind) {
    const float before = kind.look(target);
    give(target, kind.type, kind.effect);
    EXPECT_NE(kind.look(target), before) << kind.type;
    run(.3f);
    give(target, kind.type, kind.effect);
    run(.3f);
    EXPECT_EQ(target.getBuffArray().size(), 1u) << kind.type;
    EXPECT_NE(kind.look(target), before) << kind.type << ": the end of the first buff has undone both";
    run(.3f);
    // The comparison is exact, so undoing must not leave a rounding error, even for an effect such
    // as 50.7.
    EXPECT_EQ(kind.look(target), before) << kind.type;
  };
  for (const Kind& kind : kOfHeroes) check(*hero, kind);
  const Ref<QZEnemyObj> foe(enemy(900));
  for (const Kind& kind : kOfEnemies) check(*foe, kind);
}

TEST_F(BuffTest, DeathAndEndOfTheFightUndoAllBuffs) {
  // The values are read before any buff is given, in the order of kOfHeroes, so that an index
  // finds both the reader and its old value.
  std::vector<float> before;
  for (const Kind& kind : kOfHeroes) before.push_back(kind.look(*hero));
  const auto check = [&](const char* when) {
    EXPECT_TRUE(hero->getBuffArray().empty()) << when;
    for (size_t i = 0; i < before.size(); ++i)
      EXPECT_EQ(kOfHeroes[i].look(*hero), before[i]) << when << ", type " << kOfHeroes[i].type;
  };
  // With 100 s, no buff can run out by itself during the test. Whatever is gone at a check was
  // removed by the death or by the end of the fight.
  const auto giveAll = [&] {
    for (const Kind& kind : kOfHeroes) give(*hero, kind.type, kind.effect, R"("duration": 100)");
  };
  giveAll();
  // Types 15 and 26 have just made the hero invincible, which would stop the deadly blow.
  hero->disableInvincibleForcely();
  // The damage must exceed the hero's HP plus the 100 points that the shield of type 12 absorbs.
  hero->takeDamage(QZGameObj::UNREDUCED, 1e6f, false);
  run(2);
  EXPECT_EQ(hero->getHP(), 0);
  check("dead");
  field.placeCurRole({300, 8});
  hero->revive();
  hero->removeBuff(200011, true);  // the buff that protects a revived hero
  check("alive again");
  giveAll();
  field.clear();
  check("after the fight");
}

// The launches come at 0.5 s and 1 s. The passes of the loop look at 0.3 s, 0.8 s and 1.3 s, and
// see 10, 20 and 30 HP. After the last launch the buff stays on its target for a while: it is
// still there at 1.3 s and gone at 1.6 s.
TEST_F(BuffTest, RecordDefinesTheNumberOfLaunches) {
  const Ref<QZGameObj> one(foe({600, 8}));
  one->setHP(10);
  const Ref<QZBuffObj> buff(
      give(*one, 2, 10, R"("launch_instantly": false, "launch_interval": 0.5, "launch_times": 2, "duration": -1)"));
  for (const float hp : {10, 20, 30}) {
    run(.3f);
    EXPECT_EQ(one->getHP(), hp);
    EXPECT_EQ(buff->getTarget(), one);
    run(.2f);
  }
  run(.1f);
  EXPECT_FALSE(buff->getTarget());
  // The one holder left is this test's own reference, so the target and the schedulers have let go
  // of the buff.
  EXPECT_EQ(buff->holders(), 1u);
}

TEST_F(BuffTest, OldestBuffEndsBeyondTheLimit) {
  // The limit of 2 stands in the record, so it also holds for the two buffs given below without
  // columns.
  const Ref<QZBuffObj> oldest(give(*hero, 7, 5, R"("duration": 100, "stackVolume": 2)"));
  const float one = hero->getSumStr();
  give(*hero, 7, 5);
  give(*hero, 7, 5);
  // `one` already contains the first 5 points. Two of three buffs remain, which makes 10 in total,
  // or 5 more than `one`.
  EXPECT_EQ(hero->getSumStr(), one + 5);
  EXPECT_FALSE(oldest->getTarget());
}

// The shields hold 20 + 20. The first hit of 30 empties the older one and takes 10 from the newer,
// so 10 are left. Of the next 15 points, 5 get through. If the damage were taken from the newer
// shield first, ending the older one would discard its last 10 points and the hero would lose all
// 15.
TEST_F(BuffTest, ShieldAbsorbsDamageUntilItIsUsedUp) {
  const float full = hero->getHP();
  give(*hero, 12, 20, R"("duration": 100)");
  give(*hero, 12, 20);
  hero->takeDamage(QZGameObj::UNREDUCED, 30, false);
  EXPECT_EQ(hero->getHP(), full);
  hero->getBuffArray().front()->end();  // the damage was taken from this shield first
  hero->takeDamage(QZGameObj::UNREDUCED, 15, false);
  EXPECT_EQ(hero->getHP(), full - 5);
  run(.1f);
  EXPECT_FALSE(hero->getSuperArmorEnabled());
}

TEST_F(BuffTest, AbsorbedDamageIsNotReflected) {
  const Ref<Boxer> attacker(foe({320, 8}));
  // Two hits use up 20 of the 25 points, and nothing is reflected. The third lets 5 through. A
  // tenth of that is 0.5, yet the attacker is expected to lose a whole point.
  give(*hero, 29, .1f, R"("duration": 100)");
  give(*hero, 12, 25, R"("duration": 100)");
  for (const float left : {100, 100, 99}) {  // the shield still absorbs half of the third hit
    hero->takeDamageFromAttacker(attacker, QZGameObj::UNREDUCED, 10, false);
    EXPECT_EQ(attacker->getHP(), left);
  }
}

TEST_F(BuffTest, DamageAndHealingAreReflectedOnce) {
  const Ref<Boxer> rival(foe({320, 8})), helper(friendAt({280, 8}));
  for (QZGameObj* one : {static_cast<QZGameObj*>(rival), static_cast<QZGameObj*>(helper)})
    give(*one, 29, .5f, R"("duration": 100)");
  // Both fighters reflect half. The rival loses 20 and sends back 10. If the helper reflected
  // those 10 again, the rival would end at 75 instead of 80.
  rival->takeDamageFromAttacker(helper, QZGameObj::UNREDUCED, 20, false);
  EXPECT_EQ(rival->getHP(), 80);
  EXPECT_EQ(helper->getHP(), 90);
  // The reflection counts the whole hit, not the 90 HP that the helper had left: half of 90 would
  // not kill a rival with 80 HP.
  helper->takeDamageFromAttacker(rival, QZGameObj::UNREDUCED, 1000, false);  // the helper dies, but reflects it
  EXPECT_TRUE(helper->isDead());
  EXPECT_TRUE(rival->isDead());

  const Ref<Boxer> a(foe({500, 8})), b(foe({540, 8}));
  a->setHP(10), b->setHP(10);
  // Each is the launcher of the other's buff, which links them both ways. The 30 points must reach
  // b once and not return, or a would have more than 40.
  give(*a, 30, 0, R"("duration": 100)", b);
  give(*b, 30, 0, {}, a);
  a->increaseHP(30, true);
  EXPECT_EQ(a->getHP(), 40);
  EXPECT_EQ(b->getHP(), 40);
}

TEST_F(BuffTest, FrozenFighterStandsStillAndContinuesAfterwards) {
  const Ref<Boxer> one(foe({600, 8}));
  run(.1f);
  const auto waysIn = [&](float seconds) {
    const float from = one->getPosition().x;
    run(seconds);
    return one->getPosition().x - from;
  };
  one->moveToDestinationNaturally({1500, 8});
  EXPECT_GT(waysIn(.1f), 0);
  give(*one, 17, .5f);
  EXPECT_EQ(waysIn(.3f), 0);
  // The second freeze starts at 0.3 s and lasts until 0.8 s. At 0.7 s the fighter still stands,
  // although the first would have ended at 0.5 s.
  give(*one, 17, .5f);  // replaces the first freeze
  EXPECT_EQ(waysIn(.4f), 0);
  // The first 0.1 s of this second is still frozen, which leaves 0.9 s at 60 points per second. No
  // new order is given: the interrupted walk goes on by itself.
  EXPECT_NEAR(waysIn(1), 60 * .9f, 3);
  one->setInvincibleEnabled(true, 1);
  give(*one, 18, 1);
  EXPECT_GT(waysIn(.2f), 0);
  give(*one, 45, 1);  // this type also binds invincible fighters
  EXPECT_EQ(waysIn(.2f), 0);
}

TEST_F(BuffTest, CommonSkillProtectsAWeakFighter) {
  constexpr int kNobodyYet = 6;
  enter<QZBuffData>(kFirst, R"({"buff_type": 14, "duration": 0.2, "launch_interval": -1, "launch_times": 1,
      "launch_instantly": true, "visible": false})");
  // The records refer to each other by ID: the role names skill 5999999, whose effect names buff
  // 299000. The skill needs HP of at most half, so 40 of 100 triggers it and 60 doesn't.
  enter<QZGameObjCommonSkillData>(5999999, R"({"skill_init_cd": 0.5, "skill_cd": 1, "hp_percent_to_cast": 0.5,
      "probability": 1, "effect": [1, 299000]})");
  enter<QZRoleData>(kNobodyYet, R"({"base_hp": 100, "gravity_effect": -0.6, "common_skill": [5999999]})");
  const Ref<QZRoleObj> one(createRoleByID(kNobodyYet, field.getFightScheduler(), field.getFightActionManager()));
  hero->cleanup();
  field.setRole(one, {300, 8});
  one->setHP(40);
  run(.4f);
  EXPECT_FALSE(one->getSuperArmorEnabled());  // still on cooldown
  // The skill is first cast at 0.5 s and then every second, and its buff lasts 0.2 s. The checks
  // at 0.6 s and 1.6 s fall within a buff, and the one at 1.1 s between two.
  run(.2f);
  EXPECT_TRUE(one->getSuperArmorEnabled());
  run(.5f);
  EXPECT_FALSE(one->getSuperArmorEnabled());
  run(.5f);
  EXPECT_TRUE(one->getSuperArmorEnabled());
  one->setHP(60);
  // This ends at 3.6 s. A cast at 3.5 s would still show here, so its absence proves that the HP
  // matter.
  run(2);
  EXPECT_FALSE(one->getSuperArmorEnabled());
}

TEST_F(BuffTest, DamageBuffEndsAfterSomeHits) {
  const Ref<Boxer> one(foe({600, 8}));
  // With a launch_times of 4, three hits are doubled: 100 falls to 80, 60 and 40. The fourth hit
  // costs the plain 10.
  give(*one, 22, 2, R"("duration": -1, "launch_times": 4)");
  for (const float hp : {80, 60, 40, 30}) {
    one->takeDamage(QZGameObj::UNREDUCED, 10, false);
    EXPECT_EQ(one->getHP(), hp);
  }
}

TEST_F(BuffTest, WeakeningBuffsLeaveOneHP) {
  give(*hero, 23, 1e6f, R"("duration": -1)");
  EXPECT_EQ(hero->getHP(), 1);
  give(*hero, 43, 1, R"("duration": -1)");
  EXPECT_EQ(hero->getHP(), 1);
  hero->setHP(100);
  give(*hero, 43, .1f);
  // The tenth is taken from the maximum HP, not from the 100 that the hero has at this moment.
  EXPECT_FLOAT_EQ(hero->getHP(), 100 - hero->getSumHPBase() / 10);
}

TEST_F(BuffTest, FifthDoseOfPoisonExplodes) {
  // No line of this test launches this bullet. The fifth dose has to find it by its ID.
  enter<QZBulletData>(374002, R"({"bulletType": [3, 6, 8, 15], "effectValue": 0.5, "maxHurtCount": 1, "attackType": 2,
      "collisionDuration": 0.3, "aniInterval": 0.1, "boudingCount": 1, "boudings": [[-60, -30, 120, 60]]})");
  const Ref<QZEnemyObj> foe(enemy(900));
  foe->setHP(100);
  // Each dose takes a tenth of what is left, not of the maximum: 100, 90, 81, 72.9, 65.61.
  for (int dose = 0; dose < 4; ++dose) give(*foe, 33, .1f, R"("duration": 100)");
  EXPECT_FLOAT_EQ(foe->getHP(), 100 * .9f * .9f * .9f * .9f);
  give(*foe, 33, .1f);
  EXPECT_TRUE(foe->getBuffArray().empty());
  // This is read after the fifth dose, so the further loss of over 40% comes from the explosion
  // alone.
  const float before = foe->getHP();
  run(.3f);
  EXPECT_LT(foe->getHP(), before * .6f);
}

TEST_F(BuffTest, BuffReplacesTheHeroForAWhile) {
  const Ref<QZEnemyObj> foe(enemy(900));
  hero->setHP(120);
  hero->setState(QZGameObj::HURT);  // the replacement works in any state
  hero->depriveObjOfControl(1);
  give(*hero, 35, 0);
  const Ref<QZRoleObj> other(field.getCurRole());
  ASSERT_NE(other, hero);
  EXPECT_NE(other->getData()->id, 1u);
  // getRole() keeps naming the real hero, while getCurRole() names the one who fights at the
  // moment.
  EXPECT_EQ(field.getRole(), hero);
  EXPECT_EQ(other->getPosition(), hero->getPosition());
  EXPECT_EQ(other->getSumHPBase(), hero->getSumHPBase());
  run(.2f);
  EXPECT_EQ(foe->getTargetOfHatred(), other);
  other->setHP(50);
  EXPECT_TRUE(other->walkWithoutDestination(QZRoleObj::WALK_RIGHT));
  // The buff ends at 0.5 s, during this run. The hero then takes over the place and the HP of the
  // replacement. The tolerance of 2 leaves room for HP that change in the meantime.
  run(.6f);
  EXPECT_EQ(field.getCurRole(), hero);
  EXPECT_GT(hero->getPosition().x, 310);
  EXPECT_NEAR(hero->getHP(), 50, 2);
  run(.2f);
  EXPECT_EQ(foe->getTargetOfHatred(), hero);
  // Nothing but this test may still hold the replacement, or it would outlive its buff.
  EXPECT_EQ(other->holders(), 1u);
  EXPECT_TRUE(hero->walkWithoutDestination(QZRoleObj::WALK_LEFT));

  give(*hero, 35, 0);
  field.clear();  // while another hero fights
  EXPECT_TRUE(hero->getBuffArray().empty());
}

}  // namespace
