// Taking equipment apart, and improvements of equipment that the server decides.
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/gear.h"
#include "server/prices.h"
#include "server/tables.h"

namespace server {
namespace {

// --- Taking equipment apart

/// The items in a piece of grade 1. Higher grades multiply the amounts. The piece's id selects the list, so that a
/// repeated request gives the same items.
constexpr const char* kFinds[] = {R"([{"A2": 503062, "A4": 4}, {"A2": 503031, "A4": 2000}])",
                                  R"([{"A2": 503104, "A4": 2}])",
                                  R"([{"A2": 502123, "A4": 1}, {"A2": 503062, "A4": 1}])"};

void explode(RequestContext& context) {
  constexpr int kGoods = 20048;
  const int piece = context.number("itemid"), grade = number(rowOf("equip", context.number("dataid"))["grade"]);
  if (!grade) return context.refuse(refused, "该物品不可分解");
  if (!context.pay(kPrices.at(kGoods) * grade)) return;
  context.reply["point"] = context.role["point"];
  Json::Value finds = *parseJson(kFinds[static_cast<size_t>(piece) % std::size(kFinds)]);
  for (Json::Value& find : finds) find["A4"] = number(find["A4"]) * grade;
  context.give("reward", finds);
}

// --- Breaking the limit of an aura ball

void breakLimit(RequestContext& context) {
  constexpr int kCharm = 503062, kFirstGoods = 20049;  // plus the ball's grade: the service in prices.cpp
  const int slot = context.number("slotindex"), ball = context.number("ballid");
  const int grade = number(rowOf("aura_ball", ball)["grade"]);
  const Json::Value& items = context.role["savedata"]["bag"]["item"];
  const auto piece = std::find_if(items.begin(), items.end(), [&](const Json::Value& item) {
    return number(item[ITEM_ID]) == context.number("itemid") && number(item[AURA_SLOTS_VER2][slot][SLOT_STATE]) == ball;
  });
  if (piece == items.end() || grade < 2) return context.refuse(refused, "没有该启灵珠");

  Json::Value better = *piece;
  Json::Value& broken = better[AURA_SLOTS_VER2][slot][AURA_BALL_LIMIT_BREAK_LEVEL];
  const int times = number(broken) + 1;
  broken = times;
  if (!context.pay(times * kPrices.at(kFirstGoods + grade))) return;
  context.reply["point"] = context.role["point"];
  context.reply["result"] = better;
  context.reply["cost"][0][DATA_ID] = kCharm;
  context.reply["cost"][0][ITEM_AMOUNT] = (times + grade) * grade;
}

// --- Crossing a disaster. Chances are in hundredths of a percent.

constexpr int kFromEquip = 300, kFromEachDegree = 300, kFromStone = 500, kFromEachGrade = 500;
constexpr int kMin = 1000, kFromEachFailure = 1000, kCertain = 10000;

void tellChances(RequestContext& context) {
  context.reply["probability"] = number(context.role["disaster"]);
  context.reply["probbaseequip"] = kFromEquip;
  context.reply["probincreaseequip"] = kFromEachDegree;
  context.reply["probbasestone"] = kFromStone;
  context.reply["probincreasestone"] = kFromEachGrade;
}

int chanceFrom(const Json::Value& material) {
  const int id = number(material[DATA_ID]);
  if (rowOf("equip", id)) return kFromEquip + kFromEachDegree * std::max(number(material[DEGREE]) - 5, 0);
  return kFromStone + kFromEachGrade * std::max(number(rowOf("item", id)["grade"]) - 1, 0);
}

/// Returns an attribute of a saved piece: its own value, and what its enhancement and its degree add.
double valueOf(const Json::Value& piece, const char* code, const std::string& column, int unit) {
  const Json::Value& row = rowOf("equip", number(piece[DATA_ID]));
  const auto of = [&](const char* end) { return unit * double(getFloatValueFromJson(row[column + end], 0)); };
  const int degree = number(piece[DEGREE]);
  const double enhanced = stepsOf(piece) * (of("_improve") + degree * of("_improve_raise_degree_improve"));
  return number(piece[code]) + (unit > 1 ? std::min(enhanced, of("_max")) : enhanced) +
         degree * of("_raise_degree_improve");
}

/// Returns the legendary version of a piece of gear. It keeps a part of the attributes, and all aura balls.
Json::Value legendOf(const Json::Value& piece) {
  constexpr struct {
    const char *code, *column;
    int unit = 1;
  } kValues[] = {{HP, "hp"},
                 {MP, "mp"},
                 {STR, "str"},
                 {DEF, "def"},
                 {MAG_DEF, "magDef", 100},
                 {CRITICAL, "critical", 100},
                 {DODGE, "dodge", 100},
                 {HP_RECOVER, "hp_recover"},
                 {MP_RECOVER, "mp_recover"},
                 {GODPOWER, "godpower"},
                 {IMMUNITY, "immunity"}};
  const double part = .5 + .1 * std::max(number(piece[DEGREE]) - 7, 0);
  Json::Value legend;
  legend[DATA_ID] = rowOf("equip", number(piece[DATA_ID]))["legend_id"];
  legend[AURA_SLOTS_VER2] = piece[AURA_SLOTS_VER2];
  for (const auto& [code, column, unit] : kValues)
    legend[code] = static_cast<int>(part * valueOf(piece, code, column, unit) + 1e-6);
  return legend;
}

void crossDisaster(RequestContext& context) {
  const Json::Value& piece = context.request["target"];
  if (!rowOf("equip", number(piece[DATA_ID])).isMember("legend_id")) return context.refuse(refused, "该装备无法渡劫");
  const unsigned id = getUIntValueFromJson(context.request["newmaxglobalitemid"], 0);
  Json::Value& chance = context.role["disaster"];
  const int fate = static_cast<int>(id * 2654435761u % kCertain);  // not random, so that scripted runs are identical
  const bool passed = fate < kMin + number(chance) + chanceFrom(context.request["materialcosts"]);
  chance = passed ? 0 : number(chance) + kFromEachFailure;
  context.reply["isthrough"] = passed;
  context.reply["probability"] = chance;
  if (!passed) return;
  context.reply["target"] = legendOf(piece);
  context.reply["target"][ITEM_ID] = id;
}

const Actions craft = {{"receivereward 35", "{}", explode},
                       {"receivereward 36", "{}", breakLimit},
                       {"crossdisasterinfo", "{}", tellChances},
                       {"crossdisaster", "{}", crossDisaster}};

}  // namespace
}  // namespace server
