#pragma once
#include "Classes/ai/thinker.h"
#include "Classes/pets/pet.h"
#include "Classes/world/fighters/skilled_obj.h"

/// A pet on a map or in a town: it follows its master and fights the master's enemies. A wild pet is an enemy. The
/// special behaviour of each kind is in its row in kinds/.
///   pet_object.cpp      attributes, states and defeat
///   pet_looks.cpp       pictures and sounds
///   pet_following.cpp   following the master, and finding enemies
///   pet_casting.cpp     when it casts skills, and how it strengthens its master
///   pet_passives.cpp    skills that work by themselves: when it is hurt, or whenever they are ready
class QZPetObject : public QZSkilledObj, public PetBody, public Thinker {
 public:
  enum PET_STATE : int { CASTING = 6, FOLLOWING = 7, APPROACHING = 8 };
  enum PET_POSE : int { POSE_JUMP = 3, POSE_FALL = 4 };
  static const Family kFamily;

  QZPetObject() : QZSkilledObj(kFamily) {}
  bool init(Pet* pet, Scheduler* scheduler, ActionManager* actionManager);
  void cleanup() override;
  Pet& getPet() const { return *pet_; }
  /// Returns false for another pet, or if the pet has evolved since.
  bool isBodyOf(const Pet* pet) const { return pet_ == pet && getData() == &pet->getData(); }
  const QZPetData& getPetData() const { return pet_->getData(); }
  /// Whether the pet is a copy that a skill has created for a while. A copy has no life points to lose, and drops
  /// nothing.
  QZ_PROPERTY(bool, getIsClone, setIsClone);

  /// Returns samples of what the pet shows in a fight, for preloading. The pet may evolve there, so the next stage is
  /// included.
  static Samples samplesOf(const Pet& pet);

  // --- Attributes: those of the pet, and buffs
  PetPropPlus& getBuffPropPlus() { return buffs_; }
  QZCookedNum<float>* getBuffBonus(BONUS bonus) override;
  void refreshProperties() override { petChanged(NewAttributes); }
  float getMP() const override { return mp_; }
  void setMP(float mp) override { mp_ = mp; }
  void setHealPercent(float percent) override { healPercent_ = percent; }
  void increaseMP(float amount, bool showGain = false, bool showLoss = false) override;
  float getSumHPBase() const override;
  float getSumMPBase() const override { return pet_->getSumMPBase() + buffs_.mp; }
  float getSumStr() const override { return (getOwnAttributes().str + buffs_.str) * strRate_; }
  float getSumDef() const override;
  float getSumMagDefRate() const override;
  float getSumDodge() const override { return base_.dodge + gain(&PetPropPlus::dodge); }
  float getSumCritical() const override;
  float getSumSelfDamageRate() const override { return 1 + gain(&PetPropPlus::selfDamageRate); }
  float getSumCriticalDamageRate() const { return gain(&PetPropPlus::criticalDamageRate); }
  float getSumHPRecover() const { return gain(&PetPropPlus::hpRecover); }
  float getSumMPRecover() const { return gain(&PetPropPlus::mpRecover); }
  float getAttackValue() const override;
  float getCriticalBonusFactor() const;
  /// Strength factors, for enemies and for copies.
  void multiplyStrWithRate(float rate) { strRate_ *= rate; }
  void multiplyHpWithRate(float rate);
  /// Makes the pet stronger and faster for this time. Hits don't interrupt it then.
  void enterHyperStateFor(float seconds) override;
  bool getHyperEnabled() const { return hyper_; }
  /// Returns the attributes without buffs. As an enemy, the pet may have other ones than in its record: see
  /// wild/strengths.h.
  Attributes getOwnAttributes() const;
  void setOwnAttributes(const Attributes& told);
  void setLevelInEndlessLevel(unsigned floor) override;
  void leaveLoot(Point place) override;

  // --- PetBody
  void petChanged(News news) override;
  float getHPLeft() const override { return getHP(); }
  float getMPLeft() const override { return mp_; }
  void recover(float hp, float mp) override { increaseHP(hp, true), increaseMP(mp, true); }

  // --- Following its master
  void setMaster(QZGameObj* master) override;
  /// If the pet is outside the new region, it moves to its master's side.
  void setLimitationRegion(Rect region) override;
  QZ_PROPERTY(bool, getBlockApproach, setBlockApproach);  ///< the pet stays where it is
  QZ_PROPERTY(bool, getBlockStr, setBlockStr);            ///< the pet casts only blessings and passive skills
  bool isMovingNaturally() const override {
    return getState() == MOVING || getState() == FOLLOWING || getState() == APPROACHING;
  }

