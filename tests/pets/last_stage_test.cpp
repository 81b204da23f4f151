// The evolution to the last stage, and what a pet can have there.
#include "Classes/pets/pet_manager.h"
#include "tests/account/role_at_play.h"

namespace {

// Takes the player's first pet through its evolution to the last stage, then through further pills
// and skill books, and checks the bag after each step. The fixture puts one of each item into the
// bag, so using an item shows as its absence. Refused requests return a message; accepted ones
// return an empty string and report through a callback, which the tests give five frames to
// arrive. Both tests add `board` to the running scene before `evolve()`.
enum : int { pill = 504101, samePill, thirdPill, strengthPill, book = 505524, betterBook };

struct LastStageTest : RoleAtPlay {
  LastStageTest() {
    for (const int id : {pill, samePill, thirdPill, strengthPill, book, betterBook})
      EXPECT_TRUE(bag().addItemToBag(static_cast<unsigned>(id), 1, false, true));
  }
  static bool has(int id) { return bag().anyItemByDataID(static_cast<unsigned>(id)); }
  void evolve() {
    pet->setLevel(60);
    // The place in the list is the number of the slot: `pill` stands at index 1, so slot 1 holds
    // it afterwards.
    EXPECT_EQ(pets().superEvolve(*board, pet, {0, pill}, [this](bool holds) { held = holds; }), "");
    runFrames(5);
    EXPECT_TRUE(held);
  }

  Ref<Node> board{Node::create()};
  Ref<Pet> pet{pets().getPets().front().get()};
  bool held = false;
};

TEST_F(LastStageTest, PillsAreUsedUpOnceThePetHasEvolved) {
  // Each case breaks one rule: level 59 is one short of 60, the second list is empty, and the
  // third asks for two of a pill that the bag holds once.
  const struct {
    int level;
    std::vector<int> pills;
    const char* why;
  } cases[] = {{59, {pill}, "宠物等级不够60级，无法超进化 "},
               {60, {}, "请至少选择一颗涅槃丹"},
               {60, {pill, pill}, "赤血涅槃丹不足"}};
  for (const auto& [level, pills_, why] : cases) {
    pet->setLevel(level);
    EXPECT_EQ(pets().superEvolve(*board, pet, pills_, {}), why);
    EXPECT_EQ(pet->getStage(), 3u);
  }
  director().getRunningScene()->addChild(board);
  evolve();
  EXPECT_EQ(pet->getPetID(), 213);
  EXPECT_EQ(pet->getTrionesSlotState(1), pill);
  EXPECT_FALSE(has(pill));
  EXPECT_EQ(pets().superEvolve(*board, pet, {samePill}, {}), "该宠物已无法进阶");
  EXPECT_TRUE(has(samePill));

  // Slot 1 is taken by `pill`, so this is an exchange. It also uses up the only `strengthPill`,
  // which is why the same request for slot 0 fails below.
  EXPECT_EQ(pets().eatPill(pet, strengthPill, 1), "");
  EXPECT_TRUE(has(pill)) << "the one that it ate before comes back";
  EXPECT_FALSE(has(strengthPill));
  EXPECT_EQ(pets().eatPill(pet, strengthPill, 0), "当前还没有涅槃丹");
}

TEST_F(LastStageTest, OnlyPetsInTheLastStageLearnFromBooks) {
  director().getRunningScene()->addChild(board);
  EXPECT_EQ(pets().learnFrom(*board, pet, 0, {}), "请先选择技能书！");
  EXPECT_EQ(pets().learnFrom(*board, nullptr, book, {}), "还没有宠物，无法学习技能噢！");
  EXPECT_EQ(pets().learnFrom(*board, pet, book, {}), "超进化宠物才能够学习技能噢！");
  evolve();
  // `evolve()` left this true. Without the reset, the check below would pass even if the callback
  // never came.
  held = false;
  EXPECT_EQ(pets().learnFrom(*board, pet, betterBook, [this](bool holds) { held = holds; }), "");
  runFrames(5);
  EXPECT_TRUE(held);
  EXPECT_FALSE(has(betterBook));
  EXPECT_EQ(pet->getLearnedPassiveSkill().size(), 1u);
  // The pet already knows `betterBook`, so the lower book of the same kind is refused and must
  // stay in the bag.
  EXPECT_EQ(pets().learnFrom(*board, pet, book, {}), "同类技能只能学习更高品质的！");
  EXPECT_TRUE(has(book));
}

}  // namespace
