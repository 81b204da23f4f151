// Uses the bag with touches.
#include "Classes/boards/bag/bag_board_layer.h"
#include "Classes/boards/bag/change_name_layer.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/windows/alert_layer.h"
#include "engine/controls/edit_box.h"
#include "tests/boards/stage.h"

namespace {

enum Button : int { WEAR = 7, SELL = 13, USE = 14 };
enum : int {
  potion = 503101,
  pouch = 503103,
  coat = 511101,
  mail = 511103,
  jade = 511201,
  legend = 511004,
  staff = 511001
};

// The board is opened before each test starts, so items added by a test must appear on a board
// that is already shown.
struct BagBoard : BoardTest<QZBagBoardLayer> {
  BagBoard() { open(); }
  QZItemTable* table() const { return find<QZItemTable>(*board); }
  /// Returns the centre of a cell on the visible page.
  static Point cell(int index) {
    const auto column = static_cast<float>(index % 6), row = static_cast<float>(index / 6);
    return {96 + 58 * column, 229 - 52 * row};
  }
  /// Opens the item's window and taps a button in it.
  void choose(const QZItem* item, int button) {
    play(3);  // until no message is in the way
    // Only finds cells that have been laid out, so an item on another page has to be brought into
    // view first.
    QZItemPageCell* cell = table()->getCellContainsItem(item);
    ASSERT_TRUE(cell) << "it isn't shown";
    tap(cell);
    play(.1f);
    ASSERT_TRUE(window());
    QZSingleButton* there = buttonIn(window(), button);
    ASSERT_TRUE(there) << button;
    tap(there);
    play(.1f);
  }
  QZItemInfoLayer* window() const { return find<QZItemInfoLayer>(*board); }
  void answer(int button) {
    auto* question = find<QZAlertLayer>(*scene);
    // Ends only this helper; the test that called it goes on.
    ASSERT_TRUE(question);
    play(1);
    tap(buttonIn(question, button));
    play(.5f);
  }
};

TEST_F(BagBoard, FiltersShowMatchingItems) {
  // More coats than fit on one page, which pushes the drink to the next.
  for (int i = 0; i < 25; ++i) get(coat);
  QZItem* drink = get(potion, 12);
  play(.1f);
  EXPECT_FALSE(table()->getCellContainsItem(drink)) << "it lies on the next page";
  tap({463, 151});
  play(.5f);
  EXPECT_TRUE(table()->getCellContainsItem(drink));
  tap({350, 263});  // materials
  play(.1f);
  // The filter leaves a single item, and the table must also go back to the first page, as the
  // second no longer exists.
  EXPECT_EQ(table()->getDataSource()->getItems(), QZItemDataSource::Items{drink});
  EXPECT_EQ(table()->getCurrentPageIndexActually(), 0);
  board->removeFromParent();
  scene->addChild(board);
  play(.1f);
  EXPECT_EQ(table()->getDataSource()->getItems().size(), 26u) << "it opens anew";
}

TEST_F(BagBoard, ItemsCanBeWornUsedAndSold) {
  QZItem *plain = get(coat), *better = get(coat), *drink = get(pouch, 2);
  choose(plain, WEAR);
  EXPECT_EQ(bag().equipedItem(1), plain);
  // Wearing the second coat puts the first back into the bag, where it is sold further down.
  choose(better, WEAR);
  EXPECT_EQ(bag().equipedItem(1), better);

  // Each pouch gives 1000. The window stays open as long as one is left and closes with the last.
  choose(drink, USE);
  EXPECT_EQ(bag().getSpirit(), 1000);
  ASSERT_TRUE(window()) << "there is another one";
  tap(buttonIn(window(), USE));
  play(.1f);
  EXPECT_FALSE(window());
  EXPECT_EQ(bag().getSpirit(), 2000);
  // Drops the messages so far, so that the next check sees only the one about the sale.
  told();

  choose(plain, SELL);
  EXPECT_EQ(told(), "卖出1个粗布衣获得25灵魂 ");
  EXPECT_EQ(bag().getSpirit(), 2025);

  auto *enhanced = static_cast<QZEquipItem*>(get(coat)), *withBall = static_cast<QZEquipItem*>(get(coat));
  enhanced->getEnhancePlus()->setAttribute(ENHANCEMENT, 1);
  withBall->getAuraSlots()[0].state = 514001;
  QZItem* stack = get(potion, 12);
  // Read before the sale, as the stack is gone afterwards.
  const auto price = static_cast<int>(stack->getTotalSpiritSellingPrice());
  // Each of these is precious for a different reason: a legend, an improved coat, one with a
  // filled slot, and a whole stack. All must bring up the question, and only OK may sell them.
  for (QZItem* precious : {get(legend), static_cast<QZItem*>(enhanced), static_cast<QZItem*>(withBall), stack}) {
    choose(precious, SELL);
    answer(QZAlertLayer::TAG_CANCEL);
    EXPECT_TRUE(bag().containsItem(precious));
    choose(precious, SELL);
    answer(QZAlertLayer::TAG_OK);
    EXPECT_FALSE(bag().containsItem(precious));
  }
  // The legend brings 1500 and the two coats 25 each, so the improvement adds nothing to the
  // price.
  EXPECT_EQ(bag().getSpirit(), 2025 + 1500 + 25 + 25 + price);
}

TEST_F(BagBoard, TutorialPointsToTheButton) {
  player().setCurrentGuideStepID(900218);
  const Ref<Node> guide = Node::create();
  Point target;
  int steps = 0;
  // The guide announces where the player should tap next. The test remembers the last place and
  // taps there, slightly beside its exact point.
  observe(guide, GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, [&](Box<Point>* place) { target = place->value; });
  events().observe(guide, QZGuideSequence::getGuideStepCompleteEventNameByID(0), [&](Object*) { ++steps; });
  QZItem *foreign = get(staff), *own = get(coat);
  play(.1f);
  tap(table()->getCellContainsItem(foreign));
  play(.1f);
  EXPECT_FALSE(buttonIn(window(), WEAR)) << "only the Monkey can";
  // A tap outside closes the window, so that the other item can be chosen.
  tap({5, 5});
  play(.1f);
  tap(table()->getCellContainsItem(own));
  play(.1f);
  tap(target + Point{2, 2});
  EXPECT_EQ(bag().equipedItem(1), own);
  EXPECT_EQ(steps, 2) << "opened and worn";
}

TEST_F(BagBoard, TutorialPointsToTheNewItem) {
  constexpr int kPendant = 511202;
  get(coat), get(kPendant);
  const Ref<Node> guide = Node::create();
  Point target;
  observe(guide, GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, [&](Box<Point>* place) { target = place->value; });
  const Ref<Node> place = Node::create();
  scene->addChild(place);
  BoardPlace boards;
  EXPECT_TRUE(aimLesson(900218, boards, *place));
  play(.1f);
  // Makes sure that a place was announced at all, since the next comparison alone could also hold
  // for two empty points.
  EXPECT_NE(target, Point());
  // The pendant was added after the coat, so it lies in the second cell.
  EXPECT_EQ(target, static_cast<QZBagBoardLayer*>(boards.getBoard())->getItemCellPosInWorldSpace(1));
}

TEST_F(BagBoard, ItemThatWasRemovedMeanwhileIsntSold) {
  QZItem* item = get(coat);
  play(.1f);
  tap(cell(0));
  play(.1f);
  // Nothing is played between this and the tap, so the window is still open for an item that the
  // bag no longer has. The sale must then give neither a message nor money.
  bag().removeItemFromBag(item, 1);
  told();
  tap(buttonIn(window(), SELL));
  EXPECT_EQ(told(), "");
  EXPECT_EQ(bag().getSpirit(), 0);
  EXPECT_FALSE(window());
}

TEST_F(BagBoard, ItemWindowIsUpdatedWithItsItem) {
  QZItem *lent = get(coat), *worn = get(coat);
  lent->setExpireTime(qzGetServerNow() + 60);
  // A worn item leaves the list, so the first cell belongs to the lent coat.
  bag().equipItem(worn, false);
  play(.1f);
  tap(cell(0));
  play(.1f);
  EXPECT_EQ(window()->getCompareItem(), worn);
  EXPECT_TRUE(buttonIn(window(), WEAR));
  // Moves the end into the past instead of waiting a minute. The open window must lose its button
  // at the next check, but stay until the item itself is gone.
  lent->setExpireTime(qzGetServerNow() - 60);
  bag().checkTimeLimitedItems();
  play(.1f);
  ASSERT_TRUE(window());
  EXPECT_FALSE(buttonIn(window(), WEAR)) << "its time is over";
  bag().removeItemFromBag(lent, 1);
  play(.1f);
  EXPECT_FALSE(window());
}

TEST_F(BagBoard, CardRenamesTheHero) {
  QZItem* card = get(ID_ROLE_RENAME_ITEM_);
  choose(card, USE);
  EXPECT_FALSE(window());
  auto* question = find<QZChangeNameLayer>(*scene);
  ASSERT_TRUE(question);
  const auto confirm = [&](const char* name) {
    play(3);  // until no message is in the way
    find<EditBox>(*question)->open();
    // Twice, because the longest name left over from an earlier try has two characters.
    keyboard().erase(), keyboard().erase();
    keyboard().type(name);
    keyboard().close();
    tap(buttonIn(question, 1));
    play(.1f);
  };
  // An empty name and one with a Latin letter are both refused on the spot, each with its own
  // message and without a request.
  confirm("");
  confirm("石x");
  EXPECT_EQ(told(), "请输入昵称 输入字符不合法，请重新输入中文  ");
  EXPECT_TRUE(server.receivedRequests("rolerename").empty());
  confirm("石生");
  play(1);
  EXPECT_EQ(server.receivedRequests("rolerename").back()["new_name"], "石生");
  EXPECT_EQ(player().getCurrentRoleName(), "石生");
  EXPECT_FALSE(bag().containsItem(ID_ROLE_RENAME_ITEM_));
  EXPECT_FALSE(find<QZChangeNameLayer>(*scene));
}

TEST_F(BagBoard, LockedCellsCanBeBought) {
  // Both requests get this answer. The price of 100 is covered by 150 once, and the remaining 50
  // isn't enough for a second purchase.
  const std::string price = R"({"code": 1000, "price": {"A2": 503031, "A4": 100}})";
  server.injectFault("buybagprice", {.reply = json(price.c_str())});
  server.injectFault("buybag", {.reply = json(price.c_str())});
  bag().setSpirit(150);
  for (int i = 0; i < 3; ++i) tap({463, 151}), play(.5f);
  EXPECT_EQ(table()->getCurrentPageIndexActually(), 3);
  for (const int locked : {2, 5}) {  // the second time the player can't pay
    tap(cell(locked));
    play(.2f);
    answer(QZAlertLayer::TAG_OK);
    play(.2f);
    // Holds in both rounds: the first pays 100 of 150, the second must change nothing.
    EXPECT_EQ(bag().getSpirit(), 50);
    EXPECT_EQ(bag().getBagSize(), 75u);
  }
  tap(cell(2));
  play(.2f);
  EXPECT_FALSE(find<QZAlertLayer>(*scene)) << "it is open now";
  // The second purchase was refused before anything was sent.
  EXPECT_EQ(server.receivedRequests("buybag").size(), 1u);
  EXPECT_EQ(server.receivedRequests("buybag").back()["index"], 3);
  EXPECT_NE(told().find("灵魂不足"), std::string::npos);
}

}  // namespace
