/*
 * Registers purchases from several stores. Offers of the limited sale are chosen by their place in
 * a list that is fetched if it is empty, while packs, belts and the fairy's goods are built on the
 * spot with a price.
 */
#include "Classes/features/stores/mystery_store.h"
#include "Classes/features/stores/shops.h"
#include "Classes/features/stores/time_limited_store_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

// Goods of the town's stores. A restarted game has to load them first.

namespace {

constexpr int kBelt = 511201, kPack = 9001;

// Asks only if nothing is known yet, and then runs frames so that the reply can arrive before the
// caller reads the list. `ask` is a plain function pointer, so the lambda can't capture anything.
void load(bool known, void (*ask)()) {
  if (!known) ask(), OwnServer::runFrames(3);
}

// `nth` counts from 0: the case with 5 needs at least six offers. A shorter list gives the same
// answer as a refused purchase.
std::string buyFromSale(size_t nth, int count) {
  load(!timeLimitedStore().getGoods().empty(), [] { timeLimitedStore().fetchTimeLimitedStoreItemListFromServer(); });
  const auto& goods = timeLimitedStore().getGoods();
  return goods.size() > nth && timeLimitedStore().requestToBuy(*goods[nth], count) ? "" : "not for sale";
}

/// Buys an item from the mystery store, even if the store doesn't offer it now.
std::string buyFromFairy(Node& board, int thing) {
  const Ref<QZStoreItem> goods = QZStoreItem::create(thing);
  goods->setCurrency(ID_REWARD_SPIRIT_);
  goods->setCurrentPrice(500);
  // No result is checked here, so the text returned is always empty.
  mysteryStore().requestToBuyMystGoods(board, *goods, {});
  return "";
}

const Transactions transactions = {
    {"three belts at once",
     {},
     nullptr,
     [](Node&) {
       const Ref<QZStoreItem> belt = QZStoreItem::create(kBelt);
       belt->setCurrentPrice(20);
       return std::string(shops().requestToBuy(*belt, 3) ? "" : "can't buy");
     }},
    {"a pack after a defeat",
     {},
     nullptr,
     [](Node&) {
       const Ref<QZStoreItem> pack = QZStoreItem::create(ID_GIFT_PACK_);
       // The item is the same for each gift pack, and this id tells which one is bought.
       pack->getItem()->setGiftPackID(kPack);
       pack->setCurrentPrice(30);
       return std::string(shops().requestToBuyGameResultGiftPackItem(*pack) ? "" : "can't buy");
     }},
    {"an offer for points", {}, nullptr, [](Node&) { return buyFromSale(0, 2); }},
    {"an offer for spirit", {}, nullptr, [](Node&) { return buyFromSale(2, 3); }},
    {"an offer for contribution",
     {},
     [](server::GameServer& server) {
       // The role gets its guild before the hall opens, and 90 contribution to pay with.
       server.give(json(R"({"guild": {"gname": "青云盟", "contribution": 90}})"));
       openBoard(GUILD_HALL);
     },
     [](Node&) { return buyFromSale(5, 2); }},
    {"the fairy's ore", {}, nullptr, [](Node& board) { return buyFromFairy(board, 502000); }},
    {"the fairy's belt", {}, nullptr, [](Node& board) { return buyFromFairy(board, kBelt); }},
    {"the fairy's other goods", {}, nullptr, [](Node&) {
       return std::string(mysteryStore().purchaseToRefreshMystStoreList() ? "" : "can't pay");
     }}};

}  // namespace
