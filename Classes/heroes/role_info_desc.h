#pragma once
#include <json/forwards.h>

#include <map>
#include <string>
#include <vector>

#include "Classes/account/hero_stats.h"
#include "Classes/heroes/role_prop_plus.h"
#include "Classes/items/artifact/artifact_holder.h"
#include "Classes/lib/property.h"

class QZArtifactObj;
class QZEquipItem;
class QZItem;
class QZSkillEffectExtraPlus;

/// Who a hero is, apart from any map: his name and looks, what he wears and has learnt, and what he gains from it.
/// Heroes are made after one, the player's own and those whom the server describes.
class QZRoleInfoDesc final : public RankedRole, public ArtifactHolder {
 public:
  static QZRoleInfoDesc* create() { return fresh<QZRoleInfoDesc>(); }

  QZ_PROPERTY(int, getRoleID, setRoleID);  ///< 1 to 5, 31 to 35 for copies of them, from 101 on for bosses
  QZ_PROPERTY(int, getRID, setRID);        ///< the server's number of this player's role
  int getRid() const override { return getRID(); }
  QZ_PROPERTY(std::string, getRoleName, setRoleName);
  QZ_PROPERTY(QZCookedNum<int>, getRoleLevel, setRoleLevel, 1);
  QZ_PROPERTY(QZCookedNum<int>, getSpiritPourGrade, setSpiritPourGrade);
  QZ_PROPERTY(QZCookedNum<float>, getRoleLeftHpFromServer, setRoleLeftHpFromServer);  ///< 0 = all
  QZ_PROPERTY(int, getPopularity, setPopularity);
  QZ_PROPERTY(int, getPower, setPower);

  // --- His looks: whose picture each piece has
  QZ_PROPERTY(int, getSuitID, setSuitID);
  QZ_PROPERTY(int, getWeaponID, setWeaponID);
  QZ_PROPERTY(int, getWingID, setWingID);
  QZ_PROPERTY(int, getRideID, setRideID);  ///< the core of the artifact that he rides; 0 = he goes on foot

  // --- What he wears: a piece of each type
  using Worn = std::vector<Ref<QZItem>>;
  /// Puts it on, in place of another of its type. False when he wears it already.
  bool setEquipedItem(QZEquipItem* item);
  bool takeOff(int type);
  void clearAllEquipedItem();
  QZEquipItem* getEquipedItem(int type) const;
  QZEquipItem* getEquipedItemByGlobalID(unsigned itemId) const;
  const Worn& getEquipedItems() const { return worn_; }  ///< by type
  Worn getEquipedKarmaArr() const;
  /// What he wears has changed.
  void refreshEquipPropPlus();

  // The records of the pieces. Others may be known by these alone.
  QZ_PROPERTY(int, getWeaponDataID, setWeaponDataID);
  QZ_PROPERTY(int, getArmorDataID, setArmorDataID);
  QZ_PROPERTY(int, getAccessoriesDataID, setAccessoriesDataID);
  QZ_PROPERTY(int, getMagicWeaponDataID, setMagicWeaponDataID);
  QZ_PROPERTY(int, getFashionDataID, setFashionDataID);
  QZ_PROPERTY(int, getWingDataID, setWingDataID);

  // --- His artifact. Its core he wears.
  QZArtifactObj& getArtifact() const;
  bool ifArtifactOpen() const;
  void refreshArtifactPropPlus() override;

  // --- His skills, in pairs: the id with its slot, or its grade
  using Skills = std::vector<std::pair<QZCookedNum<int>, QZCookedNum<int>>>;
  QZ_PROPERTY(Skills, getInitiativeSkillList, setInitialSkillList);
  QZ_PROPERTY(Skills, getPassiveSkillList, setPassiveSkillList);
  bool isInitiativeSkillLearned(int id) const;

  // --- How much harder some of them hit
  void refreshSkillEffectPlus(const Json::Value& all);
  bool updateSkillEffectPlus(const Json::Value& one);
  float computeSkillEffectStrPlus(int skill) const;
  float computeAllSkillEffectsStrPlus() const;
  Json::Value serializeSkillExtraPlus() const;

  // --- What his attributes gain, by where it comes from
  RolePropPlus& getEquipPropPlus() { return equip_; }
  RolePropPlus& getSkillPropPlus() { return skill_; }
  RolePropPlus& getExtraPropPlus() { return extra_; }
  /// All of it.
  float getBonus(RolePropPlus::Bonus one) const;
  /// Without what only counts for some: extras, titles and special skills.
  float getBonusExceptExtraPlus(RolePropPlus::Bonus one) const;
  /// What he wears, extras and titles together.
  RolePropPlus getAllEquipPropPlus() const;

  // --- As the server and other players describe him: role_info_json.cpp
  /// A rival. False without a role id; then nothing has changed.
  bool deserializeFromJsonValueOfLocalPKInfo(const Json::Value& json);
  /// What two players tell each other before they fight.
  Json::Value serializedJsonValueOfOLPKInfo() const;
  void deserializeFromJsonValueOfOLPKInfo(const Json::Value& json);
  void deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers);

  // --- Walking through a town: where to, and how long he stands there
  void setFlagForRandomDestination(int flag) { destinations_ = flag ? destinations_ | flag : 0; }
  int getFlagForRandomDestination() const { return destinations_; }
  /// 126 stands for the flags 2 to 64.
  void setWeightForRandomDestination(int flag, int weight);
  int getWeightForRandomDestination(int flag) const;        ///< 1 unless it has been set
  QZ_PROPERTY(float, getStandTimeMin, setStandTimeMin, 5);  ///< seconds
  QZ_PROPERTY(float, getStandTimeMax, setStandTimeMax, 15);

  // --- Public API, unused in this repository
  RolePropPlus& getTitlePropPlus() { return title_; }
  RolePropPlus& getSpecialSkillPropPlus() { return specialSkill_; }
  RolePropPlus& getArtifactPropPlus() { return artifact_; }
  void clearFlagForRandomDestination() { destinations_ = 0; }

 private:
  void setDataID(int type, int id);
  void wear(const Json::Value& items);

  Worn worn_;                                              // QZEquipItems
  mutable Ref<QZArtifactObj> ownArtifact_;                 // a new one gives nothing: it is made when somebody asks
  std::vector<Ref<QZSkillEffectExtraPlus>> skillEffects_;  // one for each skill at most
  RolePropPlus equip_, skill_, extra_, title_, specialSkill_, artifact_;
  int destinations_ = 0;  // bits
  std::map<int, int> weights_;
};
