// Each hero casts each of its skills: at an enemy, and interrupted in the middle of each phase. For a sixth hero,
// extend the range at the end of this file.
//   ./test EachHero      all heroes
//   ./test NoTrace/3     hero 3, without interruptions
#include <set>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "engine/core/log.h"
#include "tests/game_tables.h"
#include "tests/heroes/weapons.h"
#include "tests/world/fight.h"

namespace {

using Role = QZRoleObj;
constexpr float kFrame = 1.f / 30;
constexpr float kWholeHP = 1e7f;

/// Skills that don't hit anything by themselves.
constexpr unsigned kHitNobody[] = {2220};
/// The skill whose cat waits until an enemy comes near.
constexpr unsigned kWaits = 5210;

/// Casts one skill. If it waits for a second press, or can be cast again while its effect lasts, presses the button
/// once more.
struct Cast : Fight {
  void TestBody() override {}

  Cast(int hero, unsigned skill, int weapon) : skill(skill) {
    one = heroWith(weapon, hero, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(one, {600, 8});
    one->setOrientation(1);
    target = foe({650, 8});
    target->setHP(kWholeHP);
    run(.1f);
  }
  ~Cast() override { one->cleanup(); }

  /// Some skills can only be cast in the air.
  bool begin() {
    if (one->castSkill(skill)) return true;
    one->jump(Role::JUMP_UP);
    run(.25f);
    return one->castSkill(skill);
  }
  bool isOver() const { return one->getCurrSkillID() == 0 && !one->isCastingSkillNaturally(); }

  void goOn() {
    constexpr float kWaitsForUs = 4;  // seconds; a phase that lasts longer waits for a second press
    run(kFrame);
    phaseLasts = std::exchange(phase, one->getCurrSkillPhase()) == phase ? phaseLasts + kFrame : 0;
    const bool isAskedFor = isOver() ? one->isSkillStillTakingEffect(skill) : phaseLasts > kWaitsForUs;
    if (isAskedFor && !askedAgain) askedAgain = one->castSkill(skill);
  }

  void checkHero(const std::string& when) const {
    SCOPED_TRACE("skill " + std::to_string(skill) + ", " + when);
    EXPECT_EQ(one->getCurrSkillID(), 0u) << "still in phase " << one->getCurrSkillPhase() << ": what should end it?";
    EXPECT_EQ(one->getState(), Role::IDLE);
    EXPECT_TRUE(one->getVisible()) << "the hero stays hidden";
    EXPECT_TRUE(one->getGravityEffectEnabled() && one->getIsOnTerra()) << "the hero hangs in the air";
    EXPECT_FALSE(one->getInvincibleEnabled() || one->getSuperArmorEnabled() || one->isUndragable())
        << "the hero stays protected";
  }

  unsigned skill;
  Ref<Role> one;
  Ref<Boxer> target;
  int phase = 0;
  float phaseLasts = 0;
  bool askedAgain = false;
};

struct Disturbance {
  const char* what;
  void (*happen)(Cast& cast, int other);
};
const Disturbance kDisturbances[] = {
    {"frozen", [](Cast& cast, int) { cast.one->pauseForDuration(1); }},
    {"slain",
     [](Cast& cast, int) {
       cast.one->takeDamage(Role::UNREDUCED, kWholeHP, false);
       if (!cast.one->isDead()) cast.one->setState(Role::DYING, true);  // some skills make the hero invincible
       cast.run(1.2f);
       EXPECT_TRUE(cast.one->getControllableObjs().empty());
       cast.field.setRole(cast.one, {600, 8});
       cast.one->revive();
     }},
    {"replaced",
     [](Cast& cast, int other) {
       ASSERT_TRUE(cast.field.switchToReplacementRole(static_cast<unsigned>(other)));
       EXPECT_TRUE(cast.one->getControllableObjs().empty());
       cast.run(.5f);
       cast.field.switchToNormalRole();
     }},
    {"torn down", [](Cast& cast, int) { cast.field.clear(); }},
};

std::set<std::string>& complaints() {
  static std::set<std::string> all;
  return all;
}

/// A skill, and a weapon to cast it with. If another weapon changes the skill, there is an entry for each form.
struct Told {
  const QZInitiativeSkillData* skill;
  int weapon;
  bool isOther;
};

struct EachHeroTest : testing::TestWithParam<int> {
  const GameTables tables;

  EachHeroTest() {
    srand48(1);
    complaints().clear();
    setLogSink([](bool, std::string_view text) { complaints().emplace(text); });
    for (const auto& row : gameData().queryDataListByType(INITIATIVE_SKILL_DATA))
      if (const auto* skill = dynamic_cast<const QZInitiativeSkillData*>(row.get()))
        if (skill->id / 1000 == static_cast<unsigned>(GetParam()) && skill->mp_cost > 0) enterSkill(*skill);
  }
  void enterSkill(const QZInitiativeSkillData& skill) {
    std::set<unsigned> forms;
    for (const int weapon : weaponsOf(GetParam()))
      if (const Cast cast(GetParam(), skill.id, weapon); forms.insert(cast.one->formOf(skill.id)).second)
        skills.push_back({&skill, weapon, forms.size() > 1});
  }
  ~EachHeroTest() override { setLogSink(nullptr); }
  void SetUp() override {
    if (skills.empty()) GTEST_SKIP() << "this hero can't be chosen yet";
  }
  void TearDown() override {
    for (const std::string& complaint : complaints()) ADD_FAILURE() << "in the log: " << complaint;
  }

