// Pets as items: receiving them, and improving their gear.
#include "Classes/pets/pet_item.h"

#include "Classes/items/bag/bench.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/pets/pet_manager.h"
#include "tests/pets/chain.h"

namespace {

// Checks pets that arrive as items, and the gear they wear. A pet's JSON becomes an item that can
// be looked at, and receiving it adds a pet to the player's list instead of an item to the bag.
// The manager of pets is shared, so the destructor purges it to keep the pets of one test out of
// the next.
struct PetItemTest : PetsTest {
  ~PetItemTest() { QZPetManager::purgeSharedManager(); }
};

TEST_F(PetItemTest, PetIsBornWhenReceivedAndAnExistingOneIsUnchanged) {
  const Json::Value bare = parse(R"({"A2": 210, "A4": 1})");
  // The promise must last until a pet is really born. Creating three items to look at comes in
  // between and mustn't use it up.
  Pet::promiseElite();
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(static_cast<QZPetItem*>(createItemByJson(bare))->getPet()->isBorn());
  EXPECT_TRUE(takeRewards(bare));
  ASSERT_EQ(pets().getPets().size(), 1u);
  const Pet& born = *pets().getPets().front();
  EXPECT_TRUE(born.getIsElite()) << "looking at one takes nobody's luck";
  EXPECT_GT(born.getSumHPBase(), 0);
  EXPECT_TRUE(born.isOwned());

  const Json::Value other = saved(grown, 60);
  const Ref<QZItem> item(createItemByJson(other));
  ASSERT_TRUE(item);
  EXPECT_EQ(item->getAttribute(HP), pet(grown, 60)->getSumHPBase());
  EXPECT_TRUE(takeRewards(item->serializedJsonValue()));
  // The pet has gone through an item and its JSON; its strength must be what the item showed.
  EXPECT_EQ(pets().getPets().back()->getSumStr(), item->getAttribute(STR));
  EXPECT_EQ(bag().itemsCount(), 0u);
  EXPECT_EQ(createItemByJson(parse(R"({"dataid": 210})")), nullptr);
}

TEST_F(PetItemTest, NoRoomForANinthPet) {
  while (!pets().isPetsFull()) EXPECT_TRUE(bag().addItemToBag(cub, 1u));
  EXPECT_FALSE(bag().isItemAddable(cub));
  EXPECT_FALSE(bag().addItemToBag(cub, 1u, false, true));
  EXPECT_EQ(pets().getPets().size(), QZPetManager::MAX_PETS);
}

TEST_F(PetItemTest, GearOfAPetIsImprovedInPlace) {
  EXPECT_TRUE(pets().catchPet(pet(grown, 60)));
  Pet& one = *pets().getPets().front();
  QZPetEquipItem* piece = wear(one, 1);
  // This piece is neither worn nor in the bag, so the bench must refuse it.
  const Ref<QZItem> stranger(createItemByID(PetsTest::piece + 2));
  Bench bench;
  EXPECT_TRUE(bench.reserve(piece));
  EXPECT_FALSE(bench.reserve(stranger));
  const float before = one.getSumStr();
  piece->setAttribute(STR, 50);
  // Lets the wearer take up the new value. The piece gave 10 strength before, so 50 raises the sum
  // by 40.
  bag().itemImproved(piece);
  EXPECT_EQ(one.getSumStr(), before + 40);
}

}  // namespace
