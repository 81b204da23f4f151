#include "Classes/world/objects/attributes.h"

#include <algorithm>
#include <vector>

#include "Classes/data/fighters/game_obj_data.h"

namespace {

using A = Attributes;
using D = QZGameObjData;
using Column = QZCookedNum<float> D::*;

/// The columns for one attribute: its value at level 1, the increase with each further level, and its maximum. A null
/// column means no increase, or no maximum.
struct Growth {
  QZCookedNum<float> A::*attribute;
  Column base, factor, limit;
};

/// Indexed by LEVEL_MODE. An attribute that isn't listed for a mode keeps its value.
const std::vector<Growth> kGrowth[] = {
    {{&A::hp, &D::base_hp, &D::base_hp_factor},
     {&A::str, &D::base_str, &D::base_str_factor},
     {&A::def, &D::base_def, &D::base_def_factor},
     {&A::magDefRate, &D::base_magDefRate}},
    {{&A::hp, &D::base_hp_in_endless_level, &D::base_hp_factor_in_endless_level},
     {&A::str, &D::base_str_in_endless_level, &D::base_str_factor_in_endless_level},
     {&A::def, &D::base_def_in_endless_level, &D::base_def_factor_in_endless_level},
     {&A::magDefRate, &D::base_magDefRate_in_endless_level, &D::base_magDefRate_factor_in_endless_level,
      &D::magDefRate_max_in_endless_level},
     {&A::dodge, &D::base_dodge_in_endless_level, &D::base_dodge_factor_in_endless_level,
      &D::dodge_max_in_endless_level},
     {&A::critical, &D::base_critical_in_endless_level, &D::base_critical_factor_in_endless_level,
      &D::critical_max_in_endless_level}},
    {{&A::hp, &D::base_hp_in_wheel_fighting_level, &D::base_hp_factor_in_wheel_fighting_level},
     {&A::str, &D::base_str_in_wheel_fighting_level, &D::base_str_factor_in_wheel_fighting_level},
     {&A::def, &D::base_def_in_wheel_fighting_level, &D::base_def_factor_in_wheel_fighting_level},
     {&A::magDefRate, &D::base_magDefRate_in_wheel_fighting_level, &D::base_magDefRate_factor_in_wheel_fighting_level,
      &D::magDefRate_max_in_wheel_fighting_level}}};

}  // namespace

void Attributes::grow(const QZGameObjData& data, unsigned level, LEVEL_MODE mode) {
  if (data.*kGrowth[mode].front().base <= 0) mode = NORMAL_LEVEL;  // the record has no values for this mode
  for (const auto& [attribute, base, factor, limit] : kGrowth[mode]) {
    const float value = valueAtLevel(level, data.*base, factor ? (data.*factor).raw() : 0);
    this->*attribute = limit ? std::min<float>(value, data.*limit) : value;
  }
}
