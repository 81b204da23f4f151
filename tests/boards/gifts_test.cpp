// Cells for rewards, goods and prices, and windows with rewards. PICTURES=/tmp ./test GiftWindows  saves pictures.
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/items/rewards_window.h"
#include "Classes/items/gear/gear.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

enum : int { potion = 503101, pouch = 503103, coat = 511101, jade = 511201, dress = 511102 };

struct GiftWindowsTest : BoardsTest {
  static QZItem* some(int id, unsigned amount) {
    QZItem* item = createItemByID(id);
    item->setAmount(amount);
    return item;
  }
  // Goes round the five kinds and asks for rising amounts, starting at 1. The seventh prize has
  // index 6, so it is a coat (6 % 5 = 1) with amount 7.
  static QZItemDataSource::Items prizes(size_t count) {
    QZItemDataSource::Items items;
    for (const int ids[] = {potion, coat, pouch, jade, dress}; items.size() < count;)
      items.emplace_back(some(ids[items.size() % 5], static_cast<unsigned>(items.size()) + 1));
    return items;
  }
  /// Returns the name of the item that a window explains, and closes the window.
  std::string explained() {
    frame();
    std::string all;
    // Takes windows from the top until another kind of child comes up. This ends only because
    // close() takes the window out of the scene at once, and the scene needs at least one other
    // child, as back() has no meaning for an empty list.
    while (auto* window = dynamic_cast<QZItemInfoLayer*>(scene->getChildren().back().get())) {
      all += window->getItem()->getName() + ' ';
      window->close();
    }
    return all;
  }
};

TEST_F(GiftWindowsTest, CellShowsItemAndAmount) {
  // The comma lets one expression place the cell and then return it.
  const auto show = [this](QZGiftCell* cell, float x, float y) { return lay(*scene, {{cell, at(x, y)}}), cell; };
  QZGiftCell* several = show(QZGiftCell::create(some(potion, 12)), 60, 240);
  EXPECT_EQ(read(*several), "x12 ");
  QZGiftCell* open = show(QZGiftCell::create(some(pouch, 1), {.hasPlate = true}), 140, 240);
  open->setGiftNumRange(3, 8);
  EXPECT_EQ(read(*open), "3~8 ");
  // A range with equal ends is written as a plain amount, "x3" instead of "3~3".
  open->setGiftNumRange(3, 3);
  EXPECT_EQ(read(*open), "x3 ");
  QZGiftCell* unknown = show(QZGiftCell::createByID(coat), 220, 240);
  EXPECT_EQ(read(*unknown), "");
  // A degree or grade of 0 is shown as a question mark, not as the number.
  unknown->setGiftDegree(0);
  unknown->setGiftEnhanceGrade(0);
  EXPECT_EQ(read(*unknown), "+? ?阶 ");
  QZItem* worn = some(jade, 1);
  worn->setAttribute(ENHANCEMENT, 7);
  QZGiftCell* improved = show(QZGiftCell::create(worn), 300, 240);
  improved->showImprovements();
  EXPECT_EQ(read(*improved), "x1 +7 ");
  auto* promised = static_cast<Gear*>(createPreviewItemByID(jade));
  // An upper bound means that the enhancement isn't settled yet, so the cell shows "+?" where the
  // worn piece had "+7".
  promised->setAttributeUpperBound(ENHANCEMENT, 3);
  improved->setGiftItem(promised);
  improved->showImprovements();
  EXPECT_EQ(read(*improved), "x1 +? ");
  // A cell may be created without an item. It shows nothing, ignores taps and can be filled later.
  QZGiftCell* empty = show(QZGiftCell::create(nullptr), 380, 240);
  EXPECT_EQ(read(*empty), "");
  tap(empty);
  EXPECT_EQ(explained(), "");
  empty->setGiftItem(some(potion, 2));
  EXPECT_EQ(read(*empty), "x2 ");
}

