#pragma once
#include <array>

#include "Classes/data/obj_data.h"

/// Anything that can lie in a bag. Special kinds of items have derived classes.
class QZItemData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ITEM_DATA;
  static const Fields<QZItemData>& fields();
  /// Returns the fields that most tables of items share.
  static const Fields<QZItemData>& commonFields();

  unsigned resource_id = 0;
  QZCookedNum<unsigned> grade;
  std::string name, type_info, introduction;
  bool stackable = false, useable = false;
  QZCookedNum<unsigned> use_type;
  QZCookedNum<unsigned> spirit_cost, spirit_sale, coupon_cost;
  QZCookedNum<unsigned> gainable_amount;
  QZCookedNum<bool> able_swallowed;
  QZCookedNum<int> base_contribute_degree_exp, effect_duration;
  std::vector<QZCookedNum<int>> effective_level, enter_level_id;
  QZCookedNum<int> drop_limit_type;
  QZCookedNum<float> effect_for_split;
  std::string level_prefix;
  QZCookedNum<bool> allow_show = true;
};

/// A stone that is used to improve gear.
class QZStoneData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = STONE_DATA;
  static const Fields<QZStoneData>& fields();

  QZCookedNum<float> hp_min, hp_max, mp_min, mp_max, str_min, str_max, def_min, def_max;
  QZCookedNum<float> magDef_min, magDef_max, luck_min, luck_max, dodge_min, dodge_max, critical_min, critical_max;
  QZCookedNum<float> hp_recover_min, hp_recover_max, mp_recover_min, mp_recover_max;
  QZCookedNum<float> immunity_min, immunity_max, god_power_min, god_power_max;
};

/// A manual: the ingredients for forging a piece of gear.
class QZForgeManualData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = FORGE_DATA;
  static const Fields<QZForgeManualData>& fields();
  QZForgeManualData() { stackable = true; }

  QZCookedNum<unsigned> source_id_1, source_id_2, source_need_1, source_need_2, output_id;
  QZCookedNum<bool> enable_dodge_material = true;
};

/// A recipe: the ingredients for composing an item from three others.
class QZComposeRuleData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = COMPOSE_DATA;
  static const Fields<QZComposeRuleData>& fields();

  /// The share of an ingredient's attributes that the result inherits.
  struct SourceAttr {
    QZCookedNum<int> kind = -1;  ///< below 0: the whole values; 1: depends on the ingredient's level
    QZCookedNum<float> ratio, levelThreshold, ratioPerLevel;
    auto parts() { return std::tie(kind, ratio, levelThreshold, ratioPerLevel); }
  };

  /// The ingredients. A list with a tag has items to choose from, otherwise an item and its amount.
  std::vector<QZCookedNum<unsigned>> source_id_1, source_id_2, source_id_3;
  QZCookedNum<unsigned> source_id_1_tag, source_id_2_tag, source_id_3_tag;
  SourceAttr source_1_attr, source_2_attr, source_3_attr;
  QZCookedNum<unsigned> output_id;
};

class QZAuraBallData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = AURA_BALL_DATA;
  static const Fields<QZAuraBallData>& fields();

  QZCookedNum<int> ball_type;
  QZCookedNum<int> limitbreak_id;  ///< 0 = none
  std::vector<std::string> active_attrs;
};

class QZTaoismData : public QZItemData {
 public:
  static constexpr DATA_TYPE TABLE = TAOISM_DATA;
  static const Fields<QZTaoismData>& fields();

  std::string source, taoism_info;
};

/// An entry of the handbook: an item, and its origins.
class QZItemIllustratedData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = ITEM_ILLUSTRATED_DATA;
  static const Fields<QZItemIllustratedData>& fields();

  struct QZItemOrigin {
    QZCookedNum<int> type, value;
    auto parts() { return std::tie(type, value); }
  };

  QZCookedNum<int> item_id;
  std::vector<QZItemOrigin> origins;
};
