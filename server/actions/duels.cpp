#include <algorithm>
#include <cmath>

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/action.h"
#include "server/people.h"
#include "server/tables.h"

// Duels against copies. A role keeps "duels" for a day: {"fought", "lists"}; and for good "arena": {"point", "log"}.

namespace server {
namespace {

constexpr int kTimes = 10;  // a day
constexpr Json::ArrayIndex kOffered = 4, kRemembered = 10;

/// How strong they are beside somebody whom he beats every other time, and what a victory over each is worth.
constexpr struct {
  float strength;
  int score, aura;
} kRivals[kOffered] = {{.85f, 1, 20}, {.95f, 2, 30}, {1, 3, 40}, {1.12f, 5, 60}};

/// A copy reacts faster than people do, some heroes' more so: with that much of the player's strength it is his equal.
constexpr float kEqual[] = {.8f, .5f, .75f, 1.1f, .7f};

const Json::Value& rivalAt(const Visit& visit, Json::ArrayIndex place) {
  const auto lists = static_cast<Json::ArrayIndex>(visit.role["duels"]["lists"].asInt());
  return people()[(lists * kOffered + place) % people().size()];
}

/// Of the list that he sees; others who fight him count as his equals.
const auto& worthOf(const Visit& visit, const Json::Value& rid) {
  constexpr Json::ArrayIndex kEqual = 2;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i)
    if (getIntValueFromJson(rivalAt(visit, i)["rid"], 0) == getIntValueFromJson(rid, 0)) return kRivals[i];
  return kRivals[kEqual];
}

/// A weapon as good as that one, for another hero.
int weaponFor(int hero, int id) {
  for (int other = 1; other <= OutfitIds::kHeroes; ++other)
    for (int outfit = 0; outfit < OutfitIds::kOutfits; ++outfit)
      if (OutfitIds::piece(outfit, OutfitIds::weapon(other)) == id)
        return OutfitIds::piece(outfit, OutfitIds::weapon(hero));
  return id;
}

/// What a piece is worth: each level of enhancement adds about so much, later ones more.
double valueOf(const Json::Value& piece, const char* code) {
  constexpr double kStep = .13;
  const int level = getIntValueFromJson(piece[ENHANCE_ATTR_PLUS], 0);
  const int steps = level <= 5 ? level : level < 10 ? (level - 5) * (level - 4) + 5 : 8 * level - 47;
  return getFloatValueFromJson(piece[code], 0) * (1 + kStep * steps);
}

/// As old as who challenges him, and as strong as that one times so much.
Json::Value matched(const Visit& visit, Json::Value rival, float beside) {
  constexpr struct {
    const char *code, *base, *perLevel;
  } kValues[] = {{HP, "base_hp", "base_hp_factor"},
                 {MP, "base_mp", "base_mp_factor"},
                 {STR, "base_str", "base_str_factor"},
                 {DEF, "base_def", "base_def_factor"}};
  const int hero = getIntValueFromJson(rival["roleid"], 1), level = sayOf(visit.role, "rolelv").asInt();
  const double strength = beside * kEqual[std::clamp(hero, 1, 5) - 1];
  for (const char* look : {"suitid", "weaponid"}) rival[look] = sayOf(rival, look);
  rival["savedata"]["role"]["rolelv"] = level;
  Json::Value& gear = rival["savedata"]["bag"]["item"];
  const Json::Value his = sayOf(visit.role, "eqlist");
  gear = his;
  for (Json::Value& piece : gear) {
    piece[DATA_ID] = weaponFor(hero, getIntValueFromJson(piece[DATA_ID], 0));
    piece[ENHANCE_ATTR_PLUS] = 0;
    for (const auto& value : kValues) piece[value.code] = 0;
  }
  const auto born = [&](int kind, const auto& value) {
    const Json::Value& row = rowOf("role", kind);
    return getFloatValueFromJson(row[value.base], 0) + getFloatValueFromJson(row[value.perLevel], 0) * level;
  };
  if (!gear.empty())
    for (const auto& value : kValues) {
      double all = born(getIntValueFromJson(visit.role["roleid"], 1), value);
      for (const Json::Value& piece : his) all += valueOf(piece, value.code);
      gear[0][value.code] = std::max(0., all * strength - born(hero, value));
    }
  return rival;
}

/// Nobody is so far behind that the fight would favour the other one.
Json::Value powerOf(const Visit& visit, float beside) {
  constexpr int kFarBehind = 4000;
  const int own = sayOf(visit.role, "power").asInt();
  return std::clamp(static_cast<int>(static_cast<float>(own) * beside), own - kFarBehind, own + kFarBehind);
}

void listRivals(Visit& visit) {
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
    list[i]["power"] = powerOf(visit, kRivals[i].strength);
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
  const float beside = worthOf(visit, rival["rid"]).strength;
  const Json::Value he = sayOf(matched(visit, rival, beside), "rival");
  for (const std::string& key : he.getMemberNames()) visit.reply[key] = he[key];
  visit.reply["power"] = powerOf(visit, beside);
  visit.reply["mypower"] = sayOf(visit.role, "power");
}

void hearResult(Visit& visit) {
  constexpr int kConsolation = 5;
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

const Actions duels = {{"pklist", "{}", listRivals}, {"pkenemy", "{}", challenge}, {"pkwin", "{}", hearResult}};

}  // namespace
}  // namespace server
