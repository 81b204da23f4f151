#pragma once
#include "Classes/enemies/enemy_kind.h"
#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/game_obj.h"

class QZEnemyBullet;
class QZEnemyBulletDelegate;
class QZEnemyData;
class QZEnemySkillDescData;
class QZEnemySpr;

/// What buffs add to an enemy's attributes.
struct EnemyPropPlus {
  QZCookedNum<float> hpPlus, strPlus, defPlus, magDefRatePlus;
};

/// One bullet, where there is more to say about it than its record does.
struct Shot {
  Power power;
  QZGameObj* target = nullptr;
  Point from = kNoPlace;                      ///< else the middle of the enemy
  float delay = 0;                            ///< seconds more until it flies
  float angle = 0;                            ///< degrees
  bool turns = false;                         ///< along its way
  bool hidden = false;                        ///< until it flies
  bool harmless = false;                      ///< it is only there to be seen
  QZEnemyBulletDelegate* listener = nullptr;  ///< hears whom it hits and how it ends
};

/// An enemy. It goes for its target and casts the first skill that can be cast; all that is special about a kind stands
/// in its EnemyKind, and what no row can say in `skillStep` and `skillEnd` of a class of its own. See kinds/.
class QZEnemyObj : public QZGameObj {
 public:
  enum ENEMY_STATE : int {
    ENEMY_STATE_IDLE = IDLE,
    ENEMY_STATE_WALK = MOVING,
    ENEMY_STATE_ROLE_SKILL = ATTACKING,
    ENEMY_STATE_HURT = HURT,
    ENEMY_STATE_DYING = DYING,
    ENEMY_STATE_DEAD = DEAD,
    ENEMY_STATE_APPROACH = 6,
    ENEMY_STATE_GHOST = 7,  ///< its soul floats above it, and may bring it back
    ENEMY_STATE_SKILL = 8,
  };

  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  void setKind(const EnemyKind& kind) { kind_ = &kind; }
  const QZEnemyData* getEnemyData() const;
  /// The number of its class and of its pictures.
  unsigned getResourceNumber() const;

  // --- Whom it fights
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return targetOfHatred_; }
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< when the other one is gone
  void setMaster(QZGameObj* master) override { master_ = master; }
  QZGameObj* getMaster() const override { return master_; }
  /// A distance of that many points, squared; on the ground only the way along it counts.
  bool isTargetOfHatredInSight(float maxDistSqr, float minDistSqr, bool needFacing) const;

  // --- Skills
  virtual bool canCastSkill(unsigned id) const;  ///< by its description
  virtual void castSkill(unsigned id, unsigned short phase);
  bool isSkillOnCD(unsigned id) const override { return cooldowns_.left(id) > 0; }
  void setSkillCD(unsigned id, float seconds) override { setSkillCDWithRandomCD(id, seconds, true); }
  void setSkillCDWithRandomCD(unsigned id, float seconds, bool addRandom);
  void refreshSkillCD(unsigned id) override;
  unsigned getCurrSkillID() const override { return currSkillID_; }
  unsigned short getCurrSkillPhase() const override { return currSkillPhase_; }
  bool isCastingSkillNaturally() const override { return getState() == ENEMY_STATE_SKILL; }
  Samples preloadSkillResource() override;

  // --- Fight and death
  bool isDead() const override { return QZGameObj::isDead() || getState() == ENEMY_STATE_GHOST; }
  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) override;
  float takeDamage(int type, float value, bool critical, bool silent) override;
  bool hasGhost() const;  ///< its soul will float above it
  void runAway() override;
  void revive();

  EnemyPropPlus& getBuffPropPlus() { return buffPropPlus_; }
  QZCookedNum<float>* getBuffBonus(BONUS bonus) override {
    return bonus == DEF ? &buffPropPlus_.defPlus : bonus == MAG_DEF ? &buffPropPlus_.magDefRatePlus : nullptr;
  }
  float getSumHPBase() const override;
  float getSumStr() const override { return std::max(0.f, base_.str + buffPropPlus_.strPlus); }
  float getSumDef() const override;
  float getSumMagDefRate() const override;
  QZRegionMargin getLimitationRegionMargin() const override;

 protected:
  const EnemyKind& kind() const { return *kind_; }

  // --- What a class of its own may say
  /// Looks for a skill that can be cast now, and casts it.
  virtual bool tryCastSkill();
  /// What the skill does in this phase. The base strikes and takes guard as the row says. A phase ends with its pose,
  /// or by `endPhase`.
  virtual void skillStep(unsigned id, unsigned short phase);
  virtual bool skillHasNextPhase(unsigned id, unsigned short phase) const;
  /// Undoes what the skill changed; also when a hurt cut it short.
  virtual void skillEnd(unsigned id);
  virtual void prepareInitialSkillCD();
  virtual Point getDestinationOfTarget_impl() const;
  virtual void runAway_impl();

  // --- And what it says it with
  void showPose(unsigned skill, unsigned short phase = 0);
  // Both answer null when the tables don't have the bullet: an enemy that only makes the gesture is better than none.
  /// Falls at once, moves along, and vanishes when a hurt cuts the skill short.
  QZEnemyBullet* blow(unsigned bulletId, const Shot& shot = {});
  /// Flies by itself.
  QZEnemyBullet* shoot(unsigned bulletId, const Shot& shot = {});
  void endPhase() { endOfStateLasting_impl(ENEMY_STATE_SKILL); }
  void endPhaseAfter(float seconds);
  void setGuard(Guard guard, bool on, unsigned skill);
  void shakeMap(const EnemyShake& shake) const;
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
  int zOrderForMapSpriteAdding() const override { return 200; }
  void loadFrameStyleImgResource_impl() override;
  QZSkeletonAnimation::KeyMap composeSkeletonAniMap() override;
  std::string getSkeletonDataFileRelativePath() const override;
  void objectWillEnterMap() override;
  void scheduleNecessaryObjSelectors() override;
  void addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) override;
  void addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) override;
  void playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) override;

 private:
  const QZEnemySkillDescData* describe(unsigned skill) const;
  void readSkills();
  void drawTaoism();
  bool leavesSomething() const;  ///< a corpse or a ghost
  bool isFightable(const QZGameObj* target) const;
  void chooseTarget();
  unsigned forgetSkill();
  void breakSkillOff();
  void die();
  void leaveGhost();
  void leaveFight();
  void approachTargetSchedule(float seconds);
  void manualCurrentStateEndTimer(float) { endOfStateLasting_impl(getState()); }
  void skillCooldownSchedule(float seconds) { cooldowns_.advance(seconds); }
  Ref<QZAnimation> frameAnimation(int key);
  float damageCoefficient(Power power) const;
  template <class Bullet>
  Bullet* load(unsigned bulletId, const Shot& shot);
  void showDamage();

  const EnemyKind* kind_ = nullptr;
  Weak<QZGameObj> targetOfHatred_, master_;
  float approachRetargetTimer_ = 0;
  unsigned currSkillID_ = 0;
  unsigned short currSkillPhase_ = 0;
  Cooldowns cooldowns_;
  std::vector<std::pair<unsigned, const QZEnemySkillDescData*>> descriptions_;  // the tables hold them
  EnemyPropPlus buffPropPlus_;
};
