#pragma once
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/objects/movable_obj.h"

namespace engine {
class MotionStreak;
}

/// An attack: a projectile, or a melee hit, which doesn't fly. The record defines its effects. To use a bullet, set its
/// launcher, factors and listeners, then call `launch`. It removes itself at the end.
class QZBulletObj : public QZMovableObj {
 public:
  enum STATE : int { IDLE = 0, LAUNCHED = 1, COLLISION_OVER = 2, VANISHED = 3 };
  /// The abilities of a bullet: bits of its record's `bulletType`. The content uses their names. Brackets list the
  /// factors of an ability, numbered from 0: "specialFactors": ["FADES_OUT", 0, 0.5, "FADES_OUT", 1, 0.3]. A new
  /// ability also needs a row in tools/contentpack/tables.cpp.
  enum ABILITY : unsigned {
    // Bullets of all fighters
    TOUCHES_NOBODY = 1 << 5,  ///< can't hit, for example because it is only a picture
    INTERRUPTS = 1 << 6,      ///< interrupts the targets that it damages
    SUCKS_BLOOD = 1 << 7,     ///< heals its launcher (share of the damage; for enemies and pets: chance)
    INVISIBLE = 1 << 8,       ///< has no picture
    HARMLESS = 1 << 9,        ///< neither damages nor pushes its targets, but applies its buffs
    /// pulls its target (times, duration, interval, x, y, delay, impulse, 1 = everybody); projectiles of heroes don't
    DRAGS_BACK = 1 << 10,
    FOLLOWS_LAUNCHER = 1 << 11,
    BOOMERANG = 1 << 23,  ///< flies forward and back, then backward and back (flights, way forward, way backward)
    TRACKS = 1 << 24,     ///< turns towards its target (times, interval)
    FADES_IN = 1 << 26,   ///< (duration)
    FADES_OUT = 1 << 27,  ///< (delay, duration)
    SCALES = 1 << 28,     ///< changes its size (duration, factor for x, factor for y)
    // Bullets of heroes
    MELEE = 1 << 3,                 ///< is no projectile
    REPORTS_ALL_TESTS = 1 << 12,    ///< calls its listener after each hit test
    OUTLIVES_FLIGHT = 1 << 13,      ///< stays after its flight, until its listener ends it
    ENDS_WITH_COLLISION = 1 << 14,  ///< vanishes when it can't hit any more; if it doesn't fly, also with its animation
    STANDS_STILL = 1 << 15,
    CURVES = 1 << 29,   ///< flies in a curve (height, frames before the destination at which the curve ends, squared)
    BOUNCES = 1 << 30,  ///< flies from target to target (times, width and height of the search)
    // Bullets of enemies and pets
    CHANCE_BUFF_BY_DAMAGE = 1 << 16,  ///< applies its first buff by chance (chance, 1 = grows with the damage)
    CHANCE_BUFF = 1 << 17,            ///< applies its first buff by chance (unused, chance)
    SIPHONS_MANA = 1 << 18,           ///< takes all MP of its target (times, duration, interval, unused, delay)
    CHANCE_BUFF_TOO = 1 << 21,        ///< applies its first buff by chance (chance)
    BINDS = 1 << 22,                  ///< holds the targets of a melee hit (chance, duration)
    IS_LAUNCHERS_BODY = 1 << 25,      ///< its hitbox replaces its launcher's
    FLIES_BY_ACTIONS = 1u << 31,      ///< the launcher's skill defines its path
  };
  enum BULLET_HIT_TERRA_TYPE { TERRA_NO_STOP, TERRA_STOPS_CENTER, TERRA_STOPS_BOTTOM };
  enum BULLET_HIT_EDGE_TYPE { EDGE_NO_STOP, EDGE_STOPS_CENTER, EDGE_STOPS_BORDER };
  /// A target that the bullet has hit.
  struct TargetHitCondition_ {
    Ref<QZGameObj> target;
    int hitCount = 0;
    float immuneUntil = 0;  // in seconds, like `getCollisionElapse`
  };

