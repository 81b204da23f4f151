/*
 * Puts items and currencies into the bag, wears, uses, sells and saves them, and checks that
 * nothing is lost or doubled. The tests share one bag manager and the current player, and within a
 * test each line builds on what the ones before have left. Some calls return false and still take
 * what there is, so both the answer and the amount are checked. A restart goes through JSON text
 * and a purged bag, so that nothing survives in memory alone.
 */
#include "Classes/account/player.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "engine/core/log.h"
#include "tests/items/things.h"
#include "tests/soak.h"

namespace {

struct BagTest : ItemsTest {
  /// Returns which of these events are posted during the call.
  static std::string said(const std::function<void()>& act) {
    std::string all;
    // Owns the observers. They write to a local string, so they must be forgotten before it goes
    // out of scope. Each appends its name when called, so the result shows the order of the events
    // too.
    const Ref<Object> listener = box(0);
    for (const Event<> event : {QZ_EVENT_ITEM_ADDED, QZ_EVENT_ITEM_REMOVED, QZ_EVENT_EQUIP_UNLOADING,
                                QZ_EVENT_EQUIP_EQUIPED, QZ_EVENT_SPIRIT_COUNT_CHANGED})
      observe(listener, event, [&all, event](Object*) { all += std::string(event.text) + " "; });
    act();
    events().forget(listener);
    return all;
  }
  // The save must be taken before the purge, and the manager is asked for anew afterwards.
  static void restart() {
    const Json::Value saved = parse(jsonText(QZBagManager::sharedManager()->serializedJsonValue()));
    purgeBag();
    EXPECT_TRUE(QZBagManager::sharedManager()->deserializeFromJsonValue(saved));
  }
};

TEST_F(BagTest, StacksGrowAndShrink) {
  QZItem* stack = get(potion, 5);
  get(potion, 3);
  EXPECT_EQ(bag().itemsCount(), 1u);
  EXPECT_EQ(stack->getAmount(), 8u);
  EXPECT_TRUE(bag().addItemToBag(stack));
  EXPECT_EQ(stack->getAmount(), 8u) << "it is there already";
  EXPECT_TRUE(bag().removeItemFromBag(stack, 6));
  EXPECT_EQ(amountOf(potion), 2u);
  // Asking for too many returns false but still empties the stack: the two that were there are
  // gone.
  EXPECT_FALSE(bag().removeItemFromBag(potion, 3)) << "there were fewer";
  EXPECT_EQ(bag().itemsCount(), 0u);
  EXPECT_TRUE(bag().addItemToBag(sword, 5u));
  EXPECT_EQ(amountOf(sword), 1u) << "weapons don't stack";
}

TEST_F(BagTest, ItemsWithATimeLimitHaveTheirOwnStack) {
  const long now = qzGetServerNow();
  QZItem* lent = createItemByID(potion);
  lent->setExpireTime(now + 10), lent->setAmount(3);
  bag().addItemToBag(lent);
  QZItem* own = get(potion, 4);
  EXPECT_EQ(bag().itemsCount(), 2u);
  EXPECT_EQ(getAmountInBag(potion), 7u);
  lent->setExpireTime(now - 10);
  bag().checkTimeLimitedItems();
  EXPECT_EQ(getAmountInBag(potion), 4u) << "nobody can pay with what has run out";
  EXPECT_FALSE(own->getIsExpired());
  // The stack that still counts is used first, and 4 - 3 leaves 1. The next two are that last one
  // and one of the expired three, so expired items can still be removed although they aren't
  // counted.
  EXPECT_TRUE(bag().removeItemFromBag(potion, 3));
  EXPECT_EQ(own->getAmount(), 1u);
  EXPECT_TRUE(bag().removeItemFromBag(potion, 2)) << "from both";
  EXPECT_EQ(lent->getAmount(), 2u);
}

/// The server may send the lent item again, with a later end.
TEST_F(BagTest, ExpiredItemCanBeUsedAgainAfterAnExtension) {
  const long now = qzGetServerNow();
  QZItem* lent = get(armor);
  lent->setExpireTime(now - 10);
  bag().checkTimeLimitedItems();
  ASSERT_TRUE(lent->getIsExpired());
  // This is the item's own save with only its end, "AU", moved. It must be matched with the piece
  // in the bag, or there would be two.
  Json::Value again = lent->serializedJsonValue();
  again["AU"] = Json::Int64(now + 100);
  EXPECT_TRUE(takeRewards(again));
  EXPECT_EQ(bag().itemsCount(), 1u);
  EXPECT_FALSE(lent->getIsExpired());
}

TEST_F(BagTest, LargeAmountsDontOverflow) {
  // Sums that would leave the range of long long are refused, and the balance stays. -LLONG_MAX
  // brings the points back to 0, but LLONG_MIN is refused even then; it has no positive
  // counterpart in this type.
  player().setPoints(LLONG_MAX);
  EXPECT_FALSE(bag().addCurrency(ID_POINT_, 1));
  EXPECT_TRUE(bag().addCurrency(ID_POINT_, -LLONG_MAX));
  EXPECT_FALSE(bag().addCurrency(ID_POINT_, LLONG_MIN));
  EXPECT_FALSE(bag().addCurrency(ID_REWARD_AURA_, LLONG_MIN));
  player().setPoints(LLONG_MIN);
  EXPECT_FALSE(bag().addCurrency(ID_POINT_, -1));
  EXPECT_FALSE(bag().removeCurrencyForcely(ID_POINT_, 3));
  EXPECT_EQ(player().getPoints(), LLONG_MIN);
}

TEST_F(BagTest, AFullBagTakesItemsThatNeedNoCell) {
  get(potion);
  while (!bag().isFull()) get(armor);
  EXPECT_EQ(bag().itemsCount(), 72u);
  EXPECT_FALSE(bag().addItemToBag(sword, 1u));
  // One item without a cell is enough to refuse the whole list. Potions join their stack and
  // spirit is a currency, so that pair needs none.
  EXPECT_FALSE(bag().areItemsAddable({potion, sword}));
  EXPECT_TRUE(bag().areItemsAddable({potion, ID_REWARD_SPIRIT_}));
  EXPECT_TRUE(bag().addItemToBag(potion, 1u));
  EXPECT_TRUE(bag().addItemToBagForcely(createItemByID(sword)));
  EXPECT_TRUE(bag().isBagOverflow());

  bag().setBagSize(75);
  // Receives the cells left once the armor is in: 75 cells less 73 items less 1. The 5 is
  // overwritten.
  unsigned room = 5;
  EXPECT_TRUE(bag().isItemAddable(armor, &room));
  EXPECT_EQ(room, 1u);
}

TEST_F(BagTest, CurrenciesAreNeitherLostNorCreated) {
  // The rows build on each other, and a refused one leaves the balance as it was. Size alone
  // doesn't decide: 523456 is refused and 600000 accepted. Aura can reach 4294967295, the largest
  // 32-bit unsigned number, but not one more.
  const struct {
    int id;
    unsigned amount;
    bool taken;
    long long spirit;
  } rewards[] = {{ID_REWARD_SPIRIT_, 20000, true, 20000},
                 {ID_REWARD_SPIRIT_, 523456, false, 20000},
                 {ID_REWARD_SPIRIT_, 600000, true, 620000},
                 {ID_REWARD_AURA_, 4294967295u, true, 620000},
                 {ID_REWARD_AURA_, 1, false, 620000}};
  for (const auto& one : rewards) {
    EXPECT_EQ(bag().addItemToBag(one.id, one.amount), one.taken) << one.id << " " << one.amount;
    EXPECT_EQ(bag().getSpirit(), one.spirit);
  }
  EXPECT_EQ(bag().getAura(), 4294967295);
  EXPECT_EQ(bag().itemsCount(), 0u);

  EXPECT_FALSE(bag().removeCurrency(ID_REWARD_SPIRIT_, -5)) << "that would pay out";
  EXPECT_FALSE(bag().removeCurrency(ID_REWARD_SPIRIT_, 620001));
  EXPECT_TRUE(bag().removeCurrency(ID_REWARD_SPIRIT_, 20000));
  // Takes the 600000 that are left, but returns false because 700000 were asked for.
  EXPECT_FALSE(bag().removeCurrencyForcely(ID_REWARD_SPIRIT_, 700000));
  EXPECT_EQ(bag().getSpirit(), 0);
  player().setPoints(4);
  // Here too there are fewer than asked for, yet the answer is true, unlike for the potions in
  // StacksGrowAndShrink.
  EXPECT_TRUE(bag().removeItemFromBag(ID_POINT_, 10u));
  EXPECT_EQ(player().getPoints(), 0);
}

TEST_F(BagTest, SellingOrOpeningGivesTheCurrencyOrNothingChanges) {
  QZItem* potions = get(potion, 5);
  EXPECT_EQ(said([&] { EXPECT_TRUE(bag().sellItemFromBag(potions)); }), "ITEM_REMOVED SPIRIT_COUNT_CHANGED ");
  EXPECT_EQ(bag().getSpirit(), 50);
  EXPECT_EQ(bag().itemsCount(), 0u);

  QZItem* pack = get(spiritPack);
  // Leaves room for 67295 below the 32-bit limit, less than the 600000 in the pack. The pack must
  // stay, or its content would be lost.
  bag().setSpirit(4294900000u);
  EXPECT_FALSE(bag().useItemInBag(pack, nullptr)) << "too rich";
  EXPECT_EQ(amountOf(spiritPack), 1u);
  bag().setSpirit(0);
  std::string message;
  EXPECT_TRUE(bag().useItemInBag(pack, &message));
  EXPECT_EQ(message, "获得600000灵魂 ");
  EXPECT_EQ(bag().getSpirit(), 600000);
  EXPECT_EQ(amountOf(spiritPack), 0u);
  EXPECT_FALSE(bag().useItemInBag(pack, &message)) << "it is gone";

  QZItem* drink = get(potion, 2);
  EXPECT_TRUE(bag().useItemInBag(drink, &message));
  EXPECT_EQ(message, "成功使用了药水。");
  EXPECT_EQ(player().getHero()->getEXP(), 50u);
  EXPECT_EQ(amountOf(potion), 1u);
  EXPECT_FALSE(bag().useItemInBag(get(armor), &message));
}

TEST_F(BagTest, AHeroWearsOnePieceOfEachType) {
  QZItem *first = get(sword), *second = get(legend), *coat = get(armor);
  EXPECT_TRUE(bag().equipItem(first, false));
  EXPECT_TRUE(bag().equipItem(coat, false));
  EXPECT_EQ(CURRENT_EQUIP_ID_(QZEquipItem::WEAPON), unsigned{sword});
  // The old weapon is announced before the new one. It returns to the bag, while worn pieces are
  // not among getItems().
  EXPECT_EQ(said([&] { bag().equipItem(second, false); }), "EQUIP_UNLOAD EQUIP_EQUIPED ");
  EXPECT_EQ(bag().equipedItem(QZEquipItem::WEAPON), second);
  EXPECT_EQ(player().getHero()->getSumStr(), 90) << "the hero's own strength is 0 here";
  EXPECT_EQ(bag().getItems(), Bag::Items{first});
  EXPECT_EQ(first->getState(), QZItem::InBag);

  EXPECT_FALSE(bag().equipItem(second, false)) << "is worn";
  EXPECT_FALSE(bag().equipItem(get(greatSword), false)) << "needs level 5";
  while (!bag().isFull()) get(armor);
  // Taking a piece off works even with a full bag, which then overflows instead of losing it.
  EXPECT_TRUE(bag().unloadEquipedItem(second));
  EXPECT_EQ(bag().equipedItem(QZEquipItem::WEAPON), nullptr);
  EXPECT_TRUE(bag().isBagOverflow());
}

TEST_F(BagTest, AllItemsAreRestoredAfterARestart) {
  bag().equipItem(get(legend), false);
  get(potion, 7);
  get(petCollar);
  bag().addSpirit(1234);
  // A set drops duplicates, so an equal size before and after the restart shows that no two ids
  // have become one. Items without an id share the 0.
  const auto ids = [] {
    std::set<unsigned> all;
    for (const auto& item : bag().getOwnedItems()) all.insert(item->getItemID());
    return all;
  };
  const std::set<unsigned> before = ids();
  restart();
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::WEAPON), unsigned{legend});
  EXPECT_EQ(bag().attributeSumFromEquips(STR), 90);
  EXPECT_EQ(amountOf(potion), 7u);
  EXPECT_EQ(amountOf(petCollar), 1u);
  EXPECT_EQ(bag().getSpirit(), 1234);
  EXPECT_EQ(ids().size(), before.size()) << "each piece has an id of its own, or none";
  EXPECT_EQ(jsonText(QZBagManager::sharedManager()->serializeEquipedItemJsonValue()),
            R"([{"dataid":500003,"enhance":0.0}])");
}

