// Attacks of the enemies in the packed game hit at the distances for which they are made.
#include <fstream>
#include <set>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/json.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

namespace {

struct EnemyBlowsTest : testing::Test {
  const GameTables tables;
};

/// A fight between one enemy and the hero.
struct Duel : Fight {
  // A test class of GoogleTest is abstract without a body. The empty one allows a duel to be
  // created as a plain object within a test, so that each strike can get a fresh battlefield.
  void TestBody() override {}

  /// Casts only this skill, at a hero `way` points away. Returns the share of HP that the hero loses with the first
  /// hit, or 0 after six seconds without a hit.
  float strike(unsigned skill, float way) {
    // The enemy stands at 800 and the hero at 800 + `way`, so a negative `way` puts the hero on
    // the left.
    constexpr float kMiddle = 800;
    const Ref<QZRoleObj> target(createRoleByID(1, field.getFightScheduler(), field.getFightActionManager()));
    // Reads `level`, as does the call for the enemy below, so a test must set it before it calls
    // this function.
    grow(target->getHero());
    field.setRole(target, {kMiddle + way, 8});
    auto* factory = QZEnemyFactory::sharedFactory();
    // The kind is the number of the skill without its last three digits: 301010 / 1000 = 301.
    const Ref<QZEnemyObj> enemy(
        factory->createEnemy(skill / 1000, field.getFightScheduler(), field.getFightActionManager()));
    // A kind that can't be created counts as a miss, and the expectation of the caller fails
    // instead of the program crashing.
    if (!enemy) return 0;
    enemy->setLevel(level);
    field.placeEnemy(enemy, {kMiddle, 8});
    enemy->setOrientation(way > 0 ? 1 : 0);
    // The skills in the record and those of the kind are separate lists, so both are put on
    // cooldown. 100 seconds outlast the duel, which takes at most 10 seconds of rising and 6 of
    // waiting. Without this, the enemy could choose another skill, and its hit would be taken for
    // that of `skill`.
    for (const int any : enemy->getEnemyData()->skills) enemy->setSkillCD(static_cast<unsigned>(any), 100);
    for (const FighterSkill& any : enemy->kind().skills) enemy->setSkillCD(any.id, 100);
    if (enemy->getCurrSkillID()) {  // some enemies rise from the ground first
      // Rising may hurt too, and such a hit must not be counted. The hero is invincible for at
      // most 300 frames, or 10 seconds, and the same number switches this on and off.
      target->setInvincibleEnabled(true, skill);
      for (int frames = 0; enemy->getCurrSkillID() && frames < 300; ++frames) run(1.f / 30);
      target->setInvincibleEnabled(false, skill);
      // The enemy may have moved or still be busy after rising. Its place and state are reset so
      // that the skill starts at exactly the distance `way`.
      enemy->setPosition({kMiddle, 8});
      enemy->setState(QZGameObj::IDLE, true);
    }
    enemy->castSkill(skill, 0);
    const float before = target->getHP();
    // Stops in the frame of the first hit, so `warning` is the number of frames so far divided by
    // 30: a hit in the ninth frame gives 0.3. Without a hit, it ends at about 6.
    for (warning = 0; warning < 6 && target->getHP() == before; warning += 1.f / 30) run(1.f / 30);
    // For example, a drop from 200 to 180 HP gives 0.1.
    return (before - target->getHP()) / before;
  }
  /// Gives the hero the HP and armour of usual gear at this level.
  void grow(Hero& hero) const {
    // The path is relative, so the tests must run in the directory that contains `content`.
    std::ifstream file("content/world/yardstick.json");
    const Json::Value worn = (*parseJson(std::string(std::istreambuf_iterator(file), {})))["worn"];
    const auto wear = [&](const char* what) {
      // The first number is the value at level 1, and the second is added for each further level.
      // With [100, 10], level 40 would give 100 + 10 * 39 = 490.
      return worn[what][0].asFloat() + worn[what][1].asFloat() * static_cast<float>(level - 1);
    };
    hero.setLevel(static_cast<int>(level));
    hero.getBuffPropPlus().hpBase = wear("hp");
    hero.getBuffPropPlus().def = wear("def");
    // Comes after the level and both bonuses, so that the properties are worked out from the new
    // values.
    hero.refreshRoleProperties();
  }

