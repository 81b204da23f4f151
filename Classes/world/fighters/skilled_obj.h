#pragma once
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/field/field_detection.h"
#include "Classes/world/fighters/fighter_kind.h"
#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/game_obj.h"

class QZEnemyBullet;
class QZTokenNode;

/// A bullet, where there is more to say about it than its record does. Rows say the same in a Fire.
struct Shot {
  bool flies = false;  ///< by itself; else it's a blow
  Power power;
  QZGameObj* target = nullptr;
  Point from = kNoPlace;           ///< else the middle of its launcher
  float delay = 0;                 ///< seconds more until it leaves
  float angle = 0;                 ///< degrees
  bool turns = false;              ///< along its way
  bool hidden = false;             ///< until its delay is over
  bool harmless = false;           ///< it is only there to be seen
  bool survivesInterrupt = false;  ///< a blow that goes on when its launcher is interrupted
  float scale = 1;
  QZEnemyBulletDelegate* listener = nullptr;  ///< hears whom it hits and how it ends; unsaid, its launcher
};

/// A fighter who decides and casts by himself: an enemy or a pet. He goes for his target and casts the first skill that
/// can be cast. What is special about a kind stands in its rows (fighter_kind.h, step.h); what no row can say, in
/// the hooks of a class of its own.
class QZSkilledObj : public QZGameObj, public QZEnemyBulletDelegate, public QZBulletDelegate {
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
  void awake() override;
  void cleanup() override;
  void setKind(const FighterKind& kind) { kind_ = &kind; }
  const FighterKind& kind() const { return *kind_; }
  /// The number of his kind and of his pictures.
  virtual unsigned getResourceNumber() const;

