#pragma once
#include <set>

#include "Classes/data/obj_data.h"

/// A worn piece, as suits count it: its kind is a bit.
struct SuitPiece {
  enum Kind : int { WEAPON = 1, ARMOR = 2, ACCESSORY = 4, MAGIC_WEAPON = 8, FASHION = 16, WING = 32 };
  int kind, id;
};

/// Equipment that does more when it is worn together.
class QZRoleSuitData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ROLE_SUIT_DATA;
  static const Fields<QZRoleSuitData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// What it does for somebody who wears these; 0 = nothing.
  int getSuitEffectId(const std::vector<SuitPiece>& worn) const;

  struct SuitEffect {
    static constexpr int kKinds = 10;
    QZCookedNum<int> pieces;  ///< up to 10 how many must be worn; above, the sum of their kinds and 10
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

  /// FLT_MAX when the table has none.
  float getCoeffValue(unsigned index) const;

  QZCookedNum<int> class_id;  ///< which class casts it
  std::string introduction;
  std::map<unsigned, QZCookedNum<float>> skill_coeffs;
};
