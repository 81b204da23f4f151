#pragma once
#include <cfloat>
#include <map>

#include "Classes/lib/server_time.h"
#include "Classes/world/objects/ck_point.h"
#include "Classes/world/objects/collision.h"
#include "Classes/world/objects/impulse.h"
#include "Classes/world/objects/movable_spr.h"
#include "Classes/world/objects/object.h"
#include "engine/motion/action.h"
#include "engine/time/scheduler.h"

class QZGameLayer;

inline constexpr Point kNoPlace{-FLT_MAX, -FLT_MAX};
inline constexpr float kForever = FLT_MAX, kUnset = FLT_MAX;
/// How often things that move do so, in seconds. A frame may be longer: they are told how much time it took.
inline constexpr float kMoveInterval = .02f;

/// A thing that moves on a map or in a town, or could. It is asleep until it is awakened, and then lives by the clock
/// of its fight: whoever makes it gives it that scheduler and action manager.
class QZMovableObj : public QZObject, public QZCollision::CollisionObject, public QZAnimationDelegate {
 public:
  ~QZMovableObj() override;
  virtual bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);

  // --- Life
  virtual void awake() { setSleep(false); }
  virtual void sleep() { setSleep(true); }
  virtual void setSleep(bool sleep);
  bool getSleep() const { return asleep_; }
  /// Its end. Off the map, out of time, without ties to others; `init` makes it as new.
  virtual void cleanup();
  Scheduler* getScheduler() const { return scheduler_; }
  void setScheduler(Scheduler* scheduler);  ///< ends what ran on the old one
  ActionManager* getActionManager() const { return actionManager_; }
  void setActionManager(ActionManager* manager);

  // --- Place. Velocities are points in a nominal frame.
  Point getPosition() const { return position_; }
  virtual void setPosition(Point position);
  bool hasPosition() const { return position_ != kNoPlace; }
  Point getDestinationPosition() const { return destination_; }
  virtual void setDestinationPosition(Point place) { destination_ = place; }
  bool hasDestination() const { return destination_ != kNoPlace; }
  Point getVelocity() const { return velocity_; }
  virtual void setVelocity(Point velocity);
  virtual Point getObjCenter() const { return position_; }
  /// A whole pace a frame towards the destination, the last one shorter. False: it can't.
  virtual bool approachDestination();
  virtual void movingWithDestination(Point destination, float speed);
  /// At once when it takes no time. `testTerra`: it doesn't fall through the ground.
  void movingWithOffset(Point offset, float duration, bool testTerra);
  /// The last free point on the way.
  Point newPositionWithTerraTest(Point from, Point to) const;
  virtual bool isPosNeedConsiderMapElement() const { return false; }
  void rotateLocally(float degrees);
  void rotateAlongDirection(Point direction);

  // --- Blows that move it. False: it stands firm.
  bool applyImpulse(Point way, bool force = false);
  bool applyImpulse(Point origin, float power, bool force = false);  ///< away from there
  virtual bool applyImpulse(const QZImpulse& impulse, Point origin, bool mirror, bool force = false);
  virtual bool applyImpulseTowardDestination(Point place, float duration, bool force = false);
  bool isSufferringImpulse() const { return impulse_ != Point{} || isPushed(); }
  void clearImpulse() { impulse_ = {}; }
  virtual bool isImpulseAppliable() const { return true; }

  // --- On a map or in a town
  void addSpriteToMap(QZGameLayer* layer) { addSpriteToMap(layer, position_); }
  virtual void addSpriteToMap(QZGameLayer* layer, Point position);
  void addSpriteToTown(QZGameLayer* town) { addSpriteToTown(town, position_); }
  virtual void addSpriteToTown(QZGameLayer* town, Point position);
  virtual void removeSpriteFromMap(bool release);
  void removeSpriteFromTown(bool release) { removeSpriteFromMap(release); }
  QZGameLayer* getGameLayer() const { return inTown_ ? nullptr : layer_.get(); }
  QZGameLayer* getTownLayer() const { return inTown_ ? layer_.get() : nullptr; }
  QZGameLayer* getAnyLayer() const { return layer_; }
  int64_t getSecondsOnMap() const { return timeOnMap_.getElapsedSecs(); }

  // --- Looks
  virtual QZMovableSpr* getSprite(bool create);
  QZMovableSpr* getSprite() const { return sprite_; }
  virtual void releaseSprite();
  void setVisible(bool visible);
  bool getVisible() const { return visible_; }
  virtual void setScaleX(float scale);
  virtual void setScaleY(float scale);
  void setScale(float scale) { setScaleX(scale), setScaleY(scale); }
  float getScaleX() const { return scaleX_; }
  float getScaleY() const { return scaleY_; }

  /// Its animations go by keys; whether they are frames or the poses of one skeleton shows only here.
  void addAnimation(QZAnimation* animation, int key);
  QZAnimation* getAnimationByKey(int key) const;
  QZSkeletonAnimation* getSkeletonAnimation() const { return skeleton_; }
  /// The playing one is left alone unless `force`.
  virtual void switchAnimation(int key, bool force = false, float delay = 0, unsigned startFrame = 0);
  int getCurrentAnimationKey() const { return animationKey_; }
  /// For boards and previews: an animation of its own that shows what this one looks like.
  virtual QZSkeletonAnimation* createAnimation(int key);
  bool getIfUseSkeletonAnimation() const;
  void animationFinishedPlaying(QZAnimation*) override {}

  /// Things that look like what may still appear. What they show stays loaded as long as somebody holds them.
  struct Samples : std::vector<Ref<QZMovableObj>> {
    void add(const Samples& more) { insert(end(), more.begin(), more.end()); }
  };

  QZ_PROPERTY(int, getObjectTag, setObjectTag);
  QZ_PROPERTY(Rect, getBodyRect, setBodyRect, 0, 0, 1, 1);           ///< where it can be hit, seen from its sprite
  QZ_PROPERTY(bool, getAutoRotation, setAutoRotation);               ///< turns along its way
  QZ_PROPERTY(QZCookedNum<float>, getPaceLength, setPaceLength, 2);  ///< the longest step in a frame
  QZ_PROPERTY(bool, getIsOnTerra, setIsOnTerra);                     ///< stands on solid ground
  QZ_PROPERTY(Ref<Node>, getParticle, setParticle);                  ///< travels along

 protected:
  /// Timers of its own: a member function, called every so many seconds until it is stopped, or once. They end when it
  /// falls asleep. False without a clock.
  template <class T>
  bool scheduleObjSelector(void (T::*tick)(float), float interval) {
    if (scheduler_) scheduler_->schedule(static_cast<T*>(this), tick, {.interval = interval});
    return scheduler_ != nullptr;
  }
  template <class T>
  bool scheduleObjSelectorOnce(void (T::*tick)(float), float delay) {
    unscheduleObjSelector(tick);
    if (scheduler_) scheduler_->schedule(static_cast<T*>(this), tick, {.times = 1, .delay = delay});
    return scheduler_ != nullptr;
  }
  template <class T>
  void unscheduleObjSelector(void (T::*tick)(float)) {
    if (scheduler_) scheduler_->cancel(static_cast<T*>(this), tick);
  }
  virtual void scheduleNecessaryObjSelectors() {}  ///< it woke up

  void startMoving() { scheduleObjSelector(&QZMovableObj::movingSchedule, kMoveInterval); }
  void stopMoving() { unscheduleObjSelector(&QZMovableObj::movingSchedule); }
  virtual void movingSchedule(float seconds);
  virtual float getBrakingDistance() const { return 4; }  ///< from there on it slows down
  virtual void impulseSchedule(float seconds);
  /// For ways that an action describes: runs it on an invisible node, from here, in place of the last one. Whoever
  /// starts one follows that node.
  Node* runMotion(Action* action);
  void stopMotion();
  Node* getMotionNode() const { return motion_; }
  virtual void impulseApplied() {}

  virtual void loadImgResource();
  virtual void loadFrameStyleImgResource_impl() {}
  /// Of a sheet, or a lone picture. False when there is no such file.
  bool addFrameAnimation(int key, const std::string& path, const std::string& prefix = {}, bool loops = true);
  virtual void loadSkeletonStyleImgResource_impl();
  virtual QZSkeletonAnimation::KeyMap composeSkeletonAniMap() { return {}; }
  virtual std::string getSkeletonDataFileRelativePath() const;  ///< empty = it has none
  virtual QZMovableSpr* createSpr_impl();
  virtual Point getSprOffset_impl() const { return {}; }
  virtual int zOrderForMapSpriteAdding() const { return 0; }
  void updateMovableNodePosition();
  void addParticleToCurrGameLayer();
  Rect boxOnMap() const override;

  virtual void objectWillEnterMap() {}
  virtual void objectDidEnterMap() {}
  virtual void objectWillExitMap() {}
  virtual void objectDidExitMap() {}
  virtual void objectWillEnterTown() {}
  virtual void objectDidEnterTown() {}

  // The parts of the motion that fighters handle in their own way.
  QZCKPoint position_ = kNoPlace, velocity_;
  Point destination_ = kNoPlace;
  Point impulse_;  // the part of the velocity that a blow gave it, and that fades
  bool isPushed() const { return pushTime_ != kUnset; }

 private:
  bool canBeMoved(bool force) const { return !asleep_ && (force || isImpulseAppliable()); }
  void enter(QZGameLayer* layer, Point position);
  void forget();

  float pushTime_ = kUnset;  // left of a push to some place
  bool asleep_ = true, visible_ = true, inTown_ = false;
  float scaleX_ = 1, scaleY_ = 1;
  int animationKey_ = -1;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Ref<Node> motion_;
  Weak<QZGameLayer> layer_;
  Ref<QZMovableSpr> sprite_;
  Ref<QZSkeletonAnimation> skeleton_;
  std::map<int, Ref<QZAnimation>> animations_;
  QZTimeDurationWatcher timeOnMap_;
};
