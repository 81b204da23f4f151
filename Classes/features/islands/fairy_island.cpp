#include "Classes/features/islands/fairy_island.h"

#include "Classes/items/item_ids.h"

const Fields<QZFairyIslandInfo>& QZFairyIslandInfo::fields() {
  using I = QZFairyIslandInfo;
  static const Fields<I> rows{{"island_id", &I::getIslandNumber_},
                              {"name", &I::getIslandName_, IfPresent},
                              {"level", &I::getIsLandLevel_},
                              {"wastage_num", &I::getContinuousOccupyCount_},
                              {"wastage_base", &I::getOccupyWastage_}};
  return rows;
}

QZFairyIslandInfo::ISLAND_TYPE QZFairyIslandInfo::typeOf(int yield) {
  switch (yield) {
    case ID_REWARD_SPIRIT_:
      return SPIRIT;
    case ID_POINT_:
      return POINT;
    case ID_REWARD_AURA_:
      return AURA;
    case ID_EXPLOITS_:
      return EXPLOIT;
    case ID_GHOST_COIN_:
      return GHOST_COIN;
    default:
      return MATERIAL;
  }
}
