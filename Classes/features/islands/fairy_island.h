#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"

/// An island above the clouds that yields something to whoever holds it.
class QZFairyIslandInfo : public Object {
 public:
  static const Fields<QZFairyIslandInfo>& fields();
  enum ISLAND_TYPE : int { SPIRIT, POINT, AURA, EXPLOIT, GHOST_COIN, MATERIAL };
  static ISLAND_TYPE typeOf(int yield);  ///< by the id of what it yields

  QZ_PROPERTY(QZCookedNum<int>, getIslandNumber, setIslandNumber);
  QZ_PROPERTY(std::string, getIslandName, setIslandName);
  QZ_PROPERTY(QZCookedNum<int>, getIsLandLevel, setIsLandLevel);
  QZ_PROPERTY(ISLAND_TYPE, getIslandType, setIslandType, SPIRIT);
  /// How often its holder has kept it; each time he has so many percent less strength left.
  QZ_PROPERTY(QZCookedNum<int>, getContinuousOccupyCount, setContinuousOccupyCount);
  QZ_PROPERTY(QZCookedNum<int>, getOccupyWastage, setOccupyWastage, 20);
};
