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

/// A hero on a map or in a town: he acts for the Hero that he is. Here stands what all heroes do; a class of its own
/// lists a hero's skills (`skillSet`) and says what happens in their phases. What he is made of:
///   hero.h          who he is: his level, what he wears, what he has learnt
///   casting.h       the blow or the skill that he is casting, and his wait for the next one
///   hyper_gauge.h   what lets him enter the hyper state
///   ride.h          the artifact that carries him
class QZRoleObj : public QZGameObj, public HeroBody, public QZRoleBulletDelegate {
 public:
  /// States of heroes alone.
  static constexpr int RUNNING = 6, RECOVERING = 7, IN_AIR = 8, CASTING = 9;
  enum ROLE_WALK_DIRECTION : int { WALK_LEFT = 0, WALK_RIGHT = 1 };
  enum JUMP_FLAG : int { JUMP_UP = 1, JUMP_LEFT = 16, JUMP_RIGHT = 32 };  ///< to be added up
  /// The animations of all heroes; those of their skills follow.
  enum ANIMATION : int { REST, RUN, PAIN, JUMP, DOUBLE_JUMP, FALL, FLY, FLY_RUN, RIDE, TOMB, GHOST, LEVEL_UP, SKILLS };

  QZRoleObj();
  ~QZRoleObj() override;
  /// `body`: the record of another hero, in whose shape he fights for a while.
  bool init(Hero* hero, Scheduler* scheduler, ActionManager* actionManager, const QZRoleData* body = nullptr);
  void cleanup() override;
  /// Who fights for the player now; null outside a fight.
  static QZRoleObj* fighting();
  Hero& getHero() const { return *hero_; }
  QZRoleInfoDesc* getRoleInfoDesc() const { return &hero_->getRoleInfoDesc(); }
  /// Who moves him when no player does; null for a player's hero.
  QZIntelligentRoleProtocol* getMind() const { return mind_; }
  void setMind(QZIntelligentRoleProtocol* mind);
  /// Nobody plays him, neither here nor elsewhere. Some of his skills work otherwise then.
  bool isCopy() const { return mind_ && !mind_->isPlayer(); }

  void setPosition(Point position) override;

  // --- Moving. All that the player or a mind asks of him answers false when he can't now.
  /// On the ground only. Without a destination he goes on until he is stopped.
  bool walk(ROLE_WALK_DIRECTION direction, bool run = false);
  bool run(ROLE_WALK_DIRECTION direction) { return walk(direction, true); }
  bool walkWithoutDestination(ROLE_WALK_DIRECTION direction, bool run = false);
  bool runWithoutDestination(ROLE_WALK_DIRECTION direction) { return walkWithoutDestination(direction, true); }
  bool moveToDestinationNaturally(Point place) override;
  bool stopPacing();
  static constexpr int kJumps = 2;  ///< before he lands
  /// Without JUMP_UP he only steers.
  bool jump(int flags);
  bool fallFromTerrace();  ///< through what he stands on, when it lets him
  /// In a town: IDLE or RUNNING, which only shows.
  void setStateInTown(int state) { switchAnimation(state == RUNNING ? RUN : REST); }
  int getAvaliableJumpTimes() const { return jumpsLeft_; }
  void resetAvaliableJumpTimes() override { jumpsLeft_ = kJumps; }
  bool isMovingNaturally() const override { return getState() == MOVING || getState() == RUNNING; }
  bool isFloatingNaturally() const { return getState() == IN_AIR; }
  QZ_PROPERTY(float, getJumpSpeed, setJumpSpeed, 12);
  QZ_PROPERTY(bool, getCameraPushEnabled, setCameraPushEnabled, true);  ///< the camera goes where he goes

  // --- On his artifact
  bool getIsArtifactTakeEffect() const override { return ride_.carries(); }
  void interruptAtrifactEffect() { ride_.leave(); }
  void jumpRelease() { ride_.jumpRelease(); }
  QZ_PROPERTY(bool, getRidingAllowed, setRidingAllowed, true);

  // --- Fighting
  bool attack() { return casting_.attack(); }
  /// Skills go by the number on their button. Asked again while it runs, one may go on to another phase.
  bool castSkill(unsigned skill) { return casting_.cast(skill); }
  bool isSkillAvailable(unsigned skill) const { return casting_.isAvailable(skill); }  ///< he has the MP
  bool isSkillCastable(unsigned skill) const;  ///< it doesn't just work by itself
  /// The one that ends his combo: he strikes again when that is ready.
  unsigned getLastBlow() const { return skillSet().combo.empty() ? 0 : skillSet().combo.back(); }
  /// Which of his rows it is now: another weapon's, or what follows an effect that lasts. Price, waiting time and
  /// phases are that row's.
  virtual unsigned formOf(unsigned skill) const { return skill; }
  bool isCastingSkillNaturally() const override { return getState() == CASTING; }
  unsigned getCurrSkillID() const override { return casting_.getSkill(); }  ///< the row's number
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

  // --- Played on one device, he is followed on another: order.h
  Callback<const Order&> onOrder;  ///< what he has just begun, whoever wanted it
  /// Begins the same, whatever he is doing here. False: he can't have done that.
  bool follow(const Order& order);
  /// Returns the seconds from a blow that the hero has just followed until it can strike again.
  float getBlowSeconds(const Order& order) const;
  void showWound(float amount, bool critical) { addDamageEffect(amount, critical, false); }

