#pragma once
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/objects/movable_obj.h"

namespace engine {
class MotionStreak;
}

/// An attack: an arrow on its way, and just as well a blow, which is a box that stays with its launcher for a moment.
/// What it does stands in its record. Whoever fires one sets its launcher, its factors and who wants to hear of it,
/// then calls `launch`; it ends by itself.
class QZBulletObj : public QZMovableObj {
 public:
  enum STATE : int { IDLE = 0, LAUNCHED = 1, COLLISION_OVER = 2, VANISHED = 3 };
  /// What a bullet can do: the bits of its record's `bulletType`.
  enum ABILITY : unsigned {
    CLOSE = 1 << 3,
    TOUCHES_NOBODY = 1 << 5,
    HURTS = 1 << 6,  ///< interrupts whoever it wounds
    SUCKS_BLOOD = 1 << 7,
    INVISIBLE = 1 << 8,
    HARMLESS = 1 << 9,  ///< only its buffs count
    DRAGS_BACK = 1 << 10,
    FOLLOWS_LAUNCHER = 1 << 11,
    REPORTS_ALL_TESTS = 1 << 12,
    OUTLIVES_FLIGHT = 1 << 13,  ///< its delegate ends it
    ENDS_WITH_COLLISION = 1 << 14,
    STANDS_STILL = 1 << 15,
    CHANCE_BUFF_BY_DAMAGE = 1 << 16,  ///< its first buff comes by chance
    CHANCE_BUFF = 1 << 17,
    SIPHONS_MANA = 1 << 18,
    CHANCE_BUFF_TOO = 1 << 21,
    BINDS = 1 << 22,
    BOOMERANG = 1 << 23,
    TRACKS = 1 << 24,
    IS_LAUNCHERS_BODY = 1 << 25,
    FADES_IN = 1 << 26,
    FADES_OUT = 1 << 27,
    SCALES = 1 << 28,
    CURVES = 1 << 29,
    HOMES = 1 << 30,
    FLIES_BY_ACTIONS = 1u << 31,
  };
  enum BULLET_HIT_TERRA_TYPE { TERRA_NO_STOP, TERRA_STOPS_CENTER, TERRA_STOPS_BOTTOM };
  enum BULLET_HIT_EDGE_TYPE { EDGE_NO_STOP, EDGE_STOPS_CENTER, EDGE_STOPS_BORDER };
  /// Whom it has hit, and how often.
  struct TargetHitCondition_ {
    Ref<QZGameObj> target;
    int hitCount = 0;
    float immuneUntil = 0;  // on the clock of its hit tests
  };

  QZBulletObj();
  ~QZBulletObj() override;
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  const QZBulletData* bulletData() const { return static_cast<const QZBulletData*>(getData()); }
  bool bulletCapabilityTest(unsigned abilities) const { return bulletData()->bulletType & abilities; }
  /// The number that says how it does that. 0 without the ability; `missing` when its record doesn't say.
  float getBulletFactorByType(unsigned ability, unsigned short key, float missing = kUnset) const;

  /// From there; else from its start; else from its launcher's centre.
  virtual void launch(Point start = kNoPlace);
  QZ_PROPERTY(Point, getStart, setStart, kNoPlace);
  void vanish() { setState(VANISHED); }
  int getState() const { return state_; }
  virtual void setState(int state);
  /// One of each bullet whose number follows that one: nine of a skill's, a thousand of a kind's.
  static void addSamples(unsigned number, unsigned count, Samples& samples,
                         QZBulletObj* (*create)(const QZBulletData* record));

  /// It hits whom its launcher fights, in the same fight.
  void setLauncher(QZMovableObj* launcher);
  QZMovableObj* getLauncher() const { return launcher_; }
  QZGameObj* getFighter() const { return fighter_; }  ///< the launcher, if it is one
  void setTarget(QZGameObj* target);
  QZGameObj* getTarget() const;
  virtual float getSumDamage() const;
  const std::vector<TargetHitCondition_>& getCollidedTargets() const { return hits_; }

  /// It turns towards him from time to time, as often as its record says.
  void startTraceTarget(QZGameObj* target);
  void setFollowLauncherEnabled(bool enabled);
  bool getFollowLauncherEnabled() const { return follows_; }
  void setPosition(Point position) override;
  /// Before its launch: in place of its launcher's.
  void setScaleX(float scale) override { QZMovableObj::setScaleX(presetScale_.x = scale); }
  void setScaleY(float scale) override { QZMovableObj::setScaleY(presetScale_.y = scale); }
  void addSpriteToMap(QZGameLayer* layer, Point position) override;
  void removeSpriteFromMap(bool release) override;
  void setSleep(bool sleep) override;