TEST_F(BagTest, UnknownDataIsSavedUnchanged) {
  EXPECT_FALSE(QZBagManager::sharedManager()->deserializeFromJsonValue(parse(R"({"bagsize": 72})")));
  EXPECT_FALSE(QZBagManager::sharedManager()->deserializeFromJsonValue(
      parse(R"({"bagsize": 72, "maxglobalitemid": 1, "spiritcount": {}})")))
      << "the spirit would be lost";
  EXPECT_TRUE(QZBagManager::sharedManager()->deserializeFromJsonValue(parse("[]")));
  // Small damage is tolerated: "43" is read as a number, and an unreadable id counter is accepted.
  // Three of the six entries become items. The others are kept as they are and written after the
  // known ones, in their old order.
  ASSERT_TRUE(QZBagManager::sharedManager()->deserializeFromJsonValue(parse(
      R"({"bagsize": 72, "maxglobalitemid": "?", "spiritcount": "43", "hats": [7], "item": [{"A2": 999999, "new": [1]}, "torn",
               {"A2": 503500, "A4": 2}, {"dataid": 210, "lv": 9}, {"A2": 500001, "A5": 6000}, {"A2": 500101, "A5": 6000}]})")));
  EXPECT_EQ(bag().itemsCount(), 3u) << "two pieces with one id are still two";
  EXPECT_EQ(bag().getSpirit(), 43);
  EXPECT_EQ(jsonText(QZBagManager::sharedManager()->serializedJsonValue()["hats"]), "[7]") << "a newer game knows them";
  const Json::Value items = QZBagManager::sharedManager()->serializedJsonValue()["item"];
  ASSERT_EQ(items.size(), 6u);
  EXPECT_EQ(jsonText(items[3]) + jsonText(items[4]) + jsonText(items[5]),
            R"({"A2":999999,"new":[1]}"torn"{"dataid":210,"lv":9})");
}

