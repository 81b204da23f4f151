// The pages for developing pets: skills, gear and food. PICTURES=/tmp ./test PetGrowth  saves pictures.
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/pets/growth/baptize_page.h"
#include "Classes/boards/pets/growth/develop_board.h"
#include "Classes/boards/pets/growth/evolution_page.h"
#include "Classes/boards/pets/growth/evolution_show.h"
#include "Classes/boards/pets/growth/gear_page.h"
#include "Classes/boards/pets/growth/learn_skill_page.h"
#include "Classes/boards/pets/pet_board.h"
#include "Classes/boards/pets/skills/skill_grid.h"
#include "Classes/boards/pets/skills/skill_words.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

// Opens the pages for evolution, gear and skills on the pet board, taps through them and checks
// the pet, the bag and the messages. Pets are made perfect at level 60; kind 213 is in the last
// stage and 212 is not, which decides what a page allows. A test puts items into the bag, opens a
// page with open(), picks an item with choose() or change(), and takes the message with reads().
// The ids without a number count on from the one before, so strengthPill is 504104.
enum : int { pill = 504101, samePill, thirdPill, strengthPill, otherStrengthPill, piece = 504200, book = 505524 };

struct PetGrowthPagesTest : BoardTest<QZPetInfoBoardLayerVer2> {
  // Returns a plain pointer after its own reference has ended, so the pet lives on in the pet
  // manager. Tests that need the pet after it is freed hold a reference themselves.
  static Pet* owned(int kind, int level = 60) {
    const Ref<Pet> pet = Pet::createPerfectPet(static_cast<unsigned>(kind), level);
    EXPECT_TRUE(pets().catchPet(pet));
    return pet;
  }
  /// Opens the page behind this tab.
  template <class T>
  T* open(int tab, int page, Pet* pet) {
    // The board is created once per test; later calls switch the tab, the pet and the page of the
    // same one.
    if (!board) BoardTest::open();
    board->setCurrentTab(tab);
    board->select(pet);
    play(.1f);
    find<PetPages>(*board)->showTabLayer(page);
    play(1);
    // Null if the board shows another page than T, which callers check before they rely on it.
    return find<T>(*board);
  }
  /// Chooses the first item in the open window.
  void choose() {
    // Appends the message of the board to the failure, since it tells why no window came. A failed
    // ASSERT leaves only this helper; the test goes on after the call.
    ASSERT_TRUE(find<QZItemsWindow>(*board)) << told();
    tap({165, 235});
    play(.2f);
    auto* window = find<QZItemInfoLayer>(*board);
    ASSERT_TRUE(window);
    ASSERT_TRUE(buttonIn(window, 11));
    tap(buttonIn(window, 11));
    play(1);
  }
  /// Taps the piece at the top of the ring, and then the button for changing it.
  void change(const QZPetEquipLayerVer2& page) {
    // The tag of a place on the ring is the type of the piece worn there, as in
    // getEquipItemByType(1).
    tap(page.getChildByTag(1));
    play(1);
    auto* window = find<QZItemInfoLayer>(*board);
    ASSERT_TRUE(window && buttonIn(window, 11));
    tap(buttonIn(window, 11));
    play(1);
  }
  /// Returns the message, and waits until it no longer blocks touches.
  std::string reads() {
    play(.1f);
    const std::string words = told();
    play(3);
    return words;
  }
};

TEST_F(PetGrowthPagesTest, TapOnASkillDescribesIt) {
  const Ref<Pet> pet = owned(213);
  auto* page = open<QZPetBaptizeLayerVer2>(2, 0, pet);
  ASSERT_TRUE(page);
  EXPECT_NE(read(*page).find("剩余丹药数量：0"), std::string::npos) << read(*page);
  auto* grid = find<SkillGrid>(*page);
  ASSERT_TRUE(buttonIn(grid, 0));
  tap(buttonIn(grid, 0));
  play(1);
  // The tag of a button in the grid is the position of the skill, so button 0 must describe the
  // first learned one.
  EXPECT_NE(read(*board).find(petSkillName(pet->getLearnedSkill().front())), std::string::npos) << read(*board);
}

