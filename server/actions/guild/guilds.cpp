#include "server/actions/guild/guilds.h"

#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"

namespace server::guilds {
namespace {

/// What a script wants to be different there.
void change(const Visit& visit, Json::Value& guild, Json::Value wish) {
  Json::Value wanted;
  self(visit, guild).removeMember("seen");
  if (wish.removeMember("levels", &wanted))
    for (const std::string& building : wanted.getMemberNames()) {
      guild["buildings"][building] = Json::objectValue;
      guild["buildings"][building]["level"] = wanted[building];
    }
  if (wish.removeMember("stock", &wanted))
    for (const std::string& thing : wanted.getMemberNames()) guild["stock"][thing] = wanted[thing];
  if (wish.removeMember("invasion", &wanted)) {
    guild["invasion"] = Json::objectValue;
    guild["invasion"]["begin"] = Json::Int64(visit.now + number(wanted));
  }
  if (wish.removeMember("war", &wanted))
    setWar(guild, number(wanted["against"]), visit.now + number(wanted["in"]),
           getLongValueFromJson(wanted["for"], kSecondsPerDay));
  if (wish.removeMember("battles", &wanted)) islands(visit)["begin"] = Json::Int64(visit.now + number(wanted));
  if (wish.removeMember("joined", &wanted))
    for (const Json::Value& rid : wanted) join(visit, guild, number(rid));
  for (const char* own : {"position", "contribution"})
    if (wish.removeMember(own, &wanted)) self(visit, guild)[own] = wanted;
  for (const std::string& rest : wish.getMemberNames()) guild[rest] = wish[rest];
}

/// One that no player leads agrees when he looks again.
void hearAnswer(const Visit& visit) {
  for (Json::Value& guild : all(visit))
    if (guild["applicants"].isMember(visit.role["rid"].asString()) && !visit.world.findRole(presidentOf(guild)))
      return join(visit, guild, ridOf(visit));
}

}  // namespace

long noonOf(Weekday day, long after) {
  constexpr int kNoon = 12;
  for (;; after += kSecondsPerDay) {
    const time_t noon = nextEvening(after, kNoon, 0);
    if (tm date{}; localtime_r(&noon, &date)->tm_wday == day) return noon;
  }
}

Json::Value* find(const Visit& visit, int gid) {
  Json::Value& guilds = all(visit);
  const std::string key = std::to_string(gid);
  if (!guilds.isMember(key)) return nullptr;
  goOn(visit, guilds[key]);
  return &guilds[key];
}

Json::Value* own(const Visit& visit) {
  Json::Value& role = visit.role;
  if (!role.isMember("rid")) return nullptr;
  if (!role.isMember("gid")) hearAnswer(visit);
  Json::Value wish = role.get("guild", Json::objectValue);
  if (!role.isMember("gid") && wish["gname"].isString()) found(visit, wish["gname"].asString());
  Json::Value* guild = find(visit, number(role.get("gid", 0)));
  if (guild && role.removeMember("guild", &wish)) {
    change(visit, *guild, wish);
    goOn(visit, *guild);
  }
  if (guild) islands(visit);  // perhaps they have fought meanwhile
  return guild;
}

bool isOwn(const Visit& visit, const Json::Value& guild) { return visit.role.get("gid", 0) == guild["gid"]; }

std::vector<Json::Value*> byRank(const Visit& visit) {
  std::vector<Json::Value*> guilds;
  for (Json::Value& guild : all(visit)) guilds.push_back(&guild);
  std::ranges::stable_sort(guilds, std::greater(), [](const Json::Value* one) { return number((*one)["prosperity"]); });
  return guilds;
}

// --- Whoever asks, as its member

Json::Value& self(const Visit& visit, Json::Value& guild) { return guild["members"][std::to_string(ridOf(visit))]; }

bool take(Visit& visit, Json::Value& guild, const Json::Value& price) {
  const int id = number(price["A2"]), amount = number(price["A4"]);
  if (id == ID_POINT_) {
    if (!visit.pay(amount)) return false;
    visit.reply["point"] = visit.role["point"];
  } else if (id == ID_GUILD_CONTRIBUTION_) {
    Json::Value& has = self(visit, guild)["contribution"];
    if (number(has) < amount) return visit.refuse(refused, "贡献不足"), false;
    visit.reply["contribution"] = has = number(has) - amount;
  }
  visit.reply["price"] = price;
  return true;
}

const Balance contribution("contribution", [](const Visit& visit) {
  const Json::Value &guilds = visit.world.shared("guilds"), &role = visit.role;
  return guilds[role["gid"].asString()]["members"][role["rid"].asString()]["contribution"];
});

void earn(Json::Value& member, int contribution) {
  for (const char* sum : {"contribution", "contributiontotal"}) member[sum] = number(member[sum]) + contribution;
}

void credit(Visit& visit, Json::Value& guild, const Json::Value& things) {
  Json::Value& member = self(visit, guild);
  const auto count = [&](const Json::Value& thing) {
    if (thing["A2"] == ID_GUILD_CONTRIBUTION_) earn(member, number(thing["A4"]));
  };
  if (things.isObject())
    count(things);
  else
    std::for_each(things.begin(), things.end(), count);
  visit.reply["contribution"] = member["contribution"];
}

void give(Visit& visit, Json::Value& guild, const Json::Value& things, int prosperity) {
  visit.give("reward", things);
  credit(visit, guild, things);
  if (!prosperity) return;
  visit.reply["prosperity"] = guild["prosperity"] = number(guild["prosperity"]) + prosperity;
  visit.reply["deltaprosperity"] = prosperity;
}

}  // namespace server::guilds
