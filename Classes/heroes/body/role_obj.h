#pragma once
#include "Classes/heroes/body/blow.h"
#include "Classes/heroes/body/casting.h"
#include "Classes/heroes/body/hero_skill.h"
#include "Classes/heroes/body/hyper_gauge.h"
#include "Classes/heroes/body/intelligent_role_protocol.h"
#include "Classes/heroes/body/ride.h"
#include "Classes/heroes/hero.h"
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/objects/game_obj.h"

class QZRoleBullet;
class QZRoleData;
class QZRoleSpr;
struct Order;

/// A hero on a map or in a town: the body of a Hero. This class has everything that heroes have in common. A subclass
/// for each hero lists its skills (`skillSet`) and implements their phases. Components:
///   hero.h          level, equipment and skills
///   casting.h       the current attack or skill, and cooldowns
///   hyper_gauge.h   the gauge for the hyper state
///   ride.h          the artifact that the hero rides
class QZRoleObj : public QZGameObj, public HeroBody, public QZRoleBulletDelegate {
 public:
  /// States that only heroes have.
  static constexpr int RUNNING = 6, RECOVERING = 7, IN_AIR = 8, CASTING = 9;
  enum ROLE_WALK_DIRECTION : int { WALK_LEFT = 0, WALK_RIGHT = 1 };
  enum JUMP_FLAG : int { JUMP_UP = 1, JUMP_LEFT = 16, JUMP_RIGHT = 32 };  ///< can be combined
  /// The animations of all heroes; those of their skills follow.
  enum ANIMATION : int { REST, RUN, PAIN, JUMP, DOUBLE_JUMP, FALL, FLY, FLY_RUN, RIDE, TOMB, GHOST, LEVEL_UP, SKILLS };

  QZRoleObj();
  ~QZRoleObj() override;
  /// `body`: the record of another hero whose looks and skills are used for a while.
  bool init(Hero* hero, Scheduler* scheduler, ActionManager* actionManager, const QZRoleData* body = nullptr);
  void cleanup() override;
  /// Returns the hero that the player controls; null outside of fights.
  static QZRoleObj* fighting();
  Hero& getHero() const { return *hero_; }
  QZRoleInfoDesc* getRoleInfoDesc() const { return &hero_->getRoleInfoDesc(); }
  /// Returns what controls the hero in place of the player: an AI, or the other device in an online duel. Otherwise
  /// null.
  QZIntelligentRoleProtocol* getMind() const { return mind_; }
  void setMind(QZIntelligentRoleProtocol* mind);
  /// Returns whether the hero is a copy, which only the AI controls. Some skills work differently then.
  bool isCopy() const { return mind_ && !mind_->isPlayer(); }

  void setPosition(Point position) override;

  // --- Movement. All commands return false if the hero can't follow them now.
  /// Walks or runs until the hero is stopped. Only possible on the ground.
  bool walk(ROLE_WALK_DIRECTION direction, bool run = false);
  bool run(ROLE_WALK_DIRECTION direction) { return walk(direction, true); }
  bool walkWithoutDestination(ROLE_WALK_DIRECTION direction, bool run = false);
  bool runWithoutDestination(ROLE_WALK_DIRECTION direction) { return walkWithoutDestination(direction, true); }
  bool moveToDestinationNaturally(Point place) override;
  bool stopPacing();
  static constexpr int kJumps = 2;  ///< number of jumps until the hero lands
  /// Without JUMP_UP the hero only changes its direction in the air.
  bool jump(int flags);
  bool fallFromTerrace();  ///< drops through a platform if that allows it
  /// In a town: IDLE or RUNNING, which only changes the animation.
  void setStateInTown(int state) { switchAnimation(state == RUNNING ? RUN : REST); }
  int getAvaliableJumpTimes() const { return jumpsLeft_; }
  void resetAvaliableJumpTimes() override { jumpsLeft_ = kJumps; }
  bool isMovingNaturally() const override { return getState() == MOVING || getState() == RUNNING; }
  bool isFloatingNaturally() const { return getState() == IN_AIR; }
  QZ_PROPERTY(float, getJumpSpeed, setJumpSpeed, 12);
  QZ_PROPERTY(bool, getCameraPushEnabled, setCameraPushEnabled, true);  ///< the camera follows the hero