TEST_F(PetGrowthPagesTest, PillsStayInTheBagUntilThePetEvolves) {
  const Ref<Pet> pet = owned(212), other = owned(212);
  get(pill, 2), get(samePill), get(strengthPill);
  auto* page = open<QZPetSuperEvolutionLayerVer2>(1, 0, pet);
  ASSERT_TRUE(page);
  auto* slots = find<ItemSlots>(*page);
  // Slots open one after the other: slots 0 and 1 can be used from the start, and slot 3 is
  // refused as long as slot 2 is closed.
  tap(slots->getCell(3));
  EXPECT_EQ(reads(), "请先开启前一个涅槃槽 ");
  for (const int slot : {0, 1}) {
    tap(slots->getCell(slot));
    play(1);
    choose();
    // Both slots show the same stack of two, because a pill in a slot is merely chosen and stays
    // in the bag.
    EXPECT_EQ(slots->itemAt(slot), bag().anyItemByDataID(pill));
  }
  for (int slot = 2; slot < 7; ++slot) pet->openTrionesSlot(slot);
  play(.1f);
  // samePill has another id but counts as the same type as the two pills in slots 0 and 1. It
  // would be the third, and two is the limit. strengthPill is of another type and fits into the
  // same slot.
  EXPECT_FALSE(slots->put(2, bag().anyItemByDataID(samePill)));
  EXPECT_EQ(told(), "同种类型的丹药最多吃2个哦,亲~ ");
  EXPECT_TRUE(slots->put(2, bag().anyItemByDataID(strengthPill)));
  play(1);
  board->select(other);
  play(.1f);
  // Selecting another pet clears the choice, and nothing was taken from the stack.
  EXPECT_FALSE(slots->itemAt(0));
  EXPECT_EQ(bag().anyItemByDataID(pill)->getAmount(), 2u);
}

TEST_F(PetGrowthPagesTest, PetInTheLastStageEatsAtOnce) {
  const Ref<Pet> pet = owned(213);
  get(pill);
  auto* page = open<QZPetSuperEvolutionLayerVer2>(1, 0, pet);
  auto* slots = find<ItemSlots>(*page);
  // For a pet in the last stage, putting the pill into the slot is already the meal: the pet keeps
  // its id in the slot and the bag loses it.
  slots->put(0, bag().anyItemByDataID(pill));
  EXPECT_EQ(reads(), "成功服用赤血涅槃丹 ");
  EXPECT_EQ(pet->getTrionesSlotState(0), pill);
  EXPECT_FALSE(bag().anyItemByDataID(pill));
  // Taps the filled slot and then button 11 of the item window. What follows depends on the bag: a
  // message if it holds no other pill, otherwise a window to choose from.
  const auto change = [&] {
    tap(slots->getCell(0));
    play(1);
    tap(buttonIn(find<QZItemInfoLayer>(*board), 11));
  };
  change();
  EXPECT_EQ(reads(), "当前没有可更换的涅槃丹  ");
  get(strengthPill);
  change();
  play(1);
  choose();
  EXPECT_EQ(pet->getTrionesSlotState(0), strengthPill);
  // The pill that is replaced goes back to the bag, although it was eaten before.
  EXPECT_TRUE(bag().anyItemByDataID(pill));
}

TEST_F(PetGrowthPagesTest, EightPiecesMakeASuit) {
  const Ref<Pet> pet = owned(213);
  // Equips 504201 to 504207, so only the place for 504200, which is of type 1, stays empty and the
  // page counts 7 of 8.
  for (int type = 1; type < 8; ++type) pet->equipEightDiagrams(static_cast<QZPetEquipItem*>(get(piece + type)));
  QZItem* last = get(piece);
  auto* page = open<QZPetEquipLayerVer2>(1, 1, pet);
  ASSERT_TRUE(page);
  EXPECT_NE(read(*page).find("未开启 7/8"), std::string::npos) << read(*page);
  tap(page->getChildByTag(1));
  play(1);
  choose();
  EXPECT_EQ(pet->getEquipItemByType(1), last);
  EXPECT_EQ(reads(), "装备成功 ");
  EXPECT_NE(read(*page).find("已开启 8/8"), std::string::npos) << read(*page);

  // 504208 is of type 1 as well. It enters the bag before the next line fills every remaining
  // cell, so the exchange has to manage without a spare cell: the new piece leaves one and the old
  // piece takes it.
  QZItem* better = get(piece + 8);
  while (bag().itemsCount() < bag().getBagSize()) get(511004);
  change(*page);
  choose();
  EXPECT_EQ(pet->getEquipItemByType(1), better);
  EXPECT_TRUE(bag().containsItem(last)) << "into the cell that is free now";
  EXPECT_EQ(reads(), "装备成功 ");

  change(*page);
  tap({211, 235});  // entries of the handbook follow the pieces in the bag
  play(.2f);
  auto* window = find<QZItemInfoLayer>(*board);
  ASSERT_TRUE(window);
  EXPECT_FALSE(buttonIn(window, 11)) << "nobody wears an entry";
}

