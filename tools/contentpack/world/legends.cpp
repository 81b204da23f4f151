/*
 * Derives the attributes of legends from the pieces of gear that turn into them. strengthenLegends
 * first finds the strongest piece for each legend id, then strengthen compares both through
 * Crossing and writes columns for each value that the piece has. The total that counts is that
 * after five levels: the legend starts with half of the piece's total, and its improvements are
 * calculated backwards from the total that it has to reach.
 */
#include "tools/contentpack/world/legends.h"

#include <algorithm>
#include <cmath>

#include "tools/contentpack/world/levels.h"

namespace contentpack {
namespace {

constexpr float kKept = .5f, kLevels = 5;

// Rates have a unit below 1. They are written as fractions, and their "_max" limits the gain of
// improvements, while "_max" of the values in points is the best start of a new piece.
constexpr struct Value {
  const char* name;
  float unit;        // values are multiples of this
  float improve;     // improvements of the value are multiples of this
  const char* most;  // suffix of the column with the best value of a new piece
} kValues[] = {{"hp", 1, 1, "_max"},       {"mp", 1, 1, "_max"},         {"str", 1, 1, "_max"},
               {"def", 1, 1, "_max"},      {"godpower", 1, 1, "_max"},   {"immunity", 1, 1, "_max"},
               {"hp_recover", 1, 1, ""},   {"mp_recover", 1, 1, ""},     {"magDef", .01f, .001f, ""},
               {"dodge", .01f, .001f, ""}, {"critical", .01f, .001f, ""}};

// The name must be one of those in kValues.
const Value& find(const std::string& name) {
  return *std::find_if(std::begin(kValues), std::end(kValues), [&](const Value& one) { return one.name == name; });
}

// The tolerance of a thousandth of a unit keeps rounding errors from costing a step: 3.0001 units
// stay 3 instead of becoming 4.
float up(float value, float unit) { return std::ceil(value / unit - .001f) * unit; }
float down(float value, float unit) { return std::floor(value / unit + .001f) * unit; }

/// Returns the value of a column, or 0 if the row lacks it.
float of(const Json::Value& row, const std::string& name) { return row.get(name, 0).asFloat(); }

/// Returns the gain of five levels. Rates, such as that of critical hits, have a limit.
float enhanced(const Json::Value& row, const Value& value, float degree) {
  const std::string name = value.name;
  const float all = kLevels * (of(row, name + "_improve") + degree * of(row, name + "_improve_raise_degree_improve"));
  const float limit = value.unit < 1 ? of(row, name + "_max") : 0;
  return limit > 0 ? std::min(all, limit) : all;
}

// Half of the piece's total, rounded down: 203 HP become 101.
float kept(const Crossing& crossing, const Value& value) {
  return down(kKept * crossing.before(value.name), value.unit);
}

/// Adds the columns that the legend's row lacks.
void strengthen(Json::Value& legend, const Json::Value& piece) {
  // Example: a piece with hp_max 100, hp_improve 8, 1 more per degree, 4 HP per degree and degree
  // 7 has 100 + 5 * 15 + 28 = 203. The legend gets hp_max 101, hp_min 90 and hp_improve 29, since
  // (243.6 - 101) / 5 = 28.52 is rounded up.
  for (const Value& value : kValues) {
    const Crossing crossing{piece, legend};
    const std::string name = value.name;
    const float before = crossing.before(name);
    if (before <= 0) continue;
    const auto write = [&](const std::string& column, float number) {
      fill(legend, column.c_str(), value.unit < 1 ? Json::Value(number) : Json::Value(static_cast<int>(number)));
    };
    constexpr float kSpread = .9f;
    const float own = kept(crossing, value);
    if (*value.most) write(name + "_min", down(own * kSpread, 1));
    write(name + value.most, own);
    write(name + "_improve", up((Crossing::kBetter * before - own) / kLevels, value.improve));
    // The limit must leave room for the gain: a rate of .03 in total starts again at .01 and gains
    // 5 * .006 = .03, below the limit of .06.
    if (value.unit < 1) write(name + "_max", 2 * before);
    // Gains by degree grow by the same factor, but after() doesn't count them.
    for (const char* more : {"_raise_degree_improve", "_improve_raise_degree_improve"})
      if (const float number = of(piece, name + more); number > 0)
        write(name + more, up(Crossing::kBetter * number, value.improve));
  }
}

}  // namespace

std::vector<std::string> Crossing::values() {
  std::vector<std::string> names;
  for (const Value& value : kValues) names.emplace_back(value.name);
  return names;
}

// The sum of the best new piece, its five levels and the direct gain of the degree at which it can
// cross.
float Crossing::before(const std::string& name) const {
  const Value& value = find(name);
  const float degree = of(piece, "cross_disaster_degree");
  return of(piece, name + value.most) + enhanced(piece, value, degree) +
         degree * of(piece, name + "_raise_degree_improve");
}

// Reads the legend's improvements, so they must have been filled before. The legend counts with
// degree 0.
float Crossing::after(const std::string& name) const {
  const Value& value = find(name);
  return kept(*this, value) + enhanced(legend, value, 0);
}

void strengthenLegends(Tables& tables) {
  std::map<std::string, Json::Value> strongest;  // the strongest piece for each legend
  for (const Json::Value& piece : tables["equip"]) {
    Json::Value& best = strongest[piece["legend_id"].asString()];
    // Of pieces with the same required level, the first one stays.
    if (best.isNull() || best["equip_require_level"].asInt() < piece["equip_require_level"].asInt()) best = piece;
  }
  // The loop runs over a copy, and `strongest` has copies too, so replaced rows don't influence
  // later ones.
  const Json::Value rows = tables["equip"];
  for (const std::string& name : rows.getMemberNames()) {
    const auto piece = strongest.find(rows[name]["id"].asString());
    if (piece == strongest.end()) continue;
    Json::Value legend = rows[name];
    strengthen(legend, piece->second);
    tables.replace("equip", name, legend);
  }
}

}  // namespace contentpack
