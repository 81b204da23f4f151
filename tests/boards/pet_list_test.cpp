// PICTURES=/tmp ./test PetList  saves pictures.
#include "Classes/boards/pets/all/pet_feed_board.h"
#include "Classes/boards/pets/all/pet_info_board.h"
#include "Classes/boards/pets/all/pet_list_board.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/pets/pet_manager.h"
#include "tests/boards/stage.h"

namespace {

// Tests the boards that list the pets, describe one and feed one, each put directly into the
// scene. The constructor catches four pets, and nth() returns them in the order of the manager. A
// test changes pets through nth() and reads the answer from the texts of a board, or pushes a
// button and looks at the pets and the bag. The destructor empties the scene before it purges the
// manager that the boards read from.
struct PetListTest : BoardsTest {
  PetListTest() {
    qz_preload_plist_img_res("interface/pet_avatar/pet_avatar.plist", true);
    for (const unsigned kind : {210, 214, 218, 222}) {
      Pet* pet = Pet::create(kind);
      pet->firstInit(false);
      EXPECT_TRUE(pets().catchPet(pet));
    }
  }
  ~PetListTest() override {
    scene->removeAllChildren();
    QZPetManager::purgeSharedManager();
  }
  static Pet* nth(size_t at) { return pets().getPets()[at]; }
  template <class T>
  T* open(T* board) {
    scene->addChild(board);
    play(.2f);
    return board;
  }
  void push(const Node* board, int tag) {
    tap(buttonIn(board, tag));
    play(.2f);
  }
};

TEST_F(PetListTest, ButtonOffersWhatEachPetNeeds) {
  // The second pet is left resting, so its button offers to fight. It then takes the place of the
  // first, which was fighting.
  nth(0)->setTameState(Pet::FIGHTING);
  nth(2)->setTameState(Pet::BADLY_HURT);
  nth(3)->setTameState(Pet::DEAD);
  auto* board = open(make<QZPetListBoardLayer>());
  for (const char* words : {"数量: 4", "状态: 出战", "状态: 休息"})
    EXPECT_NE(read(*board).find(words), std::string::npos) << words;
  tap({389, 46});  // button of the second pet
  play(.2f);
  EXPECT_EQ(pets().getOnFightPet(), nth(1));
}

TEST_F(PetListTest, ReleasingAPetClosesItsBoard) {
  // The reference outlives the removal from the scene, so the closed board can still be asked
  // whether it runs.
  const Ref<QZPetInfoBoardLayer> board = open(QZPetInfoBoardLayer::create(nth(1)));
  EXPECT_NE(read(*board).find("寿       命"), std::string::npos);
  board->setCurrentTab(1);
  play(.2f);
  EXPECT_NE(read(*board).find("技能数: "), std::string::npos);
  pets().freePet(nth(1));
  play(.2f);
  EXPECT_FALSE(board->isRunning());
}

TEST_F(PetListTest, BarsAreUpdatedWhileThePetEats) {
  // Life drops from 100 to 70. One 504000 restores 20, which gives 90, and one of the two is left.
  nth(0)->increaseLife(-30);
  get(504000, 2);
  auto* board = open(QZPetFeedBoardLayer::create(nth(0)));
  EXPECT_NE(read(*board).find("70/100"), std::string::npos);
  push(board, 0);
  EXPECT_NE(read(*board).find("90/100"), std::string::npos);
  EXPECT_EQ(getAmountInBag(504000), 1u);
}

}  // namespace
