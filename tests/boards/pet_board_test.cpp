// PICTURES=/tmp ./test PetBoard  saves pictures.
#include "Classes/boards/pets/pet_board.h"

#include "Classes/boards/pets/pet_basic_attribute_layer.h"
#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_feed_layer.h"
#include "Classes/boards/pets/pet_item_info_layer.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/pets/pet_item.h"
#include "Classes/pets/pet_manager.h"
#include "tests/boards/stage.h"

namespace {

// Drives the pet board through taps on a running stage and checks the texts it shows as well as
// the state of the pets and the bag. Pets go straight into the shared pet manager, before or after
// the board opens, and the board picks them up over the following frames. Buttons are found by tag
// and cells of the list by position. Since the board answers while time runs, checks follow a
// short play; questions and messages need a longer one.
struct PetBoardTest : BoardTest<QZPetInfoBoardLayerVer2> {
  ~PetBoardTest() override {
    // The fixture's own reference would keep the board alive after the scene lets go of it. It is
    // dropped first, and the pet manager is purged once the scene is empty.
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
  std::string read() const { return BoardsTest::read(*board); }
  // Four cells make a row, 48 apart, and y falls from row to row: cell(5) is column 1 of row 1, at
  // {116, 53}.
  static constexpr Point cell(int nth) {  // in the list of pets
    return {68.f + 48 * static_cast<float>(nth % 4), 101.f - 48 * static_cast<float>(nth / 4)};
  }
  void push(int tag) {
    tap(buttonIn(board, tag));
    play(.2f);
  }
  /// Confirms the question on top of everything.
  void agree() {
    play(1);
    // The question is taken to be the last child of the scene, so a test must add nothing to the
    // scene between the push and this call.
    tap(buttonIn(scene->getChildren().back(), kOk));
    play(1);
  }
  static constexpr int kOk = 3;
};

TEST_F(PetBoardTest, FirstPetIsShownAtFirst) {
  open();
  EXPECT_EQ(board->getSelectedPet(), nullptr);
  EXPECT_NE(read().find("????"), std::string::npos);
  // Both pets are caught while the board is already open and empty, so it has to notice them by
  // itself and select the first.
  Pet *cub = has(210, 3), *flower = has(214, 5);
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), cub);
  EXPECT_NE(read().find("LV 3"), std::string::npos);
  tap(cell(1));
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), flower);
  EXPECT_NE(read().find("LV 5"), std::string::npos);
  tap(cell(5));  // an empty cell
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), flower);
  // Freeing the selected pet must not leave the board with a pet that is gone: the selection falls
  // back to the one that remains.
  pets().freePet(flower);
  play(.2f);
  EXPECT_EQ(board->getSelectedPet(), cub);
}

TEST_F(PetBoardTest, ButtonOffersWhatThePetNeedsNow) {
  using B = QZPetBasicAttributeLayer;
  Pet* pet = has(210, 3);
  open();
  // One button with one tag serves for everything here. Its effect depends on the state of the
  // pet: the first push sends it to fight, the second calls it back to rest.
  push(B::HELP);
  EXPECT_EQ(pets().getOnFightPet(), pet);
  push(B::HELP);
  EXPECT_EQ(pet->getTameState(), Pet::RESTING);
  const struct {
    Pet::TameState state;
    int pill;
  } cases[] = {{Pet::BADLY_HURT, 504001}, {Pet::DEAD, 504000}};
  for (const auto& [state, pill] : cases) {
    pet->setTameState(state);
    // The state was set directly on the pet, so the board is told to update before its button is
    // pushed.
    board->updateContent();
    get(pill);
    push(B::HELP);
    EXPECT_EQ(pet->getTameState(), Pet::RESTING) << pill;
    EXPECT_FALSE(bag().containsItem(pill));
    play(3);
  }
}

TEST_F(PetBoardTest, ReleasingAPetMustBeConfirmed) {
  Pet *first = has(210, 3), *second = has(214, 5);
  open();
  push(QZPetBasicAttributeLayer::FREE);
  // The push alone must change nothing; the pet goes once the question is confirmed.
  EXPECT_TRUE(pets().owns(first));
  agree();
  EXPECT_EQ(pets().getPets().size(), 1u);
  EXPECT_EQ(board->getSelectedPet(), second);
}

