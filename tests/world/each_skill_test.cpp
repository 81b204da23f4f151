// Tests each skill of every kind of enemy: uninterrupted, with a hurt, with the death of the enemy or its target, and
// with the end of the fight. New kinds are included automatically.
//   ./test EachSkill    all kinds
//   ./test /321         kind 321
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "tests/world/skill_case.h"

namespace {

struct EachSkillTest : SkillsOfKindTest {};

TEST_P(EachSkillTest, SkillEndsAndUndoesItsEffects) {
  const auto* record = gameData().getData<QZEnemyData>(GetParam());
  ASSERT_TRUE(record) << "no row in the table enemy";
  const auto createOne = [&](Scheduler* scheduler, ActionManager* manager) {
    QZEnemyObj* one = QZEnemyFactory::sharedFactory()->createEnemy(record, scheduler, manager);
    for (const int skill : record->skills) one->setSkillCD(static_cast<unsigned>(skill), 1000);
    return one;
  };
  std::set<unsigned> skills;
  for (const FighterSkill& skill : QZEnemyFactory::sharedFactory()->getKind(GetParam())->skills)
    skills.insert(skill.id);
  for (const unsigned skill : skills)
    for (const Ending& ending : kEndings) {
      SkillCase fight(createOne, skill, ending);
      fight.play();
    }
  for (const std::string& complaint : complaints()) ADD_FAILURE() << "in the log: " << complaint;
}

/// The player only gets loot and experience for a kill.
TEST_P(EachSkillTest, EnemyThatEndsItselfCountsAsKilled) {
  const std::set<unsigned> burnOut{465, 466, 467};  // walking bombs: the player only gets something for a hit in time
  if (burnOut.contains(GetParam())) GTEST_SKIP() << "it burns out";
  struct Wait : Fight {
    void TestBody() override {}
  } fight;
  const auto hero = createRoleByID(1, fight.field.getFightScheduler(), fight.field.getFightActionManager());
  fight.field.setRole(hero, {860, 8});
  hero->setInvincibleEnabled(true, 1);
  const Ref<QZEnemyObj> one(QZEnemyFactory::sharedFactory()->createEnemy(GetParam(), fight.field.getFightScheduler(),
                                                                         fight.field.getFightActionManager()));
  fight.field.placeEnemy(one, {800, 8});
  one->setHP(one->getSumHPBase() / 5);
  for (float time = 0; time < kLongest && !one->isDead(); time += kFrame) fight.run(kFrame);
  if (!one->isDead()) GTEST_SKIP() << "it doesn't end itself";
  EXPECT_GT(fight.field.kills, 0);
}

std::vector<unsigned> kinds() {
  constexpr unsigned kOfTests = 900;  // kinds from 900 on only exist in tests
  std::vector<unsigned> numbers = QZEnemyFactory::sharedFactory()->getNumbers();
  std::erase_if(numbers, [](unsigned number) { return number >= kOfTests; });
  return numbers;
}

INSTANTIATE_TEST_SUITE_P(Kinds, EachSkillTest, testing::ValuesIn(kinds()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
