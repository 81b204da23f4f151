#pragma once
#include <climits>
#include <vector>

#include "Classes/lib/cooked_num.h"
#include "Classes/world/map/region_margin.h"
#include "Classes/world/objects/attributes.h"
#include "Classes/world/objects/game_obj_delegate.h"
#include "Classes/world/objects/karma.h"
#include "Classes/world/objects/movable_obj.h"

class QZBuffData;
class QZBuffObj;
class QZBulletObj;
class QZGameObjData;

/// A permission that several effects grant, each under a number of its own: it holds as long as one of them does.
class Sources {
 public:
  void set(bool on, int64_t source);
  bool any() const { return !sources_.empty(); }
  void clear() { sources_.clear(); }

 private:
  std::vector<int64_t> sources_;
};

/// When a fighter flees.
class RunningAway {
 public:
  QZ_PROPERTY(float, getRunAwayHpPercent, setRunAwayHpPercent);  ///< with so much of its HP left
  QZ_PROPERTY(int, getRunAwayTime, setRunAwayTime, -1);          ///< after so many seconds
  QZ_PROPERTY(int, getRunAwaySecIdx, setRunAwaySecIdx, -1);      ///< the section in which it is met again
};

/// A fighter: a hero, an enemy, a pet or a ghost. He is in one state at a time, has attributes that grow with his
/// level, takes damage, carries buffs and dies.
class QZGameObj : public QZMovableObj, public Karma, public RunningAway {
 public:
  /// Subclasses have more.
  enum STATE : int { NO_STATE = INT_MIN, IDLE = 0, MOVING = 1, ATTACKING = 2, HURT = 3, DYING = 4, DEAD = 5 };
  /// The low 4 bits; any other is magical. A blow that comes back carries REFLECTED, and does so no second time.
  enum ATTACK_TYPE : int { PHYSICAL = 0, MAGICAL = 1, UNREDUCED = 2, REFLECTED = 16 };
  enum GAME_NUMBER_TOKEN_TYPE : int { TOKEN_HEAL, TOKEN_MP, TOKEN_DAMAGE, TOKEN_CRITICAL, TOKEN_MP_LOST };
  enum GAME_EFFECT_TOKEN_TYPE : int { TOKEN_SPARK, TOKEN_MISS };
  enum GAME_EFFECT_SFX_TYPE : int { SFX_HURT, SFX_SWINGS, SFX_SHAKES_GROUND, SFX_FALLS, SFX_BEGINS, SFX_BY_ID };
  static constexpr unsigned MAX_ROLE_LEVEL = 90;

  QZGameObj();
  ~QZGameObj() override;
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void awake() override;
  void cleanup() override;
  const QZGameObjData* getObjData() const;

  // --- States. Unless forced, the fighter refuses some: false.
  virtual bool setState(int state, bool force = false);
  int getState() const { return state_; }
  bool newStateIsAcceptable(int state) const;
  void changeStateValueForcibly(int state);  ///< the number alone, without what it brings
  virtual bool isDead() const { return state_ == DYING || state_ == DEAD; }
  void resetState() { setState(IDLE); }
  QZ_PROPERTY(bool, getIsStateChanged, setIsStateChanged);

  // --- Level and attributes, from its record
  unsigned getLevel() const;
  virtual void setLevel(unsigned level) { grow(level, NORMAL_LEVEL); }
  virtual void setLevelInEndlessLevel(unsigned level) { grow(level, ENDLESS_LEVEL); }
  void setLevelInWheelFightingLevel(unsigned level) { grow(level, WHEEL_FIGHTING_LEVEL); }
  LEVEL_MODE getLevelMode() const { return levelMode_; }
  float getHP() const { return hp_; }
  void setHP(float hp) { hp_ = hp; }
  float getHPBase() const { return base_.hp; }
  virtual float getMP() const { return 0; }
  virtual float getAttackValue() const { return getSumStr(); }
  virtual float getSumHPBase() const { return base_.hp; }
  virtual float getSumMPBase() const { return 0; }
  virtual float getSumStr() const { return base_.str; }
  virtual float getSumDef() const { return base_.def; }
  virtual float getSumMagDefRate() const { return base_.magDefRate; }
  virtual float getSumDodge() const { return base_.dodge; }
  virtual float getSumCritical() const { return base_.critical; }
  virtual float getSumSelfDamageRate() const { return 1; }
  virtual bool isImmuneForGodPower() const { return true; }
  virtual float getSumImmunity() const { return 0; }
  virtual float getSumGodPower() const { return 0; }