  unsigned level = 1;
  float warning = 0;  ///< seconds between the start of the skill and its first hit
};

TEST_F(EnemyBlowsTest, SkillsHitAtTheirDistancesAfterAWarning) {
  const struct {
    unsigned skill;
    // Distances in points at which the skill must hit, on either side of the enemy. They say
    // nothing about whether it also hits beyond them.
    float nearest, farthest;
  } cases[] = {{300000, 5, 18},    {301000, 5, 24},    {301010, 5, 24},    {302000, 5, 24},    {303000, 5, 24},
               {303010, 27, 48},   {304000, 30, 150},  {304010, 10, 180},  {305000, 40, 70},   {305010, 50, 110},
               {306000, 80, 120},  {306010, 30, 70},   {306020, 60, 200},  {307000, 10, 47},   {308000, 10, 48},
               {309000, 40, 190},  {310000, 10, 74},   {310010, 80, 140},  {310020, 30, 180},  {311000, 10, 80},
               {311010, 10, 64},   {311020, 10, 84},   {311030, 50, 112},  {312000, 60, 230},  {312010, 10, 88},
               {312020, 10, 68},   {312030, 95, 172},  {313000, 10, 47},   {313010, 50, 200},  {314000, 10, 47},
               {315000, 40, 190},  {316000, 40, 150},  {317000, 10, 47},   {317010, 10, 47},   {318000, 10, 84},
               {318010, 10, 98},   {318020, 70, 220},  {319000, 10, 80},   {319010, 10, 98},   {319020, 60, 185},
               {320000, 10, 49},   {320010, 50, 148},  {321000, 20, 100},  {321010, 60, 250},  {321020, 10, 100},
               {322000, 10, 47},   {323000, 10, 47},   {327000, 10, 88},   {327010, 102, 240}, {327020, 10, 49},
               {328000, 10, 39},   {329000, 10, 60},   {330010, 30, 250},  {331000, 10, 49},   {332000, 10, 49},
               {333000, 20, 94},   {338000, 30, 200},  {338010, 30, 250},  {338020, 10, 100},  {338030, 40, 250},
               {342000, 10, 84},   {342010, 60, 228},  {342020, 80, 300},  {346000, 10, 88},   {346010, 30, 300},
               {346020, 20, 250},  {404000, 40, 200},  {366000, 10, 60},   {366010, 40, 190},  {367000, 10, 70},
               {367010, 50, 160},  {372000, 30, 220},  {372010, 60, 200},  {373000, 50, 240},  {373010, 10, 98},
               {373020, 10, 125},  {374000, 30, 130},  {376000, 35, 120},  {379000, 10, 85},   {379010, 30, 230},
               {382000, 90, 290},  {382010, 130, 250}, {382020, 40, 250},  {384010, 150, 230}, {384020, 170, 230},
               {384030, 10, 250},  {384040, 30, 280},  {388000, 30, 240},  {389000, 50, 280},  {389010, 10, 100},
               {390000, 30, 190},  {391000, 30, 230},  {391010, 60, 250},  {391030, 30, 170},  {402000, 10, 60},
               {402010, 10, 78},   {403000, 10, 105},  {403010, 10, 70},   {465000, 10, 65},   {465010, 10, 65},
               {466000, 10, 65},   {467000, 10, 65},   {478000, 10, 100},  {478010, 20, 100},  {478020, 20, 100},
               {478030, 20, 100},  {478040, 20, 250},  {421000, 10, 100},  {423000, 10, 60},   {434000, 10, 90},
               {434010, 10, 84},   {434020, 50, 140},  {434030, 10, 90},   {437000, 10, 60},   {441000, 40, 150},
               {441010, 30, 200},  {443000, 50, 150},  {443010, 20, 120},  {444000, 50, 180},  {444010, 50, 180},
               {446000, 60, 180},  {447000, 60, 180},  {450000, 10, 148},  {451000, 20, 40},   {474000, 10, 60},
               {474010, 10, 70},   {476000, 30, 190},  {324000, 10, 48},   {324010, 50, 220},  {324020, 20, 99},
               {334000, 10, 74},   {334010, 20, 280},  {334020, 52, 250},  {364000, 20, 170},  {364010, 70, 250},
               {364020, 20, 140},  {375000, 20, 110},  {375010, 10, 80},   {377010, 20, 200},  {378000, 40, 155},
               {380020, 20, 105},  {380030, 80, 280},  {381000, 10, 88},   {381010, 70, 280},  {381020, 10, 280},
               {381030, 70, 280},  {411010, 20, 250},  {411020, 120, 250}, {411040, 90, 300},  {409000, 30, 220},
               {409010, 40, 250},  {409020, 60, 250},  {409030, 60, 250},  {409040, 60, 200},  {410000, 50, 200},
               {410010, 110, 220}, {410020, 40, 110},  {412000, 60, 200},  {412010, 20, 80},   {412020, 60, 240},
               {415000, 50, 180},  {415010, 60, 280},  {415020, 100, 250}, {415030, 75, 150},  {418000, 20, 250},
               {420000, 60, 200},  {420010, 90, 200},  {420020, 100, 260}, {420030, 10, 84},   {422000, 10, 66},
               {422010, 60, 250},  {422020, 150, 250}, {424000, 10, 80},   {424010, 40, 150},  {424020, 40, 250},
               {424030, 60, 180},  {429000, 10, 90},   {429010, 40, 200},  {429020, 50, 180},  {429030, 50, 250},
               {430000, 60, 200},  {426010, 10, 120},  {426030, 40, 150},  {426040, 10, 160},  {426050, 10, 110},
               {426060, 30, 250},  {427040, 0, 140},   {445000, 10, 100},  {448000, 60, 120},  {449000, 60, 120},
               {428000, 10, 72},   {428010, 90, 270},  {428030, 80, 300},  {428040, 20, 130},  {428050, 60, 200},
               {428070, 80, 250},  {431000, 10, 76},   {431010, 20, 300},  {431020, 60, 190},  {431030, 90, 290},
               {433000, 10, 145},  {433010, 20, 300},  {433020, 60, 300},  {433030, 100, 280}, {435000, 20, 300},
               {435020, 20, 200},  {435030, 20, 230},  {438000, 10, 92},   {439000, 10, 112},  {439010, 10, 170},
               {439020, 10, 70},   {442000, 30, 290},  {442020, 30, 290}};
  for (const auto& [skill, nearest, farthest] : cases)
    for (const float way : {-farthest, -nearest, nearest, farthest}) {
      // Every strike gets its own duel. A hero wounded or moved by an earlier strike would falsify
      // the next one.
      Duel duel;
      EXPECT_GT(duel.strike(skill, way), 0) << skill << " at " << way;
      // `warning` is set by the strike above, so this check must follow it. At 30 frames per
      // second, 0.25 means that the hit comes in the eighth frame or later.
      EXPECT_GE(duel.warning, .25f) << skill << " at " << way;
    }
}

TEST_F(EnemyBlowsTest, SkillTakesASimilarShareOfHPAtEachLevel) {
  for (const unsigned skill : {346000, 346010, 346020}) {
    Duel first, late;
    // The level applies to both sides: the enemy gets stronger, and the hero gets the gear of
    // level 40. The ratio of the two shares must stay between 0.75 and 1.25, so 8% at level 1
    // allows 6% to 10% here.
    late.level = 40;
    const float share = first.strike(skill, 45);
    EXPECT_GT(share, .03f) << skill;
    EXPECT_NEAR(late.strike(skill, 45) / share, 1, .25f) << skill;
  }
}

/// These enemies use the skills of heroes, which were made for targets with little armour.
TEST_F(EnemyBlowsTest, ImitatorsGetThroughTheArmourOfHeroes) {
  for (const unsigned skill : {402000, 402010, 403000, 403010}) {
    Duel duel;
    duel.level = 40;
    EXPECT_GT(duel.strike(skill, 50), .01f) << skill;
  }
}

TEST_F(EnemyBlowsTest, ImmobileEnemyHurtsADistantHero) {
  constexpr float kFar = 300;
  // Starts the sequence of `drand48` at the same point, so that choices drawn from it are the same
  // in each run.
  srand48(1);
  Duel duel;
  duel.level = 70;
  BattleField& field = duel.field;
  field.getCurGameLayer()->setCameraPosition({800, 160}, 0);
  const Ref<QZRoleObj> hero(createRoleByID(1, field.getFightScheduler(), field.getFightActionManager()));
  duel.grow(hero->getHero());
  field.setRole(hero, {800, 8});
  const Ref<QZEnemyObj> king(
      QZEnemyFactory::sharedFactory()->createEnemy(478, field.getFightScheduler(), field.getFightActionManager()));
  king->setLevel(duel.level);
  field.placeEnemy(king, {800 + kFar, 8}, true);
  const float before = hero->getHP();
  // No skill is forced here. The enemy has a minute to decide for itself, and must take more than
  // a tenth of the HP from a hero 300 points away.
  duel.run(60);
  EXPECT_LT(hero->getHP(), .9f * before);
}

/// Excludes traps, and enemies that never attack, keep away or run past.
TEST_F(EnemyBlowsTest, EachKindHurtsAHeroThatStandsStill) {
  const std::set<unsigned> others{408, 413, 414, 436, 451, 453, 454, 455, 468, 475, 497};
  for (const unsigned kind : QZEnemyFactory::sharedFactory()->getNumbers()) {
    // Seeded again for each kind, so that its result doesn't depend on how many random numbers the
    // kinds before it have used.
    srand48(1);
    Duel duel;
    BattleField& field = duel.field;
    field.getCurGameLayer()->setCameraPosition({800, 160}, 0);
    const Ref<QZRoleObj> hero(createRoleByID(1, field.getFightScheduler(), field.getFightActionManager()));
    field.setRole(hero, {800, 8});
    const Ref<QZEnemyObj> one(
        QZEnemyFactory::sharedFactory()->createEnemy(kind, field.getFightScheduler(), field.getFightActionManager()));
    // An excluded kind is created but never placed in the fight.
    if (!one || others.contains(kind)) continue;
    field.placeEnemy(one, {900, 8}, true);
    const float before = hero->getHP();
    // Ends with the first loss of HP, so only kinds that fail use up the 30 seconds.
    for (float time = 0; time < 30 && hero->getHP() >= before; time += 1.f / 30) duel.run(1.f / 30);
    EXPECT_LT(hero->getHP(), before) << kind;
  }
}

}  // namespace