  QZBulletObj();
  ~QZBulletObj() override;
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  const QZBulletData* bulletData() const { return static_cast<const QZBulletData*>(getData()); }
  bool bulletCapabilityTest(unsigned abilities) const { return bulletData()->bulletType & abilities; }
  /// Returns a factor of an ability: 0 if the bullet doesn't have the ability, `missing` if its record has no such
  /// factor.
  float getBulletFactorByType(unsigned ability, unsigned short key, float missing = kUnset) const;

  /// Launches the bullet from `start`. If that isn't set, from `getStart`, or else from its launcher's centre.
  virtual void launch(Point start = kNoPlace);
  QZ_PROPERTY(Point, getStart, setStart, kNoPlace);
  void vanish() { setState(VANISHED); }
  int getState() const { return state_; }
  virtual void setState(int state);
  /// Adds a sample of each existing bullet whose id is between `number` + 1 and `number` + `count`.
  static void addSamples(unsigned number, unsigned count, Samples& samples,
                         QZBulletObj* (*create)(const QZBulletData* record));

  /// Sets the launcher. The bullet then hits the launcher's foes, in the launcher's fight.
  void setLauncher(QZMovableObj* launcher);
  QZMovableObj* getLauncher() const { return launcher_; }
  QZGameObj* getFighter() const { return fighter_; }  ///< the launcher, or null if it isn't a fighter
  void setTarget(QZGameObj* target);
  QZGameObj* getTarget() const;
  virtual float getSumDamage() const;
  const std::vector<TargetHitCondition_>& getCollidedTargets() const { return hits_; }

  /// Turns the bullet towards the target at intervals. Its record defines the interval and the number of turns.
  void startTraceTarget(QZGameObj* target);
  void setFollowLauncherEnabled(bool enabled);
  bool getFollowLauncherEnabled() const { return follows_; }
  void setPosition(Point position) override;
  /// Before the launch, these two replace the scale that the bullet takes from its launcher.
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
  QZ_PROPERTY(QZCookedNum<float>, getCriticalBonus, setCriticalBonus, 1.f);  ///< damage factor of critical hits
  QZ_PROPERTY(Weak<QZBulletDelegate>, getBulletDelegate, setBulletDelegate);
  QZ_PROPERTY(std::string, getImgResPath, setImgResPath);  ///< path of the picture; empty = default
  QZ_PROPERTY(int, getBulletZorder, setBulletZorder, kDefaultZ);
  QZ_PROPERTY(Point, getAimingPoiont, setAimingPoiont);
  QZ_PROPERTY(BULLET_HIT_TERRA_TYPE, getHitTerraTypeStopMoving, setHitTerraTypeStopMoving);
  QZ_PROPERTY(BULLET_HIT_EDGE_TYPE, getHitEdgeTypeStopMoving, setHitEdgeTypeStopMoving);
  /// In seconds; added to the record's delay. Heroes' melee hits ignore both.
  QZ_PROPERTY(float, getLaunchDelay, setLaunchDelay);
  // Settings of projectiles
  QZ_PROPERTY(float, getLaunchAngle, setLaunchAngle);  ///< in degrees
  QZ_PROPERTY(Point, getPredefinedVelocity, setPredefinedVelocity);

 protected:
  static constexpr int kDefaultZ = -1;
  /// Returns the path of the default picture, such as "FOLDER/NAME/NAME.plist".
  virtual std::string imgResPath_impl() const { return {}; }
  unsigned getResourceId() const;
  static std::string sheetIn(const std::string& folder, const std::string& name) {
    return folder + "/" + name + "/" + name + ".plist";
  }

  // --- Steps of a launch
  void enterMap(Point start, Point offset = {});
  void playLaunchEffects(float delay = 0);
  void enterFight();  ///< starts the hit tests
  void addThisBulletToPool();
  /// Returns an ability's factor as a count. A missing or negative factor means no limit.
  int countOf(ABILITY ability, unsigned short key) const;
  Point scaled(Point way) const { return {way.x * getScaleX(), way.y * getScaleY()}; }

