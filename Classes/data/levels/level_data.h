#pragma once
#include "Classes/data/levels/section_data.h"
#include "Classes/data/levels/trap_place.h"

class QZSubLevelData;

/// A place on the world map, with its levels.
class QZLevelData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = LEVEL_DATA;
  static const Fields<QZLevelData>& fields();

  /// Information that the game requests from the server before it opens the place.
  struct InfoRequest {
    int kind = 0;
    std::vector<QZCookedNum<int>> ids;
  };

  std::string name, introduction, items_info;
  unsigned resource_id = 0;
  unsigned suggest_role_level = 0, required_role_level = 0, required_level_id = 0;
  unsigned bgm_id = 0, static_bg_id = 0;
  std::vector<unsigned> sections, portals, internal_level;
  unsigned endless_enemy_id = 0, endless_enemy_active_section = 0;
  bool need_wall_test = false, is_entrance = false, replayable = true, is_time_limit_open = false;
  std::vector<QZTrapPlace> traps;
  int guide_id = 0;
  InfoRequest info_request_level_data;
  std::vector<Ref<const QZSubLevelData>> sublevels;
};

/// An object of the map with a position in this level.
struct ElementRelatedInfo {
  static const Fields<ElementRelatedInfo>& fields();

  QZCookedNum<int> element_id, related_group, related_level;
  std::pair<QZCookedNum<float>, QZCookedNum<float>> pos;
};

/// A level: its map, enemies, rules and price.
class QZSubLevelData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = SUBLEVEL_DATA;
  static const Fields<QZSubLevelData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  struct EmitInfo {
    static const Fields<EmitInfo>& fields();
    float x = 0, y = 0;
    QZCookedNum<int> delay = 1;
    QZCookedNum<float> invasion_gap_secs = 1;
  };
  /// Enemies that keep coming.
  struct Endless {
    static const Fields<Endless>& fields();
    std::vector<QZCookedNum<unsigned>> id;
    QZCookedNum<unsigned> sec, lv = 1, max_cnt = 3, total_max_cnt;
    std::vector<EmitInfo> emit_info;
  };
  struct ElementGroup {
    static const Fields<ElementGroup>& fields();
    QZCookedNum<int> group_id;
    std::vector<QZCookedNum<int>> related_ids;
    QZCookedNum<bool> can_drop;
  };

  QZCookedNum<unsigned> level_id;  ///< the id of its place
  std::string name, rule;
  int sublevel_type = 0;  ///< 1: several floors
  int spot_info_type = 0, sublevel_game_layer_type = 0, rule_show_type = 0, pickup_effect_type = 0;
  QZCookedNum<unsigned> requirelv, nextlevelid, required_role_level;
  QZCookedNum<int> replayable = 1, leave_level_mode = 2;
  QZCookedNum<bool> time_limit_open;
  bool elite = false, can_revive = true, allow_to_use_hire_role = true;
  QZCookedNum<int> enter_cost_id, enter_cost_num;
  int ui_to_return = 0, world_map_in = 0;

  int fore = 0, secfore = 0, mid = 0, staticb = 0, bgm = 0;  ///< the layers of the map, and the music
  bool limit_position_in_single_map = true, walltest = false, need_preload_ani = true, have_prev_joint = false;
  float first_map_offset_x = 0, first_map_offset_y = 0;
  Point init_role_pos{24, 135};
  float tx = 0, ty = 0;  ///< the position of the exit
  int portal_type = 17;

  std::vector<Ref<const QZLevelSectionData>> sections;
  QZCookedNum<int> floor_count;
  Point floor_offset;  ///< the distance between two floors
  std::vector<QZCookedNum<int>> boss_list, normal_enemy_list, special_designed_enemy_list;
  Endless endless;
  QZCookedNum<int> permanent_enemy_id;
  Point permanent_enemy_pos;
  QZCookedNum<float> level_hp_increase_coeff = 1;

  std::vector<QZTrapPlace> trap;
  std::vector<QZCookedNum<int>> element_conf_list, trap_organ_list;
  QZCookedNum<int> conf_count;
  QZCookedNum<float> trap_organ_appear_rate;
  std::map<QZCookedNum<int>, ElementGroup> extra_elements_related;
  std::vector<ElementRelatedInfo> extra_elements;

  std::vector<QZCookedNum<int>> drop;  ///< loot that is announced to the player
  std::map<QZCookedNum<int>, std::pair<QZCookedNum<int>, QZCookedNum<int>>> prob_drop_list;
  QZCookedNum<int> drop_item_every_hurt_amount;

  QZCookedNum<int> count_down_time;                    ///< time limit in seconds; 0 = none
  std::vector<QZCookedNum<int>> sec_count_down_times;  ///< time limits of the sections, which begin with their fights
  std::string count_down_label_param;                  ///< the text next to the countdown
};
