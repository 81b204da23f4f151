/*
 * Runs a fighter's setup and cleanup, its states, and its choice of targets. `setState` checks a
 * request, stores it with `changeStateValueForcibly`, and then lets `setState_impl` act on the
 * stored value. A state with a limited duration is locked until its timer calls
 * `endOfStateLasting_impl`, which may request the next state; this is how HURT returns to IDLE.
 */
#include "Classes/world/objects/game_obj.h"

#include "Classes/app/sound_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/movable_spr.h"

QZGameObj::QZGameObj() = default;
QZGameObj::~QZGameObj() = default;

const QZGameObjData* QZGameObj::getObjData() const { return static_cast<const QZGameObjData*>(getData()); }

std::string QZGameObj::shownName() const { return getObjData() ? getObjData()->name : std::string(); }

bool QZGameObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!dynamic_cast<const QZGameObjData*>(data) || !QZMovableObj::init(data, scheduler, actionManager)) return false;
  gravity_ = fullGravity_ = getObjData()->gravity_effect;
  setPaceLength(getObjData()->pace_len);
  setBodyRect(getSprCoreRect_impl());
  // The qualified name bypasses overrides, which might need parts that a subclass's `init` hasn't
  // set up yet.
  QZGameObj::setLevel(1);
  return true;
}

void QZGameObj::awake() {
  QZMovableObj::awake();
  outOfControl_ = false;  // the timer that ends this was cancelled while the fighter slept
  resetState();
}

void QZGameObj::cleanup() {
  // Ending buffs and bullets may drop the last other reference to this fighter, while the lines
  // below still use it.
  const Ref<Object> alive(this);
  endPause();
  purgeInterruptableBulletPool(true);
  // The cast selects the overload for records, since a bare null would be ambiguous. Null with no
  // count removes all buffs.
  removeBuff(static_cast<const QZBuffData*>(nullptr), true);
  QZMovableObj::cleanup();
  setDelegate(nullptr);
  eventDelegates_.clear();
  for (Sources* sources : {&superArmor_, &invincible_, &undragable_}) sources->clear();
  // `isDead` includes DYING, so a fighter cleaned up while dying ends as DEAD too.
  state_ = isDead() ? DEAD : NO_STATE;  // a dead fighter still counts as dead for code that holds it
  stateLocked_ = outOfControl_ = false;
  orientation_ = hurtCount_ = 0;
  gravity_ = fullGravity_;
  // Assigns only the `RunningAway` part, which puts its settings back to their defaults.
  static_cast<RunningAway&>(*this) = {};
  setCanNotHatred(false);
  setNeedAdjustDestinationInAir(true);
  setCanIncreaseHPBySkill(true);
}

void QZGameObj::scheduleNecessaryObjSelectors() {
  constexpr float kDecideInterval = .1f;
  if (!getSprite()) return;
  scheduleObjSelector(&QZGameObj::updateGameState, kDecideInterval);
  startFalling();
}

void QZGameObj::objectWillEnterMap() {
  if (isDead()) state_ = NO_STATE;  // the fighter is being revived
  for (Sources* sources : {&superArmor_, &invincible_, &undragable_}) sources->clear();
  setDamageMultiplicator(1);
  purgeInterruptableBulletPool(false);
  purgeBuffPool();
  prepareCommonSkill();
  prepareRunAway();
}

void QZGameObj::objectDidExitMap() {
  battleRecord().recordBossMinLiveDuration(this, static_cast<float>(getSecondsOnMap()));
}

// --- States

bool QZGameObj::newStateIsAcceptable(int state) const {
  return newStateFilter_impl(state) && currStateInterruptTest_impl(state);
}

bool QZGameObj::setState(int state, bool force) {
  if (!force) {
    constexpr int kHurtsToProtect = 7;
    // This comes before the new hit is judged. After seven counted hits, the next unforced request
    // for any state resets the counter, and armour switched on here can already refuse a HURT in
    // that request.
    if (hurtCount_ >= kHurtsToProtect) hurtCount_ = 0, addSuperArmorToBoss();
    const bool isHurt = state == HURT && !getSleep() && !isDead() && !getInvincibleEnabled() && !getSuperArmorEnabled();
    hurtCount_ += isHurt;  // hits count even during the previous HURT state
    if (!newStateIsAcceptable(state)) return false;
  }
  changeStateValueForcibly(state);
  setState_impl();
  setIsStateChanged(true);
  return true;
}

