#pragma once
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "Classes/lib/cooked_num.h"
#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

namespace Json {
class Value;
}
template <class Record>
class Fields;
struct Problems;

/// The type of a record. Together with the id, it identifies the record, and it determines the record's class.
enum DATA_TYPE : int {
  NO_DATA = 0,
  ROLE_DATA = 1,
  ENEMY_DATA = 2,
  BULLET_DATA = 4,
  LOOT_DATA = 5,
  LEVEL_DATA = 6,
  SECTION_DATA = 7,
  PORTAL_DATA = 8,
  TRAP_DATA = 9,
  BUFF_DATA = 10,
  ITEM_DATA = 11,
  EQUIP_DATA = 12,
  FORGE_DATA = 13,
  COMPOSE_DATA = 14,
  INITIATIVE_SKILL_DATA = 15,
  PASSIVE_SKILL_DATA = 16,
  PET_DATA = 17,
  PET_SKILL_DATA = 18,
  STONE_DATA = 19,
  GUIDE_SEQUENCE_DATA = 20,
  GUIDE_STEP_DATA = 21,
  ENEMY_SKILL_DESC_DATA = 22,
  ROLE_SKILL_DESC_DATA = 23,
  AURA_BALL_DATA = 24,
  SUBLEVEL_DATA = 25,
  PET_PILL_DATA = 26,
  PET_EQUIP_DATA = 27,
  ROLE_SUIT_DATA = 28,
  SUIT_EFFECT_DATA = 29,
  SUIT_SKILL_DATA = 30,
  GUILD_BUILDING_DATA = 32,
  GUILD_ISLAND_DATA = 33,
  WELFARE_ADVERTISE_DATA = 34,
  EXTRA_TIP_DATA = 35,
  TAOISM_DATA = 36,
  ITEM_ILLUSTRATED_DATA = 37,
  MISSION_DATA = 38,
  MOHIST_ORGAN_DATA = 39,
  MAP_ELEMENT_DATA = 40,
  MAP_ELEMENT_CONF_DATA = 41,
  LOTTERY_DATA = 42,
  COMMON_SKILL_DATA = 43,
  ARTIFACT_DATA = 44,
  DATA_TYPE_COUNT
};

/// A row of a data table. Records are shared and never change. To keep one, hold a handle:
///   Ref<const QZItemData> data_;
/// The members are named after the columns of the table, which `fields` lists.
class QZObjData : public Object {
 public:
  QZCookedNum<unsigned> id;
  DATA_TYPE type{};
};