  // --- Riding an artifact
  bool getIsArtifactTakeEffect() const override { return ride_.carries(); }
  void interruptAtrifactEffect() { ride_.leave(); }
  void jumpRelease() { ride_.jumpRelease(); }
  QZ_PROPERTY(bool, getRidingAllowed, setRidingAllowed, true);

  // --- Fighting
  bool attack() { return casting_.attack(); }
  /// Casts the skill of a button, by its id. Another call while the skill runs may start another phase.
  bool castSkill(unsigned skill) { return casting_.cast(skill); }
  /// Returns whether the hero has enough MP, and may cast the skill in its position. Ignores the cooldown.
  bool isSkillAvailable(unsigned skill) const { return casting_.isAvailable(skill); }
  bool isSkillCastable(unsigned skill) const;  ///< returns false for passive skills
  /// Returns the last attack of the combo: the hero can attack again when that is ready.
  unsigned getLastBlow() const { return skillSet().combo.empty() ? 0 : skillSet().combo.back(); }
  /// Returns the row that this button casts now. It depends on the weapon and on running effects. MP cost, cooldown and
  /// phases are those of that row.
  virtual unsigned formOf(unsigned skill) const { return skill; }
  bool isCastingSkillNaturally() const override { return getState() == CASTING; }
  unsigned getCurrSkillID() const override { return casting_.getSkill(); }  ///< row in the skill table
  unsigned short getCurrSkillPhase() const override { return static_cast<unsigned short>(casting_.getPhase()); }
  bool isSkillOnCD(unsigned skill) const override { return casting_.getCooldown(skill) > 0; }
  void setSkillCD(unsigned skill, float seconds) override { casting_.setCooldown(skill, seconds); }
  void refreshSkillCD(unsigned skill) override { casting_.refreshCooldown(skill); }
  void interruptAnySkillCastingForcibly() {
    if (isCastingSkillNaturally()) casting_.end(true);
  }
  void pauseForDuration(float seconds) override;
  float superArmorSeconds(float hpLeft) const override;
  QZ_PROPERTY(bool, getIsOnPK, setIsOnPK);

  // --- Actions sent to other devices (order.h)
  Callback<const Order&> onOrder;  ///< called for each action that the hero starts, by the player or by an AI
  /// Repeats an action of the hero on the other device, and interrupts other actions for it. Returns false if that
  /// isn't possible, for example during a cooldown.
  bool follow(const Order& order);
  /// Returns the seconds between an attack that the other device has sent and the next possible one.
  float getBlowSeconds(const Order& order) const;
  void showWound(float amount, bool critical) { addDamageEffect(amount, critical, false); }

  /// Returns the part of the map that counts as visible, which is the same for all players.
  Rect view(Size size = Ahead::kView) const;

  // --- Objects that the hero's skills have created and that it controls. They are removed when it leaves the map.
  void addControllableObj(QZMovableObj* one);
  const std::vector<Ref<QZMovableObj>>& getControllableObjs() const { return controlled_; }
  void removeControllableObject(QZMovableObj* one);      ///< removes the object from the map, too
  QZMovableObj* controllableObjByID(unsigned id) const;  ///< null if it has been removed

  // --- Hyper gauge and hyper state
  bool enterHyperState() { return gauge_.letGo(); }
  void exitHyperStateForcily() {
    if (getHyperEnabled()) gauge_.set(0);
  }
  bool getHyperEnabled() const { return gauge_.isHyper(); }
  float getHyperEnergy() const { return gauge_.getEnergy(); }
  static constexpr float getHyperEnergyBase() { return HyperGauge::kFull; }
  void increaseHyperEnergy(float amount) override { gauge_.increase(amount); }
  void increaseHyperEnergyFromDamage(float damage) override { gauge_.increaseFromDamage(damage); }

