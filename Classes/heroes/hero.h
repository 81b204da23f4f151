#pragma once
#include <json/value.h>

#include "Classes/account/hero_stats.h"
#include "Classes/heroes/role_info_desc.h"
#include "Classes/net/serializable.h"
#include "Classes/world/objects/attributes.h"

class QZRoleData;
template <class Record>
class Fields;

/// The saved data of the player's hero, except for its skills and its artifact.
struct HeroProgress {
  static const Fields<HeroProgress>& fields();

  QZCookedNum<int> level = 1, expMultiple = 1, effectItem, spiritPourGrade;
  QZCookedNum<unsigned> exp;
  QZCookedNum<float> expMultipleTime, effectDuration, luck = 1;
  bool usesArtifact = false;
  Json::Value unread;
};

/// The body of a Hero on a map. It is notified when the hero changes. QZRoleObj is one.
class HeroBody : public virtual Watchable {
 public:
  enum News {
    NewLevel,
    NewExp,
    NewAttributes,
    ExpMultipleBegan,
    ExpMultipleEnded,
    EffectBegan,
    EffectEnded,
    NewLooks,
    NewRide
  };

  virtual void heroChanged(News /*news*/) {}
  virtual void recover(float /*hp*/, float /*mp*/) {}
  /// Returns whether the hero rides its artifact now. It dismounts to fight.
  virtual bool getIsArtifactTakeEffect() const { return true; }
};

/// A hero independent of any map: its level and experience, and the attributes that result from them, its equipment and
/// its skills. The player's hero is saved. On a map, a HeroBody acts for it.
class Hero final : public Object, public HeroStats, public QZSerializableObj {
 public:
  static constexpr int MAX_ROLE_LEVEL = 90;

  static Hero* create(int roleId);
  /// Creates a hero with the level, skills and bonuses of this description.
  static Hero* create(QZRoleInfoDesc* desc);

  const QZRoleData& getData() const;
  QZRoleInfoDesc& getRoleInfoDesc() const { return *desc_; }
  QZ_PROPERTY(Weak<HeroBody>, getBody, setBody);

  // --- Level and experience
  int getLevel() const override { return progress_.level; }
  void setLevel(int level);
  unsigned getEXP() const { return progress_.exp; }  ///< within the current level
  unsigned getEXPBase() const;                       ///< experience needed for the next level
  void setEXP(unsigned exp);                         ///< too much raises the level
  void increaseEXP(int exp) override;
  bool isLevelExceedLimited(int level) const { return level >= MAX_ROLE_LEVEL; }
  bool isExpFull() const override;
  bool isExpFullAfterIncreaseExp(unsigned exp) const;

  // --- Temporary effects: an experience factor, and the effect of an essence. Times are in seconds.
  int getExpMultiple() const override { return progress_.expMultiple; }
  void setExpMultiple(int times) override;
  float getExpMultipleTime() const { return progress_.expMultipleTime; }
  void setExpMultipleTime(float seconds) override;
  int getSpecialEffectItemID() const override { return progress_.effectItem; }
  void setSpecialEffectItemID(int id) override;
  float getSpecialEffectDuration() const { return progress_.effectDuration; }
  void setSpecialEffectDuration(float seconds) override;
  /// Counts down both effects during a fight. The experience factor doesn't run out in duels, which give no experience.
  void spendTime(float seconds, bool onPK);

  // --- Attributes: those of the level, plus bonuses
  float getLuck() const { return progress_.luck; }
  void setLuck(float luck) { progress_.luck = luck; }
  /// Bonuses from current buffs.
  RolePropPlus& getBuffPropPlus() { return buffs_; }

  float getSumHPBase() const { return std::max(1.f, own_.hp + gain(&RolePropPlus::hpBase)); }
  float getSumMPBase() const { return std::max(1.f, mpBase_ + gain(&RolePropPlus::mpBase)); }
  float getSumStr() const { return std::max(1.f, own_.str + gain(&RolePropPlus::str)); }
  float getSumDef() const { return std::max(0.f, own_.def + gain(&RolePropPlus::def)); }
  float getSumMagDefRate() const { return std::max(0.f, own_.magDefRate + gain(&RolePropPlus::magDef)); }
  float getSumDodge() const { return own_.dodge + gain(&RolePropPlus::dodge); }
  float getSumCritical() const { return own_.critical + gain(&RolePropPlus::critical); }
  float getSumLuck() const { return getLuck() + gain(&RolePropPlus::luck); }
  float getSumHPRecover() const { return gain(&RolePropPlus::hpRecover); }
  float getSumMPRecover() const { return gain(&RolePropPlus::mpRecover); }
  float getSumBloodSuckingRate() const { return gain(&RolePropPlus::bloodSuckingRate); }
  float getSumCriticalBloodSuckingRate() const { return gain(&RolePropPlus::criticalBloodSuckingRate); }
  float getSumCriticalExtraDamage() const { return gain(&RolePropPlus::criticalExtraDamage); }
  float getSumImmunity() const { return gain(&RolePropPlus::immunity); }
  float getSumGodPower() const { return gain(&RolePropPlus::godpower); }
  float getSumHPBaseExceptExtraPlus() const;

  // Only on a map, where HP can be lost.
  void increaseHP(float hp) override;
  void increaseMP(float mp) override;

  /// Recalculates the bonuses of the equipment. The player's hero gets its pieces from the bag, a hired hero from its
  /// description.
  void refreshWornAttributes() override;
  /// Notifies the body of changed attributes, so that it adjusts HP and MP.
  void refreshRoleProperties() { tell(HeroBody::NewAttributes); }

  int getSpiritPourGrade() const override { return progress_.spiritPourGrade; }
  void setSpiritPourGrade(int grade) override;
  bool getUseArtifact() const { return progress_.usesArtifact; }  ///< the player has chosen to ride the artifact
  /// Returns false, without a change, while the hero has dismounted to fight.
  bool setUseArtifact(bool use);

  // --- Saved data: part of the role, together with the player's skills
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

  bool init(Ref<QZRoleInfoDesc> desc);

 private:
  float gain(RolePropPlus::Bonus one) const { return desc_->getBonus(one) + buffs_.*one; }
  void applyExp(unsigned exp);
  void refreshRide();
  void tell(HeroBody::News news) const;
  void setTime(QZCookedNum<float>& time, float seconds, HeroBody::News began, HeroBody::News ended);

  Ref<const QZRoleData> data_;
  Ref<QZRoleInfoDesc> desc_;
  HeroProgress progress_;
  Attributes own_;
  QZCookedNum<float> mpBase_;
  RolePropPlus buffs_;
};

/// Returns the hero that boards show: the hired one while it fights, otherwise the player's own.
Hero& shownHero();
