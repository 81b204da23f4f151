#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/people.h"
#include "server/rivals.h"

// Duels against AI heroes. A role stores "duels" for a day: {"fought", "lists"}; and "arena" for good: {"point",
// "log"}.

namespace server {
namespace {

constexpr int kTimes = 10;  // duels a day
constexpr Json::ArrayIndex kOffered = 4, kRemembered = 10;

/// The rivals in a list: strength compared to an even opponent, and the reward for a victory.
constexpr struct {
  float strength;
  int score, aura;
} kRivals[kOffered] = {{.85f, 1, 200}, {.95f, 2, 300}, {1, 3, 400}, {1.04f, 5, 600}};

/// Returns a rival from the player's current list, which depends on the day and on the number of refreshes.
const Json::Value& rivalAt(const RequestContext& context, Json::ArrayIndex place) {
  const Json::Value& day = context.role["duels"];
  const auto lists = static_cast<Json::ArrayIndex>(day["lists"].asInt() + day["day"].asInt());
  return people()[(lists * kOffered + place) % people().size()];
}

/// Returns the strength and the reward of a rival. One that isn't in the current list counts as an even opponent.
const auto& worthOf(const RequestContext& context, const Json::Value& rid) {
  constexpr Json::ArrayIndex kEqual = 2;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i)
    if (getIntValueFromJson(rivalAt(context, i)["rid"], 0) == getIntValueFromJson(rid, 0)) return kRivals[i];
  return kRivals[kEqual];
}

/// Resets the points of all players on Monday. Rankings also show players who haven't signed in since.
void beginWeek(RequestContext& context) {
  Json::Value& week = context.world.shared("arenaweek");
  if (week == context.week()) return;
  if (!week.isNull())
    for (const std::string& rid : context.world.allRoles().getMemberNames())
      (*context.world.findRole(rid))["arena"]["point"] = 0;
  week = context.week();
}

void listRivals(RequestContext& context) {
  beginWeek(context);
  constexpr int kPrice = 100;
  Json::Value &day = context.today("duels"), &arena = context.role["arena"];
  if (context.number("refresh")) {
    if (!context.pay(kPrice)) return;
    day["lists"] = day["lists"].asInt() + 1;
    context.reply["point"] = context.role["point"];
  }
  if (!arena["log"].isArray()) {  // a first attack, so that the player can take revenge
    constexpr Json::ArrayIndex kSomebody = 8;
    Json::Value& entry = arena["log"].append({});
    entry["arid"] = people()[kSomebody]["rid"], entry["state"] = 1;
    entry["content"] = people()[kSomebody]["rolename"].asString() + "趁你不在向你发起挑战，你被打败了。";
  }
  context.reply["log"] = arena["log"];
  Json::Value& own = context.reply["userdata"];
  own["times"] = std::max(kTimes - day["fought"].asInt(), 0);  // the client takes -1 for an unknown number
  own["point"] = arena["point"].asInt();
  own["rank"] = std::max(1, 100 - arena["point"].asInt());
  own["top"] = own["rank"];
  own["power"] = profileValue(context.role, "power");
  own["msg"] = "";
  Json::Value& list = context.reply["list"] = Json::arrayValue;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i) {
    constexpr const char* kShown = R"({"rid": "$rid", "roleid": "$roleid", "username": "$username"})";
    list.append(context.show(rivalAt(context, i), *parseJson(kShown)));
    list[i]["power"] = displayedPower(context, rivalAt(context, i), kRivals[i].strength);
    list[i]["roundscore"] = kRivals[i].score;
    list[i]["taoismtype"] = 1 + i;
  }
}

void challenge(RequestContext& context) {
  const Json::Value& day = context.today("duels");
  const Json::Value& rival = findPerson(context.world, context.request["enemyrid"]);
  if (rival.isNull()) return context.refuse(refused, "找不到对手");
  if (context.number("revenge") == 0 && day["fought"].asInt() >= kTimes)
    return context.refuse(refused, "今日挑战次数已用完");
  sendAgainst(context, rival, worthOf(context, rival["rid"]).strength);
}

/// Handles the end of a duel. Only then does the duel count for the day, so one that a crash interrupts costs nothing.
void hearResult(RequestContext& context) {
  beginWeek(context);
  constexpr int kConsolation = 50;
  const Json::Value& rival = findPerson(context.world, context.request["enemyrid"]);
  const bool won = context.number("iswin") != 0, revenge = context.number("revenge") != 0;
  const auto& worth = worthOf(context, context.request["enemyrid"]);
  const int aura = won ? worth.aura : kConsolation;
  Json::Value& arena = context.role["arena"];
  if (won) arena["point"] = arena["point"].asInt() + worth.score;
  Json::Value& log = arena["log"];
  if (revenge)
    for (Json::Value& entry : log)
      if (entry["arid"] == rival["rid"]) entry["state"] = 0;
  Json::Value& entry = log.append({});
  entry["arid"] = rival["rid"], entry["state"] = 0;
  entry["content"] = "你向" + rival["rolename"].asString() + (won ? "发起挑战，获得了胜利。" : "发起挑战，败下阵来。");
  while (log.size() > kRemembered) log.removeIndex(0, nullptr);
  if (!revenge && context.dayIn("time") == context.day()) {
    Json::Value& fought = context.today("duels")["fought"];
    fought = fought.asInt() + 1;
  }
  context.reply["aura"] = aura;
  context.reply["msg"] = (won ? "挑战成功，获得仙气" : "挑战失败，获得仙气") + std::to_string(aura);
}

const Greeting points([](RequestContext& context) { beginWeek(context); });
const Actions duels = {{"pklist", "{}", listRivals}, {"pkenemy", "{}", challenge}, {"pkwin", "{}", hearResult}};

}  // namespace
}  // namespace server
