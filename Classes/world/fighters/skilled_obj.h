#pragma once
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/field/field_detection.h"
#include "Classes/world/fighters/fighter_kind.h"
#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/game_obj.h"

class QZEnemyBullet;
class QZTokenNode;

/// Settings of a bullet, in addition to its record. In rows, `Fire` has the same settings.
struct Shot {
  bool flies = false;  ///< true: a projectile; false: a melee hit
  Power power;
  QZGameObj* target = nullptr;
  Point from = kNoPlace;           ///< default: the launcher's centre
  float delay = 0;                 ///< in seconds; added to the record's delay
  float angle = 0;                 ///< in degrees
  bool turns = false;              ///< the picture turns in the direction of flight
  bool hidden = false;             ///< invisible until the delay is over; without a delay, always
  bool harmless = false;           ///< hits nobody; usually only a picture
  bool survivesInterrupt = false;  ///< a melee hit that goes on when its launcher is interrupted
  float scale = 1;
  QZEnemyBulletDelegate* listener = nullptr;  ///< learns about hits and the end; null = the launcher
};

/// A fighter that decides by itself: an enemy or a pet. It approaches its target and casts the first possible skill.
/// The rows of its kind define the details (fighter_kind.h, step.h). Kinds that need more have a class that overrides
/// the hooks below.
class QZSkilledObj : public QZGameObj, public QZEnemyBulletDelegate, public QZBulletDelegate {
 public:
  /// The states and poses that all fighters of a family have.
  struct Family {
    struct Pose {
      const char* name;
      bool loops = true;
    };
    int casting, approaching;  ///< states
    std::vector<Pose> poses;   ///< rest, walk and hurt first, die last; the poses of skills follow
  };
  enum POSE : int { POSE_REST, POSE_WALK, POSE_HURT };

  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void awake() override;
  void cleanup() override;
  void setKind(const FighterKind& kind) { kind_ = &kind; }
  const FighterKind& kind() const { return *kind_; }
  /// Returns the number of the fighter's kind, and of its pictures.
  virtual unsigned getResourceNumber() const;

