// Forging and composing. PICTURES=/tmp ./test RecipePage  saves pictures.
#include "Classes/boards/alchemy/recipe_page.h"

#include "Classes/boards/alchemy/result_alert.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/lib/outfit_ids.h"
#include "tests/boards/stage.h"

namespace {

// Drives the forging and composing pages of the alchemy board: which recipe is selected at first,
// which stones fit into the three slots, and which materials are used up. Tests fill the bag and
// set up the hero before they open the board, because the page picks its recipe while it opens.
// They then read the materials from the balls of the page and check the bag after pushing the
// button.
constexpr int kFang = 503107, kColdIron = 502001, kDodgeStone = 502120;
constexpr int kCoatManual = 513005, kCharmManual = 513012, kIronStaff = 511002, kBambooStaff = 511005;

struct RecipePageTest : BoardTest<QZAlchemyBoardLayer> {
  // Hides the open() of the base: the tab and the item are passed before the board enters the
  // scene. Each call makes a new board.
  void open(AlchemyTab tab, QZItem* item = nullptr) {
    board = QZAlchemyBoardLayer::create();
    board->show(tab, item);
    scene->addChild(board);
    play(1);
  }
  // The index of the current tab is used directly as an AlchemyTab, so the tabs must be in the
  // order of that enum.
  Node* page() const { return board->getPage(static_cast<AlchemyTab>(board->getCurrentTabIndex())); }
  // The balls are direct children of the page, tagged by place. On the forging page, place 2 holds
  // the manual, which tells the tests which recipe is selected.
  QZItemBallCell& material(int place) const { return *static_cast<QZItemBallCell*>(page()->getChildByTag(place)); }
  /// Describes the three slots: "502120 - locked ".
  std::string stones() const {
    std::string words;
    for (const auto& child : page()->getChildren())
      if (const auto* slots = dynamic_cast<const ItemSlots*>(child.get()))
        for (int slot = 0; slot < 3; ++slot)
          words += slots->isLocked(slot) ? "locked "
                   : slots->itemAt(slot) ? std::to_string(slots->itemAt(slot)->getData()->id) + ' '
                                         : "- ";
    return words;
  }
  void choose(Point cell) {
    tap(cell);
    play(.2f);
    tap(buttonIn(opened<QZItemInfoLayer>(), 11));
    play(1);
  }
};

TEST_F(RecipePageTest, StonesOnlyFitWhereTheyHaveAnEffect) {
  QZItem *coat = get(kCoatManual), *charm = get(kCharmManual), *staff = get(513004);
  get(kDodgeStone), get(kColdIron);
  open(ALCHEMY_FORGE, staff);
  EXPECT_EQ(material(2).getData()->getData()->id, 513004u) << "the recipe of the manual that the board was opened with";
  // Both slots are filled from the first cell of the window: the dodge stone goes into the first
  // slot and the cold iron into the second.
  for (const Point slot : {Point{190, 140}, Point{300, 90}}) {
    tap(slot);
    play(1);
    choose({165, 235});
  }
  EXPECT_EQ(stones(), "502120 502001 - ");
  // Moves the gallery on by one recipe and confirms by the manual that it is the expected one.
  const auto show = [&](QZItem* manual) {
    tap({394, 240});
    play(1);
    EXPECT_EQ(material(2).getData()->getData()->id, manual->getData()->id);
  };
  show(coat);
  // A change of recipe drops just the stones without effect there; the cold iron keeps its slot.
  EXPECT_EQ(stones(), "- 502001 - ") << "this one takes no dodge stones";
  board->getPage(ALCHEMY_FORGE)->showItem(charm);
  play(1);
  EXPECT_EQ(stones(), "locked locked locked ");
  // The stones were merely chosen, so dropping them from the slots must leave them in the bag.
  EXPECT_TRUE(bag().containsItem(kDodgeStone) && bag().containsItem(kColdIron));
}

TEST_F(RecipePageTest, SelectsTheBestWearablePieceAtFirst) {
  // Outfits are counted from 0, so the last one is one less than their number.
  constexpr int kClouds = 2, kLast = OutfitIds::kOutfits - 1;
  const struct {
    int level, manual;
  } kCases[] = {{1, 513001},
                {19, OutfitIds::manual(kClouds, OutfitIds::weapon(2))},
                {85, OutfitIds::manual(kLast, OutfitIds::weapon(2))}};
  for (const auto& [level, manual] : kCases) {
    // Each round starts with a new hero of the same kind, so that the level is all that differs
    // between the rounds.
    player().setHero(Hero::create(2));
    shownHero().setLevel(level);
    if (board) board->removeFromParent();
    open(ALCHEMY_FORGE);
    EXPECT_EQ(material(2).getData()->getData()->id, static_cast<unsigned>(manual)) << "at level " << level;
  }
}

TEST_F(RecipePageTest, ComposesWithTheChosenMaterials) {
  get(kIronStaff), get(kBambooStaff), get(kFang, 4), get(kColdIron);
  bag().setSpirit(600);
  open(ALCHEMY_COMPOSE);
  tap({77, 198});  // filter for grade 3
  play(1);
  EXPECT_EQ(material(0).getData()->getData()->id, kIronStaff);
  tap(&material(0));
  play(1);
  ASSERT_TRUE(opened<QZItemsWindow>());
  // The second cell, one to the right of the first; it replaces the iron staff that the page had
  // picked by itself.
  choose({215, 235});
  EXPECT_EQ(material(0).getData()->getData()->id, kBambooStaff);
  tap(buttonIn(page(), RecipePage::kMakeButton));
  play(3);
  auto* result = opened<QZResultAlertLayer>();
  ASSERT_TRUE(result);
  // Only the chosen staff may be used up. The iron staff stays and is offered again afterwards.
  EXPECT_TRUE(bag().containsItem(511003) && bag().containsItem(kIronStaff));
  EXPECT_FALSE(bag().containsItem(kBambooStaff));
  EXPECT_EQ(material(0).getData()->getData()->id, kIronStaff) << "which is left for the next one";
}

/// The materials are sufficient for one weapon only.
TEST_F(RecipePageTest, ComposingSelectsTheHerosOwnWeapon) {
  constexpr int kOfKing = 511029;
  player().setHero(Hero::create(2));
  get(500207, 12), get(500208, 6), get(500209, 3);
  bag().setSpirit(40000);
  open(ALCHEMY_COMPOSE);
  tap({77, 146});  // filter for grade 5
  play(1);
  // No recipe is tapped after the filter, so the product shows which one was selected. Had it been
  // the weapon of another hero, the materials would be gone and this piece missing.
  tap(buttonIn(page(), RecipePage::kMakeButton));
  play(3);
  EXPECT_TRUE(bag().containsItem(kOfKing));
}

TEST_F(RecipePageTest, EmptyFilterShowsNoRecipe) {
  open(ALCHEMY_COMPOSE);
  EXPECT_TRUE(material(0).getData()) << "the needed material is shown";
  QZDataManager::purgeSharedManager();  // the recipes are missing in the new tables
  // The filter makes the page look up its recipes again, this time without a result. The ball must
  // then be empty, and the button must answer with a message instead of making something.
  tap({77, 94});
  play(1);
  EXPECT_FALSE(material(0).getData());
  tap(buttonIn(page(), RecipePage::kMakeButton));
  EXPECT_EQ(told(), "合成规则异常！ ");
}

}  // namespace
