/*
 * Reads shop goods from the JSON shapes that different shops send, and checks price, currency,
 * stock and whether they can be bought. A single entry becomes a QZStoreItem, and readStoreItems
 * does the same for an array, dropping entries it can't turn into goods. A bad price doesn't drop
 * the goods but makes them unbuyable.
 */
#include "Classes/items/stores/store_item.h"

#include "tests/items/things.h"

namespace {

struct StoreItemTest : ItemsTest {
  static Ref<QZStoreItem> read(const char* text) { return createStoreItemFromJson(parse(text)); }
};

TEST_F(StoreItemTest, PricesHaveSeveralFormats) {
  constexpr long long none = QZStoreItem::kNoPrice;
  // A plain number is a price in points; an object names its currency in A2 and the amount in A4.
  // A current price of 0 or less is ignored in favour of the usual one, whereas a sole price of 0
  // is valid and means free. If the two prices differ in currency, the current one serves as both,
  // since 100 points and 40 coins can't be compared, and there is no sale.
  const struct {
    const char* prices;
    int currency;
    long long now, usual;
    bool isOnSale, canBuy;
  } cases[] = {{R"("price": 100)", ID_POINT_, 100, 100, false, true},
               {R"("price": {"A2": 503073, "A4": 30})", ID_GHOST_COIN_, 30, 30, false, true},
               {R"("price": 0)", ID_POINT_, 0, 0, false, true},
               {R"("orignprice": 100, "currentprice": 80)", ID_POINT_, 80, 100, true, true},
               {R"("orignprice": {"A2": 503073, "A4": 50}, "currentprice": {"A2": 503073, "A4": 40})", ID_GHOST_COIN_,
                40, 50, true, true},
               {R"("orignprice": 100)", ID_POINT_, 100, 100, false, true},
               {R"("orignprice": 100, "currentprice": -1)", ID_POINT_, 100, 100, false, true},
               {R"("orignprice": 100, "currentprice": 0)", ID_POINT_, 100, 100, false, true},
               {R"("orignprice": 100, "currentprice": {"A2": 503073, "A4": 40})", ID_GHOST_COIN_, 40, 40, false, true},
               // Goods without a valid price aren't sold.
               {R"("kind": 1)", ID_POINT_, none, none, false, false},
               {R"("price": -80)", ID_POINT_, none, none, false, false},
               {R"("price": {"A2": 503073, "A4": -80})", ID_POINT_, none, none, false, false},
               {R"("price": {"A2": 9999, "A4": 80})", ID_POINT_, none, none, false, false},
               {R"("price": 99999999999999)", ID_POINT_, none, none, false, false}};
  for (const auto& [prices, currency, now, usual, isOnSale, canBuy] : cases) {
    // The joined text is a temporary that lives until the end of this statement, long enough to be
    // parsed.
    const auto goods = read((R"({"id": 503500, )" + std::string(prices) + "}").c_str());
    ASSERT_TRUE(goods) << prices;
    EXPECT_EQ(goods->getCurrency(), currency) << prices;
    EXPECT_EQ(goods->getCurrentPrice(), now) << prices;
    EXPECT_EQ(goods->getOrignPrice(), usual) << prices;
    EXPECT_EQ(goods->isOnSale(), isOnSale) << prices;
    EXPECT_EQ(goods->isPriceChange(), isOnSale) << prices;
    EXPECT_EQ(goods->getCanBuy(), canBuy) << prices;
  }
}

TEST_F(StoreItemTest, ReadsGoodsOfAnyShop) {
  const auto promised = read(R"({"attr": {"A2": 503500, "A4": 3}, "price": 10, "amount": 7, "kind": 4, "category": 2,
      "desc": "限时抢购！", "goodsmark": "a7"})");
  EXPECT_EQ(promised->getAmount(), 3u);
  // "amount" is the stock, while A4 above is the number of items in one purchase.
  EXPECT_EQ(promised->getStock(), 7);
  EXPECT_EQ(promised->getItemKind(), 4);
  EXPECT_EQ(promised->getGoodsMark(), "a7");
  // The shop's text replaces the item's own introduction.
  EXPECT_EQ(promised->getItem()->getIntroduction(), "限时抢购！");
  EXPECT_EQ(promised->getNameWithDays(), "药水(7天 ) ");
  // Three purchases at 10 each. The 3 potions in each purchase don't multiply the price.
  EXPECT_EQ(promised->getCost(3).amount, 30);

  const auto swords = read(R"({"item": {"A2": 500001}, "num": 2, "price": 10, "isbuyable": false})");
  EXPECT_EQ(swords->getAmount(), 2u);
  // Goods that don't state an amount have no limit.
  EXPECT_EQ(swords->getStock(), QZStoreItem::kUnlimited);
  EXPECT_EQ(swords->getNameWithDays(), "木棍");
  // The price is valid, but the shop's own flag forbids the purchase.
  EXPECT_FALSE(swords->getCanBuy());
}

TEST_F(StoreItemTest, UnknownGoodsAreLeftOut) {
  // The first and the last entry remain. The last one shows that a price given as text doesn't
  // drop the goods.
  EXPECT_EQ(readStoreItems(parse(R"([{"id": 503500, "price": 1}, {"id": 77}, {"attr": {"A2": "x"}}, 5, [], null,
      {"item": {"A2": 500001}, "price": "20"}])"))
                .size(),
            2u);
  // A single object isn't taken for a list of one.
  EXPECT_TRUE(readStoreItems(parse(R"({"id": 503500})")).empty());
  EXPECT_FALSE(QZStoreItem::create(77));
}

}  // namespace
