#include "server/rivals.h"

#include <algorithm>

#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/gear.h"
#include "server/people.h"
#include "server/tables.h"

namespace server {
namespace {

/// A copy reacts faster than people do, and not all heroes are as good in people's hands, nor against each other. With
/// that much of the player's strength it is his equal: a row for each hero that he may play, in it his rivals'.
/// `./test soak` measures some (tests/duels/humans_test.cpp).
constexpr float kEqual[][OutfitIds::kHeroes] = {{.71f, .58f, .5f, .66f, .53f},
                                                {.59f, 1.06f, .38f, .25f, .45f},
                                                {.85f, .71f, .43f, .8f, .54f},
                                                {.65f, .68f, .44f, .67f, .48f},
                                                {.78f, .75f, .36f, .5f, .46f}};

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
  return getFloatValueFromJson(piece[code], 0) * (1 + kStep * stepsOf(piece));
}

}  // namespace

Json::Value matched(const Visit& visit, Json::Value rival, float beside) {
  constexpr struct {
    const char *code, *base, *perLevel;
    float share = 1;
  } kValues[] = {{HP, "base_hp", "base_hp_factor", .5f},  // so that most duels end before their minute does
                 {MP, "base_mp", "base_mp_factor"},
                 {STR, "base_str", "base_str_factor", 1.6f},
                 {DEF, "base_def", "base_def_factor"}};
  const int hero = getIntValueFromJson(rival["roleid"], 1), own = getIntValueFromJson(visit.role["roleid"], 1);
  const int level = sayOf(visit.role, "rolelv").asInt();
  const double strength = beside * kEqual[std::clamp(own, 1, 5) - 1][std::clamp(hero, 1, 5) - 1];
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
  for (const auto& value : kValues) {
    // What he wears anyway gives him that, too.
    const auto best = std::max_element(his.begin(), his.end(), [&](const auto& one, const auto& other) {
      return valueOf(one, value.code) < valueOf(other, value.code);
    });
    if (best == his.end()) break;
    double all = born(own, value);
    for (const Json::Value& piece : his) all += valueOf(piece, value.code);
    gear[best.index()][value.code] = std::max(0., all * strength * value.share - born(hero, value));
  }
  return rival;
}

Json::Value powerBeside(const Visit& visit, float beside) {
  constexpr int kFarBehind = 4000;
  const int own = sayOf(visit.role, "power").asInt();
  return std::clamp(static_cast<int>(static_cast<float>(own) * beside), own - kFarBehind, own + kFarBehind);
}

void sendAgainst(Visit& visit, const Json::Value& rival, float beside) {
  visit.say(sayOf(matched(visit, rival, beside), "rival"));
  visit.reply["power"] = powerBeside(visit, beside);
  visit.reply["mypower"] = sayOf(visit.role, "power");
}

}  // namespace server