TEST_F(PetBoardTest, RebirthMustBeConfirmed) {
  Pet* pet = has(211, 30);
  get(504004);
  open();
  feedOrBuy(*board, pet, 504004);
  play(.2f);
  EXPECT_EQ(pet->getLevel(), 30);
  // The question is searched for in the whole scene, because it hangs there and not necessarily
  // below the board. It must name the current level, 30, and the level after rebirth, 1.
  EXPECT_NE(BoardsTest::read(*scene).find("从30级回到1级"), std::string::npos);
  agree();
  EXPECT_EQ(pet->getLevel(), 1);
}

TEST_F(PetBoardTest, FoodIsUsedUp) {
  Pet* pet = has(210, 3);
  pet->increaseLife(-50);
  get(504000, 2);
  get(504005);
  open();
  push(QZPetBasicAttributeLayer::FEED);
  // The sum is compared because food may add experience or lift the level, and it counts both.
  EXPECT_GT(pet->getEXP() + pet->getLevel(), 3);
  board->setVisibleContent(504000);
  play(.2f);
  // Life started 50 below its full 100 and is still 50, so the first push used the 504005 and no
  // 504000. The next push adds 20 and takes one of the two 504000.
  EXPECT_NE(read().find("宠物寿命：50"), std::string::npos) << read();
  push(QZPetFeedLayer::kFeed);
  EXPECT_NE(read().find("宠物寿命：70"), std::string::npos) << read();
  EXPECT_EQ(getAmountInBag(504000), 1u);
  EXPECT_EQ(getAmountInBag(504005), 0u);
}

TEST_F(PetBoardTest, ResetIsOnlyPaidIfItHasAnEffect) {
  Pet* pet = has(210, 3);
  pet->setTameState(Pet::BADLY_HURT);
  open();
  for (const int pill : {504002, 504003}) {
    board->setVisibleContent(pill);
    play(.2f);
    // Empties the log, so that the comparison below sees nothing but the answer to the push.
    told();
    push(ResetOffer::kButton);
    EXPECT_EQ(told(), "宠物被重伤，请使用还魂丹治疗宠物 ") << pill;
    play(3);
  }
}

TEST_F(PetBoardTest, PetAsARewardShowsItsLimits) {
  QZItemInfoLayer* promised = QZItemInfoLayer::autoCreatePreviewItemInfoLayerByID(211, {100, 200});
  ASSERT_TRUE(promised);
  scene->addChild(promised);
  play(.2f);
  // No such pet exists yet, so question marks stand for its own values, while the slash is
  // followed by a limit.
  for (const char* words : {"品质:??", "生命资质:?/", "可学技能"})
    EXPECT_NE(BoardsTest::read(*promised).find(words), std::string::npos) << words;
}

TEST_F(PetBoardTest, WindowShowsAllDataOfAnotherPlayersPet) {
  auto* window = QZPetItemInfoLayer::create({100, 300}, QZPetItem::create(has(211, 20)));
  for (const auto block : {QZPetItemInfoLayer::NAME, QZPetItemInfoLayer::ATTRIBUTES, QZPetItemInfoLayer::QUALIFICATIONS,
                           QZPetItemInfoLayer::SKILLS})
    EXPECT_TRUE(window->addBlock(block));
  // A block that was added before is refused the second time.
  EXPECT_FALSE(window->addBlock(QZPetItemInfoLayer::SKILLS));
  window->renderBlocks();
  scene->addChild(window);
  play(.2f);
  for (const char* words : {"等级:20", "属性", "资质", "技能"})
    EXPECT_NE(BoardsTest::read(*window).find(words), std::string::npos) << words;
  // An item that isn't a pet gets no window of this kind.
  EXPECT_EQ(QZPetItemInfoLayer::create({}, get(504000)), nullptr);
}

}  // namespace
