#pragma once
#include <set>

#include "Classes/data/obj_data.h"

/// A worn piece of gear: the id of its record, and its kind as a bit.
struct SuitPiece {
  enum Kind : int { WEAPON = 1, ARMOR = 2, ACCESSORY = 4, MAGIC_WEAPON = 8, FASHION = 16, WING = 32 };
  int kind, id;
};

/// A suit: gear with additional effects if it is worn together.
class QZRoleSuitData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ROLE_SUIT_DATA;
  static const Fields<QZRoleSuitData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// Returns the id of the effect for this gear, or 0 for none.
  int getSuitEffectId(const std::vector<SuitPiece>& worn) const;

  struct SuitEffect {
    static constexpr int kKinds = 10;
    QZCookedNum<int> pieces;  ///< up to 10: the number of pieces; above: 10 plus the sum of the required kinds
    QZCookedNum<int> id;
    auto parts() { return std::tie(pieces, id); }
  };

  std::string name, introduction;
  unsigned grade = 0;
  std::set<QZCookedNum<int>> weapon_ids, armor_ids, magic_weapon_ids, accessories_ids, fashion_ids, wing_ids;
  std::vector<SuitEffect> suit_effect_ids;

 private:
  bool has(const SuitPiece& piece) const;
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

  /// Returns FLT_MAX if the table has no value.
  float getCoeffValue(unsigned index) const;

  QZCookedNum<int> class_id;  ///< the class that implements it; 0 = the one with the skill's id
  std::string introduction;
  std::map<unsigned, QZCookedNum<float>> skill_coeffs;
};
