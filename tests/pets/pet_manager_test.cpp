// The player's pets: fighting, catching, releasing and saving.
#include "Classes/pets/pet_manager.h"

#include "tests/pets/chain.h"

namespace {

// Checks the rules for the player's list of pets: one fighter at a time, eight pets at most,
// recovery between fights, evolution and saving. `caught` makes a pet and adds it to the shared
// manager, as most tests need it there. The destructor purges that manager, since pets left over
// would take up places in the next test.
struct PetManagerTest : PetsTest {
  ~PetManagerTest() { QZPetManager::purgeSharedManager(); }
  static Ref<Pet> caught(int kind, int level) {
    const Ref<Pet> one = pet(kind, level);
    EXPECT_TRUE(pets().catchPet(one));
    return one;
  }
};

TEST_F(PetManagerTest, OnlyOnePetFights) {
  // `stranger` is never caught, so it can't be sent to fight. The attempt must leave `second` in
  // place.
  const Ref<Pet> first = caught(cub, 1), second = caught(cub, 1), stranger = pet(cub, 1);
  EXPECT_EQ(pets().getOnFightPet(), nullptr);
  EXPECT_TRUE(pets().setOnFightPet(first));
  EXPECT_TRUE(pets().setOnFightPet(second));
  EXPECT_FALSE(pets().setOnFightPet(stranger));
  EXPECT_EQ(first->getTameState(), Pet::RESTING);
  EXPECT_EQ(pets().getOnFightPet(), second);
  // A hurt or dead pet is refused, and the refusal mustn't send the present fighter to rest.
  for (const auto state : {Pet::BADLY_HURT, Pet::DEAD}) {
    first->setTameState(state);
    EXPECT_FALSE(pets().setOnFightPet(first));
  }
  EXPECT_EQ(pets().getOnFightPet(), second);
  pets().restOnFightPet();
  EXPECT_EQ(pets().getOnFightPet(), nullptr);
}

TEST_F(PetManagerTest, PlayerCanOwnEightPets) {
  Json::Value wild = saved(cub, 1);
  // Overwrites what `saved` wrote, so that the ownership and the state checked below come from
  // `catchPet`.
  wild["ferity"] = wild["tamestate"] = 0;
  const Ref<Pet> one(Pet::createFromJson(wild));
  EXPECT_TRUE(pets().catchPet(one));
  EXPECT_TRUE(one->isOwned());
  EXPECT_EQ(one->getTameState(), Pet::RESTING);
  EXPECT_FALSE(pets().catchPet(one)) << "it is there already";
  while (!pets().isPetsFull()) caught(cub, 1);
  EXPECT_EQ(pets().getPets().size(), 8u);
  EXPECT_FALSE(pets().catchPet(pet(cub, 1)));
  // Releasing one pet makes room for exactly one more.
  pets().freePet(one);
  EXPECT_FALSE(pets().owns(one));
  EXPECT_TRUE(pets().catchPet(pet(cub, 1)));
}

TEST_F(PetManagerTest, ReleasedPetLeavesItsGear) {
  const Ref<Pet> one = caught(grown, 60);
  const Ref<QZItem> plain = wear(*one, 1), better = wear(*one, 2, 1);
  // The pet is released while it is the fighter, so the place of the fighter must be emptied as
  // well.
  pets().setOnFightPet(one);
  pets().freePet(one);
  EXPECT_EQ(pets().getOnFightPet(), nullptr);
  EXPECT_TRUE(bag().containsItem(plain));
  EXPECT_TRUE(bag().containsItem(better));
}

TEST_F(PetManagerTest, PetsRecoverBetweenFightsUnlessDead) {
  // `next` is the state after the recovery between fights, and `cured` the state after a pill.
  // With no life left, the recovery turns even a fighter into a dead pet.
  const struct {
    Pet::TameState state;
    int life;
    Pet::TameState next, cured;
  } cases[] = {{Pet::FIGHTING, 9, Pet::FIGHTING, Pet::RESTING},
               {Pet::BADLY_HURT, 9, Pet::RESTING, Pet::RESTING},
               {Pet::FIGHTING, 0, Pet::DEAD, Pet::DEAD},
               {Pet::DEAD, 0, Pet::DEAD, Pet::DEAD}};
  for (const auto& [state, life, next, cured] : cases) {
    for (const bool byPill : {false, true}) {
      const Ref<Pet> one = caught(cub, 1);
      // Adds the difference, which may be negative, so the pet ends up with exactly `life`.
      one->increaseLife(life - one->getLifeTime());
      one->setTameState(state);
      one->rest(0, 0, {});
      byPill ? pets().cureHurt(one) : pets().refreshPetsProperties();
      // The state after a pill is checked only for pets with some life left.
      if (!byPill || life) EXPECT_EQ(one->getTameState(), byPill ? cured : next) << state << " " << life;
      // Goes by the state at the start: a pet that dies only in this recovery still has full
      // health, one that was dead before has 0.
      EXPECT_EQ(one->getHP(), state == Pet::DEAD ? 0 : one->getSumHPBase());
      pets().freePet(one);
    }
  }
}

TEST_F(PetManagerTest, PetThatCanEvolveMovesToTheFront) {
  // Each lacks one condition: `first` has the level but is of too early a kind, `second` is one
  // level short of 60. The toad below has the level too, but its kind goes no further.
  const Ref<Pet> first = caught(cub, 60), second = caught(cub + 2, 59);
  EXPECT_FALSE(pets().anyPetCanSuperEvolution());
  const Ref<Pet> toad = caught(lastOfItsKind, 60);
  EXPECT_FALSE(pets().anyPetCanSuperEvolution());
  pets().freePet(toad);
  const Ref<Pet> third = caught(cub + 2, 60);
  EXPECT_TRUE(pets().anyPetCanSuperEvolution());
  // Only `third` moves; the others keep their order.
  EXPECT_EQ(pets().getPets(), (std::vector{third, first, second}));
  EXPECT_FALSE(pets().anyPetHaveSuperEvolved());
  third->superEvolution({pill});
  EXPECT_TRUE(pets().anyPetHaveSuperEvolved());
  // A pet that has evolved no longer counts as one that can.
  EXPECT_FALSE(pets().anyPetCanSuperEvolution());
}

TEST_F(PetManagerTest, RepairsDamagedSaves) {
  Json::Value list, one = saved(cub, 3);
  one["tamestate"] = Pet::FIGHTING;
  one["comprehension"] = 3e8, one["basehp"] = 1e38;
  // The same record twice gives two fighters with one number. Loading keeps the first as the
  // fighter, lets the second rest and gives them different numbers. The absurd health of 1e38 is
  // brought down to 100000 or less.
  list.append(one), list.append(one);
  EXPECT_TRUE(pets().deserializeFromJsonValue(list));
  EXPECT_EQ(pets().getPets()[0]->getTameState(), Pet::FIGHTING);
  EXPECT_EQ(pets().getPets()[1]->getTameState(), Pet::RESTING);
  EXPECT_NE(pets().getPets()[0]->getNumber(), pets().getPets()[1]->getNumber());
  EXPECT_LE(pets().getPets()[0]->getSumHPBase(), 1e5f);
}

TEST_F(PetManagerTest, PaidSlotStaysOpenAfterAnUndo) {
  const Ref<Pet> one = caught(cub, 1);
  // Taken before the changes, so calling it returns the level from 9 to 1. The slot opened in
  // between is exempt and stays open.
  const auto back = one->wayBack();
  one->openTrionesSlot(2);
  one->setLevel(9);
  back();
  EXPECT_EQ(one->getTrionesSlotState(2), Pet::OPEN);
  EXPECT_EQ(one->getLevel(), 1);
}

TEST_F(PetManagerTest, UnknownPetIsKept) {
  // Kind 240 isn't known here, and its state is a word instead of a number. It stands between two
  // good records to show that loading goes on after it. It isn't among the pets, but saving writes
  // it behind them, unchanged.
  Json::Value list, unknown = saved(240, 30);
  unknown["tamestate"] = "new";
  list.append(saved(cub, 3));
  list.append(unknown);
  list.append(saved(cub + 1, 17));
  EXPECT_TRUE(pets().deserializeFromJsonValue(list));
  ASSERT_EQ(pets().getPets().size(), 2u);
  EXPECT_EQ(pets().getPets()[1]->getLevel(), 17);
  const Json::Value again = pets().serializedJsonValue();
  ASSERT_EQ(again.size(), 3u);
  EXPECT_EQ(again[2], unknown);
  // An object instead of a list is refused, and the pets loaded before stay.
  EXPECT_FALSE(pets().deserializeFromJsonValue(parse("{}")));
  EXPECT_EQ(pets().getPets().size(), 2u);
}

}  // namespace
