// Every kind of pet casts each of its skills at a hero, as a caught pet and as a wild one: undisturbed, hurt, killed,
// without its target, and while the fight ends. New kinds are tested automatically.
//   ./test EachPetSkill    all kinds
//   ./test /210            one of them
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/skill_case.h"

namespace {

struct EachPetSkillTest : SkillsOfKindTest {};

TEST_P(EachPetSkillTest, EachSkillEndsAndLeavesThePetUnchanged) {
  for (const bool owned : {true, false})
    for (const FighterSkill& skill : QZPetFactory::sharedFactory()->getKind(GetParam())->skills)
      for (const Ending& ending : kEndings) {
        const Ref<Pet> pet(Pet::create(GetParam()));
        ASSERT_TRUE(pet) << "no row in the table pet";
        pet->firstInit(false);
        pet->learnAllSkills();
        if (owned) pet->beCatched();
        SkillCase fight(
            [&](Scheduler* scheduler, ActionManager* manager) {
              return QZPetFactory::sharedFactory()->createPet(pet, scheduler, manager);
            },
            skill.id, ending);
        fight.play();
      }
  for (const std::string& complaint : complaints()) ADD_FAILURE() << "in the log: " << complaint;
}

INSTANTIATE_TEST_SUITE_P(Kinds, EachPetSkillTest, testing::ValuesIn(QZPetFactory::sharedFactory()->getNumbers()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
