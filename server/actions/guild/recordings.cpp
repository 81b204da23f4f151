#include <algorithm>
#include <random>

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/people.h"
#include "server/rivals.h"
#include "server/tables.h"

// Battles for islands, and their recorded fights. Each guild sends its fighters one after the other. The server doesn't
// play these fights: the higher power wins. So it makes the fighters of one guild far stronger or far weaker than their
// opponents. Then a client that plays a recording gets the same winner, whatever the random numbers.

namespace server::guilds {
namespace {

constexpr int kFightsAtMost = 100;

// --- Fighters

bool isPlayed(const RequestContext& context, const Json::Value& guild) {
  const std::vector<std::string> members = guild["members"].getMemberNames();
  return std::ranges::any_of(members, [&](auto& rid) { return context.world.findRole(Json::Value(std::stoi(rid))); });
}

/// Returns a copy of what a fight needs of a role, since the role may change before a client plays the fight.
Json::Value copyFighter(const Json::Value& role) {
  Json::Value copy;
  for (const char* key : {"rid", "roleid", "rolename"}) copy[key] = role[key];
  for (const char* word : {"suitid", "weaponid", "power"}) copy[word] = profileValue(role, word);
  for (const char* word : {"rolelv", "roleskill"}) copy["savedata"]["role"][word] = profileValue(role, word);
  copy["savedata"]["bag"]["item"] = profileValue(role, "eqlist");
  return copy;
}

/// Returns the squad without members who have no gear.
Json::Value squadOf(const RequestContext& context, const Json::Value& guild, int island) {
  Json::Value squad(Json::arrayValue);
  for (const Json::Value& rid : squadFor(context, guild, island))
    if (const Json::Value& role = findPerson(context.world, rid); !profileValue(role, "eqlist").empty())
      squad.append(copyFighter(role));
  return squad;
}

/// Returns three built-in characters who aren't in the other team.
Json::Value neighboursOf(const Json::Value& guild, const Json::Value& others) {
  constexpr Json::ArrayIndex kFighters = 3;
  Json::Value team(Json::arrayValue);
  for (Json::ArrayIndex i = 0; i < people().size() && team.size() < kFighters; ++i) {
    const Json::Value& one = people()[(guild["gid"].asUInt() + i) % people().size()];
    if (std::ranges::none_of(others, [&](auto& other) { return other["rid"] == one["rid"]; }))
      team.append(copyFighter(one));
  }
  return team;
}

/// Makes every second fighter far stronger than the strongest of the others, and the rest far weaker than the weakest.
void setApart(const RequestContext& context, Json::Value& team, Json::Value others) {
  constexpr int kLevelDivisor = 8;  // weak fighters lose most of their level, which could win without gear
  if (others.empty()) return;
  const auto [weakest, strongest] = std::ranges::minmax_element(
      others, [](auto& one, auto& other) { return one["power"].asInt() < other["power"].asInt(); });
  for (Json::ArrayIndex i = 0; i < team.size(); ++i) {
    const bool isStronger = i % 2 != 0;
    Json::Value& opponent = isStronger ? *strongest : *weakest;
    team[i] =
        matched({context.request, context.now, context.world, opponent, context.reply}, team[i], isStronger ? 10 : .2f);
    team[i]["power"] = static_cast<int>(opponent["power"].asInt() * (isStronger ? 1.5 : .6));
    if (isStronger) continue;
    Json::Value& role = team[i]["savedata"]["role"];
    role["rolelv"] = role["rolelv"].asInt() / kLevelDivisor;
    role.removeMember("roleskill");  // the role then gets skills that fit its new level
  }
}

// --- Course of a battle

/// Returns the fights of a battle: {"roles": [one fighter of each team], "wins": [how many fights each has won before],
/// "winner": 0 or 1}. A fighter who has won twice is replaced. In the last fight, one of the two may be null.
Json::Value fightsOf(const Json::Value (&teams)[2]) {
  constexpr int kEnough = 2;
  Json::Value fights(Json::arrayValue);
  Json::ArrayIndex next[2] = {};
  int wins[2] = {};
  const auto isLeft = [&](int side) { return next[side] < teams[side].size(); };
  while (isLeft(0) || isLeft(1)) {
    Json::Value& fight = fights.append({});
    int power[2] = {};
    for (const int side : {0, 1}) {
      const Json::Value& fighter = teams[side][next[side]];  // null after the last one
      fight["roles"][side] = fighter, fight["wins"][side] = wins[side];
      power[side] = number(fighter["power"]);
    }
    const int winner = power[0] > power[1] ? 0 : 1, loser = 1 - winner;
    fight["winner"] = winner;
    if (!isLeft(loser)) break;
    ++next[loser], wins[loser] = 0;
    if (++wins[winner] == kEnough) ++next[winner], wins[winner] = 0;
  }
  return fights;
}

// --- Recordings for clients

const Json::Value& findBattle(const RequestContext& context, int id) {
  for (const Json::Value& island : std::as_const(islands(context))["islands"])
    for (const char* week : {"battles", "former"})
      for (const Json::Value& battle : island[week])
        if (battle["battleid"] == id) return battle;
  return Json::Value::nullSingleton();
}

void listRecordings(RequestContext& context) {
  const int id = context.number("battleid");
  const Json::Value& battle = findBattle(context, id);
  if (battle.isNull()) return context.refuse(refused, "战报已过期");
  int recording = id * kFightsAtMost;
  for (const Json::Value& fight : battle["fights"]) {
    Json::Value& said = context.reply["recordinglist"].append({});
    said["recordingid"] = recording++;
    const Json::Value& roles = fight["roles"];
    for (const int side : {0, 1})
      if (const Json::Value& role = roles[side]; !role.isNull()) {
        Json::Value& shown = said["roles"][std::to_string(side + 1)] = describeFighter(context, role);
        shown["power"] = role["power"];
      }
    if (!roles[0].isNull() && !roles[1].isNull()) said["winnerrid"] = roles[number(fight["winner"])]["rid"];
  }
}

/// Returns about how many HP a role has at the beginning of a duel.
double healthOf(const Json::Value& role) {
  constexpr int kInDuels = 10;
  const Json::Value& born = rowOf("role", role["roleid"].asInt());
  double health = born["base_hp"].asDouble() + born["base_hp_factor"].asDouble() * profileValue(role, "rolelv").asInt();
  for (const Json::Value& piece : profileValue(role, "eqlist")) health += getFloatValueFromJson(piece[HP], 0);
  return kInDuels * health;
}

void playRecording(RequestContext& context) {
  constexpr double kLeft = .7;  // share of the HP after a fight
  constexpr unsigned kNumbers = 300, kHighest = 9999;
  const int id = context.number("recordingid");
  const Json::Value& fights = findBattle(context, id / kFightsAtMost)["fights"];
  const Json::Value &fight = fights[static_cast<Json::ArrayIndex>(id % kFightsAtMost)], &roles = fight["roles"];
  if (roles[0].isNull() || roles[1].isNull()) return context.refuse(refused, "录像已过期");
  for (const int side : {0, 1}) {
    Json::Value& said = context.reply[side ? "role2" : "role1"] = profileValue(roles[side], "rival");
    if (fight["wins"][side] != 0) said["hp"] = kLeft * healthOf(roles[side]);
  }
  std::mt19937 chance(static_cast<unsigned>(id));
  context.reply["randmin"] = 0, context.reply["randmax"] = kHighest;
  for (unsigned i = 0; i < kNumbers; ++i) context.reply["randlist"].append(chance() % (kHighest + 1));
  context.reply["wastagenum"] = 1;
}

const Actions registration = {{"girecordinglist", R"({"recordinglist": []})", listRecordings},
                              {"giplayrecording", "{}", playRecording}};

Json::Value nameGuild(const Json::Value& guild) {
  Json::Value said;
  for (const char* key : {"gid", "gname", "prosperity"}) said[key] = guild[key];
  said["glevel"] = levelOf(guild, hall);
  return said;
}

}  // namespace

Json::Value fight(const RequestContext& context, int island, const Json::Value& host, const Json::Value& challenger) {
  const Json::Value* guilds[] = {&host, &challenger};
  const int own = isPlayed(context, host) && !isPlayed(context, challenger) ? 0 : 1;
  Json::Value teams[2];
  for (const int side : {own, 1 - own})
    teams[side] = isPlayed(context, *guilds[side]) ? squadOf(context, *guilds[side], island)
                                                   : neighboursOf(*guilds[side], teams[own]);
  setApart(context, teams[1 - own], teams[own]);
  Json::Value battle = nameGuild(challenger);
  for (const Json::Value* guild : guilds) battle["players"].append(nameGuild(*guild));
  battle["fights"] = fightsOf(teams);
  battle["iswin"] = battle["fights"].empty() || battle["fights"][battle["fights"].size() - 1]["winner"] == 0 ? 1 : 0;
  return battle;
}

}  // namespace server::guilds