TEST_F(PetGrowthPagesTest, EightDiagramsNeedTheLastStage) {
  // Kind 212 can't have gear of this sort yet. Selecting it while the gear page is open must lead
  // to the evolution page, not leave the gear of the other pet in view.
  const Ref<Pet> young = owned(212), old = owned(213);
  ASSERT_TRUE(open<QZPetEquipLayerVer2>(1, 1, old));
  board->select(young);
  play(1);
  EXPECT_TRUE(find<QZPetSuperEvolutionLayerVer2>(*board));
  EXPECT_FALSE(find<QZPetEquipLayerVer2>(*board));
}

TEST_F(PetGrowthPagesTest, BookTeachesASkill) {
  const Ref<Pet> pet = owned(213);
  get(book);
  auto* page = open<QZPetLearnSkillLayer>(2, 1, pet);
  ASSERT_TRUE(page);
  tap(buttonIn(page, 0));
  EXPECT_EQ(reads(), "请先选择技能书！ ");
  auto* slots = find<ItemSlots>(*page);
  tap(slots->getCell(0));
  play(1);
  choose();
  EXPECT_TRUE(slots->itemAt(0));
  // Buttons count from 0, so 4 is the fifth place, one more than the four skills that the message
  // allows.
  tap(buttonIn(find<SkillGrid>(*page), 4));
  EXPECT_EQ(reads(), "目前只能学习4个被动技能 ");
}

TEST_F(PetGrowthPagesTest, BoardAboutOnePetHasItsStarsAndItsGear) {
  const Ref<Pet> pet = owned(213);
  get(pill);
  open<QZPetSuperEvolutionLayerVer2>(1, 0, pet);
  // The reference keeps this board alive after it has closed, so that isRunning() can still be
  // asked at the end. The one on the pet does the same when the pet is freed.
  const Ref<QZPetDevelopBoardLayer> old = QZPetDevelopBoardLayer::create(pet);
  showOver(*board, old);
  play(1);
  old->setCurrentTab(1);
  play(1);
  auto* slots = find<ItemSlots>(*old);
  ASSERT_TRUE(slots);
  tap(slots->getCell(3));
  EXPECT_EQ(reads(), "请先开启前一个七星槽 ");
  old->setCurrentTab(0);
  play(1);
  tap(buttonIn(old, 10));
  play(1);
  EXPECT_NE(read(*board).find("0阶套装效果"), std::string::npos);
  // A board about a single pet has nothing to fall back on, so it closes with its pet.
  pets().freePet(pet);
  play(1);
  EXPECT_FALSE(old->isRunning());
}

/// After nine seconds, the new stage is there. Four seconds later, the board can be used again.
TEST_F(PetGrowthPagesTest, PlaysTheEvolutionAnimation) {
  owned(213);
  open<QZPetSuperEvolutionLayerVer2>(1, 0, pets().getPets().front());
  showEvolution(*board, 212, 213);
  // Adds up to 7.8 seconds and four extra frames, about 7.9 in all, so no message may have come.
  // The next 1.5 seconds pass the mark of nine.
  for (const float seconds : {.5f, 2.f, 2.f, 3.3f}) play(seconds), play(1.f / 30);
  EXPECT_EQ(told(), "");
  play(1.5f);
  EXPECT_EQ(told(), "超进化成功  ");
  // Counted while the animation still covers the board; one child less afterwards means that it
  // has removed itself.
  const size_t with = board->getChildren().size();
  play(4);
  EXPECT_EQ(board->getChildren().size(), with - 1);
}

}  // namespace
