#include <algorithm>
#include <optional>
#include <set>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/rivals.h"

// Wars between two guilds. They are declared from Monday on, and last from Saturday noon to Sunday noon. Five teams of
// each guild meet, and each member fights once. Players always see their own guild as the attacker.

namespace server::guilds {
namespace {

constexpr int kTeams = 5, kDraw = -1;
constexpr long kWeek = 7 * kSecondsPerDay, kMondayToNoon = 5 * kSecondsPerDay + kHalfDay;  // until noon of Saturday
enum Fought : int { notYet, won, lost };
enum Stage : int { preparing = 1, fighting, over };

std::pair<long, long> timesOf(const Json::Value& war) { return {timeIn(war["begin"]), timeIn(war["until"])}; }

Stage stageOf(const RequestContext& context, const Json::Value& war) {
  const std::pair<long, long> times = timesOf(war);
  return context.now < times.first ? preparing : context.now < times.second ? fighting : over;
}

/// A war from the view of one guild, `own`: the player's guild, or in `endWars` the one that has declared the war.
struct Front {
  Json::Value &war, &own, &other;

  Fought stateOf(const Json::Value& rid) const {
    return static_cast<Fought>(getIntValueFromJson(war["fought"][rid.asString()], notYet));
  }
  void note(const Json::Value& winner, const Json::Value& loser) const {
    war["fought"][winner.asString()] = won, war["fought"][loser.asString()] = lost;
  }
  int count(const Json::Value& team, Fought state) const {
    return static_cast<int>(std::count_if(team.begin(), team.end(), [&](auto& rid) { return stateOf(rid) == state; }));
  }
  Json::Value winner(int lead) const { return lead > 0 ? own["gid"] : lead < 0 ? other["gid"] : Json::Value(kDraw); }
};

struct Pair {
  Json::Value attack{Json::arrayValue}, defense{Json::arrayValue};
};

/// Returns both sides of a team. If `other` has no deployment, it sends built-in characters who aren't members of
/// `own`.
Pair teamsOf(const Front& front, int team) {
  constexpr Json::ArrayIndex kFirst[] = {0, 7, 9, 11, 13, 15};  // index of each team's first built-in character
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

/// Returns how many victories `own` is ahead in a team, or nullopt while both sides can still fight.
std::optional<int> endOf(const Front& front, int team) {
  const auto [attack, defense] = teamsOf(front, team);
  if (front.count(attack, notYet) && front.count(defense, notYet)) return {};
  return front.count(attack, won) - front.count(defense, won) + static_cast<int>(defense.empty()) -
         static_cast<int>(attack.empty());
}

// --- Course of a war

/// Decides fights without the players. Built-in characters fight as soon as they can, the heroes of players only at the
/// end of the war. The stronger fighter wins.
void fightOn(const RequestContext& context, const Front& front, bool isLastHour) {
  const auto powerOf = [&](const Json::Value& rid) {
    return profileValue(findPerson(context.world, rid), "power").asInt();
  };
  const auto isFree = [&](const Json::Value& rid) {
    return front.stateOf(rid) == notYet && (isLastHour || !context.world.findRole(rid));
  };
  for (int team = 1; team <= kTeams; ++team) {
    const auto [attack, defense] = teamsOf(front, team);
    for (const Json::Value& one : attack) {
      const auto other = std::find_if(defense.begin(), defense.end(), isFree);
      if (other == defense.end()) break;
      if (isFree(one)) powerOf(one) > powerOf(*other) ? front.note(one, *other) : front.note(*other, one);
    }
  }
}

/// Changes a guild's prosperity and its members' contribution after a war. Players also get a letter.
void tellEnd(const RequestContext& context, const Front& front, Json::Value& guild) {
  constexpr int kWon = 1000, kLost = 1300, kFought = 300, kStayed = 100;
  const bool isDraw = front.war["winner"] == kDraw, hasWon = front.war["winner"] == guild["gid"];
  const std::string other = (guild["gid"] == front.own["gid"] ? front.other : front.own)["gname"].asString();
  const std::string news = isDraw   ? "与" + other + "战成平手"
                           : hasWon ? "战胜了" + other + "，繁荣度增加" + std::to_string(kWon)
                                    : "败给了" + other + "，繁荣度减少" + std::to_string(kLost);
  if (!isDraw) guild["prosperity"] = std::max(0, number(guild["prosperity"]) + (hasWon ? kWon : -kLost));
  note(context, guild, presidentOf(guild), ("率领仙盟" + news).c_str());
  for (const std::string& rid : guild["members"].getMemberNames()) {
    const int contribution = !hasWon ? 0 : front.stateOf(rid) == notYet ? kStayed : kFought;
    earn(guild["members"][rid], contribution);
    if (Json::Value* player = context.world.findRole(rid))
      sendLetter(*player,
                 ("仙盟" + news + (hasWon ? "，你得到" + std::to_string(contribution) + "贡献。" : "。")).c_str(),
                 Json::arrayValue);
  }
}

/// Decides the war if all five teams have a result. The guild that has won more of them wins.
void decide(const RequestContext& context, const Front& front) {
  if (front.war.isMember("winner")) return;
  int lead = 0;
  Json::Value winners;
  for (int team = 1; team <= kTeams; ++team) {
    const std::optional<int> end = endOf(front, team);
    if (!end) return;
    lead += (*end > 0) - (*end < 0);
    winners.append(front.winner(*end));
  }
  front.war["winner"] = front.winner(lead), front.war["winners"] = winners;
  for (Json::Value* guild : {&front.own, &front.other}) tellEnd(context, front, *guild);
}

/// Ends the wars whose time is over: decides the remaining fights. Half a day later, only the news mention the war.
void endWars(const RequestContext& context) {
  for (Json::Value& one : all(context)) {
    if (!one["war"].isObject()) continue;
    Json::Value* other = find(context, number(one["war"]["against"]));
    if (other && stageOf(context, one["war"]) == over) {
      const Front front{one["war"], one, *other};
      fightOn(context, front, true);
      decide(context, front);
    }
    if (!other || timesOf(one["war"]).second + kHalfDay <= context.now) one.removeMember("war", &one["formerWar"]);
  }
}

/// Returns the guild that has declared the war of `guild`, or null at peace. A built-in guild may be in several wars.
/// Then the war with the player's guild is preferred.
Json::Value* aggressor(const RequestContext& context, const Json::Value& guild) {
  endWars(context);
  Json::Value* found = nullptr;
  for (Json::Value& one : all(context)) {
    if (!one["war"].isObject()) continue;
    const int against = number(one["war"]["against"]);
    const auto takesPart = [&](const Json::Value& gid) { return one["gid"] == gid || against == number(gid); };
    if (takesPart(guild["gid"]) && (!found || takesPart(context.role.get("gid", 0)))) found = &one;
  }
  return found;
}

/// Makes a handler for an action about the war of the player's guild. Does nothing at peace.
template <void (*act)(RequestContext&, const Front&)>
void atWar(RequestContext& context) {
  Json::Value* guild = own(context);
  Json::Value* first = guild ? aggressor(context, *guild) : nullptr;
  if (!first) return;
  Json::Value& war = (*first)["war"];
  Json::Value* other = first == guild ? find(context, number(war["against"])) : first;
  if (other) act(context, {war, *guild, *other});
}

// --- Descriptions for replies

Json::Value scoreOf(const RequestContext& context, const Front& front, int team) {
  const auto [attack, defense] = teamsOf(front, team);
  const std::optional<int> end = endOf(front, team);
  Json::Value score;
  score["attack_win_count"] = front.count(attack, won), score["defense_win_count"] = front.count(defense, won);
  score["is_me_in"] = std::ranges::find(attack, Json::Value(ridOf(context))) != attack.end();
  score["win_type"] = attack.empty() || defense.empty();  // decided without a fight
  score["win_gid"] = end ? front.winner(*end) : 0;
  return score;
}

/// Replies with the state of the war: during it the results of all teams, after it the winner.
void tellWar(RequestContext& context, const Front& front) {
  enum Type { guilds = 1, teams };
  const Stage stage = stageOf(context, front.war);
  context.reply["type"] = stage == fighting ? teams : guilds;
  if (stage == over) context.reply["win_info"][0]["win_gid"] = front.war["winner"];
  if (stage != fighting) return;
  for (int team = 1; team <= kTeams; ++team) context.reply["win_info"].append(scoreOf(context, front, team));
}

/// Returns the strength of a rival beside an even opponent: 1 for the strongest built-in character, less for weaker
/// ones.
float strengthOf(const Json::Value& rid) {
  constexpr float kStrongest = 1, kWeakest = .8f;
  const auto character = std::ranges::find(people(), rid, [](const Json::Value& one) { return one["rid"]; });
  const auto place = static_cast<float>(character - people().begin()) / static_cast<float>(people().size());
  return kStrongest + (kWeakest - kStrongest) * place;
}

void tellTeams(RequestContext& context, const Front& front) {
  const auto [attack, defense] = teamsOf(front, context.number("team_idx"));
  const auto describe = [&](const Json::Value& team) {
    Json::Value said(Json::arrayValue);
    for (const Json::Value& rid : team)
      said.append(describeFighter(context, findPerson(context.world, rid)))["battle_state"] = front.stateOf(rid);
    return said;
  };
  context.reply["win_sum"] = front.count(attack, won);
  context.reply["attack"] = describe(attack), context.reply["defense"] = describe(defense);
  for (Json::Value& rival : context.reply["defense"])
    rival["power"] = displayedPower(context, rival, strengthOf(rival["rid"]));
}

// --- The player's own fight

void begin(RequestContext& context, const Front& front) {
  const Json::Value rid = context.request["target_rid"];
  const bool isTime = stageOf(context, front.war) == fighting;
  if (!isTime || front.stateOf(rid) != notYet) {
    context.reply["errorMsg"] = isTime ? "对手已经战斗过了，请重新选择" : "现在不是开战时间";
    return tellTeams(context, front);
  }
  sendAgainst(context, findPerson(context.world, rid), strengthOf(rid));
}

/// Counts a reported fight, and ends the war if it was the last one. Ignores the report if one of the two fighters has
/// fought before.
void hearResult(RequestContext& context, const Front& front) {
  const Json::Value self = ridOf(context), rival = context.number("target_rid");
  context.reply["prosperity"] = front.own["prosperity"];
  const bool isOpen = front.stateOf(self) == notYet && front.stateOf(rival) == notYet;
  if (!isOpen || stageOf(context, front.war) != fighting) return;
  const int before = number(front.own["prosperity"]);
  const Json::Value had = guilds::self(context, front.own)["contribution"];
  context.request["iswin"].asBool() ? front.note(self, rival) : front.note(rival, self);
  fightOn(context, front, false);
  decide(context, front);
  if (!front.war.isMember("winner")) return;
  const Json::Value has = guilds::self(context, front.own)["contribution"];
  if (has != had) context.reply["reward"] = thing(ID_GUILD_CONTRIBUTION_, number(has) - number(had));
  context.reply["contribution"] = has;
  context.reply["prosperity"] = front.own["prosperity"];
  context.reply["deltaprosperity"] = number(front.own["prosperity"]) - before;
  context.reply["mailmark"] = 1;
}

/// Wars between built-in guilds. The two rows alternate each week.
constexpr struct {
  int attacker, victories, defender;
} kNeighbours[][2] = {{{1, 4, 2}, {5, 1, 3}}, {{2, 4, 6}, {4, 1, 1}}};

void addNews(Json::Value& week, int state, int attacker, int defender, int victories, int defeats) {
  Json::Value& news = week["msg"].append({});
  news["war_state"] = state, news["attack_gid"] = attacker, news["defense_gid"] = defender;
  news["attack_win_count"] = victories, news["defense_win_count"] = defeats;
}

/// Returns the noon on Saturday of the same week.
long weekOf(long time) { return noonOf(saturday, time - kSecondsPerDay - kHalfDay); }

/// Returns the news about a week's wars: those of players, and those between built-in guilds that aren't in one of
/// them.
Json::Value describeWeek(const RequestContext& context, long noon) {
  Json::Value week;
  week["start_time"] = Json::Int64(noon - kMondayToNoon);
  week["end_time"] = Json::Int64(noon - kMondayToNoon + kWeek - 1);
  std::set<int> busy;
  for (const Json::Value& guild : all(context))
    for (const char* which : {"formerWar", "war"}) {
      const Json::Value& war = guild[which];
      if (!war.isObject() || weekOf(timeIn(war["begin"])) != noon) continue;
      const auto victories = [&](const Json::Value& gid) {
        return static_cast<int>(std::ranges::count(war["winners"], gid));
      };
      const int attacker = number(guild["gid"]), defender = number(war["against"]);
      addNews(week, war.isMember("winner") ? over : stageOf(context, war), attacker, defender, victories(guild["gid"]),
              victories(war["against"]));
      busy.insert({attacker, defender});
    }
  const Stage stage = context.now < noon ? preparing : context.now < noon + kSecondsPerDay ? fighting : over;
  for (const auto& [attacker, victories, defender] : kNeighbours[noon / kWeek % 2 ? 1 : 0])
    if (!busy.contains(attacker) && !busy.contains(defender))
      addNews(week, stage, attacker, defender, victories, kTeams - victories);
  return week;
}

/// Replies with the news about last week's wars and this week's.
void tellNews(RequestContext& context) {
  endWars(context);
  const long noon = weekOf(context.now);
  for (const long week : {noon - kWeek, noon}) context.reply["infolist"].append(describeWeek(context, week));
}

const Actions registration = {{"gmakewar", R"({"win_info": []})", atWar<tellWar>},
                              {"gbattleteaminfo", R"({"win_sum": 0, "attack": [], "defense": []})", atWar<tellTeams>},
                              {"genterdeclarewar", "{}", atWar<begin>},
                              {"gexitdeclarewar", "{}", atWar<hearResult>},
                              {"gserverwarinfo", "{}", tellNews}};

}  // namespace

int warOf(const RequestContext& context, const Json::Value& guild) {
  const Json::Value* first = aggressor(context, guild);
  return first ? number((*first)["gid"]) : 0;
}

std::pair<long, long> timesOfWar(const RequestContext& context, const Json::Value& guild) {
  const Json::Value* first = aggressor(context, guild);
  return first && stageOf(context, (*first)["war"]) != over ? timesOf((*first)["war"]) : std::pair(0L, 0L);
}

bool declareWar(RequestContext& context, Json::Value& guild, int against) {
  const long begin = noonOf(saturday, context.now);
  const Json::Value* other = find(context, against);
  if (!other) return context.refuse(refused, "该仙盟已经不在了"), false;
  if (timesOfWar(context, guild).second) return context.refuse(refused, "仙盟本周已有战事"), false;
  if (timesOfWar(context, *other).second && context.world.findRole(presidentOf(*other)))
    return context.refuse(refused, "该仙盟本周已有对手"), false;
  if (begin - kMondayToNoon > context.now) return context.refuse(refused, "每周一至周六12点前才能宣战"), false;
  setWar(guild, against, begin);
  return true;
}

void setWar(Json::Value& guild, int against, long begin, long seconds) {
  guild["war"] = Json::objectValue;
  guild["war"]["against"] = against;
  guild["war"]["begin"] = Json::Int64(begin), guild["war"]["until"] = Json::Int64(begin + seconds);
}

}  // namespace server::guilds