struct BagSoakTest : BagTest {};

/// Items from a damaged save have plausible values, and can be saved and loaded again.
TEST_F(BagSoakTest, DamagedSavesCauseNoFurtherErrors) {
  for (const int id : {sword, greatSword, legend, armor, magic, fashion, petCollar}) get(id)->setExpireTime(id % 3);
  get(potion, 7), get(stone, 3);
  bag().equipItem(bag().anyItemByDataID(legend), false);
  bag().addItemToBag(createItemByJson(parse(R"({"A2": 502400, "BB": 77, "BC": "新手礼包", "A4": 3})")));
  // Each round damages a copy of this save, not the result of the round before.
  Json::Value whole = QZBagManager::sharedManager()->serializedJsonValue();
  whole["item"].append(parse(R"({"A2": 999999, "new": [1]})"));
  const auto written = [] {
    Json::Value json = QZBagManager::sharedManager()->serializedJsonValue();
    json.removeMember("maxglobalitemid");  // the gear of pets gets new ids each time
    return jsonText(json);
  };
  engine::setLogSink([](bool, std::string_view) {});  // suppresses the many messages
  for (Soak soak("bag.json", 1000); soak.goesOn();) {
    // Does damage at least once, and again as long as the dice show an odd number.
    Json::Value json = damaged(whole, soak.dice);
    while (soak.dice() % 2) json = damaged(json, soak.dice);
    SCOPED_TRACE(soak.keep(jsonText(json)));
    if (!QZBagManager::sharedManager()->deserializeFromJsonValue(json) || json.empty()) continue;
    std::set<unsigned> ids;
    for (const auto& item : bag().getOwnedItems()) {
      // 0 stands for no id and may repeat, but other ids must be unique.
      EXPECT_TRUE(!item->getItemID() || ids.insert(item->getItemID()).second) << item->getItemID();
      for (const char* key : ITEM_ATTR) EXPECT_LT(std::abs(valueOr(item->getAttribute(key))), 1e11f) << key;
      int power = 0;
      GET_EQUIP_POWER(item, power);
      EXPECT_GT(item->getAmount(), 0u);
    }
    EXPECT_LT(bag().getBagSize(), 10'000u);
    const std::string once = written();
    // Replaces the closing brace to add the id counter that written() has left out. At 1 it can
    // lie below ids already in use. The first load has settled all damage, so a second round of
    // loading and saving must give the same text.
    EXPECT_TRUE(QZBagManager::sharedManager()->deserializeFromJsonValue(
        parse(once.substr(0, once.size() - 1) + R"(, "maxglobalitemid": 1})")));
    EXPECT_EQ(written(), once);
    endFrame();
  }
  engine::setLogSink(nullptr);
}

TEST_F(BagTest, NewItemIdsDifferFromEquippedOnes) {
  QZItem* worn = get(legend);
  bag().equipItem(worn, false);
  // Worn pieces lie outside getItems(), so choosing a new id must take them into account, also
  // after a restart.
  EXPECT_GT(get(sword)->getItemID(), worn->getItemID());
  restart();
  EXPECT_NE(get(sword)->getItemID(), bag().equipedItem(QZEquipItem::WEAPON)->getItemID());
}

TEST_F(BagTest, ExpiredGearIsUnequipped) {
  const long now = qzGetServerNow();
  // "A2" is the data id, "A5" the item id and "AU" the end. With "A6" at 1 the piece is worn at
  // once, even the sword that ran out 10 seconds ago, until the check takes it off.
  const auto lent = [&](int id, unsigned itemId, long until) {
    return R"({"A6": 1, "A2": )" + std::to_string(id) + R"(, "A5": )" + std::to_string(itemId) + R"(, "AU": )" +
           std::to_string(until) + "}";
  };
  QZBagManager::sharedManager()->replaceLimitedItemsFromJson(
      parse("[" + lent(sword, 1000000005, now - 10) + "," + lent(armor, 1000000006, now + 1000) + "]"));
  EXPECT_EQ(bag().getEquipedItems().size(), 2u);
  bag().checkTimeLimitedItems();
  EXPECT_EQ(bag().equipedItem(QZEquipItem::WEAPON), nullptr);
  EXPECT_NE(bag().equipedItem(QZEquipItem::ARMOR), nullptr);
  QZItem* old = bag().anyItemByDataID(sword);
  EXPECT_FALSE(bag().equipItem(old, false));

  // The server renews the item.
  EXPECT_TRUE(QZBagManager::sharedManager()->replaceLimitedItemsFromJson(
      parse("[" + lent(sword, 1000000005, now + 1000) + "]")));
  // The same item id with a later end puts the sword back on. The list replaces the former one, so
  // the armor missing from it is no longer worn, although its time hadn't run out.
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::WEAPON), unsigned{sword});
  EXPECT_EQ(bag().equipedItem(QZEquipItem::ARMOR), nullptr);
}

}  // namespace
