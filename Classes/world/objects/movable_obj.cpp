/*
 * Keeps a movable object's life, its place on a map or in a town, and its look. Scale, visibility
 * and position are stored in the object itself, so a sprite can be released and built again later:
 * `enter` asks `getSprite(true)` for one, which loads the pictures and copies the stored state to
 * it. `setSleep` is the switch for timers and collisions, and `init` and `cleanup` both return the
 * object to a blank state through `forget`.
 */
#include "Classes/world/objects/movable_obj.h"

#include "Classes/lib/find.h"
#include "Classes/lib/sheets.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/movable_spr.h"

QZMovableObj::~QZMovableObj() = default;

// `forget` comes first, because it would erase what is set later. A new or cleaned-up object is
// asleep, so `setScheduler` starts no timers here; they wait for `awake`.
bool QZMovableObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZObject::init(data)) return false;
  forget();
  setScheduler(scheduler);
  setActionManager(actionManager);
  return true;
}

// Falling asleep cancels all timers of the object, the movement timer included. Waking leaves it
// to `scheduleNecessaryObjSelectors` to start those that a subclass needs.
void QZMovableObj::setSleep(bool sleep) {
  asleep_ = sleep;
  setCollisionEnabled(!sleep);
  if (motion_) sleep ? motion_->pause() : motion_->resume();
  if (!sleep) return scheduleNecessaryObjSelectors();
  if (scheduler_) scheduler_->cancelAll(this);
  impulse_ = {};  // the timer that would end the push is cancelled
  pushTime_ = kUnset;
}

void QZMovableObj::cleanup() {
  const Ref<Object> alive(this);  // the timers may hold the last reference
  stopMotion();
  // Done before `forget`, so that the exit hooks still see the position and the layer.
  removeSpriteFromMap(true);
  // Needs the old scheduler to cancel the timers. It also leaves the object asleep, so the next
  // call can't restart them.
  setSleep(true);
  setScheduler(nullptr);
  setActionManager(nullptr);
  forget();
}

/// Resets position, movement, appearance and animations.
void QZMovableObj::forget() {
  position_ = destination_ = kNoPlace;
  velocity_ = impulse_ = {};
  pushTime_ = kUnset;
  scaleX_ = scaleY_ = 1;
  visible_ = true;
  setObjectTag(0);
  setIsOnTerra(false);
  setParticle(nullptr);
  animations_.clear();
  skeleton_ = nullptr;
  // No key is selected, so the next `switchAnimation(0)` isn't skipped as a repetition.
  animationKey_ = -1;
  moved();
}

void QZMovableObj::setScheduler(Scheduler* scheduler) {
  if (scheduler == scheduler_) return;
  const Ref<Object> alive(this);
  if (scheduler_) scheduler_->cancelAll(this);
  scheduler_ = scheduler;
  if (sprite_) sprite_->setScheduler(scheduler);
  if (!asleep_) setSleep(false);  // restarts the timers on the new scheduler
}

// A running movement action belongs to the old manager, so it is stopped and not carried over.
void QZMovableObj::setActionManager(ActionManager* manager) {
  if (manager == actionManager_) return;
  stopMotion();
  actionManager_ = manager;
  if (sprite_) sprite_->setActionManager(manager);
}

// --- Entering and leaving a map or town

void QZMovableObj::addSpriteToMap(QZGameLayer* layer, Point position) {
  // Set before `enter`, because the z-order and `getGameLayer` depend on it.
  inTown_ = false;
  // This hook runs before the new layer is stored. `objectDidEnterMap` runs when layer, position
  // and stopwatch are set.
  objectWillEnterMap();
  enter(layer, position);
  timeOnMap_.reStart();
  objectDidEnterMap();
}

void QZMovableObj::addSpriteToTown(QZGameLayer* town, Point position) {
  inTown_ = true;
  objectWillEnterTown();
  enter(town, position);
  objectDidEnterTown();
}

// With a null layer no sprite is built, but the position is still stored.
void QZMovableObj::enter(QZGameLayer* layer, Point position) {
  layer_ = layer;
  if (layer) layer->addGameNodeToMap(getSprite(true), zOrderForMapSpriteAdding());
  addParticleToCurrGameLayer();
  // Comes last, so that sprite and particle both exist and are placed together. An unchanged
  // position is skipped, but `getSprite` has already put a new sprite there.
  setPosition(position);
}

// Without `release`, sprite and particle are kept for the next entry. The hooks run only if there
// is a sprite, and before `layer_` is cleared, so they can still reach the map.
void QZMovableObj::removeSpriteFromMap(bool release) {
  if (sprite_) {
    objectWillExitMap();
    sprite_->removeFromParent();
    if (Node* particle = getParticle()) particle->removeFromParent();
    objectDidExitMap();
    if (release) releaseSprite(), setParticle(nullptr);
  }
  layer_ = nullptr;
  inTown_ = false;
}

// The particle is a separate node on the layer, not a child of the sprite, so it needs its own
// scheduler, scale and position. It leaves its old parent first, which allows repeated calls.
void QZMovableObj::addParticleToCurrGameLayer() {
  Node* particle = getParticle();
  if (!particle || !layer_) return;
  particle->removeFromParent();
  particle->setScheduler(scheduler_);
  particle->setScale(scaleX_, scaleY_);
  layer_->addGameNodeToMap(particle, zOrderForMapSpriteAdding());
}

