#pragma once
#include "Classes/ai/thinker.h"
#include "Classes/pets/pet.h"
#include "Classes/world/fighters/skilled_obj.h"

/// A pet on a map or in a town: it keeps up with its master, and fights whom he fights. A wild one is an enemy like
/// others. What is special about a kind stands in its row: see kinds/.
///   pet_object.cpp      its numbers, its states, its end
///   pet_looks.cpp       what is seen and heard of it
///   pet_following.cpp   how it keeps up, and whom it finds to fight
///   pet_casting.cpp     when it may cast what it has learnt, and how it blesses its master
///   pet_passives.cpp    what works by itself: when it is hurt, or whenever it is ready
class QZPetObject : public QZSkilledObj, public PetBody, public Thinker {
 public:
  enum PET_STATE : int { CASTING = 6, FOLLOWING = 7, APPROACHING = 8 };
  enum PET_POSE : int { POSE_JUMP = 3, POSE_FALL = 4 };
  static const Family kFamily;

  QZPetObject() : QZSkilledObj(kFamily) {}
  bool init(Pet* pet, Scheduler* scheduler, ActionManager* actionManager);
  void cleanup() override;
  Pet& getPet() const { return *pet_; }
  /// False when it is another one's, or its pet has become another kind meanwhile.
  bool isBodyOf(const Pet* pet) const { return pet_ == pet && getData() == &pet->getData(); }
  const QZPetData& getPetData() const { return pet_->getData(); }
  /// Made by a skill, for a while: it has no life of its own to lose, and doesn't drop anything.
  QZ_PROPERTY(bool, getIsClone, setIsClone);

  /// What it shows in a fight, and what it will look like there should it evolve.
  static Samples samplesOf(const Pet& pet);

  // --- What it has: its pet's, and what buffs add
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
  /// How much stronger than its record one is that is sent against the player, or one that a skill makes.
  void multiplyStrWithRate(float rate) { strRate_ *= rate; }
  void multiplyHpWithRate(float rate);
  /// For so long it is stronger and faster, and no blow stops it.
  void enterHyperStateFor(float seconds) override;
  bool getHyperEnabled() const { return hyper_; }
  /// Without buffs. As a foe it may be told others than its pet's: wild/strengths.h.
  Attributes getOwnAttributes() const;
  void setOwnAttributes(const Attributes& told);
  void setLevelInEndlessLevel(unsigned floor) override;
  void leaveLoot(Point place) override;

  // --- PetBody
  void petChanged(News news) override;
  float getHPLeft() const override { return getHP(); }
  float getMPLeft() const override { return mp_; }
  void recover(float hp, float mp) override { increaseHP(hp, true), increaseMP(mp, true); }

  // --- Keeping up
  void setMaster(QZGameObj* master) override;
  /// Left outside, it comes to his side.
  void setLimitationRegion(Rect region) override;
  QZ_PROPERTY(bool, getBlockApproach, setBlockApproach);  ///< it stays where it is
  QZ_PROPERTY(bool, getBlockStr, setBlockStr);            ///< it casts nothing
  bool isMovingNaturally() const override {
    return getState() == MOVING || getState() == FOLLOWING || getState() == APPROACHING;
  }

  // --- Skills
  bool canCastSkill(unsigned id) const override;
  bool hasAbilityToCastSkill(unsigned id) const override;  ///< learnt, ready, and it has the MP
  float skillRequiredMPByID_impl(unsigned id) const;       ///< what it takes; a wild one pays nothing
  /// Somebody has only called it for its ultimate. Then it leaves.
  void onlyCast40Skill() { task_ = CAST_ULTIMATE; }
  /// For trees. Besides the number of a skill: one of these.
  enum ANY_SKILL : int { ANY_OF_ITS_KIND = -1, ANY_BLESSING = -2, ANY_PASSIVE = -3 };
  bool castSkillNaturally(int skill) override;
  bool jumpNaturally(int orientation) override;
  QZGameObj* seekNaturally(float radius) const override;

  // --- Blows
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
  /// For a second, in the first step of an ultimate.
  void runUltimateAnimation();

 private:
  float gain(PetPropPlus::Bonus one) const { return pet_->gain(one) + buffs_.*one; }
  void recoverSchedule(float);
  unsigned getCall() const { return getPetData().base_id * 1000; }  ///< the sound that all of its chain make
  void leaveHyperState(float);
  void endUltimateAnimation();
  void showLevelUpTip();
  void refreshPace();

  // pet_casting.cpp
  void payFor(unsigned skill);
  void tryCastBuffSkill();

  // pet_passives.cpp
  /// What a passive skill answers to.
  struct Occasion {
    QZGameObj* other;  ///< who strikes; or the pet itself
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
  bool isTold_ = false;  // its attributes
  float strRate_ = 1, hpRate_ = 1, healPercent_ = 1;
  bool hyper_ = false;
  enum Task { ANY, CAST_ULTIMATE, LEAVE } task_ = ANY;
  Weak<Node> ultimate_;                // its picture
  float sought_ = 0;                   // seconds since it looked for somebody to fight
  float masterHurries_ = 0;            // so much faster he goes, thanks to it
  enum GUARD : int64_t { HYPER = 1 };  // those of its skills have their numbers
};
