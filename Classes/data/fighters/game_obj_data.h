#pragma once
#include <cfloat>
#include <climits>

#include "Classes/data/obj_data.h"

/// The base record of all fighters. A factor is the increase of its value with each level.
class QZGameObjData : public QZObjData {
 public:
  std::string name;
  QZCookedNum<float> base_str = 1, base_str_factor;
  QZCookedNum<float> base_def = 1, base_def_factor;
  QZCookedNum<float> base_magDefRate;
  QZCookedNum<float> base_hp = 1, base_hp_factor;

  QZCookedNum<float> base_hp_in_endless_level, base_hp_factor_in_endless_level;
  QZCookedNum<float> base_str_in_endless_level, base_str_factor_in_endless_level;
  QZCookedNum<float> base_def_in_endless_level, base_def_factor_in_endless_level;
  QZCookedNum<float> base_magDefRate_in_endless_level, base_magDefRate_factor_in_endless_level;
  QZCookedNum<float> base_dodge_in_endless_level, base_dodge_factor_in_endless_level;
  QZCookedNum<float> base_critical_in_endless_level, base_critical_factor_in_endless_level;
  QZCookedNum<float> magDefRate_max_in_endless_level, dodge_max_in_endless_level, critical_max_in_endless_level;

  QZCookedNum<float> base_hp_in_wheel_fighting_level, base_hp_factor_in_wheel_fighting_level;
  QZCookedNum<float> base_str_in_wheel_fighting_level, base_str_factor_in_wheel_fighting_level;
  QZCookedNum<float> base_def_in_wheel_fighting_level, base_def_factor_in_wheel_fighting_level;
  QZCookedNum<float> base_magDefRate_in_wheel_fighting_level, base_magDefRate_factor_in_wheel_fighting_level;
  QZCookedNum<float> magDefRate_max_in_wheel_fighting_level;

  std::vector<QZCookedNum<int>> taoism_pool, taoism_efficient_level;
  QZCookedNum<float> taoism_attack_rate, taoism_defense_rate;
  QZCookedNum<int> game_obj_type;
  float gravity_effect = 0, pace_len = 1;
  std::map<int, std::vector<QZCookedNum<unsigned>>> common_skill;  ///< by the id of the level
};

/// Reads a list of skill ids. Smaller numbers in it are ids of levels: the fighter casts the following skills there.
void readCommonSkills(const Json::Value& from, std::map<int, std::vector<QZCookedNum<unsigned>>>& into, Problems&);

/// A group of items that a fighter may drop.
struct DropInfo {
  unsigned marker = 0;  ///< 0, or the only level in which it applies
  std::vector<QZCookedNum<unsigned>> items;
  std::vector<float> probabilities;  ///< one for each item

  /// Returns the id of the dropped item in this range, or 0 for none. `roll` is a random number from 0 to 1, which
  /// selects an item by the cumulated probabilities. Luck raises each probability by its share.
  unsigned dropIDByProbability(float roll, unsigned minID, unsigned maxID, float luck) const;
};
/// Returns the item that `roll` selects in the first group for this level. If there is none, tries the second group
/// with the same `roll`. Returns 0 if both drop nothing.
unsigned dropIDInLevel(const std::vector<DropInfo>& drops, unsigned levelId, float roll, unsigned minID, unsigned maxID,
                       float luck);

/// A hero, or an AI hero.
class QZRoleData : public QZGameObjData {
 public:
  static constexpr DATA_TYPE TABLE = ROLE_DATA;
  static const Fields<QZRoleData>& fields();

  /// Returns the experience for this level, or 2147483647 if the table has no value.
  unsigned baseExpByLevel(int level) const;

  struct BaseExp {
    QZCookedNum<int> level;  ///< the values apply above this level; in the first row, also at it
    QZCookedNum<unsigned> exp, expPerLevel;
    auto parts() { return std::tie(level, exp, expPerLevel); }
  };
  QZCookedNum<float> base_mp = 1, base_mp_factor;
  QZCookedNum<unsigned> resource_id, mission_id, drop_spirit_counts;
  std::vector<BaseExp> base_exp;
};

class QZEnemyData : public QZGameObjData {
 public:
  static constexpr DATA_TYPE TABLE = ENEMY_DATA;
  static const Fields<QZEnemyData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// Returns the damage factor of skills in the endless tower, or `otherwise` if the table has no value.
  float damageCoeffByLevelInEndless(float level, float otherwise) const;

  QZCookedNum<unsigned> resource_id, mission_id;
  std::map<QZCookedNum<int>, QZCookedNum<unsigned>> contributed_exp;  ///< by the id of the level; 0: all others
  QZCookedNum<unsigned> contributed_spirit = 1;
  std::vector<DropInfo> drop_info;
  std::map<int, QZCookedNum<unsigned>> drop_spirit_counts;
  bool drop_common_equip = true;
  std::vector<int> skills;
  QZCookedNum<unsigned> dead_info;  ///< bit 0: leaves a corpse, bit 1: leaves a ghost
  QZCookedNum<float> skill_coeff_in_endless_level, skill_coeff_min_in_endless_level, skill_coeff_max_in_endless_level;
};

/// A skill that any fighter may cast at certain times. Without `skill_init_cd` it is never cast. `skill_cd` only
/// applies to heroes: all others can cast it again after about two seconds.
class QZGameObjCommonSkillData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = COMMON_SKILL_DATA;
  static const Fields<QZGameObjCommonSkillData>& fields();

  std::string name;
  QZCookedNum<float> skill_cd = FLT_MAX, skill_init_cd = FLT_MAX;
  QZCookedNum<int> mp_cost = INT_MIN, times = INT_MIN;
  QZCookedNum<float> hp_percent_to_cast = FLT_MAX, probability = FLT_MAX;
  std::map<QZCookedNum<int>, QZCookedNum<float>> effect;
  bool need_to_fire_on_tera = false;
};
