#pragma once
#include <span>
#include <string_view>

#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/lib/attributes.h"

/// The columns of a table of gear that belong to one attribute. Null if the table has none.
template <class Record>
struct GearColumns {
  using Column = QZCookedNum<float> Record::*;

  Column min = nullptr, max = nullptr;  ///< the range of a new piece; without `max`, it always has `min`
  Column improve = nullptr;             ///< added by each enhancement
  Column raiseDegree = nullptr;         ///< added by each degree
  Column improveRaiseDegree = nullptr;  ///< added by each degree to each enhancement
  Column limit = nullptr;               ///< the maximum that enhancements add

  /// Returns the maximum in a new piece.
  float highest(const Record& record) const {
    const Column column = max ? max : min;
    return column ? (record.*column).raw() : 0;
  }
};

struct GearAttribute {
  const char* key;
  /// the key under which the additions of degrees to enhancements are stored; null if there are none
  const char* extraImprove;
  GearColumns<QZEquipData> equip;
  GearColumns<QZPetEquipData> petEquip;
  GearColumns<QZStoneData> stone;  ///< added to a piece that is forged with the stone
};

/// The growth of an attribute with the grade of a karma piece. Each piece has random values.
struct GradeImprove {
  const char* attribute;
  const char* key;  ///< under which the growth itself is stored
  GearColumns<QZEquipData>::Column min, max;
  std::vector<QZEquipData::Band> QZEquipData::*bands;
};
inline constexpr GradeImprove kGradeImproves[] = {
    {HP, HP_RAISE_GRADE_IMPROVE, &QZEquipData::hp_raise_grade_improve_min, &QZEquipData::hp_raise_grade_improve_max,
     &QZEquipData::hp_raise_grade_improve_generate_rate},
    {MP, MP_RAISE_GRADE_IMPROVE, &QZEquipData::mp_raise_grade_improve_min, &QZEquipData::mp_raise_grade_improve_max,
     &QZEquipData::mp_raise_grade_improve_generate_rate},
    {STR, STR_RAISE_GRADE_IMPROVE, &QZEquipData::str_raise_grade_improve_min, &QZEquipData::str_raise_grade_improve_max,
     &QZEquipData::str_raise_grade_improve_generate_rate},
    {DEF, DEF_RAISE_GRADE_IMPROVE, &QZEquipData::def_raise_grade_improve_min, &QZEquipData::def_raise_grade_improve_max,
     &QZEquipData::def_raise_grade_improve_generate_rate}};

/// Returns all attributes with columns in the tables. GROWTH isn't among them: only magic weapons have it.
std::span<const GearAttribute> gearAttributes();
const GearAttribute* gearAttribute(std::string_view key);  ///< null if it isn't in the tables
