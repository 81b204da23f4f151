/*
 * Sends the members' deals with their guild and applies the replies to the local guild data. Each
 * public request function checks what it can locally, then sends the request by its tag; the row
 * with that tag in kRequests names the member function that handles the reply. Handlers look the
 * guild or building up again, since it may be gone by the time the reply comes. Those that take
 * asked learn from it which type, goods or material the request was for.
 */
#include "Classes/features/guild/deals.h"

#include <algorithm>

#include "Classes/app/sound_manager.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_BUILD = "REQUEST_GUILD_BUILD",
                           TAG_REQUEST_GUILD_BLESS = "REQUEST_GUILD_BLESS",
                           TAG_REQUEST_GUILD_SHOP_BUY = "REQUEST_GUILD_SHOP_BUY",
                           TAG_REQUEST_GUILD_WAREHOUSE_DONATE = "REQUEST_GUILD_STORAGE_DONATE",
                           TAG_REQUEST_GUILD_EXCHANGE_ITEM = "REQUEST_GUILD_EXCHANGE_ITEM";

// Builds the body of a purchase. bought calls it again and compares the result with the body that
// was sent, so the fields must depend only on the goods and the amount.
RequestSender::Body fieldsOf(const QZStoreItem& goods, int amount) {
  return {{"goodsid", goods.getItem()->getDataID()},
          {"num", amount},
          {"category", goods.getCategory()},
          {"giftpackid", goods.getItem()->getGiftPackID()},
          {"goodsmark", goods.getGoodsMark()}};
}

}  // namespace

