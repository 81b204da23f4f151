/*
 * Sends the requests that construct, upgrade, finish and shield guild buildings or raise their
 * daily limits, and applies the replies to the guild. `kRequests` ties each tag to its handler, so
 * a public function only names the tag, the fields and, where the reply fills one in, an object.
 * Upgrades and raised limits take two steps: the first request fills an `Upgrade` or a
 * `GuildPrice`, and the second uses what that object holds, so the first reply must have arrived.
 * Handlers that call `listChanged` return its outcome at once if it gives a reason, before they
 * touch the guild.
 */
#include "Classes/features/guild/works.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/read_each.h"
#include "Classes/paying/prices.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_CONSTRUCTION = "REQUEST_GUILD_CONSTRUCTION",
                           TAG_REQUEST_GUILD_BUPGRADE_INFO = "REQUEST_GUILD_BUPGRADE_INFO",
                           TAG_REQUEST_GUILD_BUPGRADE = "REQUEST_GUILD_BUPGRADE",
                           TAG_REQUEST_GUILD_BUPGRADE_CONDITIONAL = "REQUEST_GUILD_BUPGRADE_CONDITIONAL",
                           TAG_REQUEST_GUILD_BUPGRADE_DONE = "REQUEST_GUILD_BUPGRADE_DONE",
                           TAG_REQUEST_GUILD_BDONE_INFO = "REQUEST_GUILD_BDONE_INFO",
                           TAG_REQUEST_GUILD_BDONE = "REQUEST_GUILD_BDONE",
                           TAG_REQUEST_GUILD_BUY_INCREASE_PRICE = "REQUEST_GUILD_BUY_INCREASE_PRICE",
                           TAG_REQUEST_GUILD_BUY_INCREASE = "REQUEST_GUILD_BUY_INCREASE",
                           TAG_REQUEST_GUILD_BUY_PROTECTED = "REQUEST_GUILD_BUY_PROTECTED";

// Values of `type` in a reply. `typeOf` falls back to 0, which is neither of them, so a missing
// type isn't taken for a finished upgrade.
enum Type { DONE = 1, ASKS_BACK = 3 };
int typeOf(const Json::Value& reply) { return getIntValueFromJson(reply["type"], 0); }

constexpr const char* kLookAgain = "建筑列表已刷新,请重试";

std::function<bool()> raises() {
  return needs(Need::MEMBER, "你不在仙盟中，不能升级建筑物", guild_rights::UPGRADE, "没有升级建筑的权限噢～");
}

RequestSender::Body fieldsOf(const QZGuildBuildingUpgradeInfo& info) {
  return {{"bid", info.buildingID.raw()}, {"upgradematerial", info.getCurrentWarehouseMaterialInfoJson()}};
}

}  // namespace

// The rows that only ask for requirements or prices have neither `Spends` nor `Grants`. The two
// rows for daily limits carry no `needs`, because the right differs by kind of building;
// `requestBuyIncreasePriceAccordingBuildingID` checks it before it asks for the price.
const std::vector<RequestType> GuildWorks::kRequests = {
    {93, "gconstruction", TAG_REQUEST_GUILD_CONSTRUCTION, Spends | Grants, &GuildWorks::constructed,
     "刷新建筑物信息出错",
     needs(Need::GUILD, "你不在仙盟中，不能进行建造建筑物", guild_rights::CONSTRUCT, "没有升级建筑的权限噢～")},
    {96, "gbupinfo", TAG_REQUEST_GUILD_BUPGRADE_INFO, 0, &GuildWorks::upgradeTold, "获取仙盟建筑升级信息出现异常",
     raises()},
    {98, "gbup", TAG_REQUEST_GUILD_BUPGRADE, Spends, &GuildWorks::upgradeBegun, "获取服务端升级描述信息出错", raises()},
    {99, "gbupconditional", TAG_REQUEST_GUILD_BUPGRADE_CONDITIONAL, Spends | Grants, &GuildWorks::guildRaised, "",
     raises()},
    {97, "gbupdone", TAG_REQUEST_GUILD_BUPGRADE_DONE, Spends | Grants, &GuildWorks::guildRaised, "", raises()},
    {100, "gbdoneinfo", TAG_REQUEST_GUILD_BDONE_INFO, 0, &GuildWorks::priceTold, "立即完成价格信息获取失败", raises()},
    {101, "gbdone", TAG_REQUEST_GUILD_BDONE, Spends | Grants, &GuildWorks::buildingRaised, "", raises()},
    {94, "gbuypurviewprice", TAG_REQUEST_GUILD_BUY_INCREASE_PRICE, 0, &GuildWorks::priceTold, "价格信息获取错误！"},
    {95, "gbuypurview", TAG_REQUEST_GUILD_BUY_INCREASE, Spends, &GuildWorks::timesBought},
    {104, "gbuyprotected", TAG_REQUEST_GUILD_BUY_PROTECTED, Spends, &GuildWorks::shieldsBought, "",
     needs(Need::GUILD, "您不在仙盟中，无法购买护盾")}};

