#pragma once
#include <string_view>

#include "Classes/data/items/item_data.h"

/// A piece of a hero's gear. A new piece gets random values between _min and _max. Each enhancement adds _improve, and
/// from level 6 on a multiple of it. Each degree adds _raise_degree_improve, and raises _improve by
/// _improve_raise_degree_improve.
class QZEquipData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = EQUIP_DATA;
  static const Fields<QZEquipData>& fields();
  /// Returns whether this hero can wear it.
  bool isFor(int hero) const { return !role_id_restricted || static_cast<int>(role_id_restricted) == hero; }

  /// Returns the maximum that enhancements add to magic defence, dodge or critical hits. Returns 0 for other
  /// attributes, which have no limit.
  float getMaxByAttr(std::string_view code) const;

  int equip_type = 0;               ///< the slot in which the piece is worn
  unsigned preview_id = 0;          ///< the record whose looks it has; 0 = its own
  unsigned role_id_restricted = 0;  ///< the only hero who can wear it; 0 = all
  float extra_info = 0;

  QZCookedNum<float> hp_min, hp_max, mp_min, mp_max, str_min, str_max, def_min, def_max;
  QZCookedNum<float> magDef, luck, dodge, critical, hp_recover, mp_recover;
  QZCookedNum<float> growth_rate_min, growth_rate_max;  ///< used for magic weapons only
  QZCookedNum<float> godpower_min, godpower_max, immunity_min, immunity_max;

  QZCookedNum<float> hp_improve, mp_improve, str_improve, def_improve, magDef_improve, dodge_improve;
  QZCookedNum<float> critical_improve, hp_recover_improve, mp_recover_improve, godpower_improve, immunity_improve;
  QZCookedNum<float> magDef_max, dodge_max, critical_max;
  QZCookedNum<int> init_enhance_level_min, init_enhance_level_max;

  bool degree_raisable = false;
  QZCookedNum<float> hp_raise_degree_improve, mp_raise_degree_improve, str_raise_degree_improve;
  QZCookedNum<float> def_raise_degree_improve, magDef_raise_degree_improve, dodge_raise_degree_improve;
  QZCookedNum<float> critical_raise_degree_improve, hp_recover_raise_degree_improve, mp_recover_raise_degree_improve;
  QZCookedNum<float> godpower_raise_degree_improve, immunity_raise_degree_improve;
  QZCookedNum<float> hp_improve_raise_degree_improve, mp_improve_raise_degree_improve;
  QZCookedNum<float> str_improve_raise_degree_improve, def_improve_raise_degree_improve;
  QZCookedNum<float> magDef_improve_raise_degree_improve, dodge_improve_raise_degree_improve;
  QZCookedNum<float> critical_improve_raise_degree_improve, hp_recover_improve_raise_degree_improve;
  QZCookedNum<float> mp_recover_improve_raise_degree_improve, godpower_improve_raise_degree_improve;
  QZCookedNum<float> immunity_improve_raise_degree_improve;
  QZCookedNum<float> growth_rate_max_raise_degree_improve;  ///< used for magic weapons only
  QZCookedNum<int> init_degree_min, init_degree_max;
  QZCookedNum<int> base_degree_exp_rate = 1, cross_disaster_degree = -1;

  QZCookedNum<int> suit_id, legend_id, equip_require_level, equip_effect_type;  ///< 0 = none
  std::map<QZCookedNum<int>, QZCookedNum<float>> effect_play_condition;

  /// A band of the range between _min and _max, and the probability of a value in it.
  struct Band {
    QZCookedNum<float> width, probability;
    auto parts() { return std::tie(width, probability); }
  };
  QZCookedNum<int> taoism_type, grade_min, grade_max;
  QZCookedNum<bool> grade_changeable;
  std::vector<Band> grade_generate_rate;
  QZCookedNum<float> hp_raise_grade_improve_min, hp_raise_grade_improve_max;
  QZCookedNum<float> mp_raise_grade_improve_min, mp_raise_grade_improve_max;
  QZCookedNum<float> str_raise_grade_improve_min, str_raise_grade_improve_max;
  QZCookedNum<float> def_raise_grade_improve_min, def_raise_grade_improve_max;
  std::vector<Band> hp_raise_grade_improve_generate_rate, mp_raise_grade_improve_generate_rate;
  std::vector<Band> str_raise_grade_improve_generate_rate, def_raise_grade_improve_generate_rate;
};

class QZMagicWeaponData : public QZEquipData {
 public:
  static const Fields<QZMagicWeaponData>& fields();

  std::string skill_name, skill_introduction;
};

/// The growth of a hero's artifact, by the keys of attributes.
class QZArtifactData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ARTIFACT_DATA;
  static const Fields<QZArtifactData>& fields();

  using Growth = std::map<std::string, std::pair<QZCookedNum<float>, QZCookedNum<float>>, std::less<>>;
  Growth limit_attr, extra_attr;
};
