#pragma once
#include "Classes/lib/property.h"

/// A fighter's path of karma and its grade. They change the damage between followers of different paths.
class Karma {
 public:
  QZ_PROPERTY(int, getTaoismType, setTaoismType);  ///< a `QZKarmaManager::Path`; 0 = none
  QZ_PROPERTY(int, getTaoismGrade, setTaoismGrade);
  QZ_PROPERTY(float, getTaoismExtraPlus, setTaoismExtraPlus);    ///< share of damage added against weaker paths
  QZ_PROPERTY(float, getTaoismExtraMinus, setTaoismExtraMinus);  ///< share of damage avoided from harmless paths
  QZ_PROPERTY(int, getSpiritPourGrade, setSpiritPourGrade);
};

/// Returns the damage after the effects of both paths. A fighter without a path deals less damage to followers of a
/// path, and takes more from them.
float getExtraDamageFromKarma(const Karma& attacker, const Karma& defender, float damage);