/// Adds the version of the price list, so that the server refuses a purchase if the displayed price has changed.
void GuildWorks::addTo(Json::Value& body) {
  GuildFeature::addTo(body);
  if (body["action"] == "gbuyprotected") body["priceversion"] = getPriceVersion();
}

// --- New buildings

bool GuildWorks::requestToConstructBuilding(int building) {
  // The price comes from the local record, so a building without a record ends here and nothing is
  // sent.
  const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(building));
  if (!record) return false;
  QZItem* price = createItemByID(record->build_price.price_id);
  if (price) price->setAmount(static_cast<unsigned>(record->build_price.amount));
  return purchase(TAG_REQUEST_GUILD_CONSTRUCTION, price, {{"buildingid", building}});
}

// `asked` holds the fields of the request, and the building's number is taken from there, not from
// the reply. Without a guild there is nothing to refresh, and the reply counts as handled.
Outcome GuildWorks::constructed(const Json::Value& reply, const Json::Value& asked) {
  // `why` is a C string, so `*news.why` is its first character: zero, and thus false, if
  // `listChanged` has given no reason.
  if (const Outcome news = listChanged(reply); *news.why) return news;
  QZGuildInfo* guild = guilds().getGuild();
  return !guild || guild->refreshBuildingInfo(reply, getIntValueFromJson(asked["buildingid"], 0), true);
}

// --- Upgrades

bool GuildWorks::requestToUpgradeBuilding(Upgrade& info) {
  return sendRequest(TAG_REQUEST_GUILD_BUPGRADE_INFO, {{"bid", info.buildingID.raw()}}, &info);
}

// Fills `info` only if the type is DONE. With another type, or with no `info` to write to, the
// outcome is a failure and the record stays as it was.
Outcome GuildWorks::upgradeTold(const Json::Value& reply, Upgrade* info) {
  if (const Outcome news = listChanged(reply); *news.why) return news;
  if (typeOf(reply) != DONE || !info) return false;
  updateRecord(*info, reply);
  return true;
}

// `info` goes along as the target too, because `upgradeBegun` writes the new conditions into it if
// the server asks back.
bool GuildWorks::_requestBuildingUpgrade(Upgrade& info) {
  return sendRequest(TAG_REQUEST_GUILD_BUPGRADE, fieldsOf(info), &info);
}

Outcome GuildWorks::upgradeBegun(const Json::Value& reply, const Json::Value& asked, Upgrade* info) {
  // Has to come before the comparisons: without `type`, `typeOf` would give 0, pass both of them,
  // and the last line would report success.
  if (!reply.isMember("type")) return false;
  if (const Outcome news = listChanged(reply, kLookAgain); *news.why) return news;
  if (typeOf(reply) == ASKS_BACK) {
    if (!info || !reply["desc"].isString()) return false;
    updateRecord(*info, reply);
    // The outcome is true because the request itself worked. The reason sets it apart from the
    // plain true of an upgrade that has begun.
    Outcome nothingYet = true;
    nothingYet.why = "asks back";
    return nothingYet;
  }
  QZGuildInfo* guild = guilds().getGuild();
  if (guild && typeOf(reply) == DONE) guild->refreshBuildingInfo(reply, getIntValueFromJson(asked["bid"], 0), false);
  return true;
}

// Sends the fields of the first attempt plus the completion time from `info`. The answer goes to
// `guildRaised`, which needs no target object.
bool GuildWorks::_requestBuildingUpgradeConditional(const Upgrade& info) {
  Body fields = fieldsOf(info);
  fields.all["upcompletetime"] = Json::Int64(info.completeTime);
  return sendRequest(TAG_REQUEST_GUILD_BUPGRADE_CONDITIONAL, fields);
}

