#pragma once
#include "Classes/lib/cooked_num.h"

/// The attribute bonuses from one source: gear, skills or buffs.
struct PetPropPlus {
  /// A pointer to one of the bonuses: &PetPropPlus::str
  using Bonus = QZCookedNum<float> PetPropPlus::*;

  void reset() { *this = {}; }

  QZCookedNum<float> hp, mp, str, def, magDefRate, critical, dodge, luck, hpRecover, mpRecover, bloodSuckingRate;
  QZCookedNum<float> attack, criticalDamageRate, selfDamageRate;  ///< selfDamageRate: for all damage that the pet takes
  QZCookedNum<float> paceRate, masterPaceRate;
};
