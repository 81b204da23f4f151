#pragma once
#include "Classes/world/fighters/fighter_kind.h"
#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/game_obj.h"

class QZEnemyBullet;
class QZEnemyBulletDelegate;

/// One bullet, where there is more to say about it than its record does.
struct Shot {
  Power power;
  QZGameObj* target = nullptr;
  Point from = kNoPlace;                      ///< else the middle of its launcher
  float delay = 0;                            ///< seconds more until it flies
  float angle = 0;                            ///< degrees
  bool turns = false;                         ///< along its way
  bool hidden = false;                        ///< until it flies
  bool harmless = false;                      ///< it is only there to be seen
  QZEnemyBulletDelegate* listener = nullptr;  ///< hears whom it hits and how it ends
};

/// A fighter who decides and casts by himself: an enemy or a pet. He goes for his target and casts the first skill that
/// can be cast. What is special about a kind stands in its FighterKind; what no row can say, in `skillStep` and
/// `skillEnd` of a class of its own.
class QZSkilledObj : public QZGameObj {
 public:
  /// How a family numbers what all do.
  struct Family {
    struct Pose {
      const char* name;
      bool loops = true;
    };
    int casting, approaching;  ///< states
    std::vector<Pose> poses;   ///< rest, walk, hurt, and at the end die; those of the skills follow
  };
  enum POSE : int { POSE_REST, POSE_WALK, POSE_HURT };

  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  void setKind(const FighterKind& kind) { kind_ = &kind; }
  /// The number of his kind and of his pictures.
  virtual unsigned getResourceNumber() const;

  // --- Whom he fights
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return targetOfHatred_; }
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< when the other one is gone
  void setMaster(QZGameObj* master) override { master_ = master; }
  QZGameObj* getMaster() const override { return master_; }
  /// A distance of that many points, squared; on the ground only the way along it counts.
  bool isTargetOfHatredInSight(float maxDistSqr, float minDistSqr, bool needFacing) const;

  // --- Skills
  virtual bool canCastSkill(unsigned id) const { return !isSkillOnCD(id); }  ///< by its description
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
  QZRegionMargin getLimitationRegionMargin() const override;

 protected:
  explicit QZSkilledObj(const Family& family) : family_(family) {}
  const FighterKind& kind() const { return *kind_; }

  // --- What his family says
  /// Seconds between two casts, where his rows don't say.
  virtual float describedCD(unsigned /*skill*/) const { return 2; }
  /// What becomes of a factor that grows with the level.
  virtual float factorByLevel(float factor) const { return factor; }
  /// The file with his frames: those of a skill are the part "sk_eff_301000", all others "bo".
  virtual std::string sheetOf(const std::string& part) const = 0;
  virtual bool leavesSomething() const { return false; }  ///< his body stays
  virtual void die() { cleanup(); }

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
  // Both answer null when the tables don't have the bullet: a fighter who only makes the gesture is better than none.
  /// Falls at once, moves along, and vanishes when a hurt cuts the skill short.
  QZEnemyBullet* blow(unsigned bulletId, const Shot& shot = {});
  /// Flies by itself.
  QZEnemyBullet* shoot(unsigned bulletId, const Shot& shot = {});
  void endPhase() { endOfStateLasting_impl(family_.casting); }
  void endPhaseAfter(float seconds);
  void setGuard(Guard guard, bool on, unsigned skill);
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
  int firstSkillPose() const { return static_cast<int>(family_.poses.size()); }
  int diePose() const { return firstSkillPose() - 1; }
  bool isFightable(const QZGameObj* target) const;
  void chooseTarget();
  unsigned forgetSkill();
  void breakSkillOff();
  void leaveFight();
  void approachTargetSchedule(float seconds);
  void manualCurrentStateEndTimer(float) { endOfStateLasting_impl(getState()); }
  void skillCooldownSchedule(float seconds) { cooldowns_.advance(seconds); }
  Ref<QZAnimation> frameAnimation(int key);
  float damageCoefficient(Power power) const;
  template <class Bullet>
  Bullet* load(unsigned bulletId, const Shot& shot);
  void showDamage();

  const Family& family_;
  const FighterKind* kind_ = nullptr;
  Weak<QZGameObj> targetOfHatred_, master_;
  float approachRetargetTimer_ = 0;
  unsigned currSkillID_ = 0;
  unsigned short currSkillPhase_ = 0;
  Cooldowns cooldowns_;
};
