// Decisions of enemies, and the end of their skills and lives.
#include "Classes/app/global_manager.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/tokens/token_node.h"
#include "tests/world/heroic_fight.h"

namespace {

struct EnemyTest : HeroicFight {
  /// Adds an enemy `way` points to the right of the hero. It faces the hero. Of the skills in its record, it can only
  /// cast those in `ready`.
  Ref<QZEnemyObj> enemy(const QZObjData* row, float way, const std::vector<unsigned>& ready = {}) {
    auto* factory = QZEnemyFactory::sharedFactory();
    Ref<QZEnemyObj> one(factory->createEnemy(row, field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(one, hero->getPosition() + Point{way, 0});
    one->setOrientation(0);
    for (const int skill : one->getEnemyData()->skills) {
      const auto id = static_cast<unsigned>(skill);
      // A ready skill waits only 0.05 seconds, so a run of 0.15 seconds is enough for its cast.
      // The others wait far longer than a test lasts. The 0 at the end of some lists goes through
      // the same loop as a number that isn't in `ready`.
      one->setSkillCDWithRandomCD(id, std::count(ready.begin(), ready.end(), id) ? .05f : 1000, false);
    }
    return one;
  }
  Ref<QZEnemyObj> enemy(unsigned id, float way, const std::vector<unsigned>& ready = {}) {
    return enemy(gameData().getData(ENEMY_DATA, id), way, ready);
  }
};

TEST_F(EnemyTest, SkillChoiceDependsOnOrderRangeAndCooldown) {
  // `cast` is the skill expected first, or 0 if none fits. Kind 304 shows the effect of distance:
  // with both skills ready it casts 304010 at 10 and at 300 points, but 304000 at 100. With only
  // 304000 ready, it casts nothing at 10. Kind 306 shows the order: at 50 points 306020 comes
  // before 306010, which is used when the former isn't ready.
  const struct {
    float way;
    std::vector<unsigned> ready;
    unsigned cast;
  } cases[] = {{10, {304010, 304000}, 304010},
               {10, {304000}, 0},
               {100, {304010, 304000}, 304000},
               {300, {304010, 304000}, 304010},
               {300, {305010, 305000}, 305010},
               {50, {305010, 305000}, 305000},
               {50, {306000, 306010, 306020}, 306020},
               {50, {306000, 306010}, 306010},
               {100, {306000, 306010}, 306000},
               {30, {303000, 303010}, 303010},
               {300, {310000, 310010, 310020}, 310020},
               {30, {310000, 310010}, 310000},
               {30, {310010}, 0},
               {100, {310000, 310010}, 310010}};
  for (const auto& [way, ready, cast] : cases) {
    // The first ready skill also tells the kind: 304010 / 1000 = 304.
    const auto one = enemy(ready.front() / 1000, way, ready);
    run(.15f);
    EXPECT_EQ(one->getCurrSkillID(), cast) << ready.front() << " at " << way;
    // The enemy must have left before the next one arrives, or two would fight in the following
    // case.
    one->setState(QZGameObj::DEAD, true);
    run(.05f);
  }
}

/// An enemy whose preferred skill has a condition of its own: `reminded`.
struct Desperate final : QZEnemyObj {
  // Restricts only 995010. All other skills are left to the usual conditions.
  bool mayCast(unsigned skill) const override { return skill != 995010 || reminded; }
  bool reminded = false;
};
// Registers the class for number 995 before the tests start. The skill with conditions comes first
// and the one without cooldown second, so the enemy always has something to cast while the first
// isn't allowed.
const EnemyClass<Desperate> desperate{
    995,
    {.skills = {{.id = 995010, .cd = 1, .firstCd = 0, .hpBelow = .3f, .steps = {{.lasts = .1f}}},
                {.id = 995000, .cd = 0, .steps = {{.lasts = .1f}}}}}};

TEST_F(EnemyTest, SkillsCanHaveAdditionalConditions) {
  const auto one = enemy(enter<QZEnemyData>(995, R"({"base_hp": 100, "gravity_effect": -0.6})"), 100);
  const auto casts = [&](unsigned skill) {
    bool seen = false;
    // Watches a whole second frame by frame, because each skill lasts only 0.1 seconds and a
    // single look could miss it.
    for (int i = 0; i < 30; ++i) run(1.f / 30), seen |= one->getCurrSkillID() == skill;
    return seen;
  };
  EXPECT_TRUE(casts(995000)) << "always ready";
  EXPECT_FALSE(casts(995010)) << "the skill needs low HP";
  // 20 of 100 HP is below the limit of 0.3, so from here on only `mayCast` can hold the skill
  // back.
  one->setHP(20);
  EXPECT_FALSE(casts(995010)) << "`reminded` isn't set";
  static_cast<Desperate&>(*one).reminded = true;
  EXPECT_TRUE(casts(995010));
}

/// An enemy that dies at the end of its skill, even if the skill was interrupted.
struct Bomber final : QZEnemyObj {
  void skillEnd(unsigned id) override {
    ++ends;
    // The skill is wound up by the base class first, and only then does the state change. The test
    // below checks that dying at this point doesn't end the skill a second time.
    QZEnemyObj::skillEnd(id);
    setState(into);
  }
  int ends = 0, into = DYING;
};
const EnemyClass<Bomber> bomber{998, {.skills = {{.id = 998000, .cd = 1, .steps = {{.lasts = .5f}}}}}};

TEST_F(EnemyTest, EnemyKilledByItsOwnSkillStaysDead) {
  enter<QZEnemySkillDescData>(9980001, "{}");
  const auto* row = enter<QZEnemyData>(998, R"({"base_hp": 100, "gravity_effect": -0.6, "skills": [998000, 0]})");
  // Covers four cases: the enemy goes to DYING or straight to DEAD, after a skill that is hurt
  // halfway or runs its full 0.5 seconds.
  for (const int into : {QZGameObj::DYING, QZGameObj::DEAD})
    for (const bool hurt : {false, true}) {
      const auto one = enemy(row, 100, {998000});
      auto& dying = static_cast<Bomber&>(*one);
      dying.into = into;
      run(.15f);
      ASSERT_EQ(one->getCurrSkillID(), 998000u);
      // The cast to `void` gives both branches the same type, as the conditional operator needs.
      hurt ? void(one->setState(QZGameObj::HURT)) : run(1);
      EXPECT_TRUE(one->isDead());
      EXPECT_EQ(dying.ends, 1);
      run(2);
      EXPECT_TRUE(one->isDead()) << "it stays dead after it has left the fight";
      EXPECT_FALSE(one->setState(QZGameObj::IDLE));
      EXPECT_EQ(count(POOL_ENEMIES), 0u);
    }
}

TEST_F(EnemyTest, EnemyKilledDuringItsSkillDiesWhereItStands) {
  enter<QZEnemySkillDescData>(9980001, "{}");
  const auto* row = enter<QZEnemyData>(998, R"({"base_hp": 100, "gravity_effect": -0.6, "skills": [998000, 0]})");
  // Notes the place at the moment when the kill is reported, since the position could still change
  // afterwards.
  struct : QZGameObjDelegate {
    void objKilledByAttacker(QZGameObj* killed, QZGameObj*) override { place = killed->getPosition(); }
    Point place;
  } witness;
  const auto one = enemy(row, 100, {998000});
  // The interrupted skill asks for DEAD at its end. The enemy must still pass through DYING, and
  // reaches DEAD only later.
  static_cast<Bomber&>(*one).into = QZGameObj::DEAD;
  run(.15f);
  ASSERT_EQ(one->getCurrSkillID(), 998000u);
  one->setDelegate(&witness);
  const Point place = one->getPosition();
  one->takeDamage(QZGameObj::UNREDUCED, 1000, false, false);
  EXPECT_EQ(witness.place, place) << "its loot falls there";
  EXPECT_EQ(one->getState(), QZGameObj::DYING);
  run(1.6f);
  EXPECT_EQ(one->getState(), QZGameObj::DEAD);
}

TEST_F(EnemyTest, RootedEnemyCannotBeMoved) {
  // The kind 996 is registered as rooted further down. The row alone doesn't root the enemy.
  const auto* row = enter<QZEnemyData>(996, R"({"base_hp": 100, "gravity_effect": -0.6, "pace_len": 2})");
  const auto one = enemy(row, 200);
  // The hero is on the left, so the enemy starts with its back to its target and has to turn.
  one->setOrientation(1);
  const Point place = one->getPosition();
  run(1);
  one->applyImpulse(Point{5, 0});
  run(.5f);
  EXPECT_EQ(one->getPosition(), place);
  EXPECT_EQ(one->getOrientation(), 0) << "it turns to its target";
  EXPECT_TRUE(one->isUndragable());
}

TEST_F(EnemyTest, EnemyOnTheHerosSideNeverTargetsTheHero) {
  const auto one = enemy(301, 15);
  one->setGroupIndex(hero->getGroupIndex());
  one->setGroupIndexOfTarget(hero->getGroupIndexOfTarget());
  // Clears the targets that the enemy may have got when it was placed, so that it has to choose by
  // its new groups.
  one->setTargetOfHatred(nullptr);
  one->setTargetOfDefault(nullptr);
  run(.5f);
  EXPECT_FALSE(one->getTargetOfHatred());
  // The counter-check: as soon as the hero's group is the one to attack, the same enemy finds the
  // hero. The groups alone made the difference.
  one->setGroupIndexOfTarget(hero->getGroupIndex());
  run(.5f);
  EXPECT_EQ(one->getTargetOfHatred(), hero);
}

/// An enemy whose functions for bullets are public.
struct Shooter final : QZEnemyObj {
  using QZEnemyObj::blow, QZEnemyObj::shoot;
};
const EnemyClass<Shooter> shooter{997, {}};
const EnemyClass<QZEnemyObj> tree{996, {.rooted = true}};

TEST_F(EnemyTest, BulletFollowsTheSettingsOfItsShot) {
  const auto one = enemy(enter<QZEnemyData>(997, R"({"base_hp": 100, "base_str": 20, "gravity_effect": -0.6})"), 30);
  // The cast is valid because number 997 is registered for `Shooter`, so the factory creates that
  // class.
  auto& thrower = static_cast<Shooter&>(*one);
  const float hp = hero->getHP();
  thrower.blow(301001, {.harmless = true});
  run(.6f);
  EXPECT_EQ(hero->getHP(), hp);

  struct : QZEnemyBulletDelegate {
    void bulletHitTarget(QZEnemyBullet*, QZGameObj*) override { ++hits; }
    int hits = 0;
  } listener;
  const Ref<QZEnemyBullet> arrow(
      thrower.shoot(309001, {.power = {Power::ATTACK, 2, 5}, .delay = .3f, .hidden = true, .listener = &listener}));
  // 2 times the strength of 20, plus 5, gives 45.
  EXPECT_FLOAT_EQ(arrow->getDamageCoefficient(), 45);
  // 0.2 seconds lie within the delay of 0.3, so the arrow is still hidden and can't hurt. The next
  // run goes well past the delay.
  run(.2f);
  EXPECT_FALSE(arrow->getVisible());
  EXPECT_EQ(hero->getHP(), hp);
  run(.5f);
  EXPECT_TRUE(arrow->getVisible());
  EXPECT_LT(hero->getHP(), hp);
  EXPECT_EQ(listener.hits, 1);
}

/// Returns the signs and numbers below this node.
std::vector<const QZTokenNode*> tokensIn(const Node& node) {
  // Visits the node itself and then all its descendants, so a token is found at whatever depth it
  // hangs.
  std::vector<const QZTokenNode*> tokens;
  if (const auto* token = dynamic_cast<const QZTokenNode*>(&node)) tokens.push_back(token);
  for (const auto& child : node.getChildren())
    for (const auto* token : tokensIn(*child)) tokens.push_back(token);
  return tokens;
}

TEST_F(EnemyTest, HitsOnAnInvincibleEnemyOnlyShowSparks) {
  goOnStage();
  const auto one = enemy(310, 100);
  const float hp = one->getHP();
  one->setInvincibleEnabled(true, 1);
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 10, false, false);
  EXPECT_EQ(one->getHP(), hp);
  EXPECT_EQ(tokensIn(*field.getCurGameLayer()).size(), 1u) << "sparks, and no number";
  one->setInvincibleEnabled(false, 1);
  one->takeDamageFromAttacker(hero, QZGameObj::UNREDUCED, 10, false, false);
  // The sparks of the first hit are still there because no time has passed: 1 + 2 = 3.
  EXPECT_EQ(tokensIn(*field.getCurGameLayer()).size(), 3u) << "sparks and a number";
}

TEST_F(EnemyTest, NumbersOfQuickHitsAreSideBySide) {
  goOnStage();
  const auto one = enemy(310, 100);
  // The pauses of 0.1 seconds are short enough for all three numbers to be on the screen at once.
  for (const float blow : {33.f, 21.f, 33.f}) one->takeDamage(QZGameObj::UNREDUCED, blow, false, true), run(.1f);
  std::vector<std::pair<float, float>> numbers;  // left and right end of each number
  for (const auto* token : tokensIn(*field.getCurGameLayer()))
    numbers.emplace_back(token->getPosition().x - token->getWidth() / 2,
                         token->getPosition().x + token->getWidth() / 2);
  ASSERT_EQ(numbers.size(), 3u);
  // Sorted by their left ends, the numbers need to be compared only with their neighbours. If one
  // ends at 120, the next must begin beyond 120.
  std::sort(numbers.begin(), numbers.end());
  for (size_t i = 1; i < numbers.size(); ++i) EXPECT_GT(numbers[i].first, numbers[i - 1].second);
}

TEST_F(EnemyTest, SkillEffectsAreUndoneHoweverTheSkillEnds) {
  const struct {
    const char* how;
    void (*end)(QZEnemyObj&);
  } ends[] = {{"hurt", [](QZEnemyObj& one) { one.setState(QZGameObj::HURT); }},
              {"slain", [](QZEnemyObj& one) { one.setState(QZGameObj::DYING); }},
              {"running away", [](QZEnemyObj& one) { one.runAway(); }}};
  for (const auto& [how, end] : ends) {
    const auto bat = enemy(300, 15, {300000}), bull = enemy(306, 50, {306010});
    // Long enough for both skills to start, but they must still be running when they are cut short
    // below. The two assertions make sure of that.
    run(.15f);
    ASSERT_FALSE(bat->getVisible()) << "it is invisible during its skill";
    ASSERT_TRUE(bull->getSuperArmorEnabled());
    end(*bat);
    EXPECT_TRUE(bat->getVisible()) << how;
    // An interrupted skill still costs its cooldown.
    EXPECT_TRUE(bat->isSkillOnCD(300000)) << how;
    // Tells the first case by its function. Only there does the bull keep its armor, because the
    // hurt never gets through.
    if (end == ends[0].end) {
      EXPECT_FALSE(bull->setState(QZGameObj::HURT)) << "super armour prevents the hurt";
    } else {
      end(*bull);
      EXPECT_FALSE(bull->getSuperArmorEnabled()) << how;
    }
    for (const auto& one : {bat, bull}) one->setState(QZGameObj::DEAD, true);
    run(.1f);
  }
}

TEST_F(EnemyTest, FleeingEnemyIsInvincibleAndLeavesTheFight) {
  const auto one = enemy(301, 100);
  one->runAway();
  run(1);
  // It started 100 points away, so it has run more than 200 in a second.
  EXPECT_GT(one->getPosition().x, hero->getPosition().x + 300);
  EXPECT_EQ(one->takeDamage(QZGameObj::UNREDUCED, 10, false, false), 0);
  run(1);
  EXPECT_EQ(count(POOL_ENEMIES), 0u);
}

TEST_F(EnemyTest, UncaughtSoulRevivesItsEnemy) {
  const auto one = enemy(
      enter<QZEnemyData>(399998, R"({"resource_id": 301, "base_hp": 100, "base_hp_factor": 10, "gravity_effect": -0.6,
                                     "dead_info": [2], "skills": [301000, 0]})"),
      100);
  one->takeDamage(QZGameObj::UNREDUCED, 100, false, false);
  run(1.6f);
  EXPECT_EQ(one->getState(), QZEnemyObj::ENEMY_STATE_GHOST);
  EXPECT_FALSE(one->setState(QZGameObj::HURT)) << "a ghost can't be hurt";
  Ref<QZGameObj> soul;
  // With two foes in the fight, the soul is the one that isn't `one`. The conditional keeps the
  // soul already found when `one` is visited after it.
  field.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) { soul = &foe == one.get() ? soul.get() : &foe; });
  run(16.2f);
  EXPECT_FALSE(soul->getSprite()) << "the soul leaves the map";
  EXPECT_FALSE(one->isDead());
  EXPECT_EQ(one->getLevel(), 2u);
  // The enemy returns one level higher. 100 HP plus 10 for the second level make 110, and a tenth
  // of that is 11.
  EXPECT_FLOAT_EQ(one->getHP(), 11);
}