  // --- Damage and healing. Both answer or take what really counts; death follows by itself.
  /// By whom, of what kind, how much (0: as much as the attacker's strength gives).
  virtual float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false);
  virtual float takeDamage(int type, float value, bool critical, bool silent = false);
  /// The same, whatever makes it invincible.
  float takeDamageThroughGuards(QZGameObj* attacker, int type, float value, bool critical);
  virtual float calculateDamage(float raw, int type) const;
  virtual void increaseHP(float amount, bool showNumber, int source = 0);

  // --- Its hands are tied
  virtual void pauseForDuration(float seconds);  ///< frozen, picture and all
  void endPause();
  bool getIsPaused() const { return paused_; }
  void depriveObjOfControl(float seconds);
  bool getIsOutOfControl() const { return outOfControl_; }
  void setIsOutOfControl(bool out) { outOfControl_ = out; }
  void setSuperArmorEnabled(bool on, int64_t source) { superArmor_.set(on, source); }
  bool getSuperArmorEnabled() const { return superArmor_.any(); }
  void setInvincibleEnabled(bool on, int64_t source) { invincible_.set(on, source); }
  bool getInvincibleEnabled() const { return invincible_.any(); }
  void disableInvincibleForcely();
  void setUndragable(bool on, int64_t source) { undragable_.set(on, source); }
  bool isUndragable() const { return undragable_.any(); }
  virtual bool isBindable() const { return !getInvincibleEnabled(); }
  /// Of a boss who was hurt too often in a row, once he has lost enough.
  void addSuperArmorToBoss();
  virtual float superArmorSeconds(float /*hpLeft*/) const { return 0; }  ///< of 1; 0 = as long as its record says

  // --- What it carries
  using Buffs = std::vector<Ref<QZBuffObj>>;
  virtual bool addBuff(QZBuffObj* buff);  ///< false: it takes none
  const Buffs& getBuffArray() const { return buffs_; }
  size_t buffCount(unsigned buffId) const;
  bool hasBuff(unsigned buffId) const { return buffCount(buffId) > 0; }
  static constexpr unsigned AFTER_REVIVAL = 200011;  ///< the buff that spares whoever has just been revived
  /// `destroy`: it ends, and undoes what it did. Without, it is only taken out of the list.
  void removeBuff(QZBuffObj* buff, bool destroy);
  void removeBuff(const QZBuffData* record, bool destroy, size_t count = 0);  ///< the oldest first; 0 = all
  void removeBuff(unsigned buffId, bool destroy, size_t count = 0);
  void purgeBuffPool();
  /// They vanish when it is hurt.
  void markBulletInterruptable(QZBulletObj* bullet);
  void purgeInterruptableBulletPool(bool vanish);
  QZBulletObj* findAnyBulletInInterruptablePool(unsigned id) const;
  void addGameObjEventDelegate(QZGameObjEventDelegate* delegate) { eventDelegates_.emplace_back(delegate); }
  void removeGameObjEventDelegate(QZGameObjEventDelegate* delegate);

  // --- Movement, where there is gravity
  void setPosition(Point position) override;
  void setDestinationPosition(Point place) override;
  void setVelocity(Point velocity) override { setVelocity(velocity, false); }
  virtual void setVelocity(Point velocity, bool turn);
  virtual void setOrientation(int orientation);  ///< 1 looks to the right, 0 to the left
  int getOrientation() const { return orientation_; }
  float forward(float way) const { return orientation_ == 1 ? way : -way; }
  void setScaleX(float scale) override;
  Point getObjCenter() const override { return position_ + Point{0, getSprOffset_impl().y}; }
  bool approachDestination() override;
  void movingWithDestination(Point destination, float speed) override;
  virtual bool moveToDestinationNaturally(Point place);
  void setGravityEffectEnabled(bool enabled);
  bool getGravityEffectEnabled() const {
    return gravity_ == fullGravity_ && (!getIsGravityScheduleStopByEffectZero() || gravity_ != 0);
  }
  float getGravity() const { return gravity_; }
  bool isOnTerraReally() const;
  virtual QZRegionMargin getLimitationRegionMargin() const { return {}; }
  Point positionLimiter(Point place) const;  ///< the nearest one where it may go
  using QZMovableObj::applyImpulse;
  bool applyImpulse(const QZImpulse& impulse, Point origin, bool mirror, bool force = false) override;
  bool isImpulseAppliable() const override { return !getInvincibleEnabled() && !getSuperArmorEnabled(); }

  // --- What buffs change. Not every fighter has all of it.
  enum BONUS { HP_BASE, MP_BASE, STR, DEF, MAG_DEF, CRITICAL, HP_RECOVER, SHIELD, ATTACK, SELF_DAMAGE };
  virtual QZCookedNum<float>* getBuffBonus(BONUS) { return nullptr; }  ///< null: it has no use for it
  virtual void refreshProperties() {}                                  ///< one of these has changed
  virtual void setMP(float) {}
  virtual void setHealPercent(float) {}
  virtual float getJumpSpeed() const { return 0; }
  virtual void setJumpSpeed(float) {}
  virtual void resetAvaliableJumpTimes() {}

  // --- Skills and the like, as far as it has them
  /// One of each thing that comes from it: its bullets, what it leaves. In a fight nothing is read from the disk.
  virtual Samples preloadSkillResource() { return {}; }
  virtual unsigned getCurrSkillID() const { return 0; }
  virtual unsigned short getCurrSkillPhase() const { return 0; }
  virtual bool isMovingNaturally() const { return state_ == MOVING; }
  virtual bool isCastingSkillNaturally() const { return false; }
  /// What that skill has left behind is still there. Without a phase: of any.
  virtual bool isSkillStillTakingEffect(unsigned /*skill*/, int /*phase*/ = -1) const { return false; }
  virtual bool isSkillOnCD(unsigned /*skill*/) const { return false; }
  virtual void setSkillCD(unsigned /*skill*/, float /*seconds*/) {}
  virtual void refreshSkillCD(unsigned /*skill*/) {}
  virtual void increaseMP(float /*amount*/, bool /*showGain*/ = false, bool /*showLoss*/ = false) {}
  virtual void increaseHyperEnergy(float /*amount*/) {}
  virtual void increaseHyperEnergyFromDamage(float /*damage*/) {}
  virtual void enterHyperStateFor(float /*seconds*/) {}
  virtual bool stopPacing() { return false; }
  virtual void runAway() {}
  virtual void setMaster(QZGameObj*) {}
  virtual QZGameObj* getMaster() const { return nullptr; }
  virtual void setTargetOfHatred(QZGameObj*) {}
  virtual QZGameObj* getTargetOfHatred() const { return nullptr; }
  static bool isFightable(const QZGameObj* target);
  /// Whom he fights when the last one is gone: the first whom he met, else the player's hero, if that is a foe.
  QZGameObj* nextTarget(QZGameObj* first) const;
  /// Whom he fights: a condition to seek with; shifted by SCAN_SHIFT, to scan with.
  int foesToSeek() const;
  /// Between these distances, squared; on the ground only the way along it counts.
  bool sees(const QZGameObj& target, float maxDistSqr, float minDistSqr, bool needFacing) const;

  // --- What a level asks
  /// The level goes on only when it has fallen. Souls, decoys, eggs and those who come without end say no.
  QZ_PROPERTY(bool, holdsUpLevel, setHoldsUpLevel, true);
  /// Out of everybody's reach it may be carried to the hero; not in the middle of a skill, nor what is rooted.
  virtual bool mayBeFetched() const { return !isCastingSkillNaturally(); }
  virtual void leaveLoot(Point /*place*/) {}
  virtual std::string shownName() const;  ///< on a boss's bar

  QZ_PROPERTY(Weak<QZGameObjDelegate>, getDelegate, setDelegate);
  QZ_PROPERTY(Rect, getLimitationRegion, setLimitationRegion);  ///< where it may go; empty = all over the level
  QZ_PROPERTY(bool, getCanNotHatred, setCanNotHatred);          ///< nobody aims at it
  QZ_PROPERTY(bool, getCanIncreaseHPBySkill, setCanIncreaseHPBySkill, true);
  QZ_PROPERTY(bool, getNeedAdjustDestinationInAir, setNeedAdjustDestinationInAir, true);
  QZ_PROPERTY(bool, getIsGravityScheduleStopByEffectZero, setIsGravityScheduleStopByEffectZero, true);
  QZ_PROPERTY(QZCookedNum<float>, getDamageMultiplicator, setDamageMultiplicator);
  QZ_PROPERTY(bool, getIsMainBattleTarget, setIsMainBattleTarget);  ///< whom this fight is about
  QZ_PROPERTY(float, getPercentOfHpToEnterSuperArmor, setPercentOfHpToEnterSuperArmor, .35f);
  QZ_PROPERTY(bool, getSelfProtectionEnable, setSelfProtectionEnable);

 protected:
  // What subclasses say about states.
  virtual bool newStateFilter_impl(int state) const;          ///< whether it takes it at all
  virtual bool currStateInterruptTest_impl(int state) const;  ///< whether what it does now gives way
  virtual float getStateLasting_impl(int state) const { return state == HURT ? .2f : 0; }  ///< seconds it is held
  virtual void endOfStateLasting_impl(int state);
  virtual void setState_impl();  ///< it is in a new one
  bool isStateLocked() const { return stateLocked_; }
  void unlockState() { stateLocked_ = false; }
  void stateLockingTimer(float seconds);

  /// Ten times a second while it is awake: where it decides.
  virtual void updateGameState(float /*seconds*/) {}
  virtual float gravityFactor() const { return 1; }
  virtual void gravitySchedule(float seconds);
  void startFalling() { scheduleObjSelector(&QZGameObj::gravitySchedule, kMoveInterval); }
  void stopFalling() { unscheduleObjSelector(&QZGameObj::gravitySchedule); }
  void movingSchedule(float seconds) override;
  float getBrakingDistance() const override { return gravity_ != 0 ? 4 : 2; }
  virtual void objReachedDestinationInDirectionX() {}
  /// Its box follows the frames that it shows.
  void updateSensorBBSchedule(float seconds);
  void resetSensorBB() { setLocalBB(getBodyRect()); }

  /// Passive skills that change a blow on its way.
  virtual void trytakePassiveEffect(QZGameObj* /*attacker*/, float& /*damage*/, int /*type*/) {}
  void addDamageEffect(float amount, bool critical, bool silent);
  virtual void addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE) {}
  virtual void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound);
  virtual void addNumberToken_impl(float /*value*/, GAME_NUMBER_TOKEN_TYPE) {}

  virtual Rect getSprCoreRect_impl() const { return {-15, 4, 30, 40}; }
  void scheduleNecessaryObjSelectors() override;
  void objectWillEnterMap() override;
  void objectWillEnterTown() override { QZGameObj::objectWillEnterMap(); }
  void objectDidExitMap() override;
  void impulseApplied() override;

  Attributes base_;
  float gravity_ = 0, fullGravity_ = 0;  // points in a frame, each frame; negative pulls down

 private:
  void grow(unsigned level, LEVEL_MODE mode);
  float suffer(QZGameObj* attacker, float damage, int type, bool critical, bool silent);
  void takeWound(QZGameObj* attacker, float damage);
  void prepareCommonSkill();
  void tryCastCommonSkillSchedule(float seconds);
  void prepareRunAway();
  void tryRunAwaySchedule(float seconds);
  void reassertControlSchedule(float) { outOfControl_ = false; }
  Point stopAtWalls(Point from, Point to);
  void tellArrival(Point from);

  QZCookedNum<unsigned> level_;
  QZCookedNum<float> hp_;
  LEVEL_MODE levelMode_ = NORMAL_LEVEL;
  int state_ = NO_STATE, orientation_ = 0, hurtCount_ = 0, sensorFrame_ = -1;
  bool stateLocked_ = false, paused_ = false, outOfControl_ = false;
  Sources superArmor_, invincible_, undragable_;
  Buffs buffs_;
  std::vector<Ref<QZBulletObj>> interruptable_;
  std::vector<Weak<QZGameObjEventDelegate>> eventDelegates_;
  Ref<Object> pauseClock_;
};
