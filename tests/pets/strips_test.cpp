// Pictures of each pet's skills, ten in a row.
//   PICTURES=/tmp ./test PetStrips    saves one file for each kind
//   PICTURES=/tmp ./test /247         only this kind
#include "tests/strips.h"

#include "Classes/heroes/body/role_factory.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/fight.h"

namespace {

struct PetStrips : Strips, testing::WithParamInterface<unsigned> {
  PetStrips() {
    const auto data = Fight::record<QZEnemyData>(R"({"base_hp": 1000000, "gravity_effect": -0.6})", 999999);
    target = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(target, {550, 8});  // the target has no picture
    hero = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {440, 8});  // the camera follows the hero
    hero->setVisible(false);
    const Ref<Pet> pet(Pet::create(GetParam()));
    pet->firstInit(false);
    pet->learnAllSkills();
    pet->beCatched();
    body = QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager());
    field.placePet(body, kPlace);
    body->setBlockApproach(true);
    body->setBlockStr(true);  // the test casts the skills; the pet itself only casts blessings
  }

  /// Records two seconds. Returns whether anything moved.
  bool filmPet() {
    constexpr Size kView{280, 200};
    constexpr float kAhead = 40;
    constexpr int kForTests = 3;
    return film(*body, 2, kView, kAhead, kForPeople ? Sheet::kColumns : kForTests) > 1;
  }
  void cast(unsigned skill) {
    body->setPosition(kPlace);
    run(3);
    body->setOrientation(1);
    body->setTargetOfHatred(target);
    body->castSkill(skill, 0);
  }
  bool goesOn() {
    return body->getCurrSkillID() || !field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS).empty();
  }

  static constexpr Point kPlace{450, 8};
  Ref<QZGameObj> target;
  Ref<QZRoleObj> hero;
  Ref<QZPetObject> body;
};

TEST_P(PetStrips, DrawsEachSkill) {
  constexpr int kLongest = 10;
  const FighterKind& kind = body->kind();
  // skills that change the pet come last
  for (auto skill = kind.skills.rbegin(); skill != kind.skills.rend(); ++skill) {
    cast(skill->id);
    EXPECT_TRUE(filmPet()) << skill->id;
    for (int i = 0; i < kLongest && goesOn(); ++i) kForPeople ? void(filmPet()) : run(60);
  }
  if (!kForPeople) return;
  for (int i = 0; i < kLongest * 90 && &body->kind() != &kind && !body->getCurrSkillID(); ++i)
    run(1), body->setPosition(kPlace);
  if (&body->kind() != &kind) filmPet();  // shows how its second form ends
  keep("pet_" + std::to_string(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Kinds, PetStrips, testing::ValuesIn(QZPetFactory::sharedFactory()->getNumbers()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
