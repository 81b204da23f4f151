#pragma once
#include "Classes/data/obj_data.h"

/// Enemies of one kind that come together.
struct QZEnemyGangInfo {
  static const Fields<QZEnemyGangInfo>& fields();
  void finish(const Json::Value& row, Problems& problems);

  int gang_type = 0;  ///< 1 and 3: the enemies are drawn from the list; 2: the battle chooses them
  int emit_effect_type = 0;
  bool main = false;
  float x = 0, y = 0;
  QZCookedNum<unsigned> id, lv;  ///< the enemy's
  QZCookedNum<unsigned> num;
  std::vector<QZCookedNum<unsigned>> random_enemy_id_list;
  int delay = 0;
  QZCookedNum<float> invasion_gap_secs = -1;
  QZCookedNum<int> run_away_sec_idx = -1, run_away_time = -1;
  QZCookedNum<float> run_away_hp_percent;
  /// As they follow each other in the section table.
  auto parts() { return std::tie(main, x, y, id, lv, num, delay); }
};

/// The gangs that one emitter releases.
using QZEmitterInfo = std::vector<QZEnemyGangInfo>;

/// A stretch of a level. Its emitters fire when the hero comes to its trigger; below 0 there is none.
class QZLevelSectionData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = SECTION_DATA;
  static const Fields<QZLevelSectionData>& fields();
  /// As it stands inside a sub-level.
  static const Fields<QZLevelSectionData>& innerFields();
  void finish(const Json::Value& row, Problems& problems);

  /// To another floor.
  void move(Point way);

  float x = -1, y = -1, w = -1, h = -1;
  float x_distance_away_trigger_pos = -1;
  bool enemy_undragable = false;
  QZCookedNum<bool> plus_role_lv;
  unsigned trigger_orientation = 0;  ///< 0: along x, 1: along y
  float trigger_position = -1;
  unsigned next = 0;  ///< 0 = it is the last one
  std::vector<QZEmitterInfo> emitters;
  int guide_tip_type = 1;
  QZCookedNum<bool> consider_endlss;
};
