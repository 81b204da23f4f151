// A pet follows its master, and fights by itself.
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "tests/world/heroic_fight.h"

namespace {

struct FollowingTest : HeroicFight {
  // The half second at the end lets the pet settle beside the hero before a test measures
  // anything.
  FollowingTest() : pet(Pet::create(210)) {
    pet->firstInit(true);
    pet->beCatched();
    body = QZPetFactory::sharedFactory()->createPet(pet, field.getFightScheduler(), field.getFightActionManager());
    field.placePet(body, {270, 8});
    run(.5f);
  }
  float distance() const { return std::abs(hero->getPosition().x - body->getPosition().x); }

  Ref<Pet> pet;
  Ref<QZPetObject> body;
};

TEST_F(FollowingTest, PetIsNeverFarFromItsMaster) {
  float farthest = 0;
  for (int i = 0; i < 100; ++i) {
    // Twenty steps of 0.1 s to the right, then twenty to the left: the hero turns every two
    // seconds, for ten seconds in all.
    hero->runWithoutDestination(i % 40 < 20 ? QZRoleObj::WALK_RIGHT : QZRoleObj::WALK_LEFT);
    run(.1f);
    farthest = std::max(farthest, distance());
  }
  EXPECT_LT(farthest, 150);
  hero->stopPacing();
  run(2);
  EXPECT_LT(distance(), 40);

  // The hero is moved too far to be followed at leisure, once sideways and once upwards. The limit
  // of 160 is below both 500 and 165, so a pet that stays behind fails.
  for (const Point away : {Point{500, 0}, Point{0, 165}}) {
    hero->setPosition(hero->getPosition() + away);
    hero->setGravityEffectEnabled(away.y == 0);  // keeps the hero up there
    run(1);
    EXPECT_LT(hero->getPosition().distance(body->getPosition()), 160) << away.x << ", " << away.y;
  }
}

TEST_F(FollowingTest, PetFightsEnemiesThatItsMasterIgnores) {
  const Ref<Boxer> near = foe({380, 8});
  run(20);
  EXPECT_TRUE(near->isDead());
  EXPECT_LT(distance(), 40) << "the pet returns to its master";
  // Hits of the hero would raise the combo, so 0 shows that the pet did the killing.
  EXPECT_EQ(field.combo, 0) << "the master hasn't hit anybody";

  const float x = hero->getPosition().x;
  // The enemy on the left is placed first but is 140 away, the one on the right just 50. Choosing
  // by order or by side would miss the nearer one.
  const Ref<Boxer> far = foe({x - 140, 8}), close = foe({x + 50, 8});
  run(20);
  EXPECT_TRUE(close->isDead()) << "it lies within the pet's reach, whoever stands to the left";

  // With 1 HP left, a blow of 10 is sure to fell the pet. That costs one point of life and leaves
  // it badly hurt, not dead.
  body->setHP(1);
  body->takeDamageFromAttacker(nullptr, QZGameObj::UNREDUCED, 10, false, true);
  run(3);
  EXPECT_TRUE(body->getSleep());
  EXPECT_EQ(pet->getTameState(), Pet::BADLY_HURT);
  EXPECT_EQ(pet->getLifeTime(), Pet::MAX_LIFE - 1);
}

TEST_F(FollowingTest, PetWithBlockedApproachStaysWhereItIs) {
  const Ref<Boxer> prey = foe({480, 8});
  body->setBlockApproach(true);
  // It has a target from the start, so the block alone can hold it back, as its advance after the
  // release confirms.
  body->setTargetOfHatred(prey);
  const Point place = body->getPosition();
  run(1);
  EXPECT_EQ(body->getPosition(), place);
  body->setBlockApproach(false);
  run(1);
  EXPECT_GT(body->getPosition().x, place.x);
}

}  // namespace