bool GuildWorks::_requestBuildingUpgradeDone(const Upgrade& info) {
  // With no price there is nothing to pay, so a plain request is enough. Both ways use the same
  // tag, and so end in `guildRaised`.
  if (!info.doneNowPrice) return sendRequest(TAG_REQUEST_GUILD_BUPGRADE_DONE, fieldsOf(info));
  return purchase(TAG_REQUEST_GUILD_BUPGRADE_DONE, info.doneNowPrice, fieldsOf(info));
}

/// The reply contains the whole guild.
Outcome GuildWorks::guildRaised(const Json::Value& reply) {
  if (const Outcome news = listChanged(reply); *news.why) return news;
  // `dealDone` decides whether the deal took place. The guild is updated only if it did, but its
  // outcome is returned in either case.
  const Outcome done = dealDone(reply);
  QZGuildInfo* guild = guilds().getGuild();
  if (done && guild) guild->deserializeAndUpdateFromJsonValue(reply);
  return done;
}

bool GuildWorks::requestToDoneBuildingUpgrades(int building, GuildPrice& price) {
  return sendRequest(TAG_REQUEST_GUILD_BDONE_INFO, {{"bid", building}}, &price);
}

// Answers both price requests: for finishing an upgrade and for raising a limit. `increase`
// becomes 0 if the reply has no `increasetime`. A price that can't be made into an item is a
// failure, so a later purchase shouldn't be offered with it.
Outcome GuildWorks::priceTold(const Json::Value& reply, GuildPrice* price) {
  if (const Outcome news = listChanged(reply, kLookAgain); *news.why) return news;
  if (!price) return true;
  price->price = createItemByJson(reply["price"]);
  price->increase = getIntValueFromJson(reply["increasetime"], 0);
  return price->price != nullptr;
}

bool GuildWorks::_requestBuildingUggradingDone(int building, const GuildPrice& price) {
  return purchase(TAG_REQUEST_GUILD_BDONE, price.price, {{"bid", building}});
}

// Works like `guildRaised`, but refreshes just the building named in the request.
Outcome GuildWorks::buildingRaised(const Json::Value& reply, const Json::Value& asked) {
  if (const Outcome news = listChanged(reply); *news.why) return news;
  const Outcome done = dealDone(reply);
  QZGuildInfo* guild = guilds().getGuild();
  if (done && guild) guild->refreshBuildingInfo(reply, getIntValueFromJson(asked["bid"], 0), false);
  return done;
}

// --- Raising daily limits

bool GuildWorks::requestBuyIncreasePriceAccordingBuildingID(int building, GuildPrice& price) {
  const GuildBuildingKind* kind = guildBuildingKind(building);
  // `moreTimes` is what the server gets as `type`, so a kind where it is 0 has nothing to ask for.
  if (!kind || !kind->moreTimes || !guilds().getSelfInGuild()) return false;
  if (guilds().isAllowed(kind->moreRight))
    return sendRequest(TAG_REQUEST_GUILD_BUY_INCREASE_PRICE, {{"type", kind->moreTimes}}, &price);
  ui::showTip("还没有购买次数的权限噢～");
  return false;
}

bool GuildWorks::requestToBuyIncreaseAccordingBuildingID(int building, const GuildPrice& price) {
  const GuildBuildingKind* kind = guildBuildingKind(building);
  return kind && purchase(TAG_REQUEST_GUILD_BUY_INCREASE, price.price, {{"type", kind->moreTimes}});
}

Outcome GuildWorks::timesBought(const Json::Value& reply, const Json::Value& asked) {
  const int service = getIntValueFromJson(asked["type"], 0);
  // The request named the service, not the building, so the way back leads through the kinds: the
  // first one with this `moreTimes` gives the id to refresh.
  const auto kind = std::ranges::find(guildBuildingKinds(), service, &GuildBuildingKind::moreTimes);
  QZGuildInfo* guild = guilds().getGuild();
  if (guild && kind != guildBuildingKinds().end()) guild->refreshBuildingInfo(reply, kind->id, false);
  ui::showTip("购买成功！");
  return true;
}

// --- Shields

bool GuildWorks::_requestToBuyProtectedTime(int building) {
  // The amount comes from the local price list, whose version `addTo` puts into this request.
  const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::PROTECT_GUILD);
  return buy(TAG_REQUEST_GUILD_BUY_PROTECTED, {price}, {{"bid", building}});
}

Outcome GuildWorks::shieldsBought(const Json::Value& reply) {
  if (QZGuildInfo* guild = guilds().getGuild()) guild->deserializeAndUpdateFromJsonValue(reply);
  ui::showTip("购买成功");
  return true;
}
