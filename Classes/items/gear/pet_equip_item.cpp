/*
 * Creates pet gear by rolling each attribute that its table has, then an initial degree on top.
 * Gear::init calls initAttributes once the record is stored, and every later read of the record
 * relies on the type check made before that.
 */
#include "Classes/items/gear/pet_equip_item.h"

#include "Classes/data/fighters/pet_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/gear_columns.h"
#include "Classes/items/gear/rolls.h"

namespace {
const ItemKind<QZPetEquipItem> registration(PET_EQUIP_DATA);
}

bool QZPetEquipItem::init(const QZObjData* data, unsigned, Values values) {
  // The given id is ignored and 0 passed on. The cast rejects null and other records, which makes
  // the static_cast below valid.
  return dynamic_cast<const QZPetEquipData*>(data) && Gear::init(data, 0, values);
}

const QZPetEquipData* QZPetEquipItem::getPetEquipData() const { return static_cast<const QZPetEquipData*>(getData()); }
int QZPetEquipItem::getEquipType() const { return getPetEquipData()->equip_type; }

void QZPetEquipItem::initAttributes(Values values) {
  const QZPetEquipData& data = *getPetEquipData();
  for (const GearAttribute& row : gearAttributes()) {
    if (!row.petEquip.min) continue;
    const float parts = isAttributeInPercentage(row.key) ? 100 : 1;  // rates are whole hundredths
    // Rounded because a product like 0.29 * 100 may fall just short of a whole number. Rates from
    // 0.05 to 0.08 are rolled as 5 to 8, and 6 becomes 0.06.
    const float min = std::round(data.*row.petEquip.min * parts), max = std::round(data.*row.petEquip.max * parts);
    setAttribute(row.key, static_cast<float>(rollWhole(min, max, values)) / parts);
  }
  const int degree = rollWhole(data.init_degree_min, data.init_degree_max, values);
  // Capped because rollWhole can return one more than its maximum.
  raiseDegreeWithoutAnyConditionAndConsume(this, std::min<int>(degree, data.init_degree_max));
}

float QZPetEquipItem::getHighest(std::string_view key) const {
  const GearAttribute* row = gearAttribute(key);
  return row ? row->petEquip.highest(*getPetEquipData()) : 0;
}

Gear* QZPetEquipItem::clone() const {
  Gear* copy = Gear::clone();
  copy->setRp(getRp());
  return copy;
}
