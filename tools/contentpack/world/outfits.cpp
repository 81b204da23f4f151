#include "tools/contentpack/world/outfits.h"

#include <algorithm>
#include <cmath>

#include "Classes/items/gear/enhancing.h"
#include "tools/contentpack/files/parts.h"

namespace contentpack {
namespace {

constexpr int kLastLevel = 90;

/// Shares of the value that heroes have in the middle of the levels for which an outfit is made. A new piece has
/// `kFresh` of it; after five enhancements, the piece has the whole value.
constexpr float kFresh = .6f, kEnhancement = .08f, kSpread = .05f, kDegree = .04f;
constexpr int kFirstWithCriticals = 3, kFirstWithDegrees = 4;  // numbers of grades
constexpr int kCrossing = 7;  // from this degree on, the best pieces can become legends

struct Value {
  const char* name;
  float worn;
};

/// Writes the range of a new piece's value, and the gain of its improvements.
void write(Json::Value& row, const Value& value) {
  const auto part = [&](float share) { return std::max(1, static_cast<int>(std::lround(value.worn * share))); };
  const std::string name = value.name;
  row[name + "_min"] = part(kFresh * (1 - kSpread));
  row[name + "_max"] = part(kFresh * (1 + kSpread));
  row[name + "_improve"] = part(kEnhancement);
  if (!row["degree_raisable"].asBool()) return;
  row[name + "_raise_degree_improve"] = part(kDegree);
  row[name + "_improve_raise_degree_improve"] = std::max(1, part(kEnhancement * kDegree));
}

/// The differences between armours: factors for HP and defence, and a rate that three of them add.
constexpr struct {
  const char* favours;
  float hp, def, share;
} kArmours[] = {
    {"", 1.1f, .9f, 0}, {"", .9f, 1.1f, 0}, {"magDef", 1, 1, .02f}, {"dodge", 1, 1, .02f}, {"critical", 1, 1, .02f}};

/// Returns the price in spirit: a share of what a run gives, and more for rare pieces.
int priceOf(const Outfit& outfit, const Yardstick& yardstick) {
  constexpr int kFirstPart = 60;
  return static_cast<int>(yardstick.spirit.at(outfit.level)) * outfit.row["grade"].asInt() / kFirstPart;
}

enum Kind { WEAPON, ARMOUR, CHARM };

/// Returns the row of a piece without its attributes.
Json::Value describe(const Outfit& outfit, int index, const Yardstick& yardstick, const Tables& tables) {
  constexpr const char *kLists[] = {"weapons", "armours", "charm"}, *kKinds[] = {"", "护甲", "饰品"};
  constexpr const char* kShapes[] = {"staff",      "ringed_staff", "hammer", "spade",        "claws",  "coat",
                                     "heavy_coat", "robe",         "vest",   "hunting_coat", "pendant"};
  const int kind = index / OutfitIds::kHeroes, which = index % OutfitIds::kHeroes, grade = outfit.row["grade"].asInt();
  const Json::Value& names = outfit.row[kLists[kind]];
  Json::Value row;
  row["name"] = names.isArray() ? names[which] : names, row["introduction"] = outfit.row["introductions"][kind];
  row[kLooks] = std::string(kShapes[index]) + ' ' + outfit.row[kLooks].asString();
  row["type_info"] = kKinds[kind], row["equip_type"] = kind, row["grade"] = grade;
  row["equip_require_level"] = outfit.level, row["spirit_sale"] = priceOf(outfit, yardstick);
  if (grade >= kFirstWithDegrees) row["degree_raisable"] = true;
  if (kind == WEAPON) {
    row["type_info"] = tables["role"][std::to_string(which + 1)]["name"].asString() + "专用";
    row["role_id_restricted"] = which + 1;
  }
  return row;
}

void favour(Json::Value& row, const std::string& value, float share) {
  row[value] = share, row[value + "_improve"] = share / 10, row[value + "_max"] = share * 2.5;
}

/// Sets the attributes of a piece to those that heroes of the level `middle` have.
void strengthen(Json::Value& row, const Outfit& outfit, int index, float middle, const Yardstick& yardstick) {
  const int kind = index / OutfitIds::kHeroes;
  if (kind == WEAPON) {
    write(row, {"str", yardstick.str.at(middle)});
    if (row["grade"].asInt() >= kFirstWithCriticals) favour(row, "critical", .02f);
  } else if (kind == ARMOUR) {
    const auto& [favours, hp, def, share] = kArmours[index % OutfitIds::kHeroes];
    write(row, {"hp", yardstick.hp.at(middle) * hp});
    write(row, {"def", yardstick.def.at(middle) * def});
    if (*favours) favour(row, favours, share);
  } else {
    write(row, {"mp", 30 + 4 * middle});
    row["hp_recover"] = 1 + outfit.number, row["mp_recover"] = 1 + outfit.number / 2;
  }
}

/// Returns the handbook entry of a piece. `World` adds the levels that drop it.
Json::Value rowOfEntry(unsigned piece) {
  Json::Value row;
  row["item_id"] = piece, row["origins"] = Json::arrayValue;
  return row;
}
Json::Value rowOfLegendsEntry(unsigned piece) {
  constexpr int kPassedDisaster = 7;
  Json::Value row = rowOfEntry(piece);
  row["origins"].append(kPassedDisaster), row["origins"].append(0);
  return row;
}

/// Returns the manual for a piece. All weapons need the material that the first of the outfit's two places drops, so
/// that no hero has to wait longer than others.
Json::Value rowOfManual(const Outfit& outfit, int index, const Json::Value& piece) {
  constexpr int kForging = 6;  // times the price for which the piece is sold
  const std::string name = piece["name"].asString();
  const int price = piece["spirit_sale"].asInt(), material = index < OutfitIds::kHeroes ? 0 : index % 2;
  Json::Value row;
  row[kLooks] = "scroll " + outfit.row[kLooks].asString();
  row["name"] = name + "图谱", row["type_info"] = "图谱", row["introduction"] = "记载着" + name + "的打造方法。";
  row["grade"] = piece["grade"], row["spirit_sale"] = price / 2, row["spirit_cost"] = kForging * price;
  row["source_id_1"] = outfit.row["materials"][material], row["source_need_1"] = 3 + index % 3;
  row["source_id_2"] = outfit.row["ore"], row["source_need_2"] = 2;
  row["output_id"] = outfit.piece(index);
  return row;
}

Json::Value rowOfFruit(int heals) {
  Json::Value row;
  row["resource_id"] = 510006, row["category"] = 16, row["lifecycle"] = 0, row["value"] = heals;
  return row;
}

}  // namespace

Outfits::Outfits(const std::string& folder, Problems& problems) {
  for (const std::filesystem::path& file : filesIn(folder, ".json")) {
    const Json::Value row = parse(readFile(file), file, problems);
    readFrom(file, problems, [&] {
      checkKeys(row, {"level", "grade", kLooks, "introductions", "weapons", "armours", "charm", "materials", "ore"});
      for (const char* key : {"level", "grade"})
        if (!row.isNull() && row[key].asInt() < 1) throw std::runtime_error(std::string(key) + ": must be 1 or more");
      outfits_.push_back({.file = file, .level = row["level"].asInt(), .row = row});
    });
  }
  std::sort(outfits_.begin(), outfits_.end(), [](auto& a, auto& b) { return a.level < b.level; });
  const auto legends = std::find_if(outfits_.begin(), outfits_.end(),
                                    [](auto& one) { return one.row["grade"].asInt() == kLegendGrade; });
  if (legends != outfits_.end()) legends_ = *legends, legends_->number = OutfitIds::kLegends, outfits_.erase(legends);
  for (size_t i = 0; i < outfits_.size(); ++i) outfits_[i].number = static_cast<int>(i);
}

const Outfit& Outfits::at(int level) const {
  const auto after = std::find_if(outfits_.begin(), outfits_.end(), [&](auto& one) { return one.level > level; });
  return after == outfits_.begin() ? *after : *std::prev(after);
}

void Outfits::addRows(const Yardstick& yardstick, Tables& tables) const {
  for (const Outfit& outfit : outfits_) {
    const auto add = [&](const std::string& table, unsigned id, const Json::Value& row) {
      tables.put(table, std::to_string(id), row, outfit.file);
    };
    const auto next = static_cast<size_t>(outfit.number) + 1;
    const int end = next < outfits_.size() ? outfits_[next].level : kLastLevel;
    const float middle = static_cast<float>(outfit.level + end) / 2;
    for (int i = 0; i < OutfitIds::kPieces; ++i) {
      Json::Value piece = describe(outfit, i, yardstick, tables);
      strengthen(piece, outfit, i, middle, yardstick);
      if (legends_ && piece["grade"].asInt() == kLegendGrade - 1)
        piece["legend_id"] = legends_->piece(i), piece["cross_disaster_degree"] = kCrossing;
      add("equip", outfit.piece(i), piece);
      add("item_illustrated", outfit.piece(i) + kHandbook, rowOfEntry(outfit.piece(i)));
      if (outfit.hasManuals()) add("forge", outfit.manual(i), rowOfManual(outfit, i, piece));
    }
    add("loot", outfit.fruit(), rowOfFruit(static_cast<int>(300 + 45 * middle + yardstick.hp.at(middle)) / 3));
  }
  for (int i = 0; legends_ && i < OutfitIds::kPieces; ++i) {
    const unsigned piece = legends_->piece(i);
    tables.put("equip", std::to_string(piece), describe(*legends_, i, yardstick, tables), legends_->file);
    tables.put("item_illustrated", std::to_string(piece + kHandbook), rowOfLegendsEntry(piece), legends_->file);
  }
}

}  // namespace contentpack
