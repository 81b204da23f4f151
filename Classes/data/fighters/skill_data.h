#pragma once
#include "Classes/data/obj_data.h"

class QZSkillData : public QZObjData {
 public:
  std::string name;
  std::vector<std::string> skill_info;  ///< the description for players; passive skills can have several
  unsigned spirit_grade = 0;
  std::vector<QZCookedNum<unsigned>> required_spirit;  ///< the price, by grade
};

/// An active skill of a hero.
class QZInitiativeSkillData : public QZSkillData {
 public:
  static constexpr DATA_TYPE TABLE = INITIATIVE_SKILL_DATA;
  static const Fields<QZInitiativeSkillData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  QZCookedNum<float> mp_cost, skill_cd;
};

/// A passive skill of a hero. Factors are added with each grade.
class QZPassiveSkillData : public QZSkillData {
 public:
  static constexpr DATA_TYPE TABLE = PASSIVE_SKILL_DATA;
  static const Fields<QZPassiveSkillData>& fields();

  QZCookedNum<float> hp_base, mp_base, str_base, def_base, mag_def_base;
  QZCookedNum<float> critical_base, dodge_base, luck_base, hp_recover_base, mp_recover_base;
  QZCookedNum<float> hp_factor, mp_factor, str_factor, def_factor, mag_def_factor;
  QZCookedNum<float> critical_factor, dodge_factor, luck_factor, hp_recover_factor, mp_recover_factor;
  QZCookedNum<float> spirit, exploits;
  int passive_skill_type = 0;
};

/// The conditions under which an AI hero casts a skill. The id is that of the skill, times 10, plus a variant.
class QZRoleSkillDescData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ROLE_SKILL_DESC_DATA;
  static const Fields<QZRoleSkillDescData>& fields();

  float cd = 2, cd_next_phase = 2, cd_min = 0;
  float min_dist = 0, max_dist = 0;  ///< squared distances
  float fire_probability = .5f;
  bool need_to_fire_on_terra = false, need_to_face_to_target = true;
};

/// The conditions under which an enemy casts a skill.
class QZEnemySkillDescData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ENEMY_SKILL_DESC_DATA;
  static const Fields<QZEnemySkillDescData>& fields();

  float cd = 2, min_dist = 0, max_dist = 0, fire_probability = 1;
  bool need_to_fire_on_terra = false, need_face_to_target = true;
  float hp_percent_to_cast = 1;
};
