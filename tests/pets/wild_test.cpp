// Wild pets: how they appear, fight and are caught.
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/pets/wild/strengths.h"
#include "Classes/pets/wild/wild_pets.h"
#include "tests/world/heroic_fight.h"

namespace {

// Follows a wild pet from the place where an enemy fell until it is caught, and checks the
// attributes of pets in gangs. `leftBy` makes the pet appear and finds it among the enemies.
// `throwRope` then casts a magic weapon at it while `standFor` keeps the hero alive. A caught pet
// goes to the shared manager, which the destructor purges for the next test.
struct WildPetTest : HeroicFight {
  WildPetTest() {
    hero->getHero().setLevel(60);
    // Comes after the new level, because the full health depends on it.
    hero->setHP(hero->getSumHPBase());
  }
  ~WildPetTest() override { QZPetManager::purgeSharedManager(); }

  static constexpr unsigned kCub = 210;
  /// Returns the wild fox that appears where this enemy fell.
  Ref<QZPetObject> leftBy(QZGameObj& fallen) {
    EXPECT_TRUE(dropWildPet(
        fallen,
        {{.marker = 0, .items = {1300}, .probabilities = {1}}, {.marker = 0, .items = {kCub}, .probabilities = {1}}},
        0));
    run(.1f);
    // The fallen enemy may still be in this pool, so the pet is told apart by its type.
    for (const auto& foe : field.getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES))
      if (auto* pet = dynamic_cast<QZPetObject*>(foe.get())) return Ref(pet);
    return nullptr;
  }
  /// Keeps the hero alive for some seconds.
  void standFor(int seconds) {
    // Health is refilled before each second, so the hero only has to survive the blows of one
    // second at a time.
    for (int i = 0; i < seconds; ++i) hero->setHP(hero->getSumHPBase()), run(1);
  }
  /// Casts the magic weapon until the pet is caught, 30 times at most.
  void throwRope(const QZPetObject& at) {
    const Ref<QZItem> item = createItemByID(500001);
    const Ref<QZMagicWeapon> gourd =
        QZMagicWeapon::createMagicWeaponByItem(item, field.getFightScheduler(), field.getFightActionManager());
    gourd->setMaster(hero);
    gourd->addSpriteToMap(field.getCurGameLayer(), hero->getPosition());
    gourd->awake();
    // The pet sleeps once it has been caught. If it can't be, all 30 throws are made, which takes
    // 480 seconds of the fight.
    for (int i = 0; i < 30 && !at.getSleep(); ++i) {
      // The pet moves about, so the hero is put beside it again before each throw.
      hero->setPosition(at.getPosition());
      gourd->castSkill();
      standFor(16);
    }
    gourd->cleanup();
  }
};

TEST_F(WildPetTest, WildPetAppearsFightsAndIsCaught) {
  const Ref<Boxer> fallen = foe({380, 8});
  // The pet takes its strength from the fallen enemy: level 20 gives a fox in its second stage.
  fallen->setLevel(20);
  const Ref<QZPetObject> wild = leftBy(*fallen);
  ASSERT_TRUE(wild);
  fallen->cleanup();
  EXPECT_EQ(wild->getPet().getStage(), 2u) << "as strong as who was there";
  EXPECT_FALSE(wild->holdsUpLevel());
  const float hp = hero->getHP();
  // Waits up to ten seconds for the pet's first blow, and stops as soon as the hero has lost
  // health.
  for (int i = 0; i < 10 && hero->getHP() == hp; ++i) run(1);
  EXPECT_LT(hero->getHP(), hp);

  throwRope(*wild);
  ASSERT_EQ(pets().getPets().size(), 1u);
  // The player gets the very same pet, not a copy, while its figure leaves the map.
  EXPECT_EQ(pets().getPets().front(), &wild->getPet());
  EXPECT_TRUE(wild->getPet().isOwned());
  EXPECT_EQ(wild->getGameLayer(), nullptr);
}

TEST_F(WildPetTest, NinthPetCantBeCaught) {
  while (!pets().isPetsFull()) pets().catchPet(Pet::createPerfectPet(kCub, 1));
  const Ref<Boxer> fallen = foe({380, 8});
  const Ref<QZPetObject> wild = leftBy(*fallen);
  ASSERT_TRUE(wild);
  throwRope(*wild);
  // The rope has been thrown 30 times by now, but with eight pets there is no room, so the fox
  // stays wild.
  EXPECT_FALSE(wild->getPet().isOwned());
  EXPECT_EQ(pets().getPets().size(), QZPetManager::MAX_PETS);
}

TEST_F(WildPetTest, PetsOfGangsHaveTheBestAttributes) {
  const Ref<QZPetObject> one = dynamic_cast<QZPetObject*>(GangMember::create({.id = 221, .level = 9}));
  ASSERT_TRUE(one);
  // The level 9 asked for above has no effect; this pet comes with level 75.
  EXPECT_EQ(one->getLevel(), 75u);
  EXPECT_FALSE(one->getPetData().can_be_catched);
  const float hp = one->getSumHPBase();
  prepareAsBoss(*one);
  EXPECT_EQ(one->getSumHPBase(), hp) << "but for one level";
  const Attributes told{.hp = 9000, .str = 100, .def = 10, .magDefRate = .5f};
  // Replaces the values worked out from the pet's level, and the present health becomes 9000 at
  // once.
  one->setOwnAttributes(told);
  EXPECT_EQ(one->getHP(), 9000);
  EXPECT_EQ(one->getAttackValue(), 100);
  EXPECT_EQ(one->getSumMagDefRate(), .5f);
  // The pet was never placed on the field, so the test cleans it up itself.
  one->cleanup();
}

}  // namespace
