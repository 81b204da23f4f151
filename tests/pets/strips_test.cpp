// What each pet's skills look like, ten pictures in a row.
//   PICTURES=/tmp ./test PetStrips        leaves them there, a file for each kind
//   PICTURES=/tmp ./test PetStrips./247   that one's
#include "tests/strips.h"

#include "Classes/heroes/body/role_factory.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/fight.h"

namespace {

struct PetStrips : Strips, testing::WithParamInterface<unsigned> {};

TEST_P(PetStrips, EachSkillIsSeen) {
  const auto data = Fight::record<QZEnemyData>(R"({"base_hp": 1000000, "gravity_effect": -0.6})", 999999);
  const Ref<QZGameObj> target(make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager()));
  field.placeEnemy(target, {550, 8});  // nobody has drawn him
  const Ref<QZRoleObj> hero(createRoleByID(1, field.getFightScheduler(), field.getFightActionManager()));
  field.setRole(hero, {440, 8});  // the camera follows him
  hero->setVisible(false);
  const Ref<Pet> pet(Pet::create(GetParam()));
  pet->firstInit(false);
  pet->learnAllSkills();
  pet->beCatched();
  const Ref<QZPetObject> body(
      QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager()));
  field.placePet(body, {450, 8});
  body->setBlockApproach(true);
  const auto& bullets = field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS);
  constexpr Size kView{280, 200};
  constexpr int kLongest = 10, kSecond = 30;
  const bool forPeople = std::getenv("PICTURES");
  const FighterKind& kind = body->kind();
  for (auto skill = kind.skills.rbegin(); skill != kind.skills.rend(); ++skill) {  // what changes it comes last
    body->setBlockStr(true);                                                       // it casts only what is filmed
    body->setPosition({450, 8});
    run(3);
    body->setOrientation(1);
    body->setTargetOfHatred(target);
    body->castSkill(skill->id, 0);
    EXPECT_GT(film(*body, 2, kView), 3u) << skill->id;
    for (int i = 0; i < kLongest && (body->getCurrSkillID() || !bullets.empty()); ++i)
      forPeople ? void(film(*body, 2, kView)) : run(2 * kSecond);
  }
  for (int i = 0; i < kLongest * kSecond * 3 && &body->kind() != &kind && !body->getCurrSkillID(); ++i)
    run(1), body->setPosition({450, 8});
  if (&body->kind() != &kind) film(*body, 2, kView);  // how its second form ends
  keep("pet_" + std::to_string(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Kinds, PetStrips, testing::ValuesIn(QZPetFactory::sharedFactory()->getNumbers()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