TEST_F(EnemyTest, SkillPowerGrowsDifferentlyInTheEndlessTower) {
  const auto* row = enter<QZEnemyData>(
      399997, R"({"resource_id": 301, "base_hp": 100, "base_str": 20, "base_str_factor": 2, "gravity_effect": -0.6,
                                           "skill_coeff_in_endless_level": 0.05, "skills": [301000, 301010, 0]})");
  const struct {
    // The same skill and enemy level give 12.7 in one level of the field and 2 in the other. The 2
    // matches the row's coefficient for endless levels times the enemy's level: 0.05 * 40.
    unsigned level, skill;
    float coefficient;
  } cases[] = {{700001, 301010, 12.7f}, {700097, 301010, 2}};
  for (const auto& [level, skill, coefficient] : cases) {
    field.level = level;
    const auto one = enemy(row, 20, {skill});
    // Must precede the run, in which the skill is cast and its bullet gets its coefficient.
    one->setLevel(40);
    run(.15f);
    // The bullet's number follows that of its skill: 301010 makes 301011.
    const auto* blow = one->findAnyBulletInInterruptablePool(skill + 1);
    ASSERT_TRUE(blow);
    EXPECT_FLOAT_EQ(blow->getDamageCoefficient(), coefficient) << level;
    one->setState(QZGameObj::DEAD, true);
    run(.05f);
  }
}

}  // namespace
