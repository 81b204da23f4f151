#pragma once
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"

/// A skill that the altar can make stronger.
struct QZGuildAltarSkillUpgradeInfo {
  static const Fields<QZGuildAltarSkillUpgradeInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  enum State : int { UPGRADABLE, LOCKED, AT_LIMIT };

  QZCookedNum<int> skillID, skillCurrLevel;
  QZCookedNum<int> skillUpgradePointCost = INT_MAX, skillUpgradeContributionCost = INT_MAX;
  QZCookedNum<int> skillDamagePlus;
  QZCookedNum<int> skillNextDamagePlus;  ///< result of the last attempt, not confirmed yet; 0: none
  QZCookedNum<int> altarLevelRequired = INT_MAX;
  State skillState = LOCKED;
};

/// The building where members strengthen their skills and pray for better gear.
class QZGuildAltarBuilding final : public QZGuildBuildingInfo {
 public:
  // --- Prayers
  static constexpr int getLevelRequiredForOpenPrayEquip() { return 3; }
  static constexpr int getPrayEquipCostByAura() { return 200; }
  static constexpr int getPrayEquipCostByContribution() { return 300; }
  /// Returns the most that prayers can add to an attribute of a piece of this degree; 0 if they don't change it.
  static float getPrayEquipPropMaxValue(int degree, std::string_view attribute);

  // --- Skills
  const std::vector<QZGuildAltarSkillUpgradeInfo>& getSkills() const { return skills_; }
  /// Returns null for skills that the altar can't make stronger.
  const QZGuildAltarSkillUpgradeInfo* getSkillUpgradeInfoByID(int skill) const;
  /// Sets the result of the last attempt.
  void updateSkillDamagePlus(int skill, const Json::Value& json);

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildAltarSkillUpgradeInfo> skills_;
};
