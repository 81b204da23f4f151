#pragma once
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"

/// A skill that the altar makes stronger.
struct QZGuildAltarSkillUpgradeInfo {
  static const Fields<QZGuildAltarSkillUpgradeInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  enum State : int { UPGRADABLE, LOCKED, AT_LIMIT };

  QZCookedNum<int> skillID, skillCurrLevel;
  QZCookedNum<int> skillUpgradePointCost = INT_MAX, skillUpgradeContributionCost = INT_MAX;
  QZCookedNum<int> skillDamagePlus;
  QZCookedNum<int> skillNextDamagePlus;  ///< drawn, but not saved yet; 0 = none
  QZCookedNum<int> altarLevelRequired = INT_MAX;
  State skillState = LOCKED;
};

/// Where members make their skills stronger, and pray over what they wear.
class QZGuildAltarBuilding final : public QZGuildBuildingInfo {
 public:
  // --- Prayers
  static constexpr int getLevelRequiredForOpenPrayEquip() { return 3; }
  static constexpr int getPrayEquipCostByAura() { return 200; }
  static constexpr int getPrayEquipCostByContribution() { return 300; }
  /// The most that prayers can add to an attribute of a piece of that degree; 0 for what they don't change.
  static float getPrayEquipPropMaxValue(int degree, std::string_view attribute);

  // --- Skills
  const std::vector<QZGuildAltarSkillUpgradeInfo>& getSkills() const { return skills_; }
  /// Null for others.
  const QZGuildAltarSkillUpgradeInfo* getSkillUpgradeInfoByID(int skill) const;
  /// What the last attempt has drawn for it.
  void updateSkillDamagePlus(int skill, const Json::Value& json);

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildAltarSkillUpgradeInfo> skills_;
};
