#include <algorithm>

#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/people.h"

// Wars between two guilds: five teams of each meet five of the other, and each member fights once. Whoever asks sees
// his own side as the attackers.

namespace server::guilds {
namespace {

constexpr int kTeams = 5;
enum Fought : int { notYet, won, lost };

bool isOn(const Visit& visit, const Json::Value& war) {
  return war.isObject() && getLongValueFromJson(war["until"], visit.now + 1) > visit.now;
}

/// Who has declared the war that this guild is in; null at peace.
Json::Value* aggressor(const Visit& visit, const Json::Value& guild) {
  for (Json::Value& one : all(visit))
    if (isOn(visit, one["war"]) && (one["gid"] == guild["gid"] || one["war"]["against"] == guild["gid"])) return &one;
  return nullptr;
}

/// The war of whoever asks.
struct Front {
  Json::Value &fought, &own, &other;

  Fought stateOf(const Json::Value& rid) const {
    return static_cast<Fought>(getIntValueFromJson(fought[rid.asString()], notYet));
  }
  void note(const Json::Value& winner, const Json::Value& loser) const {
    fought[winner.asString()] = won, fought[loser.asString()] = lost;
  }
  int count(const Json::Value& team, Fought state) const {
    return static_cast<int>(std::count_if(team.begin(), team.end(), [&](auto& rid) { return stateOf(rid) == state; }));
  }
};

struct Pair {
  Json::Value attack{Json::arrayValue}, defense{Json::arrayValue};
};

/// A guild that has laid out no teams sends whoever lives here and isn't with the other one.
Pair teamsOf(const Front& front, int team) {
  constexpr Json::ArrayIndex kFirst[] = {0, 7, 9, 11, 13, 15};  // one large team, and four small ones
  Pair pair;
  if (team < 1 || team > kTeams) return pair;
  const auto index = static_cast<Json::ArrayIndex>(team - 1);
  const auto add = [&](const Json::Value& guild, Json::Value& side) {
    for (const Json::Value& rid : guild["deployment"]["teams"][index])
      if (guild["members"].isMember(rid.asString())) side.append(rid);
  };
  add(front.own, pair.attack);
  if (front.other.isMember("deployment"))
    add(front.other, pair.defense);
  else
    for (Json::ArrayIndex i = kFirst[index]; i < kFirst[team]; ++i)
      if (const Json::Value& rid = people()[i]["rid"]; !front.own["members"].isMember(rid.asString()))
        pair.defense.append(rid);
  return pair;
}

/// For an action about the war; there may be none any more.
template <void (*act)(Visit&, const Front&)>
void atWar(Visit& visit) {
  Json::Value* guild = own(visit);
  Json::Value* first = guild ? aggressor(visit, *guild) : nullptr;
  if (!first) return;
  Json::Value& war = (*first)["war"];
  Json::Value* other = first == guild ? find(visit, getIntValueFromJson(war["against"], 0)) : first;
  if (other) act(visit, {war["fought"], *guild, *other});
}

Json::Value scoreOf(const Visit& visit, const Front& front, int team) {
  constexpr int kDraw = -1;
  const auto [attack, defense] = teamsOf(front, team);
  const int ours = front.count(attack, won), theirs = front.count(defense, won);
  Json::Value score;
  score["attack_win_count"] = ours, score["defense_win_count"] = theirs;
  score["is_me_in"] = std::ranges::find(attack, Json::Value(ridOf(visit))) != attack.end();
  score["win_type"] = attack.empty() || defense.empty();  // nobody need fight
  score["win_gid"] = 0;
  if (front.count(attack, notYet) && front.count(defense, notYet)) return score;
  const int lead = ours - theirs + static_cast<int>(defense.empty()) - static_cast<int>(attack.empty());
  score["win_gid"] = lead > 0 ? front.own["gid"] : lead < 0 ? front.other["gid"] : Json::Value(kDraw);
  return score;
}

void tellWar(Visit& visit, const Front& front) {
  constexpr int kFought = 2;
  visit.reply["type"] = kFought;
  for (int team = 1; team <= kTeams; ++team) visit.reply["win_info"].append(scoreOf(visit, front, team));
}

void tellTeams(Visit& visit, const Front& front) {
  const auto [attack, defense] = teamsOf(front, visit.number("team_idx"));
  const auto describe = [&](const Json::Value& team) {
    Json::Value said(Json::arrayValue);
    for (const Json::Value& rid : team) said.append(describeFighter(visit, rid))["battle_state"] = front.stateOf(rid);
    return said;
  };
  visit.reply["win_sum"] = front.count(attack, won);
  visit.reply["attack"] = describe(attack), visit.reply["defense"] = describe(defense);
}

void begin(Visit& visit, const Front& front) {
  if (front.stateOf(visit.request["target_rid"]) == notYet) return;
  visit.reply["errorMsg"] = "对手已经战斗过了，请重新选择";
  tellTeams(visit, front);
}

/// When he has fought, the others of his team do: the stronger one wins.
void hearResult(Visit& visit, const Front& front) {
  const Json::Value self = ridOf(visit), rival = visit.number("target_rid");
  if (front.stateOf(self) != notYet) return;
  visit.request["iswin"].asBool() ? front.note(self, rival) : front.note(rival, self);
  const auto [attack, defense] = teamsOf(front, visit.number("team_idx"));
  const auto powerOf = [&](const Json::Value& rid) { return sayOf(findPerson(visit.world, rid), "power").asInt(); };
  const auto isFree = [&](const Json::Value& rid) { return front.stateOf(rid) == notYet; };
  for (const Json::Value& one : attack) {
    const auto other = std::find_if(defense.begin(), defense.end(), isFree);
    if (other == defense.end()) return;
    if (isFree(one) && !visit.world.findRole(one))
      powerOf(one) > powerOf(*other) ? front.note(one, *other) : front.note(*other, one);
  }
}

/// This week's, beside those that are always told.
void tellNews(Visit& visit) {
  constexpr Json::ArrayIndex kThisWeek = 1;
  for (const Json::Value& guild : all(visit)) {
    if (!isOn(visit, guild["war"])) continue;
    Json::Value& war = visit.reply["infolist"][kThisWeek]["msg"].append({});
    war["war_state"] = 2, war["attack_gid"] = guild["gid"], war["defense_gid"] = guild["war"]["against"];
  }
}

const Actions entered = {{"gmakewar", R"({"type": 1, "win_info": []})", atWar<tellWar>},
                         {"gbattleteaminfo", R"({"win_sum": 0, "attack": [], "defense": []})", atWar<tellTeams>},
                         {"genterdeclarewar", R"({"$person.target_rid": "$rival"})", atWar<begin>},
                         {"gexitdeclarewar", "{}", atWar<hearResult>},
                         {"gserverwarinfo",
                          R"({"infolist": [{"start_time": "$now-604800", "end_time": "$now-86400", "msg": [
         {"war_state": 3, "attack_gid": 1, "attack_win_count": 3, "defense_gid": 2, "defense_win_count": 2},
         {"war_state": 3, "attack_gid": 5, "attack_win_count": 1, "defense_gid": 3, "defense_win_count": 4}]},
         {"start_time": "$now", "end_time": "$now+518400", "msg": [
         {"war_state": 2, "attack_gid": 2, "defense_gid": 6}, {"war_state": 1, "attack_gid": 4, "defense_gid": 1}]}]})",
                          tellNews}};

}  // namespace

int warOf(const Visit& visit, const Json::Value& guild) {
  const Json::Value* first = aggressor(visit, guild);
  return first ? getIntValueFromJson((*first)["gid"], 0) : 0;
}

bool beginWar(Visit& visit, Json::Value& guild, int against) {
  constexpr long kDay = 24L * 3600;
  const Json::Value* other = find(visit, against);
  if (!other) return visit.refuse(refused, "该仙盟已经不在了"), false;
  if (warOf(visit, guild)) return visit.refuse(refused, "仙盟正在交战中"), false;
  if (Json::Value* former = aggressor(visit, *other)) former->removeMember("war");
  guild["war"] = Json::objectValue;
  guild["war"]["against"] = against, guild["war"]["until"] = Json::Int64(visit.now + kDay);
  return true;
}

}  // namespace server::guilds
