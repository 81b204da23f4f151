#pragma once
#include "Classes/lib/cooked_num.h"

template <class Record>
class Fields;

/// The attribute bonuses from one source: equipment, skills or buffs.
struct RolePropPlus {
  /// A pointer to one of the bonuses: &RolePropPlus::str
  using Bonus = QZCookedNum<float> RolePropPlus::*;

  /// The JSON format, without `criticalBloodSuckingRate` and `criticalExtraDamage`. Missing values are read as 0.
  static const Fields<RolePropPlus>& fields();

  /// Sets all bonuses from a function that returns the value of an item's attribute code: `valueOf(HP)`.
  template <class ValueOf>
  void setFrom(const ValueOf& valueOf);
  RolePropPlus& operator+=(const RolePropPlus& other);
  void copyMaxValueWith(const RolePropPlus& other);  ///< keeps the larger value of each attribute

  QZCookedNum<float> hpExt;  ///< absorbs damage before HP is lost
  QZCookedNum<float> hpBase, mpBase, str, def, magDef, critical, dodge, luck, hpRecover, mpRecover;
  QZCookedNum<float> bloodSuckingRate, criticalBloodSuckingRate, criticalExtraDamage, immunity, godpower;
};

/// An attribute code of items, and the bonus that it stands for.
struct ItemBonus {
  const char* code;
  RolePropPlus::Bonus bonus;
};
extern const ItemBonus kItemBonuses[13];

template <class ValueOf>
void RolePropPlus::setFrom(const ValueOf& valueOf) {
  *this = {};
  for (const auto& [code, bonus] : kItemBonuses) this->*bonus = valueOf(code);
}
