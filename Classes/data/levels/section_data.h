#pragma once
#include "Classes/data/obj_data.h"

/// A group of enemies that an emitter spawns.
struct QZEnemyGangInfo {
  static const Fields<QZEnemyGangInfo>& fields();
  void finish(const Json::Value& row, Problems& problems);

  int gang_type = 0;  ///< 1: random enemies from the list; 2: the checkpoint chooses them; 3: unused
  int emit_effect_type = 0;
  bool main = false;
  float x = 0, y = 0;
  QZCookedNum<unsigned> id, lv;  ///< id and level of the enemy
  QZCookedNum<unsigned> num;
  std::vector<QZCookedNum<unsigned>> random_enemy_id_list;
  int delay = 0;
  QZCookedNum<float> invasion_gap_secs = -1;
  QZCookedNum<int> run_away_sec_idx = -1, run_away_time = -1;
  QZCookedNum<float> run_away_hp_percent;
  /// In the order of the table.
  auto parts() { return std::tie(main, x, y, id, lv, num, delay); }
};

/// The gangs of an emitter.
using QZEmitterInfo = std::vector<QZEnemyGangInfo>;

/// A stretch of a level. Its emitters start when the hero reaches the trigger position. If that is below 0, there are
/// no emitters.
class QZLevelSectionData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = SECTION_DATA;
  static const Fields<QZLevelSectionData>& fields();
  /// The fields of a section within a level's row.
  static const Fields<QZLevelSectionData>& innerFields();
  void finish(const Json::Value& row, Problems& problems);

  /// Moves the section to another floor.
  void move(Point way);

  float x = -1, y = -1, w = -1, h = -1;
  float x_distance_away_trigger_pos = -1;
  bool enemy_undragable = false;
  QZCookedNum<bool> plus_role_lv;
  unsigned trigger_orientation = 0;  ///< 0 = x, 1 = y
  float trigger_position = -1;
  unsigned next = 0;  ///< 0 = this is the last section
  std::vector<QZEmitterInfo> emitters;
  int guide_tip_type = 1;
  QZCookedNum<bool> consider_endlss;
};
