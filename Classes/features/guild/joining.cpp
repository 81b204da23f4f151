/*
 * Lets a player find a guild, apply to it, or found a new one. One list holds either the pages
 * received so far or the result of a search, and isSearched_ tells which. Replies to applying and
 * founding go through guilds().readOwnGuild(), and whether the player has a guild afterwards
 * decides what happened.
 */
#include "Classes/features/guild/joining.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_LIST = "REQUEST_GUILD_LIST",
                           TAG_REQUEST_GUILD_SEARCHED = "REQUEST_GUILD_SEARCHED",
                           TAG_REQUEST_GUILD_APPLY = "REQUEST_GUILD_APPLY",
                           TAG_REQUEST_GUILD_CREATE = "REQUEST_GUILD_CREATE";

// Entries for which create() returns null are skipped, and anything but an array gives an empty
// list.
GuildJoining::Guilds guildsOf(const Json::Value& list) {
  GuildJoining::Guilds guilds;
  if (list.isArray())
    for (const Json::Value& one : list)
      if (QZGuildInfo* guild = QZGuildInfo::create(one)) guilds.emplace_back(guild);
  return guilds;
}

}  // namespace

const std::vector<RequestType> GuildJoining::kRequests = {
    {69, "glist", TAG_REQUEST_GUILD_LIST, ErrorTip, &GuildJoining::listReceived},
    {70, "gsearch", TAG_REQUEST_GUILD_SEARCHED, ErrorTip, &GuildJoining::searched},
    {68, "gapply", TAG_REQUEST_GUILD_APPLY, ErrorTip, &GuildJoining::applied},
    {66, "gcreate", TAG_REQUEST_GUILD_CREATE, Spends | Grants | ErrorTip, &GuildJoining::created,
     "新创建仙盟信息获取失败 "}};

// --- List of guilds

bool GuildJoining::askForList(int offset) {
  constexpr int kAtOnce = 10;
  return sendRequest(TAG_REQUEST_GUILD_LIST, {{"offset", offset}, {"count", kAtOnce}});
}

bool GuildJoining::requestGuildList() { return askForList(0); }
// The number of guilds held is the next offset: with 10 in the list, the page starts at offset 10.
bool GuildJoining::requestMoreGuilds() { return askForList(static_cast<int>(list_.size())); }

bool GuildJoining::requestGuildSearched(const std::string& name) {
  return sendRequest(TAG_REQUEST_GUILD_SEARCHED, {{"gname", name}});
}

/// Adds a page to the list. A page that was already received is replaced, and later ones are removed.
void GuildJoining::listReceived(const Json::Value& reply, const Json::Value& asked) {
  // Raised to 0 before the cast, which would turn a negative offset into a huge size.
  const size_t known = static_cast<size_t>(std::max(getIntValueFromJson(asked["offset"], 0), 0));
  // With 20 guilds held and offset 10 asked, the list shrinks to 10 before the page is appended.
  if (known < list_.size()) list_.resize(known);
  for (auto& guild : guildsOf(reply["list"])) list_.push_back(std::move(guild));
  isSearched_ = false;
}

void GuildJoining::searched(const Json::Value& reply) {
  list_ = guildsOf(reply["list"]);
  isSearched_ = true;
}

void GuildJoining::setGuildList(const Json::Value& list) {
  list_ = guildsOf(list);
  isSearched_ = false;
}

// --- Applying

bool GuildJoining::requestToJoinGuild(int gid) { return sendRequest(TAG_REQUEST_GUILD_APPLY, {{"gid", gid}}); }

/// Some guilds accept every applicant at once.
void GuildJoining::applied(const Json::Value& reply, const Json::Value& asked) {
  // If the guild accepted at once, the reply contains it and the player now has a guild. Otherwise
  // the application is only marked in the list.
  guilds().readOwnGuild(reply);
  if (guilds().getGuild()) return ui::showTip("加入成功");
  const auto guild = std::ranges::find(list_, asked["gid"].asInt(), [](const auto& one) { return one->getGID(); });
  // The list may have been replaced since the request, so the guild can be absent.
  if (guild != list_.end()) (*guild)->setIsApplying(true);
  ui::showTip("申请成功");
}

// --- Founding

bool GuildJoining::requestToCreateGuild(const std::string& name, Currency currency) {
  const Cost price{priceIn(currency), currency == SPIRIT ? ID_REWARD_SPIRIT_ : ID_POINT_};
  // The id of the item to pay with also tells the server the currency.
  const Body fields{{"gname", name}, {"currency", price.item}};
  std::string lack;
  // Collects the reasons, so that too little spirit and too low a level are shown in one message.
  const auto lacks = [&](const std::string& what) { lack += (lack.empty() ? "" : "、 ") + what; };
  const bool canPay = affords(TAG_REQUEST_GUILD_CREATE, price, fields);
  // Missing points end the attempt here with the offer, before the level is looked at.
  if (!canPay && currency == POINTS) return offerPoints(), false;
  if (!canPay) lacks("灵魂不足" + std::to_string(price.amount));
  if (playerHero().getLevel() < kLevel) lacks("等级不足" + std::to_string(kLevel) + "级 ");
  if (!lack.empty()) return ui::refuse(lack + "无法创建仙盟");
  return buy(TAG_REQUEST_GUILD_CREATE, price, fields);
}

Outcome GuildJoining::created(const Json::Value& reply) {
  guilds().readOwnGuild(reply);
  // Founding counts as failed if the reply brought no guild.
  return guilds().getGuild() != nullptr;
}
