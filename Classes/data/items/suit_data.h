#pragma once
#include <set>

#include "Classes/data/obj_data.h"

/// Equipment that does more when it is worn together.
class QZRoleSuitData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ROLE_SUIT_DATA;
  static const Fields<QZRoleSuitData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  struct SuitEffect {
    QZCookedNum<int> pieces;  ///< a code for how many, or which, must be worn
    QZCookedNum<int> id;
    auto parts() { return std::tie(pieces, id); }
  };

  std::string name, introduction;
  unsigned grade = 0;
  std::set<QZCookedNum<int>> weapon_ids, armor_ids, magic_weapon_ids, accessories_ids, fashion_ids, wing_ids;
  std::vector<SuitEffect> suit_effect_ids;
};

class QZSuitEffectData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = SUIT_EFFECT_DATA;
  static const Fields<QZSuitEffectData>& fields();

  std::string introduction;
  bool is_integrated = false;
  QZCookedNum<int> skill_id;  ///< 0 = none
};

class QZSuitSkillData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = SUIT_SKILL_DATA;
  static const Fields<QZSuitSkillData>& fields();

  /// FLT_MAX when the table has none.
  float getCoeffValue(unsigned index) const;

  QZCookedNum<int> class_id;  ///< which class casts it
  std::string introduction;
  std::map<unsigned, QZCookedNum<float>> skill_coeffs;
};
