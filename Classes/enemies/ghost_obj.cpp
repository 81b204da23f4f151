/*
 * Lets the soul of a defeated enemy float above it and settles what becomes of both. If nobody
 * interferes, the end of the motion revives the owner; if the soul is caught or sent away,
 * buryOwner() sets the owner to DEAD. That method also empties owner_, so a soul that was caught
 * can't revive anyone later. These paths all end in vanish().
 */
#include "Classes/enemies/ghost_obj.h"

#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/motion/actions.h"

namespace {

QZEnemyObj* asEnemy(QZGameObj* owner) { return dynamic_cast<QZEnemyObj*>(owner); }

/// Moves up and down, and sideways. After 16 seconds it is back at its start.
Action* floating(const Callback<>& end) {
  // Upwards the moves add up to 100 - 70 + 70 - 100 = 0 in 16 seconds. Sideways, 20, six pairs of
  // -40 and 40, and -20 also make 0, in 14 seconds. So `end` is attached to the longer sequence.
  std::vector<Action*> rising, swaying{act::moveBy(1, {20, 0})};
  for (const float way : {100.f, -70.f, 70.f, -100.f}) rising.push_back(act::moveBy(4, {0, way}));
  for (int i = 0; i < 12; ++i) swaying.push_back(act::moveBy(1, {i % 2 ? 40.f : -40.f, 0}));
  swaying.push_back(act::moveBy(1, {-20, 0}));
  rising.push_back(act::call(end));
  return act::together({act::sequence(rising), act::sequence(swaying)});
}

}  // namespace

bool QZGhostObj::init(QZGameObj* owner) {
  if (!owner || !QZGameObj::init(owner->getData(), owner->getScheduler(), owner->getActionManager())) return false;
  gravity_ = fullGravity_ = 0;
  owner_ = owner;
  setHoldsUpLevel(false);  // otherwise an enemy that is revived again and again could block the level
  setPosition(owner->getPosition());
  return true;
}

void QZGhostObj::cleanup() {
  const Ref<Object> alive(this);
  owner_ = nullptr;
  QZGameObj::cleanup();
}

std::string QZGhostObj::getSkeletonDataFileRelativePath() const {
  const QZEnemyObj* enemy = asEnemy(owner_);
  return enemy ? "skeleton/" + std::to_string(enemy->getResourceNumber()) + ".json" : "";
}

QZSkeletonAnimation::KeyMap QZGhostObj::composeSkeletonAniMap() {
  return {{0, {"rest", true}}, {1, {"walk", true}}, {2, {"hurt", true}}, {3, {"die", false}}};
}

void QZGhostObj::objectDidEnterMap() {
  constexpr uint8_t kPale = 128;
  getSprite()->setOpacity(kPale);
  if (owner_) setPosition(owner_->getPosition()), setOrientation(owner_->getOrientation());
  // Key 3 is "die", which plays once; an owner that isn't an enemy gets "rest".
  switchAnimation(asEnemy(owner_) ? 3 : 0);
  runMotion(floating({this, &QZGhostObj::stopFloating}));
}

// The motion moves a node of its own, and the ghost follows it here.
void QZGhostObj::updateGameState(float) { setPosition(getMotionNode()->getPosition()); }

void QZGhostObj::stopFloating() {
  if (QZEnemyObj* enemy = asEnemy(owner_)) enemy->revive();
  vanish();
}

void QZGhostObj::vanish() {
  const Ref<Object> alive(this);
  setState(DYING);
  setState(DEAD);
  cleanup();  // otherwise it would continue invisibly
}

void QZGhostObj::beCatched(QZGameObj* catcher) {
  constexpr float kFlight = .8f;
  // Has to come before buryOwner(), which clears owner_.
  if (QZEnemyObj* enemy = asEnemy(owner_)) dropEnemyLoots(*enemy, getObjCenter());
  buryOwner();
  if (!catcher) return vanish();
  getSprite()->runAction(act::together({act::scaleTo(kFlight, .1f), act::fadeOut(kFlight)}));
  runMotion(act::sequence({act::moveTo(kFlight, catcher->getObjCenter()), act::call({this, &QZGhostObj::vanish})}));
}

void QZGhostObj::goForGood() {
  buryOwner();
  vanish();
}

void QZGhostObj::buryOwner() {
  constexpr float kFading = .2f;
  const Ref<QZGameObj> owner = std::exchange(owner_, nullptr);
  if (!owner) return;
  // The copied reference keeps the owner alive until the fade is over, as owner_ is already empty.
  // Without a body there is nothing to fade, and the state changes at once.
  const auto gone = [owner] { owner->setState(DEAD); };
  QZMovableSpr* body = owner->getSprite();
  body ? void(body->runAction(act::sequence({act::fadeOut(kFading), act::call(gone)}))) : gone();
}
