/*
 * Declares the records for missions, lotteries, advertisements, tips and guild buildings. They
 * hold data without logic: a class derived from `QZObjData` names its table in `TABLE`, and a
 * static `fields()` describes its members. The smaller structs have `fields()` but no `TABLE`,
 * because they are parts of such a record and not rows of their own.
 */
#pragma once
#include "Classes/data/obj_data.h"

struct QZMissionContentInfo {
  static const Fields<QZMissionContentInfo>& fields();

  // The initialiser belongs to `content_type` alone; the other two numbers are
  // default-constructed.
  QZCookedNum<int> content_type = 1, mission_target, mission_value;
  QZCookedNum<int> link_type;
  std::string link_value;
};

class QZMissionData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = MISSION_DATA;
  static const Fields<QZMissionData>& fields();

  QZCookedNum<int> mission_type;
  std::string name, desc;
  std::vector<QZMissionContentInfo> mission_info;
};

/// The pictures of a lottery's card and buttons.
class QZLotteryData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = LOTTERY_DATA;
  static const Fields<QZLotteryData>& fields();

  std::string one_btn, ten_btn, img_path;
};

class QZWelfareAdvertiseData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = WELFARE_ADVERTISE_DATA;
  static const Fields<QZWelfareAdvertiseData>& fields();

  std::string introduction;
  std::map<int, std::string> channel_introductions;  ///< by channel
  std::string url, img_path;
  int jump_type = 1, jump_board_tag = -1;
};

/// A coloured line of text for some channels.
class QZExtraTipData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = EXTRA_TIP_DATA;
  static const Fields<QZExtraTipData>& fields();

  std::string content;
  std::vector<int> support_channel;
  int color_r = 0, color_g = 0, color_b = 0;
};

/// A building in the guild's town: its pictures and animations.
class QZGuildBuildingData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = GUILD_BUILDING_DATA;
  static const Fields<QZGuildBuildingData>& fields();

  // Describes the building itself (`self`) as well as its parts (`component_list`), so a changed
  // default affects both.
  struct QZGuildBuildingComponentData {
    static const Fields<QZGuildBuildingComponentData>& fields();
    unsigned img_path_type = 0;
    std::string img_path, ani_name;
    bool ani_repeat_forever = false;
    int tag = 0, group_tag = 0;
    float pos_x = 0, pos_y = 0, anchor_point_x = 0, anchor_point_y = 0;
    float scale_x = 1, scale_y = 1, zorder = 0;
    bool action_repeat_forever = false;
    std::vector<int> actions;
  };
  struct BuildPrice {
    static const Fields<BuildPrice>& fields();
    int price_id = 0, amount = 0;
  };
  struct Help {
    static const Fields<Help>& fields();
    int level = 0;
    std::string content;
  };

  std::string name;
  QZGuildBuildingComponentData self;
  std::vector<QZGuildBuildingComponentData> component_list;
  // The keys are upper bounds: with texts under 3 and 6, a building of level 4 belongs to the text
  // under 6, which `lower_bound(4)` finds.
  std::map<int, std::string> help_list;  ///< by the highest building level that shows it
  // Both members start at 0, so a building whose row sets no price has none.
  BuildPrice build_price;                ///< no price if one of its members is 0
};