  // --- Whom he fights
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return targetOfHatred_; }
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< when the other one is gone
  void setMaster(QZGameObj* master) override { master_ = master; }
  QZGameObj* getMaster() const override { return master_; }
  bool isTargetOfHatredInSight(float maxDistSqr, float minDistSqr, bool needFacing) const {
    return targetOfHatred_ && sees(*targetOfHatred_, maxDistSqr, minDistSqr, needFacing);
  }

  // --- Skills
  virtual bool canCastSkill(unsigned id) const { return !isSkillOnCD(id); }  ///< by its description
  /// Begins it; or goes on to any other step of the running one.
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
  /// Without dying, and without loot. Unless it is for good, he may come again later.
  void leaveFight(bool forGood);
  /// Whatever wounds a double wounds its master as much, and through all his guards. It falls with him.
  QZ_PROPERTY(bool, isDouble, setDouble);
  bool mayBeFetched() const override { return !kind().rooted && QZGameObj::mayBeFetched(); }
  bool isImpulseAppliable() const override { return !kind().rooted && QZGameObj::isImpulseAppliable(); }
  QZRegionMargin getLimitationRegionMargin() const override;

 protected:
  explicit QZSkilledObj(const Family& family) : family_(family) {}

  // --- What his family says
  /// Seconds between two casts, where his rows don't say.
  virtual float describedCD(unsigned /*skill*/) const { return 2; }
  /// So many times as strong as at level 1 are blows that don't count in his strength.
  virtual float growth() const { return 1; }
  /// What becomes of a factor that has its own rule in the endless tower.
  virtual float factorByLevel(float factor) const { return factor * growth(); }
  /// What else goes along with his bullets.
  virtual void strengthen(QZEnemyBullet& /*bullet*/) const {}
  /// The file with his frames: those of a skill are the part "sk_eff_301000", all others "bo".
  virtual std::string sheetOf(const std::string& part) const = 0;
  virtual bool leavesSomething() const { return false; }  ///< his body stays
  virtual void die() { cleanup(); }
  virtual void showWound();  ///< its bar, for a moment
  Cooldowns& cooldowns() { return cooldowns_; }

  // --- What a class of its own may say: hooks
  /// He stands on the map and is awake. What his row brings is there already.
  virtual void entered() {}
  /// His death has been seen. Here, and only here, the dead may still fire and summon. Not when a level is torn down.
  virtual void fallen() {}
  /// One whom he has summoned has fallen, or has left for good.
  virtual void minionFell(QZSkilledObj& /*minion*/) {}
  /// What else it takes to cast that skill, besides its range and its cooldown.
  virtual bool mayCast(unsigned /*skill*/) const { return true; }
  /// Looks for a skill that can be cast now, and casts it.
  virtual bool tryCastSkill();
  /// What happens in a step of the skill, the first one being 0. The base does what the row says.
  virtual void skillStep(unsigned id, unsigned short step);
  virtual bool skillHasNextPhase(unsigned id, unsigned short phase) const;
  /// It is over, or was cut short. What rows do is undone by then.
  virtual void skillEnd(unsigned /*id*/) {}
  virtual void prepareInitialSkillCD();
  virtual Point getDestinationOfTarget_impl() const;
  virtual void runAway_impl();
  // He hears of all his bullets; the base sees to their sequels.
  void bulletVinished(QZEnemyBullet* bullet) override;
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override;
  void bulletCenterHitTerra(QZBulletObj* bullet) override { landed(*bullet); }
  void bulletBottomCenterHitTerra(QZBulletObj* bullet) override { landed(*bullet); }

  // --- And what it says it with: tools
  void endStep();  ///< the next one follows, or the skill is over
  void endStepAfter(float seconds);
  void goTo(unsigned short step) { castSkill(getCurrSkillID(), step); }  ///< of the running skill
  void endSkill();
  /// False when the skill doesn't have so many poses: the last one stays. `pace`: seconds a frame, 0 = as drawn.
  bool showPose(unsigned skill, unsigned number = 0, float pace = 0);
  void fire(unsigned skill, const Fire& fire);
  /// A bullet that hasn't left yet: `launch` lets it go. Null when the tables don't have it, since a fighter who only
  /// makes the gesture is better than none; and the dead fire nothing.
  QZEnemyBullet* arm(unsigned bulletId, const Shot& shot = {});
  QZEnemyBullet* blow(unsigned bulletId, Shot shot = {});   ///< armed and launched
  QZEnemyBullet* shoot(unsigned bulletId, Shot shot = {});  ///< the same with what flies
  Point placeOf(const Spot& spot) const;
  Point groundUnder(Point place) const;
  void turnToTarget();
  using Targets = QZGameFieldDetectionDelegate::Targets;
  Targets foes(float radius) const;     ///< whom he fights, so near to him
  Targets friends(float radius) const;  ///< and all others of his own side
  /// `factor`: it works so many times as much. False when the tables don't have it, or he takes none.
  bool give(unsigned buff, QZGameObj& target, float factor = 1);
  /// Nothing that makes him invincible saves him, but for what he has right after a revival; shields and whatever
  /// lessens a blow may.
  void slay(QZGameObj& target);
  /// Nobody sees, seeks, touches or wounds him, and he does nothing by himself, until he comes back. A step that hides
  /// and is SAFE does the same while it lasts.
  void hideAway();
  void comeBack();
  bool isAway() const { return hiddenAway_; }
  /// One of those that his row puts around him, as it lists them; null when it has gone.
  QZEnemyBullet* companion(size_t number) const;
  bool mayAct() const;  ///< whether he can still fire and summon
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
  static constexpr unsigned kRunAway = 994375421;  // stands in the place of a skill while he flees

  // skilled_obj_presence.cpp
  void bringAllHeHas();
  void showPresence();
  void fall();
  void tellMaster();
  void shareWound(QZGameObj* attacker, int type, float value, bool critical);
  void landed(QZBulletObj& bullet);
  void follow(QZBulletObj& bullet, Sequel::When when, QZGameObj* struck);
  void dropSurrounding();

  int firstSkillPose() const { return static_cast<int>(family_.poses.size()); }
  int diePose() const { return firstSkillPose() - 1; }
  void chooseTarget();
  bool leapAfterTarget(float seconds);
  void approachTargetSchedule(float seconds);
  Ref<QZAnimation> frameAnimation(int key);

  // skilled_obj_skills.cpp
  void manualCurrentStateEndTimer(float) { endOfStateLasting_impl(getState()); }
  void skillCooldownSchedule(float seconds) { cooldowns_.advance(seconds); }
  void breakSkillOff();
  unsigned forgetSkill();
  void undo(unsigned skill);

  // skilled_obj_steps.cpp
  void move(const Step& step);
  void runOn();
  void accompanyStep(float);
  void leaveStep();
  float paceOf(unsigned skill, const Step& step) const;
  void protect(unsigned skill, int guards, bool hides);
  void setFloating(bool floats);

  // skilled_obj_shots.cpp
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

  // What the running step has begun
  bool endsWithPose_ = false, holds_ = false, moves_ = false;
  float runs_ = 0;
  std::vector<Ref<QZEnemyBullet>> holding_;
  Ref<QZEnemyBullet> carrier_;
  Point seat_;  // on that one
  // And the skill
  bool floats_ = false, hides_ = false, away_ = false;  // away: nobody sees, seeks or touches him
  std::vector<Ref<QZEnemyBullet>> companions_;

  // As long as he is there
  bool entered_ = false, hiddenAway_ = false, lastWords_ = false, breaksOff_ = false;
  std::vector<Ref<QZEnemyBullet>> surrounding_;

  std::vector<Weak<QZEnemyBullet>> waiting_;  // to leave
  Point lastPlace_ = kNoPlace;                // where his last bullet began
  bool falling_ = false;
  Weak<QZTokenNode> lastNumber_;
};
