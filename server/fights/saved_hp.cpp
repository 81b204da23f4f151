#include "server/fights/saved_hp.h"

#include <algorithm>

#include "Classes/lib/json.h"
#include "server/gear.h"
#include "server/people.h"
#include "server/tables.h"

namespace server {
namespace {

double value(const Json::Value& json, const char* key) { return getFloatValueFromJson(json[key], 0); }

/// Returns a level, a grade or a degree. The limit is far above real values.
int level(const Json::Value& json, const char* key) { return std::clamp(number(json[key]), 0, 200); }

/// Returns a value that grows evenly with the level. `first` and `step` are columns of the row.
double atLevel(const Json::Value& row, const char* first, const char* step, int level) {
  return level > 0 ? value(row, first) + value(row, step) * (level - 1) : 0;
}

class SavedHero {
 public:
  explicit SavedHero(const Json::Value& role) : role_(role), saved_(role["savedata"]["role"]) {}

  double hp() {
    const Json::Value& born = row("role", role_["roleid"]);
    const double all = atLevel(born, "base_hp", "base_hp_factor", level(saved_, "rolelv")) + fromGear() + fromSkills() +
                       fromArtifact();
    return isKnown_ ? all : 0;
  }

 private:
  /// Returns a row of a table. The player's game may have newer tables, with more rows.
  const Json::Value& row(const char* table, const Json::Value& id) {
    const Json::Value& found = rowOf(table, number(id));
    isKnown_ &= found.isObject();
    return found;
  }
  const Json::Value& recordOf(const Json::Value& piece) {
    for (const char* table : {"equip", "magic"})
      if (const Json::Value& found = rowOf(table, number(piece[DATA_ID])); found.isObject()) return found;
    return row("karma", piece[DATA_ID]);
  }

  double fromGear() {
    constexpr int kFirstKarma = 6, kLastKarma = 11;  // slots for karma
    constexpr double kShare = .005, kEach = 10;      // per level of poured spirit: share of karma's HP, and HP
    constexpr int kMaxForEach = 30;
    double all = 0, karma = 0;
    for (const Json::Value& piece : profileValue(role_, "eqlist")) {
      const Json::Value& record = recordOf(piece);
      const double hp = ofPiece(piece, record);
      const int place = number(record["equip_type"]);
      all += hp;
      if (kFirstKarma <= place && place <= kLastKarma) karma += hp;
    }
    const int poured = karma > 0 ? level(saved_, "spiritpourgrade") : 0;
    return all + karma * kShare * poured + kEach * std::min(poured, kMaxForEach);
  }

  double ofPiece(const Json::Value& piece, const Json::Value& record) {
    constexpr int kMagicWeapon = 3, kGrowth = 3;                                      // highest rate of magic weapons
    isKnown_ &= !piece[ENHANCE_ATTR_PLUS].isObject() && !piece.isMember(AURA_SLOTS);  // format of early versions
    const int degree = level(piece, DEGREE), grades = level(piece, ITEM_GRADE) - level(record, "grade");
    const int steps = record["equip_type"] == kMagicWeapon ? kGrowth * level(piece, ENHANCE_ATTR_PLUS) : stepsOf(piece);
    double hp = value(piece, HP) + degree * value(record, "hp_raise_degree_improve");
    hp += steps * (value(record, "hp_improve") + degree * value(record, "hp_improve_raise_degree_improve"));
    hp += std::max(grades, 0) * value(piece, HP_RAISE_GRADE_IMPROVE);
    for (const Json::Value& slot : piece[AURA_SLOTS_VER2]) hp += ofBall(slot);
    const std::string id = std::to_string(getLongValueFromJson(piece[ITEM_ID], 0));
    return hp + value(role_["altar"]["prayers"][id]["saved"], HP);
  }

  /// Returns what the aura ball in a slot of a piece adds.
  double ofBall(const Json::Value& slot) {
    constexpr int kFirstBall = 2, kLife = 0;  // lower numbers mean an empty slot
    if (number(slot[SLOT_STATE]) < kFirstBall) return 0;
    const Json::Value& ball = row("aura_ball", slot[SLOT_STATE]);
    if (number(ball["ball_type"]) != kLife) return 0;
    const int grade = level(ball, "grade"), highest = grade <= 5 ? 30 * (grade - 2) + 20 : 10 * grade + 20;
    const int own = level(slot, AURA_BALL_LEVEL), counted = std::clamp(own, 1, highest);
    const int tens = (counted - 1) / 10, rest = (counted - 1) % 10 + 1;
    return (tens + 1) * (20 * rest + 100 * tens) + std::max(own - highest, 0) * 2 * highest;
  }

  double fromSkills() {
    double all = 0;
    const Json::Value skills = profileValue(role_, "roleskill");
    for (const Json::Value& skill : skills["passive_skill"])
      if (const int grade = level(skill, "skillgrade"))
        all += atLevel(row("passive_skill", skill["skillid"]), "hp_base", "hp_factor", grade);
    return all;
  }

  /// Returns the HP of the hero's artifact as if its balls were full. The artifact's core counts as gear.
  double fromArtifact() {
    constexpr int kOpens = 40;
    const Json::Value& some = saved_["artifactinfo"];  // early versions saved a list with one element
    const Json::Value& artifact = some.isArray() ? some[0u] : some;
    if (level(saved_, "rolelv") < kOpens || !artifact.isObject()) return 0;
    const Json::Value& record = row("artifactinfo", artifact["dataid"]);
    double all = 0;
    for (const char* growth : {"limit_attr", "extra_attr"})
      if (const Json::Value& hp = record[growth]["HP"]; hp.isArray())
        for (int past = 1; past <= level(artifact, "level"); ++past)
          all += hp[0u].asDouble() + hp[1u].asDouble() * past;
    return all;
  }

  const Json::Value &role_, &saved_;
  bool isKnown_ = true;
};

}  // namespace

double savedHP(const Json::Value& role) { return role.isObject() ? SavedHero(role).hp() : 0; }

}  // namespace server
