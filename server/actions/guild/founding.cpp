/*
 * Creates the stored records of guilds and changes who belongs to them, inside the world's shared
 * "guilds" object. `all` fills that object with the built-in guilds when it is empty, so it has to
 * run before a guild is looked up or added. `found` creates a record, makes the sender its
 * president through `join`, and then invites applicants. `join` and `leave` keep two places in
 * step: the guild's "members" and the "gid" in a player's role.
 */
#include <algorithm>

#include "server/actions/guild/guilds.h"
#include "server/people.h"

namespace server::guilds {
namespace {

/// The built-in guilds. The first one accepts everyone at once, the second one examines applicants, all others also
/// want a very strong hero.
constexpr struct {
  const char *name, *declaration;
  int level;
} kFirst[] = {
    {"试炼盟", "来者不拒，一起修行。", 6}, {"听雨楼", "先喝杯茶，再谈入盟。", 5}, {"凌云阁", "不登绝顶，誓不还乡。", 8},
    {"万剑宗", "剑在人在。", 7},           {"归墟", "百川东到海。", 7},           {"白鹿洞", "读书之余，也除妖。", 6},
    {"星河渡", "夜里有人撑船。", 5},       {"青梅社", "煮酒，不论英雄。", 5},     {"不周山", "撞过的人都说硬。", 4},
    {"长生殿", "今天也活着。", 4},         {"松间月", "安静的仙盟。", 3},         {"半亩田", "种花，养鱼，打怪。", 2}};

Json::Value& create(Json::Value& guilds, const std::string& name, long now) {
  // Takes the lowest free number, so the number of a deleted guild is used again: with 1, 2 and 4
  // present, the new guild is 3.
  int gid = 1;
  while (guilds.isMember(std::to_string(gid))) ++gid;
  Json::Value& guild = guilds[std::to_string(gid)];
  guild["gid"] = gid, guild["gname"] = name, guild["dateline"] = Json::Int64(now);
  guild["internal"] = guild["external"] = "";
  guild["prosperity"] = guild["exp"] = guild["minpower"] = 0, guild["verify"] = 1;
  guild["members"] = guild["applicants"] = guild["stock"] = Json::objectValue;
  guild["timeline"] = Json::arrayValue;
  guild["buildings"][std::to_string(hall)]["level"] = 1;
  return guild;
}

// Writes only the guild's side of a membership; `join` also updates the role. Entering again
// resets the contribution to 0.
void enter(Json::Value& guild, int rid, Position position, long now) {
  Json::Value& member = guild["members"][std::to_string(rid)];
  member["position"] = position, member["dateline"] = Json::Int64(now);
  member["contribution"] = member["contributiontotal"] = member["lastbuilddate"] = 0;
  guild["applicants"].removeMember(std::to_string(rid));
}

void createFirst(Json::Value& guilds, long now) {
  constexpr int kTheStrongest = 500'000, kProsperity = 1500;
  constexpr long kAge = 100 * kSecondsPerDay;
  Json::ArrayIndex number = 0;
  // `guilds` is empty at the start, so entry 0 becomes guild 1, with person 0 as its president,
  // and so on.
  for (const auto& [name, declaration, level] : kFirst) {
    Json::Value& guild = create(guilds, name, now - kAge);
    enter(guild, people()[number]["rid"].asInt(), president, now - kAge);
    guild["external"] = declaration;
    // With 12 entries this falls from 12 * 1500 = 18000 for the first guild to 1500 for the last.
    guild["prosperity"] = kProsperity * static_cast<int>(std::size(kFirst) - number);
    guild["verify"] = number > 0 ? 1 : 0, guild["minpower"] = number > 1 ? kTheStrongest : 0;
    for (const int building : buildings()) guild["buildings"][std::to_string(building)]["level"] = level;
    ++number;
  }
  // `number` is 12 here, the first person who is not a president, so `people()` must have at least
  // 13 entries.
  enter(guilds["1"], people()[number]["rid"].asInt(), elder, now - kAge);
}

/// Adds two applicants to a new guild: built-in characters without a guild.
void invite(const Json::Value& guilds, Json::Value& guild, long now) {
  constexpr Json::ArrayIndex kApplicants = 2;
  // Searches from the end, because the first people lead the built-in guilds. The test comes
  // before the decrement, so the unsigned index stops at 0 without wrapping.
  for (Json::ArrayIndex i = people().size(); i-- > 0 && guild["applicants"].size() < kApplicants;) {
    const std::string rid = people()[i]["rid"].asString();
    if (std::none_of(guilds.begin(), guilds.end(), [&](auto& one) { return one["members"].isMember(rid); }))
      guild["applicants"][rid] = Json::Int64(now);
  }
}

}  // namespace

Json::Value& all(const RequestContext& context) {
  Json::Value& guilds = context.world.shared("guilds");
  // Also true for a value that was never set, which becomes an object here.
  if (guilds.empty()) createFirst(guilds = Json::objectValue, context.now);
  return guilds;
}

Json::Value& found(const RequestContext& context, const std::string& name) {
  Json::Value& guild = create(all(context), name, context.now);
  join(context, guild, ridOf(context), president);
  invite(all(context), guild, context.now);
  return guild;
}

void join(const RequestContext& context, Json::Value& guild, int rid, Position position) {
  enter(guild, rid, position, context.now);
  // Built-in characters have no role in the world, so for them only the guild's record changes.
  if (Json::Value* player = context.world.findRole(Json::Value(rid))) (*player)["gid"] = guild["gid"];
  note(context, guild, rid, position == president ? "创建了仙盟" : "加入了仙盟");
}

void leave(const RequestContext& context, Json::Value& guild, int rid) {
  guild["members"].removeMember(std::to_string(rid));
  if (Json::Value* player = context.world.findRole(Json::Value(rid))) player->removeMember("gid");
  // After this `guild` refers to a deleted value, so callers must not use it once the last member
  // has left.
  if (guild["members"].empty()) context.world.shared("guilds").removeMember(guild["gid"].asString());
}

void note(const RequestContext& context, Json::Value& guild, int rid, const char* deed) {
  constexpr Json::ArrayIndex kKept = 30;
  const Json::Value& person = findPerson(context.world, Json::Value(rid));
  Json::Value news;
  news["roleid"] = person["roleid"], news["dateline"] = Json::Int64(context.now);
  news["msg"] = person["rolename"].asString() + deed;
  guild["timeline"].insert(0, std::move(news));  // newest first
  // The minimum keeps `resize` from padding a short list with nulls; a 31st entry drops the
  // oldest.
  guild["timeline"].resize(std::min(guild["timeline"].size(), kKept));
}

}  // namespace server::guilds
