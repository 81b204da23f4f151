#pragma once
#include "Classes/lib/property.h"

/// The path of karma that a fighter follows, and how far: some it lets him strike harder, and some hurt him less.
class Karma {
 public:
  QZ_PROPERTY(int, getTaoismType, setTaoismType);  ///< which path; 0 = none
  QZ_PROPERTY(int, getTaoismGrade, setTaoismGrade);
  QZ_PROPERTY(float, getTaoismExtraPlus, setTaoismExtraPlus);    ///< so much harder, as a share
  QZ_PROPERTY(float, getTaoismExtraMinus, setTaoismExtraMinus);  ///< so much less
  QZ_PROPERTY(int, getSpiritPourGrade, setSpiritPourGrade);
};

/// What becomes of a blow. Paths restrain each other in a circle; who follows none strikes less hard, and is hurt more.
float getExtraDamageFromKarma(const Karma& attacker, const Karma& defender, float damage);