void QZMovableObj::updateMovableNodePosition() {
  if (!sprite_) return;
  sprite_->setPosition(position_);
  if (getAutoRotation()) rotateAlongDirection(velocity_);
  // In a town, objects further down are nearer and cover those behind them.
  const int z = hasPosition() ? static_cast<int>(-position_.y) : 0;
  // For example, y = 120.7 gives -120 and y = 80 gives -80, so the lower object is drawn in front.
  // An object without a position gets 0, since -`kNoPlace.y` doesn't fit into an int.
  if (inTown_) sprite_->setZOrder(z);
  if (Node* particle = getParticle()) {
    particle->setPosition(position_);
    if (inTown_) particle->setZOrder(z);
  }
}

// The transform includes the sprite's scale and rotation, so the box exists only while there is a
// sprite.
Rect QZMovableObj::boxOnMap() const { return sprite_ ? sprite_->getTransform()(getLocalBB()) : Rect{}; }

// --- Appearance

QZMovableSpr* QZMovableObj::getSprite(bool create) {
  if (sprite_ || !create) return sprite_;
  // Loading comes before the sprite is created because it sets `skeleton_`, which is attached
  // below.
  loadImgResource();
  sprite_ = createSpr_impl();
  if (!sprite_) return nullptr;
  sprite_->setScheduler(scheduler_);
  sprite_->setActionManager(actionManager_);
  sprite_->setAnimationOffset(getSprOffset_impl());
  sprite_->setScale(scaleX_, scaleY_);
  sprite_->setVisible(visible_);
  setLocalBB(getBodyRect());
  if (skeleton_) sprite_->setAnimation(skeleton_);
  // The key may be left from a released sprite. Without this reset, `switchAnimation(0)` could
  // return early and the new sprite would stay without its frames.
  animationKey_ = -1;
  switchAnimation(0);
  updateMovableNodePosition();
  return sprite_;
}

QZMovableSpr* QZMovableObj::createSpr_impl() { return QZMovableSpr::create(this); }

void QZMovableObj::releaseSprite() { sprite_ = nullptr; }

void QZMovableObj::setVisible(bool visible) {
  visible_ = visible;
  if (sprite_) sprite_->setVisible(visible);
}

void QZMovableObj::setScaleX(float scale) {
  scaleX_ = scale;
  moved();
  if (sprite_) sprite_->setScaleX(scale);
}

void QZMovableObj::setScaleY(float scale) {
  scaleY_ = scale;
  moved();
  if (sprite_) sprite_->setScaleY(scale);
}

void QZMovableObj::addAnimation(QZAnimation* animation, int key) {
  animation->setDelegate(this);
  animation->setAniKey(key);
  animation->setAnimationActionManager(actionManager_);
  animation->setAnimationScheduler(scheduler_);
  // An animation that already has this key is replaced.
  animations_[key] = animation;
}

bool QZMovableObj::addFrameAnimation(int key, const std::string& path, const std::string& prefix, bool loops) {
  constexpr float kFrame = .1f;
  auto* description = QZAnimationDesc::create(path, prefix);
  if (!description) return false;
  auto* animation = QZAnimation::create({description}, this, kFrame);
  animation->setIfLoop(loops);
  addAnimation(animation, key);
  return true;
}

QZAnimation* QZMovableObj::getAnimationByKey(int key) const { return findAt(animations_, key); }

// Without a sprite the key isn't remembered either. Frames take precedence over the skeleton.
void QZMovableObj::switchAnimation(int key, bool force, float delay, unsigned startFrame) {
  if (!sprite_ || (key == animationKey_ && !force)) return;
  if (QZAnimation* frames = getAnimationByKey(key)) {
    sprite_->setAnimation(frames, delay, startFrame);
  } else if (skeleton_) {
    // A frame animation may have taken the skeleton's place in the sprite.
    if (sprite_->getAnimation() != skeleton_) sprite_->setAnimation(skeleton_);
    skeleton_->setAnimationByKey(key);
  }
  animationKey_ = key;
}

std::string QZMovableObj::getSkeletonDataFileRelativePath() const {
  // For example, id 1203 gives "skeleton/1203.json".
  return getData() ? "skeleton/" + std::to_string(getData()->id) + ".json" : "";
}

bool QZMovableObj::getIfUseSkeletonAnimation() const {
  // Once something is loaded, that decides; the file is only looked up before. An object with
  // loaded frames and no skeleton thus stays with frames.
  if (skeleton_ || !animations_.empty()) return skeleton_ != nullptr;
  const std::string path = getSkeletonDataFileRelativePath();
  return !path.empty() && isFileExist(path);
}

void QZMovableObj::loadImgResource() {
  getIfUseSkeletonAnimation() ? loadSkeletonStyleImgResource_impl() : loadFrameStyleImgResource_impl();
}

void QZMovableObj::loadSkeletonStyleImgResource_impl() {
  animations_.clear();
  // The skeleton outlives `releaseSprite`, so it is created once and reused for later sprites.
  if (!skeleton_) skeleton_ = QZSkeletonAnimation::create(getSkeletonDataFileRelativePath());
  if (!skeleton_) return;
  skeleton_->setKeyMap(composeSkeletonAniMap());
  skeleton_->setDelegate(this);
  skeleton_->setAnimationScheduler(scheduler_);
}

QZSkeletonAnimation* QZMovableObj::createAnimation(int key) {
  if (!getIfUseSkeletonAnimation()) return nullptr;
  auto* animation =
      QZSkeletonAnimation::createWithAnimationKeyMap(getSkeletonDataFileRelativePath(), composeSkeletonAniMap());
  if (!animation) return nullptr;
  animation->setAnimationByKey(key);
  // Takes the size from the first frame, so that a board can lay out the picture.
  animation->setContentSize(animation->getBoundingBoxByFrameIndex(0).size);
  return animation;
}