  std::vector<Told> skills;
};

TEST_P(EachHeroTest, EachSkillHitsTheEnemyAndLeavesNoTrace) {
  for (const auto& [told, weapon, isOther] : skills) {
    SCOPED_TRACE(std::to_string(told->id) + " with " + std::to_string(weapon));
    Cast cast(GetParam(), told->id, weapon);
    const float mp = cast.one->getMP();
    ASSERT_TRUE(cast.begin());
    EXPECT_EQ(mp - cast.one->getMP(), told->mp_cost) << "as the player has read";
    float wait = 0;
    for (; cast.one->isSkillOnCD(told->id) && wait < 10; wait += kFrame) cast.run(kFrame);
    EXPECT_TRUE(isOther || std::abs(wait - told->skill_cd) < .05f) << wait;
    for (float time = 0; time < 15; time += kFrame) cast.goOn();
    const bool hits = std::find(std::begin(kHitNobody), std::end(kHitNobody), told->id) == std::end(kHitNobody);
    EXPECT_EQ(cast.target->getHP() < kWholeHP - 10, hits);
    cast.checkHero("over");
    EXPECT_EQ(cast.one->getControllableObjs().empty(), told->id != kWaits);
    EXPECT_TRUE(cast.field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).empty());
    EXPECT_FALSE(cast.one->isSkillStillTakingEffect(told->id));
  }
}

TEST_P(EachHeroTest, HeroIsVisibleAfterEachInterruption) {
  constexpr float kLongest = 8;
  const int other = GetParam() == 1 ? 3 : 1;
  for (const auto& [told, weapon, isOther] : skills) {
    std::vector<float> middles;  // seconds to the middle of each phase
    Cast whole(GetParam(), told->id, weapon);
    ASSERT_TRUE(whole.begin());
    for (float time = 0, since = 0; time < kLongest; time += kFrame) {
      const auto now = [&] { return std::pair(whole.one->getCurrSkillID(), whole.one->getCurrSkillPhase()); };
      const auto before = now();
      whole.goOn();
      if (now() == before) continue;
      if (before.first) middles.push_back((since + time) / 2);
      since = time;
    }
    whole.field.clear();
    for (const float middle : middles)
      for (const Disturbance& disturbance : kDisturbances) {
        Cast cast(GetParam(), told->id, weapon);
        ASSERT_TRUE(cast.begin());
        for (float time = 0; time < middle; time += kFrame) cast.goOn();
        const int phase = cast.one->getCurrSkillPhase();
        disturbance.happen(cast, other);
        if (!cast.field.getCurRole()) continue;
        cast.run(9);
        cast.checkHero(std::string(disturbance.what) + " in phase " + std::to_string(phase));
      }
  }
}

/// Skills that beginners can afford may make the hero stronger, but not invincible. Enemies must not die at once.
TEST_P(EachHeroTest, SkillsOfABeginnerKeepTheFirstLevelsBalanced) {
  constexpr unsigned kOfFirstLevels = 10000;
  constexpr float kBlow = 30;
  const Cast standing(GetParam(), 0, weaponsOf(GetParam()).front());
  const Ref<Role> one(standing.one);
  const auto learn = [&](QZRoleInfoDesc::Skills skills) {
    one->getRoleInfoDesc()->setInitialSkillList(std::move(skills));
    QZSkillManager::sharedManager()->addAttributesToRole(&one->getHero());
    one->setHP(one->getSumHPBase() / 4);
    return std::pair(one->calculateDamage(kBlow, QZGameObj::PHYSICAL), one->getAttackValue());
  };
  const auto [damage, strength] = learn({});
  for (const auto& row : gameData().queryDataListByType(INITIATIVE_SKILL_DATA)) {
    const auto* skill = dynamic_cast<const QZInitiativeSkillData*>(row.get());
    if (!skill || skill->id / 1000 != static_cast<unsigned>(GetParam())) continue;
    if (skill->required_spirit.at(0) > kOfFirstLevels) continue;
    const auto [with, stronger] = learn({{static_cast<int>(skill->id), 1}});
    EXPECT_GT(with, damage / 2) << skill->id;
    EXPECT_LT(stronger, strength * 2) << skill->id;
  }
}

INSTANTIATE_TEST_SUITE_P(Heroes, EachHeroTest, testing::Range(1, 6),
                         [](const auto& hero) { return std::to_string(hero.param); });

}  // namespace
