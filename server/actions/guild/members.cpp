/*
 * Handles the life of a membership: a player founds a guild or applies to one, is accepted at once
 * or after an examination, changes rank, and quits or is kicked out. Applications wait in the
 * guild's applicants, keyed by the player's id, until examine removes them. Leaving puts a mark
 * for the current day into the role, which apply checks before it lets the player try again. Most
 * handlers change the guild first and then reply with fresh lists or with tellOwn, so the client
 * sees the new state.
 */
#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/guild_names.h"
#include "server/people.h"

// Founding, joining and leaving a guild; ranks, announcements and news.

namespace server::guilds {
namespace {

// The president isn't in this list, so promote can neither change that position nor give it to
// anyone.
constexpr Position kRanks[] = {ordinary, builder, elder, vicePresident};  // lowest first

// --- Joining

/// Returns whether a new guild can have this name. If not, the reply contains an error.
bool isFree(RequestContext& context, const std::string& name) {
  if (name.empty()) return context.refuse(refused, "请输入仙盟名字"), false;
  const Json::Value& guilds = all(context);
  // Names must differ exactly, including case. The search covers the player's own guild too, so
  // renaming it to its present name is refused.
  const bool isTaken = std::any_of(guilds.begin(), guilds.end(), [&](const auto& one) { return one["gname"] == name; });
  if (isTaken) context.refuse(refused, "这个名字已经有仙盟用了");
  return !isTaken;
}

void createGuild(RequestContext& context) {
  constexpr int kSpirit = 5'000'000, kPoints = 5000;
  const std::string name = context.text("gname");
  // Everything that can be refused is checked before the payment, so that nobody pays points
  // without getting a guild.
  if (own(context)) return context.refuse(refused, "您已经加入仙盟了");
  if (!isFree(context, name)) return;
  const bool isForPoints = context.number("currency") == ID_POINT_;
  if (isForPoints && !context.pay(kPoints)) return;
  // Only points are taken here; a price in spirit is just named in the reply. Any currency other
  // than points counts as spirit.
  context.reply["price"] = isForPoints ? thing(ID_POINT_, kPoints) : thing(ID_REWARD_SPIRIT_, kSpirit);
  context.reply["point"] = context.role["point"];
  // The guild must exist before tellOwn, which would otherwise reply with the list of guilds.
  found(context, name);
  tellOwn(context);
}

void apply(RequestContext& context) {
  Json::Value* guild = find(context, context.number("gid"));
  if (!guild) return context.refuse(refused, "该仙盟已经不在了");
  if (own(context)) return context.refuse(refused, "您已经加入仙盟了");
  // removeFromGuild sets this mark, and it only counts for the day on which it was set.
  if (today(context, context.role["left"]).isMember("guild")) return context.refuse(refused, "今日无法再申请加入仙盟");
  const int least = getIntValueFromJson((*guild)["minpower"], 0);
  if (profileValue(context.role, "power").asInt() < least)
    return context.refuse(refused, ("战斗力达到" + std::to_string(least) + "才能申请").c_str());
  // Guilds that verify keep the application with its time; a second one from the same player only
  // renews the time. Guilds without this setting take the player immediately.
  if (getIntValueFromJson((*guild)["verify"], 0))
    (*guild)["applicants"][context.role["rid"].asString()] = Json::Int64(context.now);
  else
    join(context, *guild, ridOf(context));
  // A gid in the role means that the player is now a member and gets the full description of the
  // guild. Otherwise the application is waiting, and the list shows it through the isapply value
  // from describe.
  if (context.role.isMember("gid")) return tellOwn(context);
  context.reply["list"] = listOf(context);
}

void listGuilds(RequestContext& context) {
  context.reply["list"] = listOf(context, context.number("offset"), context.number("count"));
}

void search(RequestContext& context) {
  // The list is set first, so that the reply has an empty one if nothing matches.
  context.reply["list"] = Json::arrayValue;
  // Matches are parts of names, with case, and come in the order of rank. An empty text matches
  // every guild.
  for (Json::Value* guild : byRank(context))
    if ((*guild)["gname"].asString().find(context.text("gname")) != std::string::npos)
      context.reply["list"].append(describe(context, *guild));
}

void enterTown(RequestContext& context) {
  own(context);  // accepts an open application
  // The search comes after the call of own, because joining decides whether tellTown describes the
  // guild as the player's own.
  Json::Value* guild = find(context, context.number("gid"));
  guild ? tellTown(context, *guild) : context.refuse(refused, "该仙盟已经不在了");
}

void listApplicants(RequestContext& context, Json::Value& guild) {
  context.reply["external"] = guild["external"];
  context.reply["list"] = applicantsOf(context, guild);
}

// Works for people other than the sender of the request. nameGuildOf leaves the value without a
// gid if no guild has this member.
bool isInGuild(const RequestContext& context, int rid) {
  Json::Value named;
  nameGuildOf(context, rid, named);
  return named.isMember("gid");
}

void examine(RequestContext& context, Json::Value& guild) {
  const int rid = context.number("proposerrid");
  // The condition itself removes the application, so it is gone whether it is then approved or
  // rejected. If two members examine it, the second finds nothing to remove and is told so.
  if (!guild["applicants"].removeMember(std::to_string(rid), nullptr)) {
    context.reply["msg"] = "该申请已经处理过了";
  } else if (!context.number("isapprove")) {
    context.reply["msg"] = "已拒绝申请";
  } else if (isInGuild(context, rid)) {
    context.reply["msg"] = "对方已加入其他仙盟";
  } else {
    join(context, guild, rid);
    context.reply["msg"] = "已批准申请";
  }
  context.reply["list"] = applicantsOf(context, guild);
  context.reply["members"] = membersOf(context, guild);
}

// --- Leaving

/// Removes a member. They can't apply to another guild until tomorrow.
void removeFromGuild(const RequestContext& context, Json::Value& guild, int rid) {
  leave(context, guild, rid);
  // Only members with a role in this world get the mark; for others, there is nothing to store it
  // in.
  if (Json::Value* player = context.world.findRole(Json::Value(rid))) today(context, (*player)["left"])["guild"] = true;
}

void quit(RequestContext& context, Json::Value& guild) {
  // A president who is the last member may quit; with two or more members, the request is refused.
  if (self(context, guild)["position"] == president && guild["members"].size() > 1)
    return context.refuse(refused, "盟主要等其他成员都离开后才能退出");
  note(context, guild, ridOf(context), "退出了仙盟");
  removeFromGuild(context, guild, ridOf(context));
  context.reply["msg"] = "您已退出仙盟";
  // The player has no guild now, so this replies with the list of guilds to join.
  tellOwn(context);
}

void kickOut(RequestContext& context, Json::Value& guild) {
  const int rid = context.number("firerid");
  // Players can't kick themselves out: they have to quit, where the rule for presidents applies.
  if (rid == ridOf(context) || !guild["members"].isMember(std::to_string(rid)))
    return context.refuse(refused, "他不是仙盟成员");
  note(context, guild, rid, "被请出了仙盟");
  removeFromGuild(context, guild, rid);
  context.reply["msg"] = "已将他请出仙盟";
  context.reply["list"] = membersOf(context, guild);
}

// --- Ranks and settings

void promote(RequestContext& context, Json::Value& guild) {
  constexpr int kUp = 1;
  const int rid = context.number("prid");
  // This check must come before the access below, which would create an entry for an unknown id.
  if (!guild["members"].isMember(std::to_string(rid))) return context.refuse(refused, "他不是仙盟成员");
  const bool up = context.number("ispromotion") == kUp;
  Json::Value& position = guild["members"][std::to_string(rid)]["position"];
  const auto rank = std::ranges::find_if(kRanks, [&](Position one) { return position == one; });
  // Checks the ends of the list before a step beyond them. A builder can become an elder or an
  // ordinary member, but a vice president can't rise and an ordinary member can't sink.
  if (rank == std::end(kRanks) || (up ? rank + 1 == std::end(kRanks) : rank == std::begin(kRanks)))
    return context.refuse(refused, "他的职位不能再调整了");
  position = up ? rank[1] : rank[-1];
  note(context, guild, rid, up ? "升职了" : "降职了");
  context.reply["members"] = membersOf(context, guild);
}

// apply reads both values: the least power of an applicant, and whether applications wait for an
// examination.
void setTerms(RequestContext& context, Json::Value& guild) {
  for (const char* key : {"minpower", "verify"}) guild[key] = context.number(key);
}

// A string literal can't be a template argument, so the key is passed as a reference to one of the
// constants below. One template thus serves both announcements.
template <const char* const& key>
void announce(RequestContext& context, Json::Value& guild) {
  context.reply[key] = guild[key] = context.text(key);
}
constexpr const char *kExternal = "external", *kInternal = "internal";

void tellNews(RequestContext& context, Json::Value& guild) {
  context.reply["internal"] = guild["internal"];
  context.reply["timeline"] = guild["timeline"];
}

void rename(RequestContext& context, Json::Value& guild) {
  const std::string name = context.text("new_gname");
  if (!isFree(context, name)) return;
  guild["gname"] = name;
  context.reply["price"] = thing(ID_GUILD_RENAME_ITEM_, 1);
}

// Handlers without forMembers also answer players who have no guild, and look for one themselves
// where they need it.
const Actions registration = {{"ginfo", "{}", tellOwn},
                              {"gcreate", "{}", createGuild},
                              {"gapply", "{}", apply},
                              {"glist", "{}", listGuilds},
                              {"gsearch", "{}", search},
                              {"ghomeland", "{}", enterTown},
                              {"gapplylist", "{}", forMembers<listApplicants>},
                              {"gexamine", "{}", forMembers<examine>},
                              {"gquit", "{}", forMembers<quit>},
                              {"gkickout", "{}", forMembers<kickOut>},
                              {"gpromotion", "{}", forMembers<promote>},
                              {"gapplysetting", "{}", forMembers<setTerms>},
                              {"gexternal", "{}", forMembers<announce<kExternal>>},
                              {"ginternal", "{}", forMembers<announce<kInternal>>},
                              {"gtimeline", "{}", forMembers<tellNews>},
                              {"guildrename", "{}", forMembers<rename>}};

// Without a guild, the client gets an empty ginfo here, not the list of guilds that tellOwn would
// send.
const Greeting greeting([](RequestContext& context) {
  if (own(context)) return tellOwn(context);
  context.reply["ginfo"] = Json::objectValue;
});

}  // namespace
}  // namespace server::guilds
