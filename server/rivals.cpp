#include "server/rivals.h"

#include <algorithm>
#include <utility>

#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/gear.h"
#include "server/people.h"
#include "server/tables.h"

namespace server {
namespace {

/// The share of the player's strength that makes a hero of the AI an even opponent. The AI reacts faster than people
/// do, and some heroes are better in its hands, or against certain others. Rows: the player's hero, columns: the
/// rival's. `./test Humans` measures some of them (tests/duels/humans_test.cpp).
constexpr float kEqual[][OutfitIds::kHeroes] = {{.71f, .58f, .5f, .66f, .53f},
                                                {.52f, 1.06f, .38f, .25f, .45f},
                                                {.85f, .71f, .43f, .8f, .54f},
                                                {.65f, .68f, .44f, .67f, .48f},
                                                {.78f, .75f, .36f, .5f, .46f}};

/// Returns the equivalent of an outfit's weapon for another hero. Returns any other piece of gear unchanged.
int weaponFor(int hero, int id) {
  for (int other = 1; other <= OutfitIds::kHeroes; ++other)
    for (int outfit = 0; outfit < OutfitIds::kOutfits; ++outfit)
      if (OutfitIds::piece(outfit, OutfitIds::weapon(other)) == id)
        return OutfitIds::piece(outfit, OutfitIds::weapon(hero));
  return id;
}

/// Returns an attribute of a piece, with its enhancement: each step adds 13 %.
double valueOf(const Json::Value& piece, const char* code) {
  constexpr double kStep = .13;
  return getFloatValueFromJson(piece[code], 0) * (1 + kStep * stepsOf(piece));
}

/// Returns `rival` with the level and the gear of `model`, balanced for a fight against the player who sent the
/// request. `factor` multiplies its strength.
Json::Value copyOf(const RequestContext& context, Json::Value rival, const Json::Value& model, float factor) {
  constexpr struct {
    const char *code, *base, *perLevel;
    float share = 1;
  } kValues[] = {{HP, "base_hp", "base_hp_factor", .5f},  // halved, so that most duels end within a minute
                 {MP, "base_mp", "base_mp_factor"},
                 {STR, "base_str", "base_str_factor", 1.6f},
                 {DEF, "base_def", "base_def_factor"}};
  const int hero = getIntValueFromJson(rival["roleid"], 1), own = getIntValueFromJson(context.role["roleid"], 1);
  const int level = profileValue(model, "rolelv").asInt();
  const double strength = factor * kEqual[std::clamp(own, 1, 5) - 1][std::clamp(hero, 1, 5) - 1];
  for (const char* look : {"suitid", "weaponid"}) rival[look] = profileValue(rival, look);
  rival["savedata"]["role"]["rolelv"] = level;
  const Json::Value worn = profileValue(model, "eqlist");
  Json::Value& gear = rival["savedata"]["bag"]["item"];
  gear = worn;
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
    // The piece that gives most of an attribute gets the copy's whole value.
    const auto best = std::max_element(worn.begin(), worn.end(), [&](const auto& one, const auto& other) {
      return valueOf(one, value.code) < valueOf(other, value.code);
    });
    if (best == worn.end()) break;
    double all = born(getIntValueFromJson(model["roleid"], 1), value);
    for (const Json::Value& piece : worn) all += valueOf(piece, value.code);
    gear[best.index()][value.code] = std::max(0., all * strength * value.share - born(hero, value));
  }
  return rival;
}

}  // namespace

Json::Value matched(const RequestContext& context, Json::Value rival, float factor) {
  return copyOf(context, std::move(rival), context.role, factor);
}

Json::Value defender(const RequestContext& context, const Json::Value& rival, float factor) {
  return context.world.findRole(rival["rid"]) ? copyOf(context, rival, rival, 1) : matched(context, rival, factor);
}

Json::Value displayedPower(const RequestContext& context, const Json::Value& rival, float factor) {
  constexpr int kFarBehind = 4000;
  if (const Json::Value* player = context.world.findRole(rival["rid"])) return profileValue(*player, "power");
  const int own = profileValue(context.role, "power").asInt();
  return std::clamp(static_cast<int>(static_cast<float>(own) * factor), own - kFarBehind, own + kFarBehind);
}

void sendAgainst(RequestContext& context, const Json::Value& rival, float factor) {
  context.say(profileValue(defender(context, rival, factor), "rival"));
  context.reply["power"] = displayedPower(context, rival, factor);
  context.reply["mypower"] = profileValue(context.role, "power");
}

}  // namespace server
