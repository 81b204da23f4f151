#include <random>

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/people.h"
#include "server/tables.h"

// Battles for islands, and their recorded fights. Each guild sends its people one after the other; who is far stronger
// wins, whatever chance brings, so nobody has had to fight here before.

namespace server::guilds {
namespace {

constexpr size_t kFighters = 3, kFightsAtMost = 100;

enum When { lastWeek, thisWeek, toCome };

constexpr struct Battle {
  int island, guilds[2];  // the first one holds it
  When when;
  Json::ArrayIndex fighters[2][kFighters] = {};  // places in `people()`
} kBattles[] = {{1, {2, 7}, lastWeek, {{1, 9, 10}, {6, 7, 5}}},
                {1, {7, 5}, lastWeek, {{3, 2, 14}, {8, 7, 6}}},
                {3, {4, 6}, thisWeek, {{6, 7, 8}, {3, 11, 10}}},
                {3, {6, 9}, toCome}};
const int kBattleCount = static_cast<int>(std::size(kBattles));

/// One against one, or somebody for whom nobody was left.
struct Fight {
  const Json::Value* fighters[2] = {};
  int wonBefore[2] = {};
  int winner = 0;
};

/// Who has won twice may go.
std::vector<Fight> fightsOf(const Battle& battle) {
  constexpr int kEnough = 2;
  std::vector<Fight> fights;
  size_t next[2] = {};
  int won[2] = {};
  while (next[0] < kFighters || next[1] < kFighters) {
    Fight fight{.wonBefore = {won[0], won[1]}};
    int power[2] = {};
    for (const int side : {0, 1}) {
      if (next[side] == kFighters) continue;
      fight.fighters[side] = &people()[battle.fighters[side][next[side]]];
      power[side] = sayOf(*fight.fighters[side], "power").asInt();
    }
    fight.winner = power[0] > power[1] ? 0 : 1;
    const int loser = 1 - fight.winner;
    const bool isOne = !fight.fighters[loser];
    if (!isOne) ++next[loser], won[loser] = 0;
    if (isOne || ++won[fight.winner] == kEnough) ++next[fight.winner], won[fight.winner] = 0;
    fights.push_back(fight);
  }
  return fights;
}

/// Null when it hasn't been fought.
const Battle* findBattle(int id) {
  return 0 < id && id <= kBattleCount && kBattles[id - 1].when != toCome ? &kBattles[id - 1] : nullptr;
}

Json::Value nameGuild(const Visit& visit, int gid) {
  const Json::Value* guild = find(visit, gid);
  Json::Value said;
  said["gid"] = gid, said["gname"] = guild ? (*guild)["gname"] : "（已解散）";
  said["prosperity"] = guild ? (*guild)["prosperity"] : 0;
  said["glevel"] = guild ? levelOf(*guild, hall) : 1;
  return said;
}

void listRecordings(Visit& visit) {
  const int id = visit.number("battleid");
  const Battle* battle = findBattle(id);
  if (!battle) return visit.refuse(refused, "战报已过期");
  int recording = id * static_cast<int>(kFightsAtMost);
  for (const Fight& fight : fightsOf(*battle)) {
    Json::Value& said = visit.reply["recordinglist"].append({});
    said["recordingid"] = ++recording;
    for (const int side : {0, 1})
      if (fight.fighters[side])
        said["roles"][std::to_string(side + 1)] = describeFighter(visit, (*fight.fighters[side])["rid"]);
    if (fight.fighters[0] && fight.fighters[1]) said["winnerrid"] = (*fight.fighters[fight.winner])["rid"];
  }
}

/// About what he has at the beginning of a duel.
double healthOf(const Json::Value& role) {
  constexpr int kInDuels = 10;
  const Json::Value& born = rowOf("role", role["roleid"].asInt());
  double health = born["base_hp"].asDouble() + born["base_hp_factor"].asDouble() * sayOf(role, "rolelv").asInt();
  for (const Json::Value& piece : sayOf(role, "eqlist")) health += getFloatValueFromJson(piece[HP], 0);
  return kInDuels * health;
}

void playRecording(Visit& visit) {
  constexpr double kLeft = .7;  // after a fight
  constexpr unsigned kNumbers = 300, kHighest = 9999;
  const int id = visit.number("recordingid"), perBattle = static_cast<int>(kFightsAtMost);
  const Battle* battle = findBattle(id / perBattle);
  const std::vector<Fight> fights = battle ? fightsOf(*battle) : std::vector<Fight>();
  const size_t number = static_cast<size_t>(id % perBattle) - 1;
  if (number >= fights.size() || !fights[number].fighters[0] || !fights[number].fighters[1])
    return visit.refuse(refused, "录像已过期");
  for (const int side : {0, 1}) {
    const Json::Value& fighter = *fights[number].fighters[side];
    Json::Value& said = visit.reply[side ? "role2" : "role1"] = sayOf(fighter, "rival");
    if (fights[number].wonBefore[side]) said["hp"] = kLeft * healthOf(fighter);
  }
  std::mt19937 chance(static_cast<unsigned>(id));
  visit.reply["randmin"] = 0, visit.reply["randmax"] = kHighest;
  for (unsigned i = 0; i < kNumbers; ++i) visit.reply["randlist"].append(chance() % (kHighest + 1));
  visit.reply["wastagenum"] = 1;
}

const Actions entered = {{"girecordinglist", R"({"recordinglist": []})", listRecordings},
                         {"giplayrecording", "{}", playRecording}};

}  // namespace

void tellBattles(const Visit& visit, int island, Json::Value& said) {
  said["guildrecording"] = said["battlerecording"] = Json::arrayValue;
  said["isjoinstopped"] = 0;
  for (int id = 1; id <= kBattleCount; ++id) {
    const Battle& battle = kBattles[id - 1];
    if (battle.island != island) continue;
    const Json::Value challenger = nameGuild(visit, battle.guilds[1]);
    Json::Value& told = said[battle.when == lastWeek ? "guildrecording" : "battlerecording"].append(challenger);
    if (battle.when != lastWeek) said["isjoinstopped"] = 1, said["competitors"].append(challenger);
    if (battle.when == toCome) {
      told["starttime"] = "今晚 21:00";
      continue;
    }
    told["battleid"] = id, told["iswin"] = fightsOf(battle).back().winner == 0 ? 1 : 0;
    for (const int gid : battle.guilds) told["players"].append(nameGuild(visit, gid));
  }
}

}  // namespace server::guilds
