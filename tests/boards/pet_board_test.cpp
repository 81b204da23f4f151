// PICTURES=/tmp ./test PetBoard  shows it to you.
#include "Classes/boards/pets/pet_board.h"

#include "Classes/pets/pet_manager.h"
#include "tests/boards/stage.h"

namespace {

struct PetBoardTest : BoardsTest {
  ~PetBoardTest() override {
    board = nullptr;
    scene->removeAllChildren();
    QZPetManager::purgeSharedManager();
  }
  static Pet* has(unsigned kind, int level) {
    Pet* pet = Pet::create(kind);
    pet->firstInit(false);
    pet->setLevel(level);
    EXPECT_TRUE(pets().catchPet(pet));
    return pet;
  }
  void open() {
    board = QZPetInfoBoardLayerVer2::create();
    scene->addChild(board);
    play(.2f);
  }
  std::string read() const { return BoardsTest::read(*board); }
  static constexpr Point cell(int nth) {  // in the list of his pets
    return {68.f + 48 * static_cast<float>(nth % 4), 101.f - 48 * static_cast<float>(nth / 4)};
  }
  Ref<QZPetInfoBoardLayerVer2> board;
};

TEST_F(PetBoardTest, TheFirstIsShownUntilHeChoosesAnother) {
  open();
  EXPECT_EQ(board->getSelectedPet(), nullptr);
  EXPECT_NE(read().find("????"), std::string::npos);
  Pet *cub = has(210, 3), *flower = has(214, 5);
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), cub);
  EXPECT_NE(read().find("LV 3"), std::string::npos);
  tap(cell(1));
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), flower);
  EXPECT_NE(read().find("LV 5"), std::string::npos);
  tap(cell(5));  // an empty one
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), flower);
  pets().freePet(flower);
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), cub);
}

}  // namespace
