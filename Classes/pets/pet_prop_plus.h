#pragma once
#include "Classes/lib/cooked_num.h"

/// What a pet gains from one source: what it wears, what it has learnt, what was cast on it.
struct PetPropPlus {
  /// One of them: &PetPropPlus::str
  using Bonus = QZCookedNum<float> PetPropPlus::*;

  void reset() { *this = {}; }

  QZCookedNum<float> hp, mp, str, def, magDefRate, critical, dodge, luck, hpRecover, mpRecover, bloodSuckingRate;
  QZCookedNum<float> attack, criticalDamageRate, selfDamageRate;  ///< the last: of all damage that it takes
  QZCookedNum<float> paceRate, masterPaceRate;
};