TEST_F(GiftWindowsTest, TapOpensTheItemWindowAndDragScrolls) {
  Node* row = Node::create();
  row->setContentSize({640, 70});
  float x = 40;
  // Eight cells, 80 apart, fill the row of 640, while the view is 400 wide. That leaves 240 to
  // scroll.
  for (const auto& prize : prizes(8)) lay(*row, {{QZGiftCell::create(prize), at(x, 35)}}), x += 80;
  auto* view = QZScrollView::create({400, 70}, row);
  view->setDirection(ScrollView::Direction::horizontal);
  lay(*scene, {{view, at(40, 100)}});
  frame();
  const auto* first = static_cast<QZGiftCell*>(row->getChildren()[0].get());
  tap(first);
  EXPECT_EQ(explained(), first->getItem()->getName() + ' ');
  // The finger moves 60 to the left. The row must follow by more than 40, and the release mustn't
  // count as a tap on a cell.
  press({180, 135}), move({120, 135}), release({120, 135});
  EXPECT_EQ(explained(), "");
  EXPECT_LT(view->getContentOffset().x, -40);

  std::string chosen;
  auto* own = QZGiftCell::create(some(potion, 1));
  // A handler of its own replaces the usual opening of the item window.
  own->setTapped([&](QZGiftCell* cell) { chosen = cell->getItem()->getName(); });
  lay(*scene, {{own, at(240, 250)}});
  frame();
  tap(own);
  EXPECT_EQ(explained(), "");
  EXPECT_EQ(chosen, own->getItem()->getName());
}

TEST_F(GiftWindowsTest, WindowHasRoomForAnyNumberOfRewards) {
  for (const size_t count : {1, 4, 5, 13, 40}) {
    const auto* window = createRewardsWindow(prizes(count), "通关可得");
    scene->addChild(const_cast<QZCampaignRewardsLayer*>(window));
    play(1);
    const Node* frame = window->getChildByTag(QZAlertLayer::TAG_BACKGROUND);
    // The window has to fit a screen of 480 × 320, however many rewards it holds.
    EXPECT_LE(frame->getContentSize().width, 480) << count;
    EXPECT_LE(frame->getContentSize().height, 320) << count;
    if (count < 40) scene->removeChild(const_cast<QZCampaignRewardsLayer*>(window));
  }
}

TEST_F(GiftWindowsTest, WindowShowsWhatEachRewardIsFor) {
  auto* window = createRewardsWindow({{"击杀BOSS", prizes(2)}, {"参与", {}}, {"副本完成", prizes(9)}}, "奖励");
  scene->addChild(window);
  window->hideAmounts();
  // The group without rewards is left out together with its heading. The window's title is read
  // last.
  EXPECT_EQ(read(*window), "击杀BOSS 副本完成 奖励 ");
}

TEST_F(GiftWindowsTest, ItemWindowOpensAboveTheRewards) {
  auto* window = createRewardsWindow(prizes(5), "通关可得", true);
  scene->addChild(window);
  play(1);
  // This fixed position has to hit one of the five rewards, so a change of the window's layout can
  // make the test fail.
  tap({166, 198});
  play(.5f);
  // The last child is drawn on top, so the item window must be there and not below the rewards.
  EXPECT_TRUE(dynamic_cast<QZItemInfoLayer*>(scene->getChildren().back().get()));
}

TEST_F(GiftWindowsTest, ItemsAreListedInASentence) {
  const auto words = [](size_t count) { return itemsInWords(prizes(count)); };
  EXPECT_EQ(words(0), "");
  EXPECT_EQ(words(1), "1个" + createItemByID(potion)->getName());
  // The coat is created with amount 2 but counted as one, unlike the pouches, which keep their 3.
  // The last item is joined with "和", the others with "、".
  EXPECT_EQ(words(3),
            words(1) + "、1个" + createItemByID(coat)->getName() + "和3个" + createItemByID(pouch)->getName());
}

}  // namespace