  // --- Skills
  bool canCastSkill(unsigned id) const override;
  bool hasAbilityToCastSkill(unsigned id) const override;  ///< learned, ready, and with enough MP
  float skillRequiredMPByID_impl(unsigned id) const;       ///< MP cost; wild pets pay nothing
  /// Lets the pet cast only its ultimate, and leave the fight afterwards.
  void onlyCast40Skill() { task_ = CAST_ULTIMATE; }
  /// Arguments of `castSkillNaturally` that aren't the id of a skill.
  enum ANY_SKILL : int { ANY_OF_ITS_KIND = -1, ANY_BLESSING = -2, ANY_PASSIVE = -3 };
  bool castSkillNaturally(int skill) override;
  bool jumpNaturally(int orientation) override;
  QZGameObj* seekNaturally(float radius) const override;

  // --- Hits
  float calculateDamage(float raw, int type) const override;
  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false) override;

 protected:
  bool tryCastSkill() override;
  float describedCD(unsigned skill) const override;
  void prepareInitialSkillCD() override;
  std::string sheetOf(const std::string& part) const override;
  void strengthen(QZEnemyBullet& bullet) const override;
  void updateGameState(float seconds) override;
  void runAway_impl() override;
  bool newStateFilter_impl(int state) const override {
    return !(state == APPROACHING && getBlockApproach()) && QZSkilledObj::newStateFilter_impl(state);
  }
  void setState_impl() override;
  void objectWillEnterMap() override;
  void objectWillEnterTown() override;
  void objectWillExitMap() override;
  void scheduleNecessaryObjSelectors() override;
  void gravitySchedule(float seconds) override;
  int zOrderForMapSpriteAdding() const override { return 550; }
  QZMovableSpr* createSpr_impl() override;
  void addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) override;
  void showWound() override;
  void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) override;
  void trytakePassiveEffect(QZGameObj* attacker, float& damage, int type) override;
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override;
  /// Shows a growing picture of the pet for a second, in the first step of an ultimate.
  void runUltimateAnimation();

 private:
  float gain(PetPropPlus::Bonus one) const { return pet_->gain(one) + buffs_.*one; }
  void recoverSchedule(float);
  unsigned getCall() const { return getPetData().base_id * 1000; }  ///< the sound that its whole family uses
  void leaveHyperState(float);
  void endUltimateAnimation();
  void showLevelUpTip();
  void refreshPace();

  // pet_casting.cpp
  void payFor(unsigned skill);
  void tryCastBuffSkill();

  // pet_passives.cpp
  /// The event that triggers a passive skill.
  struct Occasion {
    QZGameObj* other;  ///< the attacker, or the pet itself
    float damage = 0;
    int type = 0;
  };
  void tryCastPassiveSkill();
  void usePassiveSkills(int when, float hp, const Occasion& now);
  bool takePassiveEffect(unsigned effect, float value, bool mayBeCritical, const Occasion& now);
  bool strikeBack(QZGameObj* whom, int type, float value, bool mayBeCritical);
  bool throwBolts(float strength);
  bool burstAt(unsigned bullet, QZGameObj* where, float strength);
  QZGameObj* foeNear(float size = 100) const;

  // pet_following.cpp
  bool isLeftBehind() const;
  bool keepUp();
  bool comeToMaster();
  void followMaster();
  void followMasterSchedule(float);
  void followInTown();
  void seekFoe(float seconds);
  QZGameObj* findFoe(const Rect& around) const;
  void refreshMastersPace(bool together);

  Ref<Pet> pet_;
  PetPropPlus buffs_;
  QZCookedNum<float> mp_;
  bool isTold_ = false;  // `setOwnAttributes` has replaced those of the record
  float strRate_ = 1, hpRate_ = 1, healPercent_ = 1;
  bool hyper_ = false;
  enum Task { ANY, CAST_ULTIMATE, LEAVE } task_ = ANY;
  Weak<Node> ultimate_;                // picture shown with the ultimate
  float sought_ = 0;                   // seconds since the last search for an enemy
  float masterHurries_ = 0;            // bonus to the master's speed
  enum GUARD : int64_t { HYPER = 1 };  // skills use their own id as the key
};
