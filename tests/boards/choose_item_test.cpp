// Choosing items for a board. PICTURES=/tmp ./test chooseitem  saves pictures.
#include "Classes/boards/items/choose_item.h"

#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/items/bag/bench.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

enum : int { ore = 502000, iron = 502001, potion = 503101, coat = 511101 };

QZItemDataSource* list(int number) { return QZItemDataSourceCache::sharedCache()->dataSourceForKey(number); }

struct ChooseItemTest : BoardsTest {
  // Returns the first direct child of the scene that is a T, or null. The tests use null as the
  // sign that a window is closed.
  template <class T>
  T* find() const {
    const auto& shown = scene->getChildren();
    const auto at =
        std::find_if(shown.begin(), shown.end(), [](const auto& one) { return dynamic_cast<T*>(one.get()); });
    return at == shown.end() ? nullptr : static_cast<T*>(at->get());
  }
  QZItemsWindow* chooser() const { return find<QZItemsWindow>(); }
  QZItemInfoLayer* itemWindow() const { return find<QZItemInfoLayer>(); }
  // Taps a cell of a grid with four columns, 50 apart, counted from 0 at the top left. Index 5 is
  // column 1 of row 1, at (165 + 50, 235 - 50) = (215, 185). It doesn't check that the cell holds
  // an item.
  void tapCell(unsigned index) {
    play(1);
    const Point first{240 - 75, 60 + 175};
    tap(first + Point{50.f * static_cast<float>(index % 4), -50.f * static_cast<float>(index / 4)});
    play(.2f);
  }
  // Taps the middle of a button in the open item window. A failed assertion leaves only this
  // helper, and the calling test goes on.
  void tapButton(int tag) {
    ASSERT_TRUE(itemWindow());
    // An empty size is taken as a sign that the window has no such button.
    ASSERT_NE(itemWindow()->getButtonSize(tag), Size());
    const auto [width, height] = itemWindow()->getButtonSize(tag);
    tap(itemWindow()->getButtonPosInWorldSpace(tag) + Point{width / 2, height / 2});
    play(1);
  }
};

/// Like a pet's pill slots or a forge: chosen items disappear from the list.
TEST_F(ChooseItemTest, SeveralItemsCanBeChosenOneAfterTheOther) {
  get(ore, 2), get(iron, 1);
  Bench bench;
  std::string wrong = "青铜矿";
  // Opens the chooser with what the bench has left at that moment. The callback's result decides
  // whether the item is accepted; for the unwanted name it is false before reserve() is called, so
  // the bench stays as it was.
  const auto choose = [&] {
    chooseItem(*scene, bench.left(list(25)), {.title = "矿石", .verb = "放入", .none = "没有矿石"},
               [&](QZItem* stone) { return stone->getName() != wrong && bench.reserve(stone); });
  };
  choose();
  tapCell(0);
  tapButton(11);
  EXPECT_TRUE(chooser()) << "the board doesn't want that one";
  // The callback refers to this variable, so the change reaches the chooser that is already open.
  wrong = "";
  tapCell(0);
  tapButton(11);
  EXPECT_FALSE(chooser());
  EXPECT_EQ(bench.itemAt(0)->getName(), "青铜矿");

  choose();
  // One of the two ores is reserved and the other still fills cell 0, so the iron is in cell 1.
  // Once the iron is taken too, cell 0 offers the last ore, and after that no chooser opens.
  tapCell(1);
  tapButton(11);
  EXPECT_EQ(bench.itemAt(1)->getName(), "寒铁矿");
  choose();
  tapCell(0);
  tapButton(11);
  EXPECT_EQ(told(), "");
  choose();
  EXPECT_FALSE(chooser());
  EXPECT_EQ(told(), "没有矿石 ");
  EXPECT_EQ(bag().anyItemByDataID(ore)->getAmount(), 2u) << "the bag keeps all";

  // Gives the ore in place 0 free, so that there is something to choose again.
  bench.clear(0);
  choose();
  tapCell(0);
}

