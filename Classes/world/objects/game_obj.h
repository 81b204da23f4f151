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

/// A flag that several effects can switch on, each with a source number of its own. It is on as long as one of these
/// sources is left.
class Sources {
 public:
  void set(bool on, int64_t source);
  bool any() const { return !sources_.empty(); }
  void clear() { sources_.clear(); }

 private:
  std::vector<int64_t> sources_;
};

/// Settings of an enemy that runs away during the fight.
class RunningAway {
 public:
  QZ_PROPERTY(float, getRunAwayHpPercent, setRunAwayHpPercent);  ///< runs away with this share of its HP left
  QZ_PROPERTY(int, getRunAwayTime, setRunAwayTime, -1);          ///< runs away after these seconds; -1 = never
  QZ_PROPERTY(int, getRunAwaySecIdx, setRunAwaySecIdx, -1);      ///< section in which the enemy appears again
};

/// A fighter, such as a hero, an enemy or a pet. It has one state at a time, attributes that grow with its level, and
/// buffs. It takes damage and can die.
class QZGameObj : public QZMovableObj, public Karma, public RunningAway {
 public:
  /// The states of all fighters. Subclasses add their own.
  enum STATE : int { NO_STATE = INT_MIN, IDLE = 0, MOVING = 1, ATTACKING = 2, HURT = 3, DYING = 4, DEAD = 5 };
  /// The low 4 bits are the kind of damage. Unknown kinds count as magical. REFLECTED is a flag: reflected damage isn't
  /// reflected a second time.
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

  // --- States. `setState` returns false if the fighter refuses the new state. `force` skips this check.
  virtual bool setState(int state, bool force = false);
  int getState() const { return state_; }
  bool newStateIsAcceptable(int state) const;
  void changeStateValueForcibly(int state);  ///< sets the state without calling `setState_impl`
  virtual bool isDead() const { return state_ == DYING || state_ == DEAD; }
  void resetState() { setState(IDLE); }
  QZ_PROPERTY(bool, getIsStateChanged, setIsStateChanged);

  // --- Level and attributes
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

