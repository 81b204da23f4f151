/*
 * Holds the checks and reply handling that the managers of guild requests share. A request is
 * first judged by a condition from needs() and, if it has a price, by canPay(); addGid() then
 * completes its body. Replies and refusals go on to guilds(), which keeps the guild, the rank and
 * the rights, so nothing is stored here.
 */
#include "Classes/features/guild/guild_feature.h"

#include "Classes/app/notices.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"

namespace {

/// Creates an item that stands for the prosperity that an action brings the guild.
QZItem* prosperity(int amount) {
  constexpr int kProsperity = 503064;
  Json::Value item;
  item[DATA_ID] = kProsperity;
  item[ITEM_AMOUNT] = amount;
  return createItemByJson(item);
}

}  // namespace

// The condition looks up guild and rights at each call, not when the row is built. It copies only
// the pointers of both texts, so these must outlive it, as literals do. A right without a bit
// passes for everyone who belongs.
std::function<bool()> needs(Need need, const char* lack, GuildRight right, const char* forbidden) {
  return [=] {
    const bool belongs = guilds().getGuild() && (need == Need::GUILD || guilds().getSelfInGuild());
    const bool may = belongs && guilds().isAllowed(right);
    if (!may) ui::showTip(belongs ? forbidden : lack);
    return may;
  };
}

bool guild_feature::canPay(std::string_view tag, const QZItem* price, const RequestSender::Body& fields,
                           const char* forWhat) {
  if (!price) return ui::refuse("获取价格信息失败" + std::string(forWhat));
  if (RequestSender::affords(tag, costOf(*price), fields)) return true;
  if (price->getIdentify() == ID_POINT_)
    offerPoints();
  else
    ui::showTip(price->getName() + "不足" + forWhat);
  return false;
}

void guild_feature::addGid(Json::Value& body) {
  // A "gid" that the request has set itself wins, as when another guild's town is entered.
  if (const QZGuildInfo* guild = guilds().getGuild(); guild && !body.isMember("gid")) body["gid"] = guild->getGID();
}

void guild_feature::heard(const Json::Value& reply) { guilds().heard(reply); }

void guild_feature::refused(const QZError& error) {
  guildWars().setNeedToShowPKLayer(false);
  // The guild request itself is left out, since its own refusal would send it again without end.
  if (error.getErrorType() == QZError::ERROR_ACTION && error.getErrorTag() != QZGuildManager::TAG_REQUEST_GUILD_INFO)
    guilds().requestGuildInfo();
}

Cost costOf(const QZItem& price, int times) {
  // Widened before multiplying: 50,000 times 50,000 wouldn't fit an int.
  return {static_cast<long long>(price.getAmount()) * times, price.getIdentify()};
}

Outcome listChanged(const Json::Value& reply, const char* tip) {
  constexpr int kChanged = 2;
  Outcome outcome = true;
  if (getIntValueFromJson(reply["type"], 0) != kChanged) return outcome;
  if (QZGuildInfo* guild = guilds().getGuild()) guild->deserializeAndUpdateFromJsonValue(reply);
  ui::showTip(tip);
  outcome.why = tip;
  return outcome;
}

Outcome dealDone(const Json::Value& reply) {
  if (!hasAnyOf(reply, {"reward", "prosperity", "deltaprosperity", "type", "members", "goodsinfo", "mailmark"}))
    return false;
  Bag::Items got;
  const Json::Value none(Json::arrayValue);
  // The reward comes first. If it can't be given, prosperity stays as it was.
  const Outcome outcome = takeRewards(reply.isMember("reward") ? reply["reward"] : none, {}, &got);
  if (!outcome) return outcome;
  if (QZGuildInfo* guild = guilds().getGuild())
    guild->setProsperity(getLongValueFromJson(reply["prosperity"], guild->getProsperity()));
  // "deltaprosperity" is only shown; the new total comes from "prosperity".
  if (const int more = getIntValueFromJson(reply["deltaprosperity"], 0); more > 0)
    if (QZItem* item = prosperity(more)) got.emplace_back(item);
  if (!got.empty()) notices().showGameTip({got.begin(), got.end()}, 1.5f);
  return outcome;
}
