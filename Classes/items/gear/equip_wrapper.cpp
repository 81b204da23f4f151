/*
 * Answers questions about an item through up to three views of it: as gear, by a hero's record and
 * by a pet's record. `setItem` determines them once, and the getters pick the view that is present
 * or return a neutral value. Values per attribute go through `readColumn`, which finds the
 * record's column by the attribute's key.
 */
#include "Classes/items/gear/equip_wrapper.h"

#include <climits>

#include "Classes/items/gear/equip_item.h"

namespace {

/// Returns 0 if the record has no such column.
template <class Record>
float read(const Record& record, QZCookedNum<float> Record::*column) {
  return column ? (record.*column).raw() : 0;
}

}  // namespace

void QZEquipWrapper::setItem(QZItem* item) {
  item_ = item;
  // A failed cast leaves null, which the getters take as "not this kind". A null item clears all
  // views.
  gear_ = dynamic_cast<Gear*>(item);
  equip_ = item ? dynamic_cast<const QZEquipData*>(item->getData()) : nullptr;
  petEquip_ = item ? dynamic_cast<const QZPetEquipData*>(item->getData()) : nullptr;
}

// --- Values of this item

QZItemAttributes* QZEquipWrapper::getGradePlus() {
  auto* equip = dynamic_cast<QZEquipItem*>(gear_);
  // Pets' gear and plain items get the wrapper's own set, so callers needn't check for null.
  return equip ? equip->getGradePlus() : &none_;
}

void QZEquipWrapper::setRp(float rp) {
  if (gear_) gear_->setRp(std::max(rp, 0.f));
}
void QZEquipWrapper::increaseDegreeExp(int exp) {
  if (gear_) gear_->increaseDegreeExp(exp);
}
// Items that aren't gear compare as higher than any real grade.
int QZEquipWrapper::getGradeActually() const { return gear_ ? gear_->getGrade() : INT_MAX; }

// --- Values of the item's record

int QZEquipWrapper::getGrade() const { return gear_ ? static_cast<int>(gear_->getItemData()->grade) : INT_MAX; }

std::pair<int, int> QZEquipWrapper::getEquipTypePair() const {
  return {item_ ? item_->getData()->type : NO_DATA, equip_      ? equip_->equip_type
                                                    : petEquip_ ? petEquip_->equip_type
                                                                : 0};
}

float QZEquipWrapper::getBaseDegreeExpRate() const {
  return static_cast<float>(equip_      ? equip_->base_degree_exp_rate.raw()
                            : petEquip_ ? petEquip_->base_degree_exp_rate.raw()
                                        : 1);
}

// --- Values of an attribute

template <class Choose>
float QZEquipWrapper::readColumn(std::string_view key, Choose choose) const {
  const GearAttribute* row = gear_ ? gearAttribute(key) : nullptr;
  if (!row) return 0;
  // Gear without a hero's record must have a pet's record, since it is dereferenced here. The two
  // column sets differ in type, so `choose` has to be generic.
  return equip_ ? read(*equip_, choose(row->equip)) : read(*petEquip_, choose(row->petEquip));
}

float QZEquipWrapper::getEnhanceImproveByAttributeName(std::string_view key) const {
  const GearAttribute* row = gear_ ? gearAttribute(key) : nullptr;
  // Without a key for the extra part, the result is 0 even if the record has an improvement
  // column. Otherwise 5 from the record and 1.5 on the item give 6.5.
  if (!row || !row->extraImprove) return 0;
  return readColumn(key, [](const auto& columns) { return columns.improve; }) + getAttribute(row->extraImprove, 0);
}
float QZEquipWrapper::getRaiseDegreeImprove(std::string_view key) const {
  return readColumn(key, [](const auto& columns) { return columns.raiseDegree; });
}
float QZEquipWrapper::getImproveRaiseDegreeImprove(std::string_view key) const {
  return readColumn(key, [](const auto& columns) { return columns.improveRaiseDegree; });
}
float QZEquipWrapper::getEnhancePlusLimitMax(std::string_view key) const {
  return readColumn(key, [](const auto& columns) { return columns.limit; });
}
