/*
 * Computes the prices and bonuses of a skill's grades, and reads and writes its saved state. A
 * skill object combines shared, constant data with its own grade and slot. Prices of passive
 * skills come from formulas, those of active skills from a list in the data. Bonuses go through
 * one table that links the data fields to the hero's bonuses, so that sums and texts can loop over
 * it.
 */
#include "Classes/heroes/skills/skill_obj.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/lib/json.h"

using S = QZPassiveSkillData;
using P = RolePropPlus;

namespace {

/// The price of the first grades of all passive skills: `kFirstSpirit` times the grade.
constexpr int kFirstGrades = 5, kFirstSpirit = 500;

/// The price rises with the grade. For some kinds, the grades 19, 29 and so on cost more: as much as the nine grades
/// before them together, divided by `jump`.
unsigned costOf(const S& skill, float factor, int grade, float jump) {
  // Counts from the last cheap grade, so grade 6 costs the factor once and grade 10 five times.
  const float plain = factor * static_cast<float>(grade - kFirstGrades);
  float cost = 0;
  switch (skill.passive_skill_type) {
    case 1:
    case 2:
    case 6:
      // For grade 19, the grades 10 to 18 cost 5 to 13 times the factor, together 81 times.
      // Divided by a jump of 2, that is 40.5 times, against 14 by the plain rule. Grade 9 is
      // excluded, as the formula would be negative there.
      cost = grade % 10 == 9 && grade >= 19 ? factor * 9 * static_cast<float>(grade - 10) / jump : plain;
      break;
    case 3:
    case 4:
    case 5:
      cost = plain;
      break;
    default:
      return INT_MAX;
  }
  // The limit is tested while the cost is still a float, because converting a float that doesn't
  // fit is undefined. Fractions are dropped.
  return cost < static_cast<float>(INT_MAX) ? static_cast<unsigned>(std::max(cost, 0.f)) : INT_MAX;
}

}  // namespace

unsigned getPassiveSkillUpgradeSpiritCostByGrade(const S* skill, int grade) {
  // Grade 5 costs 2500, and grades below 1 cost nothing.
  if (grade <= kFirstGrades) return static_cast<unsigned>(kFirstSpirit * std::max(grade, 0));
  return costOf(*skill, skill->spirit, grade, 2);
}

unsigned getPassiveSkillUpgradeExploitsCostByGrade(const S* skill, int grade) {
  return grade <= kFirstGrades ? 0 : costOf(*skill, skill->exploits, grade, 3);
}

// --- One skill

QZSkillObj* QZSkillObj::create(const QZSkillData* data, int grade, int index) {
  // Passes null on, so callers can hand over the result of a lookup directly.
  if (!data) return nullptr;
  auto* skill = fresh<QZSkillObj>();
  skill->data_ = data;
  skill->grade_ = grade;
  skill->index_ = index;
  return skill;
}

QZSkillObj* QZSkillObj::create(const Json::Value& json) {
  const auto id = json.isObject() ? getUIntValueFromJson(json["skillid"], 0) : 0;
  QZSkillObj* skill = create(gameData().findData<QZSkillData>(id));
  return skill && skill->deserializeFromJsonValue(json) ? skill : nullptr;
}

int QZSkillObj::getSpiritGrade() const { return isPassive() ? static_cast<int>(data_->spirit_grade) : 1; }

void QZSkillObj::upgrade(int index) {
  // At the highest grade, just the slot changes.
  if (isUpgradeable()) grade_ = grade_ + 1;
  index_ = index;
}

unsigned QZSkillObj::spiritFor(int grade) const {
  if (isPassive()) return getPassiveSkillUpgradeSpiritCostByGrade(static_cast<const S*>(data_.get()), grade);
  const auto& prices = data_->required_spirit;
  // The grade must be at least 1, which the getters of the prices ensure. Grades beyond the list
  // cost as much as its last entry.
  return prices.empty() ? 0 : prices[std::min<size_t>(static_cast<size_t>(grade), prices.size()) - 1].raw();
}

unsigned QZSkillObj::exploitsFor(int grade) const {
  return isPassive() ? getPassiveSkillUpgradeExploitsCostByGrade(static_cast<const S*>(data_.get()), grade) : 0;
}

// --- Attributes

const std::vector<QZSkillObj::Attribute>& QZSkillObj::attributes() {
  // The order matters: the short text about a skill shows the first attribute that isn't 0.
  static const std::vector<Attribute> rows = {
      {&S::hp_base, &S::hp_factor, &P::hpBase},
      {&S::mp_base, &S::mp_factor, &P::mpBase},
      {&S::str_base, &S::str_factor, &P::str},
      {&S::def_base, &S::def_factor, &P::def},
      {&S::mag_def_base, &S::mag_def_factor, &P::magDef, Attribute::Percentage},
      {&S::luck_base, &S::luck_factor, &P::luck},
      {&S::dodge_base, &S::dodge_factor, &P::dodge, Attribute::Percentage},
      {&S::critical_base, &S::critical_factor, &P::critical, Attribute::Percentage},
      {&S::hp_recover_base, &S::hp_recover_factor, &P::hpRecover, Attribute::Decimal},
      {&S::mp_recover_base, &S::mp_recover_factor, &P::mpRecover, Attribute::Decimal},
  };
  return rows;
}

float QZSkillObj::getAttributeValueByGrade(const Attribute& attribute, int grade) const {
  // Without this test, grade 0 would give the base minus one factor.
  if (!isPassive() || grade <= 0) return 0;
  const auto& skill = static_cast<const S&>(*data_);
  // A base of 10 and a factor of 2 give 16 at grade 4, since the first grade adds no factor.
  return skill.*attribute.base + skill.*attribute.factor * static_cast<float>(grade - 1);
}

// --- Saved data

Json::Value QZSkillObj::serializedJsonValue() const {
  Json::Value json;
  json["skillid"] = getSkillID();
  json["skillgrade"] = getGrade();
  json["skillindex"] = getIndex();
  return json;
}

bool QZSkillObj::isValidData(const Json::Value& json) const {
  // An object accepts just the data of its own skill.
  return json.isObject() && getIntValueFromJson(json["skillid"], 0) == getSkillID();
}

bool QZSkillObj::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  grade_ = std::clamp(getIntValueFromJson(json["skillgrade"], 0), 0, getSpiritGrade());
  // There is no upper limit here; the manager replaces slots that are too high or taken.
  index_ = std::max(0, getIntValueFromJson(json["skillindex"], 0));
  return true;
}
