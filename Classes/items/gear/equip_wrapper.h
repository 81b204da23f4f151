#pragma once
#include <utility>

#include "Classes/items/gear/gear.h"
#include "Classes/items/gear/gear_columns.h"

/// A common interface to the gear of heroes, that of pets, and other items. Rules and windows use it instead of
/// checking the type. Use it only within a function, since it doesn't own the item.
///   QZEquipWrapper(item).isDegreeRaisable()
class QZEquipWrapper {
 public:
  explicit QZEquipWrapper(QZItem* item = nullptr) { setItem(item); }

  QZItem* getItem() const { return item_; }
  void setItem(QZItem* item);
  /// Returns a copy for a preview, or null if the item isn't gear.
  Gear* clone() const { return gear_ ? gear_->clone() : nullptr; }

  // --- Values of this item
  float getAttribute(std::string_view key) const { return item_ ? item_->getAttribute(key) : ATTRIBUTE_NOT_SET; }
  float getAttribute(std::string_view key, float other) const { return valueOr(getAttribute(key), other); }
  QZItemAttributes* getEnhancePlus() const { return gear_ ? gear_->getEnhancePlus() : nullptr; }
  QZItemAttributes* getDegreePlus() { return gear_ ? gear_->getDegreePlus() : &none_; }
  QZItemAttributes* getGradePlus();
  float getRp() const { return gear_ ? gear_->getRp() : 0; }
  void setRp(float rp);
  void increaseDegreeExp(int exp);
  int getGradeActually() const;  ///< the grade of this item, which may be higher than in its record
  /// Returns what each grade adds to an attribute. The keys are in `kGradeImproves`.
  float raiseGradeImprove(std::string_view key) const { return equip_ ? item_->getAttribute(key) : 0; }

  // --- Values of the item's record
  int getGrade() const;
  bool isDegreeRaisable() const { return equip_ ? equip_->degree_raisable : petEquip_ && petEquip_->degree_raisable; }
  bool isGradeChangeable() const { return equip_ && equip_->grade_changeable; }
  /// Returns the maximum that enhancements add to a rate.
  float getEnhancePlusLimitMax(std::string_view key) const;
  int getEquipTaoismType() const { return equip_ ? equip_->taoism_type.raw() : 0; }
  int getCrossDisasterDegree() const { return equip_ ? equip_->cross_disaster_degree.raw() : -1; }
  float getBaseDegreeExpRate() const;

  // --- The bonus of each enhancement, including what degrees have added to it
  float getEnhanceImproveByAttributeName(std::string_view key) const;
  float getGrowthRateMax() const { return 2.5f + getAttribute(EXTRA_GROWTH_RATE_MAX, 0); }

  // --- The bonus of each degree, to the attribute and to its enhancements
  float getRaiseDegreeImprove(std::string_view key) const;
  float getImproveRaiseDegreeImprove(std::string_view key) const;

  // --- Public API, unused in this repository
  std::pair<int, int> getEquipTypePair() const;  ///< the type of the record, and the slot
  int getRoleIdRestricted() const { return equip_ ? static_cast<int>(equip_->role_id_restricted) : -1; }
  float getMagDefEnhancePlusLimitMax() const { return getEnhancePlusLimitMax(MAG_DEF); }
  float getDodgeEnhancePlusLimitMax() const { return getEnhancePlusLimitMax(DODGE); }
  float getCriticalEnhancePlusLimitMax() const { return getEnhancePlusLimitMax(CRITICAL); }
  int getInitDegreeMin() const { return petEquip_ ? petEquip_->init_degree_min.raw() : 0; }
  int getInitDegreeMax() const { return petEquip_ ? petEquip_->init_degree_max.raw() : 0; }
  int getLegendID() const { return equip_ ? equip_->legend_id.raw() : 0; }
  int getEquipLevelRequireLevel() const { return equip_ ? equip_->equip_require_level.raw() : 0; }
  float getHpImprove() const { return getEnhanceImproveByAttributeName(HP); }
  float getMpImprove() const { return getEnhanceImproveByAttributeName(MP); }
  float getStrImprove() const { return getEnhanceImproveByAttributeName(STR); }
  float getDefImprove() const { return getEnhanceImproveByAttributeName(DEF); }
  float getMagdefImprove() const { return getEnhanceImproveByAttributeName(MAG_DEF); }
  float getDodgeImprove() const { return getEnhanceImproveByAttributeName(DODGE); }
  float getCriticalImprove() const { return getEnhanceImproveByAttributeName(CRITICAL); }
  float getHpRecoverImprove() const { return getEnhanceImproveByAttributeName(HP_RECOVER); }
  float getMpRecoverImprove() const { return getEnhanceImproveByAttributeName(MP_RECOVER); }
  float getGodPowerImprove() const { return getEnhanceImproveByAttributeName(GODPOWER); }
  float getImmunityImprove() const { return getEnhanceImproveByAttributeName(IMMUNITY); }
  float getHpRaiseDegreeImprove() const { return getRaiseDegreeImprove(HP); }
  float getMpRaiseDegreeImprove() const { return getRaiseDegreeImprove(MP); }
  float getStrRaiseDegreeImprove() const { return getRaiseDegreeImprove(STR); }
  float getDefRaiseDegreeImprove() const { return getRaiseDegreeImprove(DEF); }
  float getMagDefRaiseDegreeImprove() const { return getRaiseDegreeImprove(MAG_DEF); }
  float getDodgeRaiseDegreeImprove() const { return getRaiseDegreeImprove(DODGE); }
  float getCriticalRaiseDegreeImprove() const { return getRaiseDegreeImprove(CRITICAL); }
  float getHpRecoverRaiseDegreeImprove() const { return getRaiseDegreeImprove(HP_RECOVER); }
  float getMpRecoverRaiseDegreeImprove() const { return getRaiseDegreeImprove(MP_RECOVER); }
  float getGodPowerRaiseDegreeImprove() const { return getRaiseDegreeImprove(GODPOWER); }
  float getImmunityRaiseDegreeImprove() const { return getRaiseDegreeImprove(IMMUNITY); }
  float getHpImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(HP); }
  float getMpImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(MP); }
  float getStrImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(STR); }
  float getDefImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(DEF); }
  float getMagDefImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(MAG_DEF); }
  float getDodgeImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(DODGE); }
  float getCriticalImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(CRITICAL); }
  float getHpRecoverImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(HP_RECOVER); }
  float getMpRecoverImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(MP_RECOVER); }
  float getGodPowerImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(GODPOWER); }
  float getImmunityImproveRaiseDegreeImprove() const { return getImproveRaiseDegreeImprove(IMMUNITY); }
  float getGrowthRateMaxRaiseDegreeImprove() const { return 0; }
  float getHpRaiseGradeImprove() const { return raiseGradeImprove(HP_RAISE_GRADE_IMPROVE); }
  float getMpRaiseGradeImprove() const { return raiseGradeImprove(MP_RAISE_GRADE_IMPROVE); }
  float getStrRaiseGradeImprove() const { return raiseGradeImprove(STR_RAISE_GRADE_IMPROVE); }
  float getDefRaiseGradeImprove() const { return raiseGradeImprove(DEF_RAISE_GRADE_IMPROVE); }

 private:
  template <class Choose>
  float readColumn(std::string_view key, Choose choose) const;

  QZItem* item_ = nullptr;
  Gear* gear_ = nullptr;
  const QZEquipData* equip_ = nullptr;
  const QZPetEquipData* petEquip_ = nullptr;
  QZItemAttributes none_;
};