// Each row ties a tag to its handler and to the conditions for sending. The exchange also demands
// the DEPLOY right, which requestExchangeItem itself doesn't check.
const std::vector<RequestType> GuildDeals::kRequests = {
    {80, "gbuild", TAG_REQUEST_GUILD_BUILD, Spends | Grants | ErrorTip, &GuildDeals::built, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行建设 ")},
    {81, "gbless", TAG_REQUEST_GUILD_BLESS, Spends | Grants | ErrorTip, &GuildDeals::blessed, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行祈福 ")},
    {83, "gshopbuy", TAG_REQUEST_GUILD_SHOP_BUY, Spends | Grants | ErrorTip, &GuildDeals::bought, "",
     needs(Need::GUILD, "您不在仙盟中，无法购买仙盟商品 ")},
    {87, "gstoragedonate", TAG_REQUEST_GUILD_WAREHOUSE_DONATE, Spends | Grants | ErrorTip, &GuildDeals::donated, "",
     needs(Need::GUILD, "您不在仙盟中，无法进行捐献")},
    {129, "gexchangeitem", TAG_REQUEST_GUILD_EXCHANGE_ITEM, Spends | Grants | ErrorTip, &GuildDeals::exchanged, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::DEPLOY, "你没有权限进行该物品的兑换噢！")}};

// --- Contributing

bool GuildDeals::buildHall(int type) {
  // This must come before the next line: the row for this tag demands a guild, and getGuild() is
  // dereferenced there without a null check.
  if (!maySendRequest(TAG_REQUEST_GUILD_BUILD)) return false;
  const QZGuildHall* hall = guilds().getGuild()->getGuildHall();
  if (!hall) return ui::refuse("获取议事楼信息出错，无法进行建设 ");
  const QZGuildHallBuildTypeInfo* way = hall->getBuildTypeInfo(type);
  if (!way || !way->price) return ui::refuse("获取建设价格出错，无法进行建设 ");
  return purchase(TAG_REQUEST_GUILD_BUILD, way->price, {{"blevel", type}}, "，无法进行建设 ");
}

Outcome GuildDeals::built(const Json::Value& reply) {
  const Outcome done = dealDone(reply);
  QZGuildInfo* guild = guilds().getGuild();
  // The deal may have succeeded although the guild is no longer known; then there is nothing to
  // update, but the outcome is still passed on.
  if (!done || !guild) return done;
  sounds().playSfx("SfxGuildBuild");
  if (reply["members"].isArray()) guild->refreshMemeberList(reply["members"]);
  if (QZGuildHall* hall = guild->getGuildHall()) {
    // Counting down must precede reading the reply, or an exact number from the server would be
    // lowered once more. With 3 left, this gives 2, and a remaintimes in the reply then replaces
    // it.
    hall->setRemainTimes(std::max(hall->getRemainTimes() - 1, 0));  // the reply may contain the exact number
    hall->useOneTime();
    hall->deserializeAndUpdateFromJsonValue(reply);
  }
  return done;
}

// --- Blessings

bool GuildDeals::bless(int type) {
  if (!maySendRequest(TAG_REQUEST_GUILD_BLESS)) return false;
  const QZGuildBlessBuilding* place = guilds().getGuild()->getGuildBlessBuilding();
  const QZGuildBlessTypeInfo* info = place ? place->getGuildBlessInfoByType(type) : nullptr;
  if (!info) return ui::refuse("获取祈福信息失败，无法进行祈福 ");
  return purchase(TAG_REQUEST_GUILD_BLESS, info->blessPrice, {{"type", type}}, "，无法进行祈福 ");
}

Outcome GuildDeals::blessed(const Json::Value& reply, const Json::Value& asked) {
  const Outcome done = dealDone(reply);
  QZGuildBlessBuilding* place = guilds().get<QZGuildBlessBuilding>();
  if (done) sounds().playSfx("SfxBless");
  // The reply needn't repeat the type, so it is taken from the request.
  if (done && place) place->decreaseGuildBlessTimesByType(getIntValueFromJson(asked["type"], 0));
  return done;
}

// --- The store

bool GuildDeals::requestToBuyGuildStoreItem(const QZStoreItem* goods, int amount) {
  if (!maySendRequest(TAG_REQUEST_GUILD_SHOP_BUY)) return false;
  if (!goods) return ui::refuse("请先选择商品");
  const Cost cost = goods->getCost(amount);
  // A negative amount means there is no usable price. It must be caught before the cast below,
  // where -1 would become 4294967295.
  if (cost.amount < 0) return ui::refuse("获取商品信息出错(GERR_12)");
  QZItem* price = createItemByID(cost.item);
  if (price) price->setAmount(static_cast<unsigned>(cost.amount));
  // Room in the bag is checked first, so without it no purchase is sent.
  return hasRoomFor(*goods, amount) && purchase(TAG_REQUEST_GUILD_SHOP_BUY, price, fieldsOf(*goods, amount));
}

Outcome GuildDeals::bought(const Json::Value& reply, const Json::Value& asked) {
  const Outcome done = dealDone(reply);
  QZGuildStore* store = guilds().get<QZGuildStore>();
  if (!done || !store) return done;
  const int amount = getIntValueFromJson(asked["num"], 1);
  for (const auto& goods : store->getGoods())
    if (goods->getStock() != QZStoreItem::kUnlimited && fieldsOf(*goods, amount).all == asked)
      goods->setStock(std::max(goods->getStock() - amount, 0));
  store->useOneTime();
  return done;
}

// --- The warehouse

int GuildDeals::getMostToDonate(int material) {
  const QZGuildWarehouse* place = guilds().get<QZGuildWarehouse>();
  const QZGuildWarehouseDonateInfo* info = place ? place->getDonateInfo(material) : nullptr;
  // Room never goes below 0, even if the warehouse holds more than its maximum. With 80 of 100
  // stored, room is 20, so a player who has 30 can give 20.
  const int room = info ? std::max(info->maxInventory - info->curInventory, 0) : 0;
  // The comparison uses long long so that a large amount in the bag isn't cut off first; the
  // result is at most room, so it fits an int.
  return static_cast<int>(std::min<long long>(getAmountInBag(material), room));
}

bool GuildDeals::requestToDonate(int material, int amount) {
  if (!maySendRequest(TAG_REQUEST_GUILD_WAREHOUSE_DONATE)) return false;
  const QZGuildWarehouse* place = guilds().getGuild()->getGuildWarehouse();
  if (!place || !place->getDonateInfo(material)) return ui::refuse("获取捐献材料出错");
  // Asking for 50 when at most 20 fit sends 20. A result of 0 or less sends nothing.
  const int given = std::min(amount, getMostToDonate(material));
  return given > 0 &&
         buy(TAG_REQUEST_GUILD_WAREHOUSE_DONATE, {given, material}, {{"itemid", material}, {"num", given}});
}

Outcome GuildDeals::donated(const Json::Value& reply, const Json::Value& asked) {
  const Outcome done = dealDone(reply);
  QZGuildWarehouse* place = guilds().get<QZGuildWarehouse>();
  // The new amounts come from the server's goodsinfo instead of being added up here, so donations
  // by other members can be included.
  if (done && place) place->refreshDonateInfo(getIntValueFromJson(asked["itemid"], 0), reply["goodsinfo"]);
  return done;
}

bool GuildDeals::hasPermissionExchangeItem(int material) {
  // Tells whether to offer the exchange; unlike requestExchangeItem, it checks the right as well
  // as the material.
  return material == ID_GUILD_DECLARE_MATERIAL_ && guilds().isAllowed(guild_rights::DEPLOY);
}

bool GuildDeals::requestExchangeItem(int material, int amount) {
  if (material != ID_GUILD_DECLARE_MATERIAL_) return ui::refuse("你没有权限进行该物品的兑换噢！");
  return sendRequest(TAG_REQUEST_GUILD_EXCHANGE_ITEM, {{"itemid", material}, {"amount", amount}});
}

/// Adds the exchanged items. The reply has none if the warehouse has changed meanwhile.
Outcome GuildDeals::exchanged(const Json::Value& reply) {
  // A reply with neither key is a failure. With only warehouse, the stock is refreshed and the
  // player is asked to try again.
  if (!hasAnyOf(reply, {"generate", "warehouse"})) return false;
  if (reply.isMember("generate"))
    if (const Outcome given = takeRewards(reply["generate"]); !given) return given;
  if (QZGuildInfo* guild = guilds().getGuild()) guild->refreshBuildingInfo(reply["warehouse"], GUILD_WAREHOUSE, true);
  ui::showTip(reply.isMember("generate") ? "兑换成功！" : "仓库信息已变更，请重新尝试兑换！");
  return true;
}