TEST_F(ChooseItemTest, ItemsHaveTheirUsualButtonsIfNothingIsChosen) {
  get(coat), get(coat);
  // Without a verb the item window keeps its own buttons, and tag 7 puts the coat on.
  chooseItem(*scene, list(3), {});
  tapCell(1);
  tapButton(7);
  EXPECT_TRUE(bag().equipedItem(QZEquipItem::ARMOR));
  EXPECT_TRUE(chooser()) << "the player can choose again";
  tapCell(0);
}

TEST_F(ChooseItemTest, ListIsUpdatedWithTheBag) {
  QZItem *first = get(ore), *second = get(iron);
  // The list is made from a function, so it can be asked again after the bag has changed.
  chooseItem(*scene, listOf([] { return bag().getItems(); }), {.title = "宝物", .verb = "放入"});
  bag().sellItemFromBag(first);
  tapCell(0);
  ASSERT_TRUE(itemWindow());
  // The first item was sold before the tap, so the second has moved up to cell 0.
  EXPECT_EQ(itemWindow()->getItem(), second);
  bag().sellItemFromBag(second);
  play(.1f);
  EXPECT_FALSE(itemWindow()) << "there is nothing to read about any more";
  // Tapping the emptied list must do no harm.
  tapCell(0);
  EXPECT_TRUE(chooser()->getDataSource()->isEmpty());
}

TEST_F(ChooseItemTest, ClosedBoardIsUpdatedWhenItOpens) {
  int looks = 0;
  Ref<Node> board = ItemsWatcher::create([&] { ++looks; });
  get(511101);
  play(.1f);
  // While the watcher is outside the scene, changes of the bag don't reach the callback. They are
  // made up for by one call when it is added.
  EXPECT_EQ(looks, 0);
  scene->addChild(board);
  play(.1f);
  EXPECT_EQ(looks, 1);
  get(511101), get(511102);
  play(.1f);
  EXPECT_EQ(looks, 2) << "many at once";
  board->removeFromParent();
  get(511101);
  // A weak reference doesn't keep the board alive. It becomes empty only if the change of the bag
  // just before has left no other owner behind.
  const Weak<Node> closed = board;
  board = nullptr;
  play(.1f);
  EXPECT_FALSE(closed) << "nothing holds it";
}

TEST_F(ChooseItemTest, MissingItemsCanBeBought) {
  std::string bought;
  const Ref<QZItemDataSource> pills = fresh<QZItemDataSource>();
  const Ref<QZItem> none = createItemByID(potion), some = createItemByID(potion);
  // An amount of 0 marks the item as missing: tapping it calls the missing callback and opens no
  // window.
  none->setAmount(0);
  pills->setItems({none, some}, {});
  chooseItem(*scene, pills,
             {.verb = "使用", .missing = [&](QZItem* pill) { bought += std::to_string(pill->getIdentify()); }});
  tapCell(0);
  EXPECT_FALSE(itemWindow());
  EXPECT_EQ(bought, std::to_string(potion));
  tapCell(1);
  EXPECT_TRUE(itemWindow());
}

/// A kind of item with its own window, like the handbook's entries.
struct Entry : QZItem {};
struct EntryWindow : QZItemInfoLayer {
  static EntryWindow* create(Point origin, QZItem* item) { return make<EntryWindow>(origin, item, nullptr); }
};
// Nothing refers to this object again. Its existence is enough for both factory functions to pick
// EntryWindow for items of type Entry.
const ItemWindow<Entry> entries{EntryWindow::create};

TEST_F(ChooseItemTest, KindOfItemCanHaveItsOwnWindow) {
  // The entry borrows the coat's record, so the two differ only in their C++ type, and that alone
  // must select the window.
  const auto* record = createItemByID(coat)->getData();
  QZItem* entry = make<Entry>(record, 0u, Values::rolled);
  EXPECT_TRUE(dynamic_cast<EntryWindow*>(CreateItemInfoLayer({}, entry)));
  EXPECT_TRUE(dynamic_cast<EntryWindow*>(QZItemInfoLayer::autoCreatePreviewItemInfoLayer(entry, {})));
  EXPECT_FALSE(dynamic_cast<EntryWindow*>(CreateItemInfoLayer({}, createItemByID(coat))));
}

}  // namespace