  // --- Attributes
  void setLevel(unsigned level) override;
  float getMP() const override { return mp_; }
  void increaseMP(float amount, bool showGain = false, bool showLoss = false) override;
  float getAttackValue() const override;
  virtual float getCriticalBonusFactor() const { return 2 + hero_->getSumLuck() / 100; }
  float getSumHPBase() const override;
  float getSumMPBase() const override { return hero_->getSumMPBase(); }
  float getSumStr() const override;
  float getSumDef() const override;
  float getSumMagDefRate() const override;
  float getSumDodge() const override { return hero_->getSumDodge(); }
  float getSumCritical() const override { return hero_->getSumCritical(); }
  bool isImmuneForGodPower() const override { return false; }
  float getSumImmunity() const override { return hero_->getSumImmunity(); }
  float getSumGodPower() const override { return hero_->getSumGodPower(); }
  QZ_PROPERTY(float, getHealPercent, setHealPercent, 1);  ///< factor for HP recovery
  QZCookedNum<float>* getBuffBonus(BONUS bonus) override;
  void refreshProperties() override { hero_->refreshRoleProperties(); }
  void setMP(float mp) override { mp_ = mp; }
  void copyHPAndMPValueFromRole(const QZRoleObj& other);
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return mind_ ? mind_->getTargetOfHatred() : nullptr; }
  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false) override;
  void heroChanged(News news) override;
  void recover(float hp, float mp) override;

  std::string shownName() const override;
  void leaveLoot(Point place) override;

  // --- Defeat and revival
  /// Revives the hero after it was put on the map again.
  void revive();
  QZ_PROPERTY(bool, getWaitingRevive, setWaitingRevive);

  // --- Appearance
  unsigned looksLike() const;  ///< the hero whose pictures are used
  QZRoleSpr* getRoleSprite() const;
  /// Call this when the description has changed.
  void refreshLooks();
  void refreshTaoismBaseInfo();  ///< call this when the hero's karma has changed
  static void dress(QZSkeletonAnimation& skeleton, const QZRoleInfoDesc& desc);
  QZSkeletonAnimation* createAnimation(int key) override;
  void switchAnimation(int key, bool force = false, float delay = 0, unsigned startFrame = 0) override;
  void animationFinishedPlaying(QZAnimation* animation) override;
  Samples preloadSkillResource() override;

  // --- Bullets
  virtual void arm(QZRoleBullet& bullet) const;  ///< sets the bullet's strength
  void collisionDurationEnd(QZRoleBullet* bullet) override;
  void collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) override;
  void bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) override;

 protected:
  // --- Functions for the classes of single heroes
  virtual const HeroSkillSet& skillSet() const;
  virtual float getBulletDamageCoefByID(unsigned /*bullet*/) const { return getAttackValue(); }
  Point getSprOffset_impl() const override { return {0, 40}; }
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  virtual void skillBulletTriggeredCollision(QZRoleBullet& /*bullet*/, unsigned /*hitTargetCount*/) {}
  virtual void skillBulletHitTarget(QZRoleBullet& /*bullet*/, QZGameObj& /*target*/) {}
  virtual void skillEnded(unsigned /*skill*/, bool /*interrupted*/) {}
  /// Returns whether the button may start this phase. Also decides whether the button is available.
  virtual bool mayBegin(unsigned /*skill*/, int /*phase*/) const { return true; }
  virtual float skillRequiredMPByID_impl(unsigned skill) const;
  virtual float skillCDByID_impl(unsigned skill) const;
  virtual void blow(unsigned skill);  ///< starts a normal attack
  /// Creates the helper that one of the skills summons, if any, to preload it.
  virtual QZMovableObj* createHelper() { return nullptr; }
  void beginComboAnew() { casting_.setComboStep(0); }
  virtual void land();

  // --- Helpers for skill phases
  void halt();
  void hover();                             ///< stops the hero, and keeps it in the air until the skill is over
  void dash(Point forward, float seconds);  ///< moves the hero by this distance
  static constexpr unsigned kSilent = Blow::kSilent;
  /// Creates an attack or a flying bullet. Returns null if there is no record.
  QZRoleBullet* strike(unsigned bullet, const Blow& how = {});
  QZRoleBullet* createBullet(unsigned id) const;
  virtual void commonBulletProcess(QZRoleBullet* bullet, Point start = kNoPlace);  ///< starts the bullet
  void playSkillSfx(unsigned sound) { playEffectSfx_impl(SFX_BY_ID, sound); }
  /// Applies a buff to the hero. Its default value is that of the record, `effectOf(buff)`.
  void give(unsigned buff) { give(buff, effectOf(buff)); }
  void give(unsigned buff, float value);
  static float effectOf(unsigned buff);
  /// Returns the nearest enemy in front of the hero.
  QZGameObj* targetAhead(const Ahead& where);
  void startPhase(int phase) { casting_.startPhase(phase); }
  void endPhaseAfter(float seconds) { scheduleObjSelectorOnce(&QZRoleObj::manualSkillPhaseEndTimer, seconds); }
  void endPhaseOnLanding() { casting_.endPhaseOnLanding(); }
  /// Starts the next phase after a time, shown by a bar above the hero. If it is interrupted, the seconds chanted so
  /// far still count for the next cast, as long as the hero stays on this map.
  void chant(float seconds) { casting_.chant(seconds); }
  float chanted() const { return casting_.chanted(); }  ///< seconds chanted for the running skill
  virtual float chantFactor() const { return 1; }
  /// Calls `step` after some seconds, unless the skill is over by then.
  void later(float seconds, std::function<void()> step) { casting_.later(seconds, std::move(step)); }
  void phaseEnds() { casting_.phaseEnds(); }
  /// Returns a random number from 0 to 1. It is constant where two devices must get the same result.
  static float chance();

  // --- Overrides of the base class. Subclasses usually call these, too.
  bool newStateFilter_impl(int state) const override;
  bool currStateInterruptTest_impl(int state) const override;
  float getStateLasting_impl(int state) const override;
  void endOfStateLasting_impl(int state) override;
  void setState_impl() override;
  void gravitySchedule(float seconds) override;
  void movingSchedule(float seconds) override;
  QZRegionMargin getLimitationRegionMargin() const override;
  void trytakePassiveEffect(QZGameObj* attacker, float& damage, int type) override;
  void objectWillEnterMap() override;
  void objectDidEnterMap() override;
  void objectWillExitMap() override;
  void objectDidEnterTown() override { objectDidEnterMap(); }
  void updateGameState(float seconds) override;
  void scheduleNecessaryObjSelectors() override;

 private:
  // The hero's components call it directly. Their timers belong to the hero, and are cancelled when it falls asleep.
  friend class Casting;
  friend class HyperGauge;
  friend class Ride;
  void normalAttackComboTimer(float) { beginComboAnew(); }
  void manualSkillPhaseEndTimer(float) { phaseEnds(); }
  void chantSchedule(float seconds) { casting_.goOnChanting(seconds); }
  void laterSchedule(float seconds) { casting_.doWhatIsDue(seconds); }
  void skillCooldownSchedule(float seconds) { casting_.advanceCooldowns(seconds); }
  void hyperEnergySchedule(float seconds) { gauge_.spend(seconds); }
  void artifactCoolDownSchedule(float seconds) { ride_.wait(seconds); }

  // role_obj_orders.cpp
  void tell(const Order& order) const;
  void adoptPosition(Point place);
  void dropCurrentAction();
  bool followSkill(const Order& order);

  static constexpr float kBlowInAir = .5f;  // seconds
  bool obeys() const { return !getSleep() && !getIsOutOfControl() && !getIsPaused(); }
  void endControllableObjs();

  // role_obj_movement.cpp
  float hyperFactor() const { return getHyperEnabled() ? 1.5f : 1; }
  float speedOf(bool run) const { return getPaceLength() * (run ? 2.4f : 1.2f) * hyperFactor(); }
  bool movesWithoutDestination() const { return std::abs(destination_.x) == FLT_MAX && hasDestination(); }
  float gravityFactor() const override { return ride_.floats() ? 0 : 1.6f; }
  bool isPosNeedConsiderMapElement() const override { return true; }

  // role_obj_skills.cpp
  float priceOf(unsigned row) const { return mind_ ? 0 : skillRequiredMPByID_impl(row); }

  // role_obj_attributes.cpp
  void autoRecoverSchedule(float seconds);
  void updateSpecialEffectDuration(float seconds);
  void showLevelUp();
  void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) override;
  void addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) override;
  void addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) override;

  // role_obj_looks.cpp
  int animationOfSkill(unsigned skill, int phase) const;
  std::string getSkeletonDataFileRelativePath() const override;
  void loadSkeletonStyleImgResource_impl() override;
  QZMovableSpr* createSpr_impl() override;
  int zOrderForMapSpriteAdding() const override { return 600; }

  Ref<Hero> hero_;
  Ref<QZIntelligentRoleProtocol> mind_;
  Ride ride_{*this};
  HyperGauge gauge_{*this};
  Casting casting_{*this};
  QZCookedNum<float> mp_;
  int jumpsLeft_ = kJumps;
  bool stopsOnLanding_ = false;
  std::vector<Ref<QZMovableObj>> controlled_;
  int lastOrientation_ = 1;  // orientation to restore when the hero is revived
  bool newGear_ = true;      // the effect of new equipment isn't shown yet
};
