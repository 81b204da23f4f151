/*
 * Finds guilds and handles the player's membership, contribution, prices and rewards. Requests of
 * members come in through `own`, which settles a pending application, founds or changes a guild if
 * a script asks for it, and brings the guild and the islands up to date before a handler sees
 * them. Handlers then charge with `take` and reward with `give`, which passes contribution on to
 * `credit` and `earn`. The functions work on references into the world's shared data, so changes
 * apply at once.
 */
#include "server/actions/guild/guilds.h"

#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"

namespace server::guilds {
namespace {

/// Changes a guild as a script wants it (guilds.h).
void change(const RequestContext& context, Json::Value& guild, Json::Value wish) {
  Json::Value wanted;
  self(context, guild).removeMember("seen");
  if (wish.removeMember("levels", &wanted))
    for (const std::string& building : wanted.getMemberNames()) {
      // Starts from an empty object, so works in progress and shields of the old building are
      // dropped.
      guild["buildings"][building] = Json::objectValue;
      guild["buildings"][building]["level"] = wanted[building];
    }
  if (wish.removeMember("stock", &wanted))
    for (const std::string& thing : wanted.getMemberNames()) guild["stock"][thing] = wanted[thing];
  if (wish.removeMember("invasion", &wanted)) {
    // Replaces the old invasion as a whole; an old "end" or "building" would otherwise apply to
    // the new one.
    guild["invasion"] = Json::objectValue;
    guild["invasion"]["begin"] = Json::Int64(context.now + number(wanted));
  }
  if (wish.removeMember("war", &wanted))
    setWar(guild, number(wanted["against"]), context.now + number(wanted["in"]),
           getLongValueFromJson(wanted["for"], kSecondsPerDay));
  if (wish.removeMember("battles", &wanted)) islands(context)["begin"] = Json::Int64(context.now + number(wanted));
  if (wish.removeMember("joined", &wanted))
    for (const Json::Value& rid : wanted) join(context, guild, number(rid));
  for (const char* own : {"position", "contribution"})
    if (wish.removeMember(own, &wanted)) self(context, guild)[own] = wanted;
  // The special members were removed from `wish` above, so what remains is copied as it is. A
  // "gname" therefore renames an existing guild.
  for (const std::string& rest : wish.getMemberNames()) guild[rest] = wish[rest];
}

/// Accepts the player's application to a guild whose president is a built-in character.
void hearAnswer(const RequestContext& context) {
  // A president without a role in the world is built-in and cannot answer, so the application is
  // accepted here. The first such guild wins, and the loop ends there.
  for (Json::Value& guild : all(context))
    if (guild["applicants"].isMember(context.role["rid"].asString()) && !context.world.findRole(presidentOf(guild)))
      return join(context, guild, ridOf(context));
}

}  // namespace

long noonOf(Weekday day, long after) {
  constexpr int kNoon = 12;
  // Moves on a day at a time until the weekday fits in local time: from Wednesday 13:00 to
  // Saturday it tries Thursday, Friday, Saturday.
  for (;; after += kSecondsPerDay) {
    const time_t noon = nextEvening(after, kNoon, 0);
    if (tm date{}; localtime_r(&noon, &date)->tm_wday == day) return noon;
  }
}

Json::Value* find(const RequestContext& context, int gid) {
  Json::Value& guilds = all(context);
  const std::string key = std::to_string(gid);
  if (!guilds.isMember(key)) return nullptr;
  goOn(context, guilds[key]);
  return &guilds[key];
}

Json::Value* own(const RequestContext& context) {
  Json::Value& role = context.role;
  if (!role.isMember("rid")) return nullptr;
  if (!role.isMember("gid")) hearAnswer(context);
  Json::Value wish = role.get("guild", Json::objectValue);
  // Checks "gid" again, because `hearAnswer` may just have set it.
  if (!role.isMember("gid") && wish["gname"].isString()) found(context, wish["gname"].asString());
  // Without a guild this looks for number 0, which does not exist as numbers start at 1, and so
  // gives null.
  Json::Value* guild = find(context, number(role.get("gid", 0)));
  // Removing the wish makes it apply once. Without a guild it stays in the role for a later
  // request.
  if (guild && role.removeMember("guild", &wish)) {
    change(context, *guild, wish);
    // Runs again so that changed times, such as an invasion that is already due, take effect in
    // this request.
    goOn(context, *guild);
  }
  if (guild) islands(context);  // decides battles that are due
  return guild;
}

bool isOwn(const RequestContext& context, const Json::Value& guild) {
  return context.role.get("gid", 0) == guild["gid"];
}

std::vector<Json::Value*> byRank(const RequestContext& context) {
  std::vector<Json::Value*> guilds;
  for (Json::Value& guild : all(context)) guilds.push_back(&guild);
  // Guilds with equal prosperity keep their order in `all`, which sorts numbers as text: "10"
  // comes before "2".
  std::ranges::stable_sort(guilds, std::greater(), [](const Json::Value* one) { return number((*one)["prosperity"]); });
  return guilds;
}

// --- The player as a member

Json::Value& self(const RequestContext& context, Json::Value& guild) {
  // Adds an empty record if the player is not in "members", so call it only with the player's own
  // guild.
  return guild["members"][std::to_string(ridOf(context))];
}

bool take(RequestContext& context, Json::Value& guild, const Json::Value& price) {
  const int id = number(price["A2"]), amount = number(price["A4"]);
  if (id == ID_POINT_) {
    if (!context.pay(amount)) return false;
    context.reply["point"] = context.role["point"];
  } else if (id == ID_GUILD_CONTRIBUTION_) {
    // Lowers the balance but not "contributiontotal": with 120 and a price of 50, 70 remain and
    // the total is unchanged.
    Json::Value& has = self(context, guild)["contribution"];
    if (number(has) < amount) return context.refuse(refused, "贡献不足"), false;
    context.reply["contribution"] = has = number(has) - amount;
  }
  context.reply["price"] = price;
  return true;
}

const Balance contribution("contribution", [](const RequestContext& context) {
  // Const references make a missing guild or member read as null; otherwise the lookup would add
  // empty records.
  const Json::Value &guilds = context.world.shared("guilds"), &role = context.role;
  return guilds[role["gid"].asString()]["members"][role["rid"].asString()]["contribution"];
});

void earn(Json::Value& member, int contribution) {
  for (const char* sum : {"contribution", "contributiontotal"}) member[sum] = number(member[sum]) + contribution;
}

void credit(RequestContext& context, Json::Value& guild, const Json::Value& things) {
  Json::Value& member = self(context, guild);
  const auto count = [&](const Json::Value& thing) {
    if (thing["A2"] == ID_GUILD_CONTRIBUTION_) earn(member, number(thing["A4"]));
  };
  // Iterating over a single item would visit its fields, so it is counted directly.
  if (things.isObject())
    count(things);
  else
    std::for_each(things.begin(), things.end(), count);
  context.reply["contribution"] = member["contribution"];
}

void give(RequestContext& context, Json::Value& guild, const Json::Value& things, int prosperity) {
  context.give("reward", things);
  credit(context, guild, things);
  if (!prosperity) return;
  context.reply["prosperity"] = guild["prosperity"] = number(guild["prosperity"]) + prosperity;
  context.reply["deltaprosperity"] = prosperity;
}

}  // namespace server::guilds
