#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/people.h"
#include "server/rivals.h"

// Duels against copies. A role keeps "duels" for a day: {"fought", "lists"}; and for good "arena": {"point", "log"}.

namespace server {
namespace {

constexpr int kTimes = 10;  // a day
constexpr Json::ArrayIndex kOffered = 4, kRemembered = 10;

/// How strong they are beside his equal, and what a victory over each is worth.
constexpr struct {
  float strength;
  int score, aura;
} kRivals[kOffered] = {{.85f, 1, 200}, {.95f, 2, 300}, {1, 3, 400}, {1.04f, 5, 600}};

/// Others each day.
const Json::Value& rivalAt(const Visit& visit, Json::ArrayIndex place) {
  const Json::Value& day = visit.role["duels"];
  const auto lists = static_cast<Json::ArrayIndex>(day["lists"].asInt() + day["day"].asInt());
  return people()[(lists * kOffered + place) % people().size()];
}

/// Of the list that he sees; others who fight him count as his equals.
const auto& worthOf(const Visit& visit, const Json::Value& rid) {
  constexpr Json::ArrayIndex kEqual = 2;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i)
    if (getIntValueFromJson(rivalAt(visit, i)["rid"], 0) == getIntValueFromJson(rid, 0)) return kRivals[i];
  return kRivals[kEqual];
}

/// Resets the points of all players on Monday. Rankings show them even if a player doesn't sign in.
void beginWeek(Visit& visit) {
  Json::Value& week = visit.world.shared("arenaweek");
  if (week == visit.week()) return;
  if (!week.isNull())
    for (const std::string& rid : visit.world.allRoles().getMemberNames())
      (*visit.world.findRole(rid))["arena"]["point"] = 0;
  week = visit.week();
}

void listRivals(Visit& visit) {
  beginWeek(visit);
  constexpr int kPrice = 100;
  Json::Value &day = visit.today("duels"), &arena = visit.role["arena"];
  if (visit.number("refresh")) {
    if (!visit.pay(kPrice)) return;
    day["lists"] = day["lists"].asInt() + 1;
    visit.reply["point"] = visit.role["point"];
  }
  if (!arena["log"].isArray()) {  // so that there is somebody to pay back
    constexpr Json::ArrayIndex kSomebody = 8;
    Json::Value& entry = arena["log"].append({});
    entry["arid"] = people()[kSomebody]["rid"], entry["state"] = 1;
    entry["content"] = people()[kSomebody]["rolename"].asString() + "趁你不在向你发起挑战，你被打败了。";
  }
  visit.reply["log"] = arena["log"];
  Json::Value& own = visit.reply["userdata"];
  own["times"] = kTimes - day["fought"].asInt();
  own["point"] = arena["point"].asInt();
  own["rank"] = std::max(1, 100 - arena["point"].asInt());
  own["top"] = own["rank"];
  own["power"] = sayOf(visit.role, "power");
  own["msg"] = "";
  Json::Value& list = visit.reply["list"] = Json::arrayValue;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i) {
    constexpr const char* kShown = R"({"rid": "$rid", "roleid": "$roleid", "username": "$username"})";
    list.append(visit.show(rivalAt(visit, i), *parseJson(kShown)));
    list[i]["power"] = powerBeside(visit, rivalAt(visit, i), kRivals[i].strength);
    list[i]["roundscore"] = kRivals[i].score;
    list[i]["taoismtype"] = 1 + i;
  }
}

void challenge(Visit& visit) {
  Json::Value& day = visit.today("duels");
  const Json::Value& rival = findPerson(visit.world, visit.request["enemyrid"]);
  if (rival.isNull()) return visit.refuse(refused, "找不到对手");
  const bool revenge = visit.number("revenge") != 0;
  if (!revenge && day["fought"].asInt() >= kTimes) return visit.refuse(refused, "今日挑战次数已用完");
  if (!revenge) day["fought"] = day["fought"].asInt() + 1;
  sendAgainst(visit, rival, worthOf(visit, rival["rid"]).strength);
}

void hearResult(Visit& visit) {
  beginWeek(visit);
  constexpr int kConsolation = 50;
  const Json::Value& rival = findPerson(visit.world, visit.request["enemyrid"]);
  const bool won = visit.number("iswin") != 0;
  const auto& worth = worthOf(visit, visit.request["enemyrid"]);
  const int aura = won ? worth.aura : kConsolation;
  Json::Value& arena = visit.role["arena"];
  if (won) arena["point"] = arena["point"].asInt() + worth.score;
  Json::Value& log = arena["log"];
  if (visit.number("revenge") != 0)
    for (Json::Value& entry : log)
      if (entry["arid"] == rival["rid"]) entry["state"] = 0;
  Json::Value& entry = log.append({});
  entry["arid"] = rival["rid"], entry["state"] = 0;
  entry["content"] = "你向" + rival["rolename"].asString() + (won ? "发起挑战，获得了胜利。" : "发起挑战，败下阵来。");
  while (log.size() > kRemembered) log.removeIndex(0, nullptr);
  visit.reply["aura"] = aura;
  visit.reply["msg"] = (won ? "挑战成功，获得仙气" : "挑战失败，获得仙气") + std::to_string(aura);
}

const Greeting points([](Visit& visit) { beginWeek(visit); });
const Actions duels = {{"pklist", "{}", listRivals}, {"pkenemy", "{}", challenge}, {"pkwin", "{}", hearResult}};

}  // namespace
}  // namespace server
