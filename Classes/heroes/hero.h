#pragma once
#include <json/value.h>

#include "Classes/account/hero_stats.h"
#include "Classes/heroes/role_info_desc.h"
#include "Classes/net/serializable.h"
#include "Classes/world/objects/attributes.h"

class QZRoleData;
template <class Record>
class Fields;

/// What is saved of the player's hero, but for his skills.
struct HeroProgress {
  static const Fields<HeroProgress>& fields();

  QZCookedNum<int> level = 1, expMultiple = 1, effectItem, spiritPourGrade;
  QZCookedNum<unsigned> exp;
  QZCookedNum<float> expMultipleTime, effectDuration, luck = 1;
  bool usesArtifact = false;
  Json::Value unread;
};

/// A hero on a map: he shows what becomes of the hero that he is. QZRoleObj is one.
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
  /// False while he must do without his artifact, because he fights.
  virtual bool getIsArtifactTakeEffect() const { return true; }
};

/// A hero wherever he is: his level and experience, and the attributes that follow from these, from what he wears and
/// from what he has learnt. The player's is saved; on a map a HeroBody acts for him.
class Hero final : public Object, public HeroStats, public QZSerializableObj {
 public:
  static constexpr int MAX_ROLE_LEVEL = 90;

  static Hero* create(int roleId);
  /// With the level, the skills and the gains that it has.
  static Hero* create(QZRoleInfoDesc* desc);

  const QZRoleData& getData() const;
  QZRoleInfoDesc& getRoleInfoDesc() const { return *desc_; }
  QZ_PROPERTY(Weak<HeroBody>, getBody, setBody);

  // --- Level and experience
  int getLevel() const override { return progress_.level; }
  void setLevel(int level);
  unsigned getEXP() const { return progress_.exp; }  ///< within the level
  unsigned getEXPBase() const;                       ///< what the level takes
  void setEXP(unsigned exp);                         ///< too much of it raises the level
  void increaseEXP(int exp) override;
  bool isLevelExceedLimited(int level) const { return level >= MAX_ROLE_LEVEL; }
  bool isExpFull() const override;
  bool isExpFullAfterIncreaseExp(unsigned exp) const;

  // --- For a while: so many times the experience, and what an essence does. Time is in seconds; at its end it's over.
  int getExpMultiple() const override { return progress_.expMultiple; }
  void setExpMultiple(int times) override;
  float getExpMultipleTime() const { return progress_.expMultipleTime; }
  void setExpMultipleTime(float seconds) override;
  int getSpecialEffectItemID() const override { return progress_.effectItem; }
  void setSpecialEffectItemID(int id) override;
  float getSpecialEffectDuration() const { return progress_.effectDuration; }
  void setSpecialEffectDuration(float seconds) override;
  void spendTime(float seconds, bool onPK);  ///< in a fight: both run out, but on PK there is no experience

  // --- His attributes: his own, which follow his level, and what he gains
  float getLuck() const { return progress_.luck; }
  void setLuck(float luck) { progress_.luck = luck; }
  /// What buffs give him while they last.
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

  // On a map, where he has some to lose.
  void increaseHP(float hp) override;
  void increaseMP(float mp) override;

  /// The player's hero wears what his bag says, a hired one what he came in.
  void refreshWornAttributes() override;
  /// What he gains has changed: his body's HP and MP may have to follow.
  void refreshRoleProperties() { tell(HeroBody::NewAttributes); }

  int getSpiritPourGrade() const override { return progress_.spiritPourGrade; }
  void setSpiritPourGrade(int grade) override;
  bool getUseArtifact() const { return progress_.usesArtifact; }  ///< the player chose to ride it
  /// False: not now.
  bool setUseArtifact(bool use);

  // --- Saved with the role, along with the player's skills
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

/// Whom boards show: the hired hero while he fights in place of the player's own.
Hero& shownHero();