  // --- Flight
  static Point turned(Point way, float degrees);
  void movingSchedule(float seconds) override;
  void fly(float seconds);
  /// Returns true if terrain has stopped or ended the bullet. The caller then mustn't move it.
  bool testTerraTestIfNeccessary(Point next);
  virtual void arrived();
  void flyOn(float seconds = kForever);  ///< flies on with the current velocity
  virtual void launcherFollowSchedule(float seconds);
  virtual Point getNextPositionForStreak() const { return getPosition(); }

  // --- Curved and changing paths
  /// Moves the bullet along the path of an action.
  void runTrack(Action* action);
  void stopTrack();
  virtual void updatePositionSchedule(float seconds);
  /// Flies forward and back, then backward and back, and so on. The velocity is in points per second here.
  void flyAsBoomerang();
  void _updateBoomerangTimes();
  int getLegs() const { return legs_; }  ///< counts each way out and each way back
  enum TRACE_EVENT { TRACE_REACHED, TRACE_LOST, TRACE_OVER };
  virtual void onTraceEvent(TRACE_EVENT) {}
  virtual Point placeToHit(const QZGameObj& target) const;
  void stopTracing() { traceTicks_ = 0; }  ///< takes effect at the next tick
  void traceSchedule(float);
  void flyTo(Point place);

  // --- Hits
  /// Runs one hit test. Returns false if it was the last one.
  virtual bool updateSensorBBSchedule_impl(float seconds);
  void updateSensorBBSchedule(float seconds);
  Rect currentBulletBounding() const;
  TargetHitCondition_& hitsOf(QZGameObj& target);
  bool isHitLimitReached(const TargetHitCondition_& hit) const {  ///< `maxHurtCount` 0 = no limit
    return hit.hitCount > 0 && hit.hitCount == bulletData()->maxHurtCount;
  }
  /// Hits the target: deals damage and pushes it, but applies no buffs. Returns false if the target dodged, or if the
  /// bullet has ended.
  bool damageAndPush(QZGameObj& target);
  virtual bool happens(float chance) const;
  /// Deals damage to the target. Returns 0 if the target has taken none.
  virtual float wound(QZGameObj& target, float damage, bool critical);
  QZImpulse impulse() const {
    return {static_cast<unsigned short>(bulletData()->impulse_type), bulletData()->impulse_strength};
  }
  /// Returns the timing of an effect that is repeated. The ability's factors define the count, the duration, the
  /// interval and the first delay.
  Timing pulses(ABILITY ability, unsigned short delayKey) const;
  void dragBack(QZGameObj& target);
  void dragBackSchedule(float);
  bool canReachTarget() const;  ///< whether launcher and target are both awake
  void healLauncher(float amount);
  void castBuff(unsigned id, QZGameObj& target, QZGameObj* launcher, float factor = 1) const;

  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  int zOrderForMapSpriteAdding() const override;

 private:
  bool testEdgeTestIfNeccessary();
  void bulletBoundingUpdater(float seconds);

  Ref<QZMovableObj> launcher_;
  QZGameObj* fighter_ = nullptr;  // `launcher_`, or null if it isn't a fighter
  Ref<QZGameObj> target_;
  int state_ = IDLE;
  bool follows_ = false;
  Point lastLauncherPosition_;
  Point presetScale_{kUnset, kUnset};  // replaces the launcher's scale; kUnset = doesn't
  float boundingElapsed_ = 0;
  unsigned bounding_ = 0;  // index of the record's hitbox that is used now
  int traceTicks_ = 0;     // remaining turns towards the target
  int legs_ = 0;           // completed legs of a boomerang's path
  std::vector<TargetHitCondition_> hits_;
  Ref<MotionStreak> streak_;
};
