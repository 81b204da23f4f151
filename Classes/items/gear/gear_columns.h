#pragma once
#include <span>
#include <string_view>

#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/items/equip_data.h"

/// Where a table of things to wear has what concerns one attribute; null where it has nothing.
template <class Record>
struct GearColumns {
  using Column = QZCookedNum<float> Record::*;

  Column min = nullptr, max = nullptr;  ///< a new piece has something between; without `max` just `min`
  Column improve = nullptr;             ///< each enhancement adds this
  Column raiseDegree = nullptr;         ///< each degree this
  Column improveRaiseDegree = nullptr;  ///< each degree this to each enhancement
  Column limit = nullptr;               ///< enhancements add no more than this

  /// What a new piece has at most.
  float highest(const Record& record) const {
    const Column column = max ? max : min;
    return column ? (record.*column).raw() : 0;
  }
};

struct GearAttribute {
  const char* key;
  const char* extraImprove;  ///< the attribute that has what degrees add to each enhancement; null: there is none
  GearColumns<QZEquipData> equip;
  GearColumns<QZPetEquipData> petEquip;
  GearColumns<QZStoneData> stone;  ///< what it adds to a piece that is forged with it
};

/// All that can be read off a table. GROWTH is a magic weapon's own affair.
std::span<const GearAttribute> gearAttributes();
const GearAttribute* gearAttribute(std::string_view key);  ///< null: it isn't one of them
