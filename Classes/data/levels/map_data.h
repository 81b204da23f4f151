#pragma once
#include "Classes/data/levels/trap_place.h"

/// A portal on a map.
class QZPortalData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = PORTAL_DATA;
  static const Fields<QZPortalData>& fields();

  unsigned category = 17;
  unsigned levelID = 0, nextLevelID = 0;
  float x = 0, y = 0, w = 0, h = 0;
};

class QZTrapData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = TRAP_DATA;
  static const Fields<QZTrapData>& fields();

  unsigned resource_id = 0, bullet_id = 0;
  bool trapType = false;
  float directionX = 0, directionY = 0;
  bool isShowTrap = false;
  int rotation = 0, detect_range = 120;
};

class QZLootData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = LOOT_DATA;
  static const Fields<QZLootData>& fields();

  unsigned resource_id = 0;
  int category = 0;
  float lifecycle = 0;  ///< seconds until it disappears; 0 = never
  QZCookedNum<float> value = 1;
};

/// A platform, a wall, a swamp or a wind.
class QZMapElementData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = MAP_ELEMENT_DATA;
  static const Fields<QZMapElementData>& fields();

  unsigned resource_id = 0, resource_category = 0;
  QZCookedNum<int> map_element_type;
  Rect bounding;
  QZCookedNum<bool> l2r_test, r2l_test, u2d_test, d2u_test;  ///< the directions in which it blocks movement
  QZCookedNum<int> direction;
  std::vector<QZCookedNum<float>> effect_values;
};

struct QZMapElementInfo {
  static const Fields<QZMapElementInfo>& fields();

  QZCookedNum<int> element_id;
  Point pos, offset;
  QZCookedNum<int> velocity;
};

/// A piece of landscape: a group of elements and traps.
class QZMapElementConfData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = MAP_ELEMENT_CONF_DATA;
  static const Fields<QZMapElementConfData>& fields();

  QZCookedNum<float> width;
  std::vector<QZTrapPlace> traps;
  std::vector<QZMapElementInfo> elements;
};

class QZMohistOrganData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = MOHIST_ORGAN_DATA;
  static const Fields<QZMohistOrganData>& fields();

  unsigned resource_id = 0, resource_category = 0;
  QZCookedNum<float> trigger_duration;
  QZCookedNum<int> mohist_organ_type;
  Rect bounding;
};

/// The position of a guild's island on the guilds' map.
class QZGuildIslandData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = GUILD_ISLAND_DATA;
  static const Fields<QZGuildIslandData>& fields();

  float pos_x = 0, pos_y = 0, name_off_x = 0, name_off_y = 0;
  unsigned rank = 0, default_skin_id = 0;
  bool is_shine_visible = false;
};
