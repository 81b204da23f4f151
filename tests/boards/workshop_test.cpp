// A page of a board on which the player puts his things into slots: all that such pages share, in use.
// PICTURES=/tmp ./test workshop  shows it to you.
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/items/bag/bench.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

enum Slot : int { PIECE, STONE };
const struct {
  Point place;
  int list;
  ItemChoice choice;
} kSlots[] = {{{70, 180}, 29, {.title = "装备", .verb = "选择", .none = "没有装备"}},
              {{70, 90}, 26, {.title = "强化石", .verb = "放入", .none = "没有强化石"}}};

/// He chooses a piece and a stone, and sees what would become of the piece.
struct Workshop : Page, QZItemPageDelegate {
  bool init() override {
    for (const int tag : {PIECE, STONE}) {
      QZItemPageCell* cell = QZItemPageCell::create();
      cell->setTouchEnabled(true);
      cell->setDelegate(this);
      lay(*this, {{cell, at(kSlots[tag].place.x, kSlots[tag].place.y), tag}});
    }
    return true;
  }
  void onEnter() override {
    Page::onEnter();
    for (const auto change : kItemsChanged) events().observe(this, change, [this](Object*) { updateContent(); });
  }
  void updateContent() override {
    for (const int tag : {PIECE, STONE})
      static_cast<QZItemPageCell*>(getChildByTag(tag))->setData(bench.itemAt(tag), bench.amountAt(tag));
    if (preview) preview->removeFromParent();
    const auto* piece = dynamic_cast<const Gear*>(bench.itemAt(PIECE));
    if (!piece) return preview = nullptr, void();
    Gear* better = piece->clone();
    _enhance_impl(better, 1);
    preview = ValueRows::compare(piece, better);
    lay(*this, {{preview, at(150, 220).by(kTopLeft)}});
  }
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int tag) override {
    auto* list = QZItemDataSourceCache::sharedCache()->dataSourceForKey(kSlots[tag].list);
    chooseItem(*this, bench.left(list), kSlots[tag].choice, [this, tag](QZItem* item) {
      const bool fits = bench.reserve(item, 1, tag);
      updateContent();
      return fits;
    });
  }

  Bench bench;
  Ref<ValueRows> preview;
};

struct WorkshopBoard : QZBoardFrameLayer {
  static WorkshopBoard* create() { return make<WorkshopBoard>(); }
  std::vector<Tab> tabs() override { return {{"tab_text_bless", page}}; }
  Ref<Workshop> page{make<Workshop>()};
};

struct WorkshopTest : BoardsTest {
  ~WorkshopTest() override {
    board = nullptr;
    scene->removeAllChildren();
  }
  template <class T>
  T* opened() const {
    return dynamic_cast<T*>(board->getChildren().back().get());
  }
  void choose(Slot slot) {
    tap(board->page->getChildByTag(slot));
    play(1);
    ASSERT_TRUE(opened<QZItemsWindow>());
    tap({165, 235});  // the first one
    play(.2f);
    auto* window = opened<QZItemInfoLayer>();
    ASSERT_TRUE(window);
    tap(buttonIn(window, 11));
    play(1);
  }
  Ref<WorkshopBoard> board;
};

TEST_F(WorkshopTest, WhatLiesThereIsStillHis) {
  QZItem *staff = get(511004), *stones = get(502122, 3);
  board = WorkshopBoard::create();
  scene->addChild(board);
  play(1);
  choose(STONE);
  choose(PIECE);
  const Workshop& page = *board->page;
  EXPECT_EQ(page.bench.itemAt(PIECE), staff);
  EXPECT_EQ(page.bench.left(stones), 2u);
  ASSERT_TRUE(page.preview);
  EXPECT_GT(page.preview->getRowCount(), 0);

  EXPECT_TRUE(bag().sellItemFromBag(stones));
  play(.1f);
  EXPECT_FALSE(page.bench.itemAt(STONE));
  board->closeClicked(nullptr);
  play(1);
  EXPECT_EQ(bag().itemsCount(), 1u) << "nothing needs a way back";
  scene->addChild(board);
  play(1);
}

}  // namespace
