#pragma once
#include "Classes/lib/cooked_num.h"

template <class Record>
class Fields;

/// What somebody's attributes gain from one source: what he wears, what he has learnt, what was cast on him.
struct RolePropPlus {
  /// One of them: &RolePropPlus::str
  using Bonus = QZCookedNum<float> RolePropPlus::*;

  /// As it is told to others. What is missing reads 0.
  static const Fields<RolePropPlus>& fields();

  /// From everything that has attributes under the codes of items: `valueOf(HP)`, and so on.
  template <class ValueOf>
  void setFrom(const ValueOf& valueOf);
  RolePropPlus& operator+=(const RolePropPlus& other);
  void copyMaxValueWith(const RolePropPlus& other);  ///< of each the larger one

  QZCookedNum<float> hpExt;  ///< takes damage before the HP do
  QZCookedNum<float> hpBase, mpBase, str, def, magDef, critical, dodge, luck, hpRecover, mpRecover;
  QZCookedNum<float> bloodSuckingRate, criticalBloodSuckingRate, criticalExtraDamage, immunity, godpower;
};

/// Which code an item has a bonus under.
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
