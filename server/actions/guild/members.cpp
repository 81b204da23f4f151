#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/guild_names.h"
#include "server/people.h"

// Founding, joining, leaving; ranks, announcements and news.

namespace server::guilds {
namespace {

constexpr Position kRanks[] = {ordinary, builder, elder, vicePresident};  // as they rise

// --- In

/// Whether a guild may be called that; else he reads why not.
bool isFree(Visit& visit, const std::string& name) {
  if (name.empty()) return visit.refuse(refused, "请输入仙盟名字"), false;
  const Json::Value& guilds = all(visit);
  const bool isTaken = std::any_of(guilds.begin(), guilds.end(), [&](const auto& one) { return one["gname"] == name; });
  if (isTaken) visit.refuse(refused, "这个名字已经有仙盟用了");
  return !isTaken;
}

void createGuild(Visit& visit) {
  constexpr int kSpirit = 5'000'000, kPoints = 5000;
  const std::string name = visit.text("gname");
  if (own(visit)) return visit.refuse(refused, "您已经加入仙盟了");
  if (!isFree(visit, name)) return;
  const bool isForPoints = visit.number("currency") == ID_POINT_;
  if (isForPoints && !visit.pay(kPoints)) return;
  visit.reply["price"] = isForPoints ? thing(ID_POINT_, kPoints) : thing(ID_REWARD_SPIRIT_, kSpirit);
  visit.reply["point"] = visit.role["point"];
  found(visit, name);
  tellOwn(visit);
}

void apply(Visit& visit) {
  Json::Value* guild = find(visit, visit.number("gid"));
  if (!guild) return visit.refuse(refused, "该仙盟已经不在了");
  if (own(visit)) return visit.refuse(refused, "您已经加入仙盟了");
  if (today(visit, visit.role["left"]).isMember("guild")) return visit.refuse(refused, "今日无法再申请加入仙盟");
  const int least = getIntValueFromJson((*guild)["minpower"], 0);
  if (sayOf(visit.role, "power").asInt() < least)
    return visit.refuse(refused, ("战斗力达到" + std::to_string(least) + "才能申请").c_str());
  if (getIntValueFromJson((*guild)["verify"], 0))
    (*guild)["applicants"][visit.role["rid"].asString()] = Json::Int64(visit.now);
  else
    join(visit, *guild, ridOf(visit));
  if (visit.role.isMember("gid")) return tellOwn(visit);
  visit.reply["list"] = listOf(visit);
}

void listGuilds(Visit& visit) { visit.reply["list"] = listOf(visit, visit.number("offset"), visit.number("count")); }

void search(Visit& visit) {
  visit.reply["list"] = Json::arrayValue;
  for (Json::Value* guild : byRank(visit))
    if ((*guild)["gname"].asString().find(visit.text("gname")) != std::string::npos)
      visit.reply["list"].append(describe(visit, *guild));
}

void enterTown(Visit& visit) {
  own(visit);  // somebody may have let him in, or thrown him out
  Json::Value* guild = find(visit, visit.number("gid"));
  guild ? tellTown(visit, *guild) : visit.refuse(refused, "该仙盟已经不在了");
}

void listApplicants(Visit& visit, Json::Value& guild) {
  visit.reply["external"] = guild["external"];
  visit.reply["list"] = applicantsOf(visit, guild);
}

bool isInGuild(const Visit& visit, int rid) {
  Json::Value his;
  nameGuildOf(visit, rid, his);
  return his.isMember("gid");
}

void examine(Visit& visit, Json::Value& guild) {
  const int rid = visit.number("proposerrid");
  if (!guild["applicants"].removeMember(std::to_string(rid), nullptr)) {
    visit.reply["msg"] = "该申请已经处理过了";
  } else if (!visit.number("isapprove")) {
    visit.reply["msg"] = "已拒绝申请";
  } else if (isInGuild(visit, rid)) {
    visit.reply["msg"] = "对方已加入其他仙盟";
  } else {
    join(visit, guild, rid);
    visit.reply["msg"] = "已批准申请";
  }
  visit.reply["list"] = applicantsOf(visit, guild);
  visit.reply["members"] = membersOf(visit, guild);
}

// --- Out

/// He can't apply anywhere until tomorrow.
void sendAway(const Visit& visit, Json::Value& guild, int rid) {
  leave(visit, guild, rid);
  if (Json::Value* player = visit.world.findRole(Json::Value(rid))) today(visit, (*player)["left"])["guild"] = true;
}

void quit(Visit& visit, Json::Value& guild) {
  if (self(visit, guild)["position"] == president && guild["members"].size() > 1)
    return visit.refuse(refused, "盟主要等其他成员都离开后才能退出");
  note(visit, guild, ridOf(visit), "退出了仙盟");
  sendAway(visit, guild, ridOf(visit));
  visit.reply["msg"] = "您已退出仙盟";
  tellOwn(visit);
}

void kickOut(Visit& visit, Json::Value& guild) {
  const int rid = visit.number("firerid");
  if (rid == ridOf(visit) || !guild["members"].isMember(std::to_string(rid)))
    return visit.refuse(refused, "他不是仙盟成员");
  note(visit, guild, rid, "被请出了仙盟");
  sendAway(visit, guild, rid);
  visit.reply["msg"] = "已将他请出仙盟";
  visit.reply["list"] = membersOf(visit, guild);
}

// --- Office

void promote(Visit& visit, Json::Value& guild) {
  constexpr int kUp = 1;
  const int rid = visit.number("prid");
  if (!guild["members"].isMember(std::to_string(rid))) return visit.refuse(refused, "他不是仙盟成员");
  const bool up = visit.number("ispromotion") == kUp;
  Json::Value& position = guild["members"][std::to_string(rid)]["position"];
  const auto rank = std::ranges::find_if(kRanks, [&](Position one) { return position == one; });
  if (rank == std::end(kRanks) || (up ? rank + 1 == std::end(kRanks) : rank == std::begin(kRanks)))
    return visit.refuse(refused, "他的职位不能再调整了");
  position = up ? rank[1] : rank[-1];
  note(visit, guild, rid, up ? "升职了" : "降职了");
  visit.reply["members"] = membersOf(visit, guild);
}

void setTerms(Visit& visit, Json::Value& guild) {
  for (const char* key : {"minpower", "verify"}) guild[key] = visit.number(key);
}

template <const char* const& key>
void announce(Visit& visit, Json::Value& guild) {
  visit.reply[key] = guild[key] = visit.text(key);
}
constexpr const char *kExternal = "external", *kInternal = "internal";

void tellNews(Visit& visit, Json::Value& guild) {
  visit.reply["internal"] = guild["internal"];
  visit.reply["timeline"] = guild["timeline"];
}

void rename(Visit& visit, Json::Value& guild) {
  const std::string name = visit.text("new_gname");
  if (!isFree(visit, name)) return;
  guild["gname"] = name;
  visit.reply["price"] = thing(ID_GUILD_RENAME_ITEM_, 1);
}

const Actions entered = {{"ginfo", "{}", tellOwn},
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

const Greeting greeting([](Visit& visit) {
  if (own(visit)) return tellOwn(visit);
  visit.reply["ginfo"] = Json::objectValue;
});

}  // namespace
}  // namespace server::guilds
