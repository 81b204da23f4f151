/*
 * Tests a bench whose numbered slots reserve items while these stay where they are, in the bag or
 * with another wearer. The tests reserve something, change the bag or the wearer behind the
 * bench's back, and read the bench again: what it reports must follow without a call that tells it
 * of the change. The fixture's helpers turn slots and lists into text, so that one comparison
 * covers numbers, names and amounts.
 */
#include "Classes/items/bag/bench.h"

#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/lib/server_time.h"
#include "tests/items/things.h"

namespace {

struct BenchTest : ItemsTest {
  BenchTest() {
    add("stone", R"({"id": 502002, "type": 19, "name": "铁矿", "stackable": true})");
    add("stone", R"({"id": 502003, "type": 19, "name": "铜矿", "stackable": true})");
  }
  // The cached lists outlive a test unless they are purged, and the next test has another bag.
  ~BenchTest() override { QZItemDataSourceCache::purgeSharedCache(); }

  /// Returns a text such as "0:矿石x2 1:铁矿x1".
  std::string slots() const {
    std::string all;
    for (const auto& [number, item, amount] : bench.getSlots())
      all += std::to_string(number) + ":" + item->getName() + "x" + std::to_string(amount) + " ";
    return all;
  }
  static std::string read(const QZItemDataSource* list) {
    std::string all;
    for (const auto& item : list->getItems())
      all += item->getName() + "x" + std::to_string(list->getAmountOf(*item)) + " ";
    return all;
  }

  Bench bench;
};

TEST_F(BenchTest, ReservedItemsStayInTheBag) {
  QZItem *ore = get(stone, 5), *iron = get(502002, 1);
  EXPECT_TRUE(bench.reserve(ore, 2));
  EXPECT_TRUE(bench.reserve(iron));
  EXPECT_EQ(slots(), "0:矿石x2 1:铁矿x1 ");
  // Taken while both reservations stand. Loading it below must give 5 and 1, so reserved items are
  // saved as a part of the bag.
  const Json::Value saved =
      parse(jsonText(QZBagManager::sharedManager()->serializedJsonValue()));  // the state after a crash at this point

  EXPECT_TRUE(bag().sellItemFromBag(iron));
  EXPECT_EQ(slots(), "0:矿石x2 ");
  EXPECT_TRUE(bag().removeItemFromBag(ore, 4));
  EXPECT_EQ(slots(), "0:矿石x1 ") << "there is only one left";
  purgeBag();
  EXPECT_EQ(slots(), "") << "the player has signed out";

  EXPECT_TRUE(QZBagManager::sharedManager()->deserializeFromJsonValue(saved));
  EXPECT_EQ(amountOf(stone), 5u);
  EXPECT_EQ(amountOf(502002), 1u);
}

TEST_F(BenchTest, SlotsShareAStack) {
  QZItem* ore = get(stone, 3);
  // The third argument is the slot. With 2 of 3 ores in slot 4, slot 1 can't have 2 but can have
  // 1, and then a further slot gets nothing.
  EXPECT_TRUE(bench.reserve(ore, 2, 4));
  EXPECT_FALSE(bench.reserve(ore, 2, 1)) << "one is left";
  EXPECT_TRUE(bench.reserve(ore, 1, 1));
  EXPECT_FALSE(bench.reserve(ore));
  EXPECT_TRUE(bench.reserve(ore, 2, 4)) << "what lies there counts as free";
  EXPECT_EQ(slots(), "1:矿石x1 4:矿石x2 ");
  // Another item takes over slot 4 and sets its 2 ores free. With slot 1 cleared as well, all 3
  // ores are left.
  EXPECT_TRUE(bench.reserve(get(502003, 9), 9, 4));
  bench.clear(1);
  EXPECT_EQ(bench.itemAt(1), nullptr);
  EXPECT_EQ(bench.amountAt(4), 9u);
  EXPECT_EQ(bench.left(ore), 3u);
  EXPECT_FALSE(bench.reserve(createItemByID(stone))) << "this item isn't in the bag";
}

TEST_F(BenchTest, ListsShowUnreservedItems) {
  QZItem *ore = get(stone, 5), *iron = get(502002, 2);
  const Ref<QZItemDataSource> list = bench.left(QZItemDataSourceCache::sharedCache()->dataSourceForKey(25));
  EXPECT_EQ(read(list), "矿石x5 铁矿x2 ");
  bench.reserve(ore, 2), bench.reserve(iron, 2);
  // After a change the list has to be asked for its current() state: 5 - 2 = 3 ores, and no iron,
  // as 2 - 2 = 0.
  EXPECT_EQ(read(list->current()), "矿石x3 ");
  get(502003, 1);
  EXPECT_EQ(read(list->current()), "矿石x3 铜矿x1 ");
}

TEST_F(BenchTest, RenewedItemsStayAndExpiredOnesAreRemoved) {
  QZItem* lent = createItemByID(sword);
  lent->setExpireTime(qzGetServerNow() + 100);
  ASSERT_TRUE(bag().addItemToBag(lent));
  ASSERT_TRUE(bench.reserve(lent));
  Json::Value renewed(Json::arrayValue);
  renewed.append(lent->serializedJsonValue());
  ASSERT_TRUE(QZBagManager::sharedManager()->replaceLimitedItemsFromJson(renewed));
  // Asks the bench for the item instead of using the old pointer, because the renewal may have put
  // a new object in the bag.
  EXPECT_TRUE(bag().containsItem(bench.itemAt(0)));
  bench.itemAt(0)->setExpireTime(qzGetServerNow() - 1);
  bag().checkTimeLimitedItems();
  EXPECT_EQ(slots(), "");
}

/// A pet's collar can be improved while the pet wears it.
TEST_F(BenchTest, ItemsOfOtherWearersCanBeReserved) {
  struct Pet : OtherWearers {
    bool wear(const QZItem* item) const override { return item == collar; }
    Ref<QZItem> collar;
  };
  // Static, so that the lambda below can return it without a capture.
  static Pet pet;
  const Ref<QZItem> collar = createItemByID(petCollar);
  EXPECT_FALSE(bench.reserve(collar)) << "nobody has it";
  const auto before = Provider<OtherWearers>::exchange([]() -> OtherWearers* { return &pet; });
  pet.collar = collar;
  EXPECT_TRUE(bench.reserve(collar));
  EXPECT_EQ(slots(), "0:项圈x1 ");
  // This also releases the collar, which the static pet would otherwise hold after the test.
  pet.collar = nullptr;
  EXPECT_EQ(slots(), "");
  Provider<OtherWearers>::exchange(before);
}

}  // namespace
