#pragma once
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/items/item_data.h"

/// A kind of pet. A new pet gets random values between _min and _max. Each level adds _improve times _factor.
class QZPetData : public QZGameObjData {
 public:
  static constexpr DATA_TYPE TABLE = PET_DATA;
  static const Fields<QZPetData>& fields();
  QZPetData() { gravity_effect = -.5f, pace_len = 2; }

  QZCookedNum<float> hp_min, hp_max, mp_min, mp_max, def_min, def_max, str_min, str_max;
  QZCookedNum<float> hp_improve_min, hp_improve_max, mp_improve_min, mp_improve_max;
  QZCookedNum<float> def_improve_min, def_improve_max, str_improve_min, str_improve_max;
  QZCookedNum<float> hp_factor, mp_factor, str_factor, def_factor;
  QZCookedNum<float> comprehension_min, comprehension_max, spirit_power_min, spirit_power_max;
  QZCookedNum<float> bone_level_min, bone_level_max;
  bool can_reborn = true, can_reset_prop = true, can_reset_skill = true, can_super_reborn = false;
  bool can_be_catched = true;
  std::vector<unsigned> born_skill;
  std::vector<DropInfo> drop_info;
  int guide_id = 0;
  std::string ai_file;  ///< the file of its behaviour tree
  QZCookedNum<unsigned> stage, evolution_id, base_id, super_evolution_id;
};

/// A skill of pets, active or passive.
class QZPetSkillData : public QZSkillData {
 public:
  static constexpr DATA_TYPE TABLE = PET_SKILL_DATA;
  static const Fields<QZPetSkillData>& fields();

  QZCookedNum<int> grade;
  QZCookedNum<float> factor_a, factor_b, skill_cd, mp_cost, skill_init_cd;
  int skill_icon_id = 0;  ///< 0: the icon is named after the id
  bool can_reset = true;
  QZCookedNum<int> min_dist, max_dist, min_vertical_dist, max_vertical_dist;  ///< squared distances
  QZCookedNum<bool> need_to_fire_on_tera, clone_castable;
  QZCookedNum<float> hp_percent_to_cast = 1;
  std::map<unsigned, float> effect;
  QZCookedNum<int> times, effect_flag, probability, skill_type;
  bool is_critical = false;
};

/// A nirvana pill, which improves a pet of the last stage.
class QZPetPillData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = PET_PILL_DATA;
  static const Fields<QZPetPillData>& fields();

  QZCookedNum<unsigned> pill_type;
  QZCookedNum<float> hp_improve_base_improve, mp_improve_base_improve;
  QZCookedNum<float> str_improve_base_improve, def_improve_base_improve;
  QZCookedNum<int> bone_level_improve, comprehension_improve, spirit_power_improve;
};

/// A piece of a pet's gear. The members are named as in QZEquipData.
class QZPetEquipData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = PET_EQUIP_DATA;
  static const Fields<QZPetEquipData>& fields();

  int equip_type = 0;  ///< the slot in which the piece is worn
  unsigned preview_id = 0;
  QZCookedNum<float> hp_min, hp_max, mp_min, mp_max, str_min, str_max, def_min, def_max;
  QZCookedNum<float> dodge_min, dodge_max, critical_min, critical_max;
  QZCookedNum<float> hp_recover_min, hp_recover_max, mp_recover_min, mp_recover_max;
  QZCookedNum<float> hp_improve, mp_improve, str_improve, def_improve;
  QZCookedNum<float> dodge_improve, critical_improve, hp_recover_improve, mp_recover_improve;
  QZCookedNum<float> dodge_enhance_plus_limit = 1, critical_enhance_plus_limit = 1;
  QZCookedNum<float> hp_raise_degree_improve, mp_raise_degree_improve, str_raise_degree_improve;
  QZCookedNum<float> def_raise_degree_improve, dodge_raise_degree_improve, critical_raise_degree_improve;
  QZCookedNum<float> hp_recover_raise_degree_improve, mp_recover_raise_degree_improve;
  QZCookedNum<float> hp_improve_raise_degree_improve, mp_improve_raise_degree_improve;
  QZCookedNum<float> str_improve_raise_degree_improve, def_improve_raise_degree_improve;
  QZCookedNum<float> dodge_improve_raise_degree_improve, critical_improve_raise_degree_improve;
  QZCookedNum<float> hp_recover_improve_raise_degree_improve, mp_recover_improve_raise_degree_improve;
  QZCookedNum<int> init_degree_min, init_degree_max;
  bool degree_raisable = true;
  QZCookedNum<int> base_degree_exp_rate = 1;
};
