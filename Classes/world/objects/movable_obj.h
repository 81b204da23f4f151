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
/// The interval of movement timers, in seconds. A frame may take longer, so these timers get the time that has passed.
inline constexpr float kMoveInterval = .02f;
/// Converts seconds to nominal frames, the unit of time in velocities.
float nominalFrames(float seconds);

/// An object that can move on a map or in a town. It does nothing until `awake` is called. Its timers and actions run
/// in the time of its fight: `init` gets the scheduler and the action manager.
class QZMovableObj : public QZObject, public QZCollision::CollisionObject, public QZAnimationDelegate {
 public:
  ~QZMovableObj() override;
  virtual bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);

  // --- Life
  virtual void awake() { setSleep(false); }
  virtual void sleep() { setSleep(true); }
  virtual void setSleep(bool sleep);
  bool getSleep() const { return asleep_; }
  /// Removes the object from the map, stops its timers and drops its references. It can be reused after `init`.
  virtual void cleanup();
  Scheduler* getScheduler() const { return scheduler_; }
  void setScheduler(Scheduler* scheduler);  ///< cancels the timers on the old scheduler
  ActionManager* getActionManager() const { return actionManager_; }
  void setActionManager(ActionManager* manager);

  // --- Position and velocity (in points per nominal frame)
  Point getPosition() const { return position_; }
  virtual void setPosition(Point position);
  bool hasPosition() const { return position_ != kNoPlace; }
  Point getDestinationPosition() const { return destination_; }
  virtual void setDestinationPosition(Point place) { destination_ = place; }
  bool hasDestination() const { return destination_ != kNoPlace; }
  Point getVelocity() const { return velocity_; }
  virtual void setVelocity(Point velocity);
  virtual Point getObjCenter() const { return position_; }
  /// Sets the velocity towards the destination: one pace per frame, and a shorter one at the end.
  virtual bool approachDestination();
  virtual void movingWithDestination(Point destination, float speed);
  /// Moves by `offset` within `duration` seconds, or immediately if that is 0. `testTerra`: an immediate move down
  /// stops at solid ground.
  void movingWithOffset(Point offset, float duration, bool testTerra);
  /// Returns `to`, or where terrain stops the way there: the place to stand on, or the last free point.
  Point newPositionWithTerraTest(Point from, Point to) const;
  virtual bool isPosNeedConsiderMapElement() const { return false; }
  void rotateLocally(float degrees);
  void rotateAlongDirection(Point direction);

  // --- Knockback. These functions return false if they apply no impulse.
  bool applyImpulse(Point way, bool force = false);
  bool applyImpulse(Point origin, float power, bool force = false);  ///< pushes the object away from `origin`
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

  // --- Appearance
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

  /// Adds an animation made of frames. `switchAnimation` selects it by its key. If there is none for a key, the
  /// skeleton's animation with that key is played.
  void addAnimation(QZAnimation* animation, int key);
  QZAnimation* getAnimationByKey(int key) const;
  QZSkeletonAnimation* getSkeletonAnimation() const { return skeleton_; }
  /// Does nothing if this animation was selected last, even if it has ended, unless `force` is true.
  virtual void switchAnimation(int key, bool force = false, float delay = 0, unsigned startFrame = 0);
  int getCurrentAnimationKey() const { return animationKey_; }
  /// Returns a new animation of this object for boards and previews, or null if it has no skeleton.
  virtual QZSkeletonAnimation* createAnimation(int key);
  bool getIfUseSkeletonAnimation() const;
  void animationFinishedPlaying(QZAnimation*) override {}

  /// Samples of objects that may appear later. Their pictures stay loaded as long as the samples exist.
  struct Samples : std::vector<Ref<QZMovableObj>> {
    void add(const Samples& more) { insert(end(), more.begin(), more.end()); }
  };

  QZ_PROPERTY(int, getObjectTag, setObjectTag);
  QZ_PROPERTY(Rect, getBodyRect, setBodyRect, 0, 0, 1, 1);           ///< hitbox, relative to the sprite
  QZ_PROPERTY(bool, getAutoRotation, setAutoRotation);               ///< turns the picture in the direction of movement
  QZ_PROPERTY(QZCookedNum<float>, getPaceLength, setPaceLength, 2);  ///< speed in points per nominal frame
  QZ_PROPERTY(bool, getIsOnTerra, setIsOnTerra);                     ///< stands on solid ground
  QZ_PROPERTY(Ref<Node>, getParticle, setParticle);                  ///< particle effect that moves with the object

 protected:
  /// Timers that call a member function at each interval until they are cancelled, or once after a delay. They end when
  /// the object falls asleep. The functions return false if there is no scheduler.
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
  virtual void scheduleNecessaryObjSelectors() {}  ///< called when the object wakes up

  void startMoving() { scheduleObjSelector(&QZMovableObj::movingSchedule, kMoveInterval); }
  void stopMoving() { unscheduleObjSelector(&QZMovableObj::movingSchedule); }
  virtual void movingSchedule(float seconds);
  virtual float getBrakingDistance() const { return 4; }  ///< slows down this near to the destination
  virtual void impulseSchedule(float seconds);
  /// Runs a movement action on an invisible node that starts at the object's position. Replaces the previous action.
  /// The caller must copy the node's position to the object in each frame.
  Node* runMotion(Action* action);
  void stopMotion();
  Node* getMotionNode() const { return motion_; }
  virtual void impulseApplied() {}

  virtual void loadImgResource();
  virtual void loadFrameStyleImgResource_impl() {}
  /// Adds an animation with the frames of a sprite sheet, or a single picture. Returns false if there is no such file.
  bool addFrameAnimation(int key, const std::string& path, const std::string& prefix = {}, bool loops = true);
  virtual void loadSkeletonStyleImgResource_impl();
  virtual QZSkeletonAnimation::KeyMap composeSkeletonAniMap() { return {}; }
  virtual std::string getSkeletonDataFileRelativePath() const;  ///< empty = no skeleton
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

  // Protected, not private: fighters have movement code of their own.
  QZCKPoint position_ = kNoPlace, velocity_;
  Point destination_ = kNoPlace;
  Point impulse_;  // the part of the velocity that comes from a knockback; it decreases over time
  bool isPushed() const { return pushTime_ != kUnset; }

 private:
  bool canBeMoved(bool force) const { return !asleep_ && (force || isImpulseAppliable()); }
  void enter(QZGameLayer* layer, Point position);
  void forget();

  float pushTime_ = kUnset;  // seconds left of `applyImpulseTowardDestination`, or kUnset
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