  // --- Damage and healing
  /// Deals damage and returns it after all reductions; 0 if the fighter is invincible, or if an enemy or pet dies.
  /// `value` 0 means the attacker's attack value. `type` consists of ATTACK_TYPE bits. `silent`: without a spark and a
  /// sound.
  virtual float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false);
  virtual float takeDamage(int type, float value, bool critical, bool silent = false);
  /// Deals silent damage like `takeDamageFromAttacker`, even if the fighter is invincible.
  float takeDamageThroughGuards(QZGameObj* attacker, int type, float value, bool critical);
  virtual float calculateDamage(float raw, int type) const;
  virtual void increaseHP(float amount, bool showNumber, int source = 0);

  // --- Frozen, out of control, or protected
  virtual void pauseForDuration(float seconds);  ///< freezes the fighter and its picture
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
  /// Gives super armour to a boss that has lost enough HP. Called after several hits.
  void addSuperArmorToBoss();
  /// Returns the duration of a boss's super armour; 0 = as in the buff's record. `hpLeft` is a share, 0 to 1.
  virtual float superArmorSeconds(float /*hpLeft*/) const { return 0; }

  // --- Buffs, marked bullets, and listeners
  using Buffs = std::vector<Ref<QZBuffObj>>;
  virtual bool addBuff(QZBuffObj* buff);  ///< returns false if the fighter accepts no buffs
  const Buffs& getBuffArray() const { return buffs_; }
  size_t buffCount(unsigned buffId) const;
  bool hasBuff(unsigned buffId) const { return buffCount(buffId) > 0; }
  static constexpr unsigned AFTER_REVIVAL = 200011;  ///< the buff that protects a revived fighter for some seconds
  /// `destroy`: ends the buff, which usually undoes its effect. Otherwise the buff is only taken out of the list.
  void removeBuff(QZBuffObj* buff, bool destroy);
  /// Removes the oldest `count` buffs with this record; 0 = all. A null record means any buff.
  void removeBuff(const QZBuffData* record, bool destroy, size_t count = 0);
  void removeBuff(unsigned buffId, bool destroy, size_t count = 0);
  void purgeBuffPool();
  /// Marks a bullet that disappears if the running skill is interrupted, for example by a hit.
  void markBulletInterruptable(QZBulletObj* bullet);
  void purgeInterruptableBulletPool(bool vanish);
  QZBulletObj* findAnyBulletInInterruptablePool(unsigned id) const;
  void addGameObjEventDelegate(QZGameObjEventDelegate* delegate) { eventDelegates_.emplace_back(delegate); }
  void removeGameObjEventDelegate(QZGameObjEventDelegate* delegate);

  // --- Movement with gravity
  void setPosition(Point position) override;
  void setDestinationPosition(Point place) override;
  void setVelocity(Point velocity) override { setVelocity(velocity, false); }
  virtual void setVelocity(Point velocity, bool turn);
  virtual void setOrientation(int orientation);  ///< 1 = right, 0 = left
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
  Point positionLimiter(Point place) const;  ///< returns the nearest place that the fighter may enter
  using QZMovableObj::applyImpulse;
  bool applyImpulse(const QZImpulse& impulse, Point origin, bool mirror, bool force = false) override;
  bool isImpulseAppliable() const override { return !getInvincibleEnabled() && !getSuperArmorEnabled(); }

  // --- Values that buffs change. Each fighter overrides those that it has.
  enum BONUS { HP_BASE, MP_BASE, STR, DEF, MAG_DEF, CRITICAL, HP_RECOVER, SHIELD, ATTACK, SELF_DAMAGE };
  virtual QZCookedNum<float>* getBuffBonus(BONUS) { return nullptr; }  ///< null if the fighter doesn't have this value
  virtual void refreshProperties() {}                                  ///< called after a bonus has changed
  virtual void setMP(float) {}
  virtual void setHealPercent(float) {}
  virtual float getJumpSpeed() const { return 0; }
  virtual void setJumpSpeed(float) {}
  virtual void resetAvaliableJumpTimes() {}

  // --- Skills and abilities. Each fighter overrides those that it has.
  /// Returns a sample of each object that the fighter can create, such as its bullets. This loads their pictures before
  /// the fight, because no frame of a fight may wait for the disk.
  virtual Samples preloadSkillResource() { return {}; }
  virtual unsigned getCurrSkillID() const { return 0; }
  virtual unsigned short getCurrSkillPhase() const { return 0; }
  virtual bool isMovingNaturally() const { return state_ == MOVING; }
  virtual bool isCastingSkillNaturally() const { return false; }
  /// Returns whether objects or effects of this skill still exist. `phase` -1 = from any phase.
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
  /// Returns `first` if it can still be fought, otherwise the player's hero if that is a foe, otherwise null.
  QZGameObj* nextTarget(QZGameObj* first) const;
  /// Returns the condition that selects this fighter's foes in `seekNearestTarget` and the like. For `scanTargets`,
  /// shift it by SCAN_SHIFT.
  int foesToSeek() const;
  /// Returns whether the squared distance to the target is within these limits. With gravity, only the horizontal
  /// distance counts. If `minDistSqr` is 0, a target exactly above or below is always seen.
  bool sees(const QZGameObj& target, float maxDistSqr, float minDistSqr, bool needFacing) const;

  // --- Questions that a level asks
  /// Whether the level waits for this fighter's death. False for example for souls, decoys, wild pets, and
  /// enemies that come endlessly.
  QZ_PROPERTY(bool, holdsUpLevel, setHoldsUpLevel, true);
  /// Returns whether the level may move this fighter to the hero, if it is lost outside the picture. False during a
  /// skill.
  virtual bool mayBeFetched() const { return !isCastingSkillNaturally(); }
  virtual void leaveLoot(Point /*place*/) {}
  virtual std::string shownName() const;  ///< name on a boss's HP bar

  QZ_PROPERTY(Weak<QZGameObjDelegate>, getDelegate, setDelegate);
  QZ_PROPERTY(Rect, getLimitationRegion, setLimitationRegion);  ///< the fighter can't leave it; empty = no limit
  QZ_PROPERTY(bool, getCanNotHatred, setCanNotHatred);          ///< can't be targeted
  QZ_PROPERTY(bool, getCanIncreaseHPBySkill, setCanIncreaseHPBySkill, true);
  QZ_PROPERTY(bool, getNeedAdjustDestinationInAir, setNeedAdjustDestinationInAir, true);
  QZ_PROPERTY(bool, getIsGravityScheduleStopByEffectZero, setIsGravityScheduleStopByEffectZero, true);
  QZ_PROPERTY(QZCookedNum<float>, getDamageMultiplicator, setDamageMultiplicator);
  QZ_PROPERTY(bool, getIsMainBattleTarget, setIsMainBattleTarget);  ///< boss of the fight
  QZ_PROPERTY(float, getPercentOfHpToEnterSuperArmor, setPercentOfHpToEnterSuperArmor, .35f);
  QZ_PROPERTY(bool, getSelfProtectionEnable, setSelfProtectionEnable);

 protected:
  // Rules for states
  virtual bool newStateFilter_impl(int state) const;          ///< whether the fighter can enter this state at all
  virtual bool currStateInterruptTest_impl(int state) const;  ///< whether this state may interrupt the current one
  virtual float getStateLasting_impl(int state) const { return state == HURT ? .2f : 0; }  ///< lock time in seconds
  virtual void endOfStateLasting_impl(int state);
  virtual void setState_impl();  ///< called after the state has changed
  bool isStateLocked() const { return stateLocked_; }
  void unlockState() { stateLocked_ = false; }
  void stateLockingTimer(float seconds);

  /// Called ten times a second while the fighter is awake. Subclasses decide here what the fighter does next.
  virtual void updateGameState(float /*seconds*/) {}
  virtual float gravityFactor() const { return 1; }
  virtual void gravitySchedule(float seconds);
  void startFalling() { scheduleObjSelector(&QZGameObj::gravitySchedule, kMoveInterval); }
  void stopFalling() { unscheduleObjSelector(&QZGameObj::gravitySchedule); }
  void movingSchedule(float seconds) override;
  float getBrakingDistance() const override { return gravity_ != 0 ? 4 : 2; }
  virtual void objReachedDestinationInDirectionX() {}
  /// Sets the hitbox to that of the current animation frame.
  void updateSensorBBSchedule(float seconds);
  void resetSensorBB() { setLocalBB(getBodyRect()); }

  /// Lets passive skills change the damage of a hit.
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
  float gravity_ = 0, fullGravity_ = 0;  // acceleration, in points per frame in each frame; negative = down

 private:
  void grow(unsigned level, LEVEL_MODE mode);
  float applyDamage(QZGameObj* attacker, float damage, int type, bool critical, bool silent);
  void reduceHP(QZGameObj* attacker, float damage);
  void prepareCommonSkill();
  void tryCastCommonSkillSchedule(float seconds);
  void prepareRunAway();
  void tryRunAwaySchedule(float seconds);
  void reassertControlSchedule(float) { outOfControl_ = false; }
  Point stopAtWalls(Point from, Point to);
  void notifyArrival(Point from);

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