  QZ_PROPERTY(QZCookedNum<float>, getDamageCoefficient, setDamageCoefficient, 1.f);
  QZ_PROPERTY(QZCookedNum<float>, getExtraDamage, setExtraDamage);
  QZ_PROPERTY(QZCookedNum<float>, getSkillExtraDamage, setSkillExtraDamage);
  QZ_PROPERTY(QZCookedNum<float>, getCriticalRate, setCriticalRate);  ///< 0 to 1
  QZ_PROPERTY(QZCookedNum<float>, getCriticalExtraDamage, setCriticalExtraDamage);
  QZ_PROPERTY(QZCookedNum<float>, getCriticalBonus, setCriticalBonus, 1.f);  ///< a critical hit's factor
  QZ_PROPERTY(Weak<QZBulletDelegate>, getBulletDelegate, setBulletDelegate);
  QZ_PROPERTY(std::string, getImgResPath, setImgResPath);  ///< empty = as its record says
  QZ_PROPERTY(int, getBulletZorder, setBulletZorder, kDefaultZ);
  QZ_PROPERTY(Point, getAimingPoiont, setAimingPoiont);
  QZ_PROPERTY(BULLET_HIT_TERRA_TYPE, getHitTerraTypeStopMoving, setHitTerraTypeStopMoving);
  QZ_PROPERTY(BULLET_HIT_EDGE_TYPE, getHitEdgeTypeStopMoving, setHitEdgeTypeStopMoving);
  QZ_PROPERTY(float, getLaunchDelay, setLaunchDelay);  ///< added to its record's
  // For those that fly
  QZ_PROPERTY(float, getLaunchAngle, setLaunchAngle);  ///< degrees
  QZ_PROPERTY(Point, getPredefinedVelocity, setPredefinedVelocity);

 protected:
  static constexpr int kDefaultZ = -1;
  /// What it shows, unless somebody has said otherwise: "FOLDER/NAME/NAME.plist".
  virtual std::string imgResPath_impl() const { return {}; }
  unsigned getResourceId() const;
  static std::string sheetIn(const std::string& folder, const std::string& name) {
    return folder + "/" + name + "/" + name + ".plist";
  }

  // --- The steps of a launch
  void enterMap(Point start, Point offset = {});
  void playLaunchEffects(float delay = 0);
  void enterFight();  ///< it hits from now on
  void addThisBulletToPool();
  /// What its factor says, for counting; missing or negative = without end.
  int countOf(ABILITY ability, unsigned short key) const;
  Point scaled(Point way) const { return {way.x * getScaleX(), way.y * getScaleY()}; }

  // --- Flight
  static float frames(float seconds);  ///< how many nominal ones
  static Point turned(Point way, float degrees);
  void movingSchedule(float seconds) override;
  void fly(float seconds);
  /// True: it has been dealt with, where it goes next.
  bool testTerraTestIfNeccessary(Point next);
  virtual void arrived();
  void flyOn(float seconds = kForever);  ///< as it flies now
  virtual void launcherFollowSchedule(float seconds);
  virtual Point getNextPositionForStreak() const { return getPosition(); }

  // --- Ways that are more than a line
  /// Goes where the action leads it.
  void runTrack(Action* action);
  void stopTrack();
  virtual void updatePositionSchedule(float seconds);
  /// Out and back, to one side after the other. Its velocity counts by the second here.
  void flyAsBoomerang();
  void _updateBoomerangTimes();
  int getLegs() const { return legs_; }  ///< each way out or back is one
  enum TRACE_NEWS { TRACE_REACHED, TRACE_LOST, TRACE_OVER };
  virtual void traceNews(TRACE_NEWS) {}
  virtual Point placeToHit(const QZGameObj& target) const;
  void stopTracing() { traceTicks_ = 0; }  ///< from the next tick on
  void traceSchedule(float);
  void flyTo(Point place);

  // --- Hits
  /// Looks whom it touches. False: that was the last time.
  virtual bool updateSensorBBSchedule_impl(float seconds);
  void updateSensorBBSchedule(float seconds);
  Rect currentBulletBounding() const;
  TargetHitCondition_& hitsOf(QZGameObj& target);
  bool isSpared(const TargetHitCondition_& hit) const {  ///< he has had his share
    return hit.hitCount > 0 && hit.hitCount == bulletData()->maxHurtCount;
  }
  /// A blow with all that follows from it but its buffs. False: it missed, or is nobody's.
  bool strike(QZGameObj& target);
  virtual bool happens(float chance) const;
  /// Answers how much he felt.
  virtual float wound(QZGameObj& target, float damage, bool critical);
  QZImpulse impulse() const {
    return {static_cast<unsigned short>(bulletData()->impulse_type), bulletData()->impulse_strength};
  }
  /// What some do to their target again and again: how often, for how long, at what interval and after what delay the
  /// ability's factors say.
  Timing pulses(ABILITY ability, unsigned short delayKey) const;
  void dragBack(QZGameObj& target);
  void dragBackSchedule(float);
  bool canReachTarget() const;  ///< both are there and awake
  void regainBlood(float amount);
  void castBuff(unsigned id, QZGameObj& target, QZGameObj* launcher, float factor = 1) const;

  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  int zOrderForMapSpriteAdding() const override;

 private:
  bool testEdgeTestIfNeccessary();
  void bulletBoundingUpdater(float seconds);

  Ref<QZMovableObj> launcher_;
  QZGameObj* fighter_ = nullptr;  // the same
  Ref<QZGameObj> target_;
  int state_ = IDLE;
  bool follows_ = false;
  Point lastLauncherPosition_;
  Point presetScale_{kUnset, kForever};  // in place of its launcher's
  float boundingElapsed_ = 0;
  unsigned bounding_ = 0;  // the one of the record's boxes that counts now
  int traceTicks_ = 0;     // left
  int legs_ = 0;           // of a boomerang's way
  std::vector<TargetHitCondition_> hits_;
  Ref<MotionStreak> streak_;
};
