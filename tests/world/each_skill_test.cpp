// Every kind of enemy casts each of its skills: left alone, hurt, slain, with its target gone, and while the fight is
// torn down. Who writes a new kind is in it by himself.
//   ./test EachSkill    all of them
//   ./test /321         that kind
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "tests/world/skill_case.h"

namespace {

struct EachSkillTest : SkillsOfKindTest {};

TEST_P(EachSkillTest, EndsAndLeavesHimAsHeWas) {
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
TEST_P(EachSkillTest, AnEnemyThatEndsItselfCountsAsKilled) {
  const std::set<unsigned> burnOut{465, 466, 467};  // bombs on legs: only who strikes them in time gets something
  if (burnOut.contains(GetParam())) return;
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
  if (one->isDead()) EXPECT_GT(fight.field.kills, 0);
}

std::vector<unsigned> kinds() {
  constexpr unsigned kOfTests = 900;  // from there on
  std::vector<unsigned> numbers = QZEnemyFactory::sharedFactory()->getNumbers();
  std::erase_if(numbers, [](unsigned number) { return number >= kOfTests; });
  return numbers;
}

INSTANTIATE_TEST_SUITE_P(Kinds, EachSkillTest, testing::ValuesIn(kinds()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
