/*
 * Fills the player's bag and compares it with the item lists that a shared cache keeps under
 * integer keys. The tests ask the cache for a list by key, then check its pages, its contents or
 * its dirty flag. The cache outlives a single test, so the fixture purges it, and it does so
 * before the base class empties the bag and drops the player.
 */
#include "Classes/account/hiring.h"
#include "Classes/items/lists/bag_lists.h"
#include "tests/items/things.h"

namespace {

struct BagListsTest : ItemsTest {
  ~BagListsTest() override { QZItemDataSourceCache::purgeSharedCache(); }
  static QZItemDataSourceCache& cache() { return *QZItemDataSourceCache::sharedCache(); }
  static const ItemList& list(int key) { return cache().dataSourceForKey(key)->getItems(); }
};

TEST_F(BagListsTest, TheBagAlwaysShowsLockedCells) {
  // Pages have 24 cells. 72 cells fill three pages, yet a fourth, wholly locked one is expected.
  // 85 items in 80 cells need a fifth page, although four pages could hold 96.
  const struct { unsigned cells, items, pages; } cases[] = {{72, 10, 4}, {80, 10, 4}, {80, 85, 5}};
  for (const auto& [cells, items, pages] : cases) {
    // The bag carries over from case to case, so the loops below just trim it or top it up. The
    // last case puts in more items than there are cells, hence the forced adding.
    bag().setBagSize(cells);
    while (bag().itemsCount() > items) bag().removeItemFromBag(bag().getItems().back(), 1);
    while (bag().itemsCount() < items) bag().addItemToBagForcely(createItemByID(armor));
    const QZItemDataSource* source = cache().dataSourceForKey(0);
    EXPECT_EQ(source->getPageCount(), pages) << cells << " " << items;
    // Index 3 is the fourth page, cells 73 to 96. With 80 cells, 8 of them are open.
    const auto last = source->getPage(3);
    EXPECT_EQ(last.cells, 24u);
    EXPECT_EQ(last.openCells, cells - 72) << "the others are locked";
  }
}

TEST_F(BagListsTest, ListsContainTheirKindOfItems) {
  QZItem *weapon = get(sword), *coat = get(armor), *stones = get(stone, 3), *collar = get(petCollar),
         *drink = get(potion);
  // The worn sword leaves list 0 and appears in list 2.
  bag().equipItem(weapon, false);
  // The comparison includes the order, which is the order of the calls to get above. The unknown
  // key 999 must still give a list that can be read, just an empty one.
  const std::pair<int, ItemList> cases[] = {{0, {coat, stones, collar, drink}},
                                            {2, {weapon}},
                                            {3, {coat}},
                                            {25, {stones}},
                                            {36, {collar}},
                                            {62, {}},
                                            {63, {coat}},
                                            {67, {stones}},
                                            {68, {drink}},
                                            {69, {collar}},
                                            {999, {}}};
  for (const auto& [key, items] : cases) EXPECT_EQ(list(key), items) << key;
  EXPECT_EQ(cache().dataSourceForKey(62)->getPageCount(), 1u);
}

TEST_F(BagListsTest, AListIsOnlyUpdatedAfterAChange) {
  // The Ref keeps this list alive after the cache has replaced it further down.
  const Ref<QZItemDataSource> source = cache().dataSourceForKey(63);
  EXPECT_FALSE(source->getIsDirty());
  get(armor);
  EXPECT_TRUE(source->getIsDirty());
  // A dirty list still shows its old contents. The next request by key refills the same object.
  EXPECT_TRUE(source->isEmpty());
  EXPECT_EQ(cache().dataSourceForKey(63), source) << "who shows it sees the change";
  EXPECT_FALSE(source->isEmpty());

  // A hired hero has gear of its own.
  struct Hired final : Hiring {
    bool getIsUsingHireRole() const override { return true; }
  };
  // Reads the list once under the usual provider, so that what follows starts from a list already
  // built.
  list(65);
  const auto before = Provider<Hiring>::exchange([]() -> Hiring* {
    static Hired hired;
    return &hired;
  });
  // Plants a coat in the list. It must be gone at the next read, although the bag hasn't changed
  // in between.
  cache().dataSourceForKey(65)->setItems(source->getItems(), {});
  EXPECT_TRUE(list(65).empty());
  // The provider is global, so later tests would meet the hired hero if the old one weren't put
  // back.
  Provider<Hiring>::exchange(before);

  // Two lists that depend on each other, and one that replaces a visible list.
  list(1), list(2);
  cache().makeDataSourceDependence(1, 2);
  cache().makeDataSourceDependence(2, 1);
  // Clears the flag, so that the mark seen below must have come from list 1. The circle of
  // dependences mustn't make the marking run forever.
  cache().dataSourceForKey(2)->setIsDirty(false);
  cache().markDataSourceAsDirty(1);
  EXPECT_TRUE(cache().dataSourceForKey(2)->getIsDirty());
  cache().setDataSourceWithKey(63, fresh<QZItemDataSource>());
  endFrame();
  EXPECT_EQ(source->getItems().size(), 1u);
}

}  // namespace