  // --- Targets
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return targetOfHatred_; }
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< used when the target of hatred is gone
  void setMaster(QZGameObj* master) override { master_ = master; }
  QZGameObj* getMaster() const override { return master_; }
  bool isTargetOfHatredInSight(float maxDistSqr, float minDistSqr, bool needFacing) const {
    return targetOfHatred_ && sees(*targetOfHatred_, maxDistSqr, minDistSqr, needFacing);
  }

  // --- Skills
  /// Returns whether a skill can be cast whose conditions are in its record, not in `kind()`.
  virtual bool canCastSkill(unsigned id) const { return !isSkillOnCD(id); }
  /// Starts a skill if `phase` is 0. Otherwise, continues the running skill with this step.
  virtual void castSkill(unsigned id, unsigned short phase);
  bool isSkillOnCD(unsigned id) const override { return cooldowns_.left(id) > 0; }
  void setSkillCD(unsigned id, float seconds) override { setSkillCDWithRandomCD(id, seconds, true); }
  void setSkillCDWithRandomCD(unsigned id, float seconds, bool addRandom);
  void refreshSkillCD(unsigned id) override;
  unsigned getCurrSkillID() const override { return currSkillID_; }
  unsigned short getCurrSkillPhase() const override { return currSkillPhase_; }
  bool isCastingSkillNaturally() const override { return getState() == family_.casting; }
  Samples preloadSkillResource() override;

  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) override;
  float takeDamage(int type, float value, bool critical, bool silent) override;
  void runAway() override;
  /// Removes the fighter without death and loot. Unless `forGood` is true, it may come again later.
  void leaveFight(bool forGood);
  /// Damage to a double also hurts its master, even if the master is invincible. A double dies with its master.
  QZ_PROPERTY(bool, isDouble, setDouble);
  bool mayBeFetched() const override { return !kind().rooted && QZGameObj::mayBeFetched(); }
  bool isImpulseAppliable() const override { return !kind().rooted && QZGameObj::isImpulseAppliable(); }
  QZRegionMargin getLimitationRegionMargin() const override;

 protected:
  explicit QZSkilledObj(const Family& family) : family_(family) {}

  // --- Rules of the family
  /// Returns the cooldown in seconds of a skill whose row has none.
  virtual float describedCD(unsigned /*skill*/) const { return 2; }
  /// Returns the factor for damage that doesn't depend on the strength attribute; 1 at level 1.
  virtual float growth() const { return 1; }
  /// Returns the factor of a bullet whose power is LEVEL. The endless tower has a rule of its own.
  virtual float factorByLevel(float factor) const { return factor * growth(); }
  /// Adds bonuses of the fighter's family to a bullet.
  virtual void strengthen(QZEnemyBullet& /*bullet*/) const {}
  /// Returns the path of a sheet with frames. `part` is "sk_eff_301000" for those of a skill, and "bo" for all others.
  virtual std::string sheetOf(const std::string& part) const = 0;
  virtual bool leavesSomething() const { return false; }  ///< whether the body stays on the map
  virtual void die() { cleanup(); }
  virtual void showWound();  ///< shows the HP bar for a moment
  Cooldowns& cooldowns() { return cooldowns_; }

  // --- Hooks for kinds with a class of their own
  /// Called when the fighter has entered the map. Companions from its row exist already.
  virtual void entered() {}
  /// Called after the death animation. The fighter may still fire and summon here. Not called when a level is unloaded.
  virtual void fallen() {}
  /// Called when a fighter that this one has summoned is dead or has left the fight.
  virtual void minionFell(QZSkilledObj& /*minion*/) {}
  /// Returns whether the fighter may cast this skill. Range and cooldown are checked separately.
  virtual bool mayCast(unsigned /*skill*/) const { return true; }
  /// Casts the first skill that is possible now. Returns false if there is none.
  virtual bool tryCastSkill();
  /// Performs a step of the skill, beginning with 0. The base class does what the skill's row says.
  virtual void skillStep(unsigned id, unsigned short step);
  virtual bool skillHasNextPhase(unsigned id, unsigned short phase) const;
  /// Called when the skill is over or interrupted, but not if the fighter is removed from the fight meanwhile. The
  /// effects of its row are undone already.
  virtual void skillEnd(unsigned /*id*/) {}
  virtual void prepareInitialSkillCD();
  virtual Point getDestinationOfTarget_impl() const;
  virtual void runAway_impl();
  // Bullet callbacks. The base class starts their follow-up bullets, so call it, too.
  void bulletVinished(QZEnemyBullet* bullet) override;
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override;
  void bulletCenterHitTerra(QZBulletObj* bullet) override { landed(*bullet); }
  void bulletBottomCenterHitTerra(QZBulletObj* bullet) override { landed(*bullet); }

  // --- Helpers for subclasses
  void endStep();  ///< starts the next step, or ends the skill
  void endStepAfter(float seconds);
  void goTo(unsigned short step) { castSkill(getCurrSkillID(), step); }  ///< continues the running skill with this step
  void endSkill();
  /// Shows a pose of a skill, at `pace` seconds per frame (0 = unchanged). Skeletons ignore `pace`. If the skill has no
  /// pose with this number, returns false and keeps the last one.
  bool showPose(unsigned skill, unsigned number = 0, float pace = 0);
  void fire(unsigned skill, const Fire& fire);
  /// Creates a bullet, which starts with `launch`. Returns null if it is in no table, or if the fighter is dead.
  /// Callers can ignore a missing bullet: the pose is shown all the same.
  QZEnemyBullet* arm(unsigned bulletId, const Shot& shot = {});
  QZEnemyBullet* blow(unsigned bulletId, Shot shot = {});   ///< creates and launches a melee hit
  QZEnemyBullet* shoot(unsigned bulletId, Shot shot = {});  ///< creates and launches a projectile
  Point placeOf(const Spot& spot) const;
  Point groundUnder(Point place) const;
  void turnToTarget();
  using Targets = QZGameFieldDetectionDelegate::Targets;
  Targets foes(float radius) const;     ///< foes within this distance
  Targets friends(float radius) const;  ///< fighters on the same side within this distance
  /// Applies a buff, with its effect multiplied by `factor`. Returns false if there is no such buff, or if the target
  /// accepts none.
  bool give(unsigned buff, QZGameObj& target, float factor = 1);
  /// Kills a target even if it is invincible, unless it was just revived. Shields and damage reduction can still save
  /// it.
  void slay(QZGameObj& target);
  /// Hides the fighter until `comeBack`. Meanwhile, it can't be targeted, touched or hurt, and does nothing. A step
  /// with `hides` and SAFE protects in the same way.
  void hideAway();
  void comeBack();
  bool isAway() const { return hiddenAway_; }
  /// Returns a companion by its index in the fighter's row, or null if it is gone.
  QZEnemyBullet* companion(size_t number) const;
  bool mayAct() const;  ///< whether the fighter can still fire and summon
  void shakeMap(const Shake& shake) const;
  void resetLocalBB() { resetSensorBB(); }

  void updateGameState(float seconds) override;
  void animationFinishedPlaying(QZAnimation* animation) override;
  bool newStateFilter_impl(int state) const override;
  bool currStateInterruptTest_impl(int state) const override;
  float getStateLasting_impl(int state) const override;
  void endOfStateLasting_impl(int state) override;
  void setState_impl() override;

  QZMovableSpr* createSpr_impl() override;
  Point getSprOffset_impl() const override { return kind().sprOffset; }
  Rect getSprCoreRect_impl() const override { return kind().coreRect; }
  void loadFrameStyleImgResource_impl() override;
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  std::string getSkeletonDataFileRelativePath() const override;
  void objectWillEnterMap() override;
  void scheduleNecessaryObjSelectors() override;
  void addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) override;
  void addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) override;

 private:
  static constexpr unsigned kRunAway = 994375421;  // id of the running skill while the fighter runs away

  // Defined in skilled_obj_presence.cpp
  void applyKindSettings();
  void showPresence();
  void fall();
  void notifyMaster();
  void passDamageToMaster(QZGameObj* attacker, int type, float value, bool critical);
  void landed(QZBulletObj& bullet);
  void fireSequels(QZBulletObj& bullet, Sequel::When when, QZGameObj* hitTarget);
  void dropKindCompanions();

  int firstSkillPose() const { return static_cast<int>(family_.poses.size()); }
  int diePose() const { return firstSkillPose() - 1; }
  void chooseTarget();
  bool leapAfterTarget(float seconds);
  void approachTargetSchedule(float seconds);
  Ref<QZAnimation> frameAnimation(int key);

  // Defined in skilled_obj_skills.cpp
  void manualCurrentStateEndTimer(float) { endOfStateLasting_impl(getState()); }
  void skillCooldownSchedule(float seconds) { cooldowns_.advance(seconds); }
  void interruptSkill();
  unsigned clearSkill();
  void undo(unsigned skill);

  // Defined in skilled_obj_steps.cpp
  void move(const Step& step);
  void keepRunning();
  void updateStep(float);
  void leaveStep();
  float paceOf(unsigned skill, const Step& step) const;
  void protect(unsigned skill, int guards, bool hides);
  void setFloating(bool floats);

  // Defined in skilled_obj_shots.cpp
  float damageCoefficient(const Power& power, const QZGameObj* target) const;
  void dropWaiting();
  void dropCompanions();

  const Family& family_;
  const FighterKind* kind_ = nullptr;
  Weak<QZGameObj> targetOfHatred_, master_;
  float approachRetargetTimer_ = 0, apart_ = 0;
  Cooldowns cooldowns_;
  unsigned currSkillID_ = 0;
  unsigned short currSkillPhase_ = 0;

  // State of the running step
  bool endsWithPose_ = false, holds_ = false, moves_ = false;
  float runs_ = 0;
  std::vector<Ref<QZEnemyBullet>> holding_;
  Ref<QZEnemyBullet> carrier_;
  Point offsetFromCarrier_;  // the fighter's place relative to `carrier_`
  // State of the running skill
  bool floats_ = false, hides_ = false, away_ = false;  // `away_`: can't be targeted or touched
  std::vector<Ref<QZEnemyBullet>> companions_;

  // State until the fighter leaves
  bool entered_ = false, hiddenAway_ = false, mayActAfterDeath_ = false, isInterrupting_ = false;
  std::vector<Ref<QZEnemyBullet>> kindCompanions_;

  std::vector<Weak<QZEnemyBullet>> waiting_;  // bullets that aren't launched yet
  Point lastPlace_ = kNoPlace;                // start of the last bullet
  bool falling_ = false;
  Weak<QZTokenNode> lastNumber_;
};