  /// The part of the map that counts as seen, for all players the same.
  Rect view(Size size = Ahead::kView) const;

  // --- What his skills have made and he commands. It ends when he leaves the map.
  void addControllableObj(QZMovableObj* one);
  const std::vector<Ref<QZMovableObj>>& getControllableObjs() const { return controlled_; }
  void removeControllableObject(QZMovableObj* one);      ///< and ends it
  QZMovableObj* controllableObjByID(unsigned id) const;  ///< null when it has ended

  // --- His gauge, and the hyper state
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
  QZ_PROPERTY(float, getHealPercent, setHealPercent, 1);  ///< what his recovery of HP is worth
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

  // --- Death isn't the end
  /// He stands up where he has been put on the map again.
  void revive();
  QZ_PROPERTY(bool, getWaitingRevive, setWaitingRevive);

  // --- Looks
  unsigned looksLike() const;  ///< which hero he is, whatever his record's number
  QZRoleSpr* getRoleSprite() const;
  /// As his description says; for when it has changed.
  void refreshLooks();
  void refreshTaoismBaseInfo();  ///< his karma has changed
  static void dress(QZSkeletonAnimation& skeleton, const QZRoleInfoDesc& desc);
  QZSkeletonAnimation* createAnimation(int key) override;
  void switchAnimation(int key, bool force = false, float delay = 0, unsigned startFrame = 0) override;
  void animationFinishedPlaying(QZAnimation* animation) override;
  Samples preloadSkillResource() override;

  // --- His bullets
  virtual void arm(QZRoleBullet& bullet) const;  ///< his strength goes with it
  void collisionDurationEnd(QZRoleBullet* bullet) override;
  void collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) override;
  void bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) override;

 protected:
  // --- What a class of heroes says
  virtual const HeroSkillSet& skillSet() const;
  virtual float getBulletDamageCoefByID(unsigned /*bullet*/) const { return getAttackValue(); }
  Point getSprOffset_impl() const override { return {0, 40}; }
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  virtual void skillBulletTriggeredCollision(QZRoleBullet& /*bullet*/, unsigned /*hitTargetCount*/) {}
  virtual void skillBulletHitTarget(QZRoleBullet& /*bullet*/, QZGameObj& /*target*/) {}
  virtual void skillEnded(unsigned /*skill*/, bool /*interrupted*/) {}
  /// Asked before he pays for it, and for its button.
  virtual bool mayBegin(unsigned /*skill*/, int /*phase*/) const { return true; }
  virtual float skillRequiredMPByID_impl(unsigned skill) const;
  virtual float skillCDByID_impl(unsigned skill) const;
  virtual void blow(unsigned skill);  ///< one of his combo
  /// Who comes to one of his skills, if anybody does: one is loaded with his bullets.
  virtual QZMovableObj* createHelper() { return nullptr; }
  void beginComboAnew() { casting_.setComboStep(0); }
  virtual void land();

  // --- What phases are made of
  void halt();
  void hover();                             ///< halts, and doesn't fall until the skill is over
  void dash(Point forward, float seconds);  ///< so far ahead
  static constexpr unsigned kSilent = Blow::kSilent;
  /// The blow, or whatever flies, of that number. Null without a record.
  QZRoleBullet* strike(unsigned bullet, const Blow& how = {});
  QZRoleBullet* createBullet(unsigned id) const;
  virtual void commonBulletProcess(QZRoleBullet* bullet, Point start = kNoPlace);  ///< lets it go
  void playSkillSfx(unsigned sound) { playEffectSfx_impl(SFX_BY_ID, sound); }
  /// A buff for himself. `value`: in place of what its record says, `effectOf`.
  void give(unsigned buff) { give(buff, effectOf(buff)); }
  void give(unsigned buff, float value);
  static float effectOf(unsigned buff);
  /// The nearest foe in the direction that he looks in.
  QZGameObj* targetAhead(const Ahead& where);
  void startPhase(int phase) { casting_.startPhase(phase); }
  void endPhaseAfter(float seconds) { scheduleObjSelectorOnce(&QZRoleObj::manualSkillPhaseEndTimer, seconds); }
  void endPhaseOnLanding() { casting_.endPhaseOnLanding(); }
  /// The same after a time that he must not be disturbed in; a bar over him shows it. What he has chanted already, he
  /// needn't the next time, as long as he is on this map.
  void chant(float seconds) { casting_.chant(seconds); }
  float chanted() const { return casting_.chanted(); }  ///< seconds of the running skill
  virtual float chantFactor() const { return 1; }
  /// Happens unless the skill is over by then.
  void later(float seconds, std::function<void()> step) { casting_.later(seconds, std::move(step)); }
  void phaseEnds() { casting_.phaseEnds(); }
  /// From 0 to 1. Where two devices must see the same, it is always the same.
  static float chance();

  // --- How he lives. Who overrides one of these usually calls it, too.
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
  // What he is made of acts through him. Its timers are his, and end when he sleeps.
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
  void putWhereHeIs(Point place);
  void dropWhatHeDoes();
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
  int lastOrientation_ = 1;  // he stands up as he fell
  bool newGear_ = true;      // whose glow is still to come
};