void QZGameObj::changeStateValueForcibly(int state) {
  // A timer left from the previous state would unlock the new one too early and run its end.
  unscheduleObjSelector(&QZGameObj::stateLockingTimer);
  state_ = state;
  const float lasting = getStateLasting_impl(state);
  // HURT lasts .2 seconds by default, so it is locked and gets a timer. A duration of 0 means no
  // lock, and `kForever` means a lock that no timer ends.
  stateLocked_ = lasting > 0;
  if (stateLocked_ && lasting != kForever) scheduleObjSelectorOnce(&QZGameObj::stateLockingTimer, lasting);
}

bool QZGameObj::newStateFilter_impl(int state) const {
  // Repeating the current state is refused, so a further hit doesn't prolong HURT.
  if (getSleep() || state_ == DEAD || (state_ == DYING && state != DEAD) || state == state_) return false;
  return state != HURT || !(getInvincibleEnabled() || getSuperArmorEnabled());
}

bool QZGameObj::currStateInterruptTest_impl(int state) const {
  return state == DYING || state == DEAD || !stateLocked_;
}

void QZGameObj::stateLockingTimer(float) {
  // The lock must go first, or the request for IDLE after HURT would be refused.
  unlockState();
  endOfStateLasting_impl(state_);
}

void QZGameObj::endOfStateLasting_impl(int state) {
  if (state == HURT) setState(IDLE);
  if (state == DYING) setState(DEAD);
}

void QZGameObj::setState_impl() {
  // The delegate may let go of the fighter, which must still exist for `sleep`.
  const Ref<QZGameObj> alive(this);
  QZGameObjDelegate* delegate = getDelegate();
  switch (state_) {
    case IDLE:
    case MOVING:
      return switchAnimation(state_);
    case ATTACKING:
      // Makes the next hitbox update run even if the new attack starts at the frame index seen
      // last.
      sensorFrame_ = -1;
      return;
    case HURT:
      // HURT has the value 3 but shows animation 2, so the state can't serve as the key here.
      return switchAnimation(2);
    case DYING:
      setCollisionEnabled(false);
      if (delegate) delegate->objIsDying(this);
      return;
    case DEAD:
      if (delegate) delegate->objIsDead(this);
      return sleep();
    default:
      return;
  }
}

void QZGameObj::updateSensorBBSchedule(float) {
  const QZMovableSpr* sprite = getSprite();
  if (!sprite || !sprite->getAnimation() || getSleep() || isDead()) return;
  const QZAnimation& shown = *sprite->getAnimation();
  const int frame = shown.getCurrentFrameIndex();
  // The box changes only with the frame, except for skeletons, which are measured at each call.
  if (frame == sensorFrame_ && !getSkeletonAnimation()) return;
  sensorFrame_ = frame;
  Rect box = shown.getBoundingBoxByFrameIndex(static_cast<unsigned>(std::max(frame, 0)));
  if (!getSkeletonAnimation()) box.origin.y += getSprOffset_impl().y;
  setLocalBB(box);
}

void QZGameObj::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  if (type == SFX_BY_ID && sound) sounds().playSfx(sound);
}

// --- Targets

bool QZGameObj::isFightable(const QZGameObj* target) { return target && !target->isDead() && !target->getSleep(); }

QZGameObj* QZGameObj::nextTarget(QZGameObj* first) const {
  if (isFightable(first)) return first;
  const auto* fight = QZGameSceneProtocol::running();
  QZGameObj* hero = fight ? fight->getCurRole() : nullptr;  // a replacement hero may fight in place of `first`
  return isFightable(hero) && hero->getGroupIndex() == getGroupIndexOfTarget() ? hero : nullptr;
}

int QZGameObj::foesToSeek() const {
  using Field = QZGameFieldDetectionDelegate;
  return getGroupIndexOfTarget() == PLAYER_GROUP ? Field::PLAYER_SIDE | Field::ALIVE : Field::FOES_ALIVE;
}

bool QZGameObj::sees(const QZGameObj& target, float maxDistSqr, float minDistSqr, bool needFacing) const {
  const Point way = target.getPosition() - getPosition();
  if (minDistSqr == 0 && way.x == 0) return true;  // exactly above or below, at any distance
  if (needFacing && getOrientation() != (way.x > 0 ? 1 : 0)) return false;
  // For a way of (30, 40) this is 900 with gravity and 2500 without. A limit of 1600 therefore
  // admits the target only with gravity.
  const float distance = getGravity() != 0 ? way.x * way.x : way.dot(way);
  return minDistSqr <= distance && distance < maxDistSqr;
}
