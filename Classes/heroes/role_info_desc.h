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

/// Describes a hero independently of any map: name and looks, equipment and skills, and the bonuses from them. Heroes
/// are created from it, both the player's own and those that the server describes.
class QZRoleInfoDesc final : public RankedRole, public ArtifactHolder {
 public:
  static QZRoleInfoDesc* create() { return fresh<QZRoleInfoDesc>(); }

  QZ_PROPERTY(int, getRoleID, setRoleID);  ///< 1 to 5; 31 to 35 are copies of them, 101 and up bosses
  QZ_PROPERTY(int, getRID, setRID);        ///< the server's id of this player's role
  int getRid() const override { return getRID(); }
  QZ_PROPERTY(std::string, getRoleName, setRoleName);
  QZ_PROPERTY(QZCookedNum<int>, getRoleLevel, setRoleLevel, 1);
  QZ_PROPERTY(QZCookedNum<int>, getSpiritPourGrade, setSpiritPourGrade);
  QZ_PROPERTY(QZCookedNum<float>, getRoleLeftHpFromServer, setRoleLeftHpFromServer);  ///< 0: all
  QZ_PROPERTY(int, getPopularity, setPopularity);
  QZ_PROPERTY(int, getPower, setPower);

  // --- Looks: the id whose picture each piece uses
  QZ_PROPERTY(int, getSuitID, setSuitID);
  QZ_PROPERTY(int, getWeaponID, setWeaponID);
  QZ_PROPERTY(int, getWingID, setWingID);
  QZ_PROPERTY(int, getRideID, setRideID);  ///< core of the artifact that the hero rides; 0: none
  void showFashion();                      ///< uses the picture of the equipped fashion, if there is one

  // --- Equipment: one piece of each type
  using Worn = std::vector<Ref<QZItem>>;
  /// Equips an item, replacing the one of the same type. Returns false if it is equipped already.
  bool setEquipedItem(QZEquipItem* item);
  bool takeOff(int type);
  void clearAllEquipedItem();
  QZEquipItem* getEquipedItem(int type) const;
  QZEquipItem* getEquipedItemByGlobalID(unsigned itemId) const;
  const Worn& getEquipedItems() const { return worn_; }  ///< by type
  Worn getEquipedKarmaArr() const;
  /// Call this when the equipment has changed.
  void refreshEquipPropPlus();

  // The record ids of the pieces. For other players' heroes often only these are known.
  QZ_PROPERTY(int, getWeaponDataID, setWeaponDataID);
  QZ_PROPERTY(int, getArmorDataID, setArmorDataID);
  QZ_PROPERTY(int, getAccessoriesDataID, setAccessoriesDataID);
  QZ_PROPERTY(int, getMagicWeaponDataID, setMagicWeaponDataID);
  QZ_PROPERTY(int, getFashionDataID, setFashionDataID);
  QZ_PROPERTY(int, getWingDataID, setWingDataID);

  // --- Artifact. Its core is a piece of equipment.
  QZArtifactObj& getArtifact() const;
  bool ifArtifactOpen() const;
  void refreshArtifactPropPlus() override;

  // --- Skills, as a list of pairs: the id and its slot, or the id and its grade
  using Skills = std::vector<std::pair<QZCookedNum<int>, QZCookedNum<int>>>;
  QZ_PROPERTY(Skills, getInitiativeSkillList, setInitialSkillList);
  QZ_PROPERTY(Skills, getPassiveSkillList, setPassiveSkillList);
  bool isInitiativeSkillLearned(int id) const;

  // --- Damage bonuses of single skills
  void refreshSkillEffectPlus(const Json::Value& all);
  bool updateSkillEffectPlus(const Json::Value& one);
  float computeSkillEffectStrPlus(int skill) const;
  float computeAllSkillEffectsStrPlus() const;
  Json::Value serializeSkillExtraPlus() const;

  // --- Bonuses by source
  RolePropPlus& getEquipPropPlus() { return equip_; }
  RolePropPlus& getSkillPropPlus() { return skill_; }
  RolePropPlus& getExtraPropPlus() { return extra_; }
  /// Returns an attribute's bonus from all sources.
  float getBonus(RolePropPlus::Bonus one) const;
  /// Returns an attribute's bonus without extras, titles and special skills, which some calculations leave out.
  float getBonusExceptExtraPlus(RolePropPlus::Bonus one) const;
  /// Returns the bonuses from equipment, extras and titles.
  RolePropPlus getAllEquipPropPlus() const;

  // --- JSON of the server and of other players (role_info_json.cpp)
  /// Reads the description of a rival. Returns false without changes if the role id is missing.
  bool deserializeFromJsonValueOfLocalPKInfo(const Json::Value& json);
  /// Returns the description that two devices exchange before an online duel.
  Json::Value serializedJsonValueOfOLPKInfo() const;
  void deserializeFromJsonValueOfOLPKInfo(const Json::Value& json);
  void deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers);

  // --- Walking in a town: destinations, and how long the hero stands at each
  void setFlagForRandomDestination(int flag) { destinations_ = flag ? destinations_ | flag : 0; }
  int getFlagForRandomDestination() const { return destinations_; }
  /// Sets how likely the hero walks to the destination with this flag. 126: to all those from 2 to 64.
  void setWeightForRandomDestination(int flag, int weight);
  int getWeightForRandomDestination(int flag) const;        ///< 1 by default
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

  Worn worn_;                                              // instances of QZEquipItem
  mutable Ref<QZArtifactObj> ownArtifact_;                 // created on first use; a new artifact gives no bonus
  std::vector<Ref<QZSkillEffectExtraPlus>> skillEffects_;  // at most one for each skill
  RolePropPlus equip_, skill_, extra_, title_, specialSkill_, artifact_;
  int destinations_ = 0;  // bit flags
  std::map<int, int> weights_;
};
