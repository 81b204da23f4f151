// A page with slots for the player's items, to test everything that such pages share. PICTURES=/tmp ./test workshop
// saves pictures.
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

// The values are the tags of the slots, and with them the callbacks, `itemAt`, `getCell` and `put`
// name a slot.
enum Slot : int { PIECE, STONE };
// With `offersOthers`, a tap on the filled slot opens the item's window, and its button leads to
// the other pieces. `kStone` doesn't set `whenFull`, so a tap on the filled stone slot simply
// empties it.
const ItemSlot kPiece{.tag = PIECE,
                      .place = {85, 195},
                      .hint = "添加装备",
                      .list = 29,
                      .title = "装备",
                      .verb = "选择",
                      .none = "没有装备",
                      .whenFull = ItemSlot::offersOthers};
const ItemSlot kStone{.tag = STONE,
                      .place = {85, 105},
                      .hint = "添加宝石",
                      .list = 26,
                      .title = "强化石",
                      .verb = "放入",
                      .none = "没有强化石",
                      .face = ItemSlot::blueBall};

/// The player chooses a piece and a stone, and sees the result.
struct Workshop : Page {
  bool init() override {
    slots = ItemSlots::create({kPiece, kStone});
    // This decides what `put` accepts: any piece, but only stones of a grade below 5. A stone of
    // grade 5 is refused and `put` returns false.
    slots->onTest([](int slot, QZItem* item) { return slot == PIECE || item->getGrade() < 5; });
    slots->onChange({this, &Workshop::updateContent});
    lay(*this, {{slots, at(0, 0)}});
    return true;
  }
  // Runs after each change of a slot and builds the preview anew. The old one must leave the page
  // first, or the tables would pile up on each other. Without a piece there is no preview, and
  // `preview` becomes null.
  void updateContent() override {
    if (preview) preview->removeFromParent();
    const auto* piece = dynamic_cast<const Gear*>(slots->itemAt(PIECE));
    if (!piece) return preview = nullptr, void();
    // The enhancement is applied to a clone, because the comparison needs the values before and
    // after, and the piece still belongs to the player's bag.
    Gear* better = piece->clone();
    _enhance_impl(better, 1);
    preview = ValueRows::compare(piece, better);
    lay(*this, {{preview, at(150, 220).by(kTopLeft)}});
  }

  Ref<ItemSlots> slots;
  Ref<ValueRows> preview;
};

struct WorkshopBoard : QZBoardFrameLayer {
  static WorkshopBoard* create() { return make<WorkshopBoard>(); }
  // The page is also kept in `page`, where the tests reach it. It is set only when the board asks
  // for its tabs, so the tests use it after the board has been added to the scene.
  std::vector<Tab> tabs() override { return {{"tab_text_bless", page = make<Workshop>()}}; }
  void loadLayerResources() override {  // for the balls
    loadResources("interface/layers/layer_alchemy_board/layer_alchemy_board.plist");
  }
  Ref<Workshop> page;
};

struct WorkshopTest : BoardTest<WorkshopBoard> {
  // Fills a slot as a player does: tap the slot, tap the first item of the list, confirm in the
  // item's window. A failed `ASSERT_TRUE` leaves only this method, and the test goes on.
  void choose(Slot slot) {
    tap(board->page->slots->getCell(slot));
    play(1);
    ASSERT_TRUE(opened<QZItemsWindow>());
    tap({165, 235});  // the first item
    play(.2f);
    auto* window = opened<QZItemInfoLayer>();
    ASSERT_TRUE(window);
    tap(buttonIn(window, 11));
    play(1);
  }
};

TEST_F(WorkshopTest, ItemsInSlotsStayInTheBag) {
  QZItem *staff = get(511004), *stones = get(502122, 3);
  board = WorkshopBoard::create();
  scene->addChild(board);
  play(1);
  choose(STONE);
  choose(PIECE);
  const Workshop& page = *board->page;
  EXPECT_EQ(page.slots->itemAt(PIECE), staff);
  // The slot only reserves one stone on the bench: of 3 stones 2 are left there, while the bag
  // still holds the whole stack.
  EXPECT_EQ(page.slots->getBench().left(stones), 2u);
  ASSERT_TRUE(page.preview);
  EXPECT_GT(page.preview->getRowCount(), 0);

  // The stones are sold behind the page's back, and the slot must notice that its item is gone.
  EXPECT_TRUE(bag().sellItemFromBag(stones));
  play(.1f);
  EXPECT_FALSE(page.slots->itemAt(STONE));
  board->closeClicked(nullptr);
  play(1);
  EXPECT_EQ(bag().itemsCount(), 1u) << "nothing needs a way back";
  scene->addChild(board);
  play(1);
  EXPECT_FALSE(page.slots->itemAt(PIECE)) << "the slot is empty again";
}

TEST_F(WorkshopTest, TapOnAFullSlotDoesWhatItsRowSays) {
  QZItem *staff = get(511004), *coat = get(511101), *stone = get(502122), *best = get(502126);
  board = WorkshopBoard::create();
  scene->addChild(board);
  play(1);
  ItemSlots& slots = *board->page->slots;
  EXPECT_TRUE(slots.put(STONE, stone));
  EXPECT_FALSE(slots.put(STONE, best)) << "the page doesn't take it";
  EXPECT_TRUE(slots.put(PIECE, staff));
  tap(slots.getCell(STONE));
  play(1);
  EXPECT_FALSE(slots.itemAt(STONE));

  tap(slots.getCell(PIECE));
  play(1);
  auto* window = opened<QZItemInfoLayer>();
  ASSERT_TRUE(window);
  tap(buttonIn(window, 11));
  play(1);
  auto* others = opened<QZItemsWindow>();
  ASSERT_TRUE(others);
  // The bag holds two pieces, staff and coat. The staff lies in the slot, so the list offers the
  // coat alone.
  EXPECT_EQ(others->getDataSource()->getItems(), QZItemDataSource::Items{coat}) << "what lies there is no choice";

  // The stone slot was emptied by the tap above and has accepted this stone before, so only the
  // lock can be the reason for the refusal.
  slots.setLocked(STONE, true);
  EXPECT_FALSE(slots.put(STONE, stone));
}

}  // namespace
