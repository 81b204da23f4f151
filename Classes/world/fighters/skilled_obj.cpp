/*
 * Runs a fighter that decides by itself, from the choice of a target to its death.
 * `updateGameState` picks the target; an idle fighter then casts a skill or starts to approach.
 * While it approaches, `approachTargetSchedule` moves it until it can cast, or is close enough to
 * rest and be idle again. `setState_impl` starts and stops that schedule, and ends the running
 * skill when the fighter is hurt or dying. Hits can also change the target.
 */
#include "Classes/world/fighters/skilled_obj.h"

#include "Classes/lib/random.h"
#include "Classes/world/fighters/skilled_spr.h"
#include "Classes/world/map/game_layer.h"

// Targets, movement, states and damage of enemies and pets.

unsigned QZSkilledObj::getResourceNumber() const { return getData()->id; }

bool QZSkilledObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // `objectWillEnterMap` sets the first cooldowns, so they start anew with each entry.
  cooldowns_.clear();
  return QZGameObj::init(data, scheduler, actionManager);
}

// Also resets the flags and targets of this fight, so that a fighter that enters again doesn't
// begin hidden, floating or falling. The reference at the top keeps it valid until the last line.
void QZSkilledObj::cleanup() {
  const Ref<Object> alive(this);
  sleep();  // in its sleep, the fighter fires no follow-up bullets
  clearSkill();
  dropWaiting();
  dropCompanions();
  dropKindCompanions();
  QZGameObj::cleanup();
  targetOfHatred_ = master_ = nullptr;
  setTargetOfDefault(nullptr);
  floats_ = hides_ = away_ = falling_ = entered_ = hiddenAway_ = false;
  setDouble(false);
  lastPlace_ = kNoPlace;
}

void QZSkilledObj::objectWillEnterMap() {
  QZGameObj::objectWillEnterMap();
  entered_ = false;
  prepareInitialSkillCD();
}

void QZSkilledObj::scheduleNecessaryObjSelectors() {
  constexpr float kCooldownInterval = .1f;
  QZGameObj::scheduleNecessaryObjSelectors();
  scheduleObjSelector(&QZSkilledObj::skillCooldownSchedule, kCooldownInterval);
}

QZRegionMargin QZSkilledObj::getLimitationRegionMargin() const {
  const Size body = getBodyRect().size;
  return {-body.width / 2, -body.width / 2, 8, body.height};  // half of the body may be outside
}

// --- Targets and movement

void QZSkilledObj::setTargetOfHatred(QZGameObj* target) {
  if (target == targetOfHatred_) return;
  targetOfHatred_ = target;
  if (target && !getTargetOfDefault()) setTargetOfDefault(target);
  approachRetargetTimer_ = 0;
}

void QZSkilledObj::chooseTarget() {
  if (!isFightable(targetOfHatred_)) setTargetOfHatred(nextTarget(getTargetOfDefault()));
  // This also applies to the target chosen just above. The fighter then has none for the rest of
  // this update.
  if (targetOfHatred_ && targetOfHatred_->getCanNotHatred()) setTargetOfHatred(nullptr);
}

/// Lets a walking fighter jump onto the target's ledge after a while, or drop from its own one. It couldn't reach the
/// target otherwise.
bool QZSkilledObj::leapAfterTarget(float seconds) {
  constexpr float kLedge = 30, kNear = 150, kRoom = 24, kTimeout = 3;
  const QZGameLayer* layer = getGameLayer();
  const Point own = getPosition(), way = targetOfHatred_->getPosition() - own;
  const bool walks = getGravity() != 0 && getIsOnTerra() && layer;
  // The time counts only while both stand on the ground at clearly different heights and close to
  // each other. Any other frame sets it back to 0.
  const bool isApart = walks && targetOfHatred_->getIsOnTerra() && std::abs(way.y) > kLedge && std::abs(way.x) < kNear;
  apart_ = isApart ? apart_ + seconds : 0;
  // The fighter waits 3 seconds for a target above it, but 6 seconds for one below.
  if (apart_ < (way.y > 0 ? kTimeout : 2 * kTimeout)) return false;
  apart_ = 0;
  if (way.y > 0) {
    // The speed that reaches `kRoom` points above the ledge, from v² = 2gh. With a gravity of 1
    // and a ledge 48 points higher, it is √(2 · 72) = 12, and the top is reached after 12 frames.
    // A target 60 points to the side then needs 5 points per frame.
    const float speed = std::sqrt(2 * std::abs(getGravity()) * (way.y + kRoom)),
                frames = speed / std::abs(getGravity());
    setDestinationPosition(targetOfHatred_->getPosition());
    setVelocity({way.x / frames, speed}, true);
  } else if (layer->isMapPostitionSoild(own, true)) {
    setIsOnTerra(false);
    setPosition(own - Point{0, 1});  // below the ledge's ground line, so that the fighter falls
    startFalling();
  }
  return true;
}

void QZSkilledObj::updateGameState(float seconds) {
  // A double can't outlive its master.
  if (isDouble() && !isFightable(master_)) return void(setState(DYING));
  chooseTarget();
  const bool isFree = getState() == IDLE || getState() == family_.approaching;
  if (getIsOutOfControl() || hiddenAway_ || !isFree || !targetOfHatred_) return;
  const bool stays = kind().rooted || kind().approach.way == Approach::STAYS;
  // The leap is tried during the approach, too. Casting is left to `approachTargetSchedule` then,
  // so only an idle fighter goes on from here.
  if ((!stays && leapAfterTarget(seconds)) || getState() != IDLE) return;
  if (stays) turnToTarget();  // other fighters turn while they approach
  if (!tryCastSkill() && !stays) setState(family_.approaching);
}

Point QZSkilledObj::getDestinationOfTarget_impl() const {
  constexpr float kHighest = 140;  // from the ground, higher fighters can't be hit
  constexpr float kFar = 10000;
  const Point own = getPosition();
  if (!targetOfHatred_) return own;
  const Point target = targetOfHatred_->getPosition();
  const auto [way, near] = kind().approach;
  const QZGameLayer* layer = getGameLayer();
  if (way == Approach::STAYS || (way == Approach::KEEPS_OFF && !layer)) return own;
  if (way == Approach::KEEPS_OFF) {
    const Rect view = layer->cameraRegionToMapSpace();
    const bool toTheLeft = own.x < target.x;
    const float room = toTheLeft ? own.x - view.minX() : view.maxX() - own.x;
    // Example with `near` = 100 and a picture from 0 to 568: a fighter at 50 with its target at
    // 120 has only 50 points of room, so it is cornered and heads for 568. With the target at 300,
    // it would go on to 0.
    const bool cornered = std::abs(own.x - target.x) < near && room < near;
    return {toTheLeft != cornered ? view.minX() : view.maxX(), std::min(own.y, target.y + kHighest)};
  }
  if (way == Approach::TARGET) return target;
  const auto chance = qzChance();
  if (way == Approach::BESIDE) return target + Point{30 - 60 * chance, 30 * chance};
  // Stays below the bars at the top of the picture, which rises with a climbing hero.
  constexpr float kPictureEnds = 175, kAboveHero = 20;
  // Example: for a target at height 200, the limit is 220. A body whose top is at 60 lowers it to
  // 160, so that the whole body stays below.
  const float highest = std::max(kPictureEnds, target.y + kAboveHero) - getBodyRect().maxY();
  // From afar, the fighter heads for a place 20 or more points above the target. Once it is near,
  // the place is up to 5000 points to one side, so that it flies past instead of stopping there.
  const Point offset = own.distance(target) > near ? Point{35 - 70 * chance, 20 + 70 * chance}
                                                   : Point{kFar * (chance - .5f), kHighest * (.5f + chance / 2)};
  return {target.x + offset.x, std::min(target.y + offset.y, highest)};
}

void QZSkilledObj::approachTargetSchedule(float seconds) {
  if (getIsOutOfControl()) return;
  const auto rest = [&] {
    // The state can be refused. The fighter then keeps its movement and this schedule.
    if (!setState(IDLE)) return false;
    stopMoving();
    unscheduleObjSelector(&QZSkilledObj::approachTargetSchedule);
    return true;
  };
  if (!isFightable(targetOfHatred_) && rest()) return;
  if (getGravity() == 0) turnToTarget();  // walking fighters turn by themselves
  if (tryCastSkill()) return unscheduleObjSelector(&QZSkilledObj::approachTargetSchedule);
  if (isTargetOfHatredInSight(kind().closeRangeSqr, kind().closeRangeMinSqr, true)) return void(rest());

  setState(MOVING);
  constexpr float kLookAgain = 1;
  approachRetargetTimer_ += seconds;
  // A new place is chosen only about once a second. Otherwise the random offsets of
  // `getDestinationOfTarget_impl` would change in each call, and the fighter would tremble.
  if (approachRetargetTimer_ > kLookAgain) approachRetargetTimer_ = 0, destination_ = kNoPlace;
  if (!hasDestination()) startMoving(), setDestinationPosition(getDestinationOfTarget_impl());
  approachDestination();
}

// --- States

bool QZSkilledObj::newStateFilter_impl(int state) const {
  // When DYING begins, the running skill ends. Some skills then set DEAD, but the fighter must not skip DYING.
  if (falling_ && state == DEAD) return false;
  if (state != HURT) return QZGameObj::newStateFilter_impl(state);
  return !getSleep() && !isDead() && !getInvincibleEnabled() &&
         !getSuperArmorEnabled();  // allowed even during the previous HURT state
}

bool QZSkilledObj::currStateInterruptTest_impl(int state) const {
  return state == HURT || QZGameObj::currStateInterruptTest_impl(state);
}

float QZSkilledObj::getStateLasting_impl(int state) const {
  // Casting has no duration of its own, as the steps of the skill decide when it ends.
  return state == family_.casting ? kForever : state == DYING ? 1.5f : state == HURT ? .3f : 0;
}

void QZSkilledObj::setState_impl() {
  const Ref<QZSkilledObj> alive(this);
  // The timer ends whatever state is current when it fires, so one left over from the last state
  // would cut the new one short.
  unscheduleObjSelector(&QZSkilledObj::manualCurrentStateEndTimer);
  if (getState() == DEAD) fall();
  QZGameObj::setState_impl();
  const int state = getState();
  if (state == family_.approaching) {
    setDestinationPosition(getDestinationOfTarget_impl());
    scheduleObjSelector(&QZSkilledObj::approachTargetSchedule, kMoveInterval);
  } else if (state == HURT || state == DYING || state == family_.casting) {
    // A pushed fighter keeps its speed, so the push isn't lost when the hit also hurts it.
    if (!isPushed()) setVelocity(Point{});
    unscheduleObjSelector(&QZSkilledObj::approachTargetSchedule);
  }
  // Set before the skill is interrupted, because `newStateFilter_impl` refuses DEAD only while
  // this is true.
  falling_ = state == DYING;
  if (state == HURT || state == DYING) interruptSkill();
  if (state == DYING) comeBack(), dropKindCompanions();
  // Tested again, because the end of the skill may have removed the fighter. `cleanup` resets the
  // flag, and then no death pose is shown.
  if (std::exchange(falling_, false)) dropWaiting(), switchAnimation(diePose());
  if (state == DEAD) die();
}

void QZSkilledObj::endOfStateLasting_impl(int state) {
  // For a skill, the end of the time is only the end of one step; more steps may follow.
  state == family_.casting ? endStep() : QZGameObj::endOfStateLasting_impl(state);
}

// --- Damage

float QZSkilledObj::takeDamage(int type, float value, bool critical, bool silent) {
  // Passes on the value as it came in, before the base class works out this fighter's own damage.
  passDamageToMaster(nullptr, type, value, critical);
  const float damage = QZGameObj::takeDamage(type, value, critical, silent);
  if (damage != 0) showWound();
  return damage;
}

float QZSkilledObj::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  passDamageToMaster(attacker, type, value, critical);
  const float damage = QZGameObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
  if (isDead()) return 0;
  showWound();
  // Turns the fighter against whoever hit it last, except for a main battle target, which keeps
  // its choice.
  if (!getIsMainBattleTarget() && isFightable(attacker)) setTargetOfHatred(attacker);
  return damage;
}

void QZSkilledObj::showWound() {
  if (auto* sprite = static_cast<QZSkilledSpr*>(getSprite())) sprite->showHP(*this);
}

// --- Running away

void QZSkilledObj::runAway() {
  // Running away is treated as a skill with an id of its own, so a second call during the run does
  // nothing.
  if (currSkillID_ == kRunAway || isDead()) return;
  interruptSkill();
  // The end of the interrupted skill may have killed the fighter.
  if (isDead()) return;
  setState(family_.casting, true);
  currSkillID_ = kRunAway;
  currSkillPhase_ = 0;
  runAway_impl();
}

void QZSkilledObj::runAway_impl() {
  constexpr float kAWindow = 568, kRunning = 1.5f, kGone = 1.8f;
  setOrientation(1);
  setInvincibleEnabled(true, kRunAway);
  // Opens the limits to the right and upwards; otherwise the fighter would be stopped at the edge
  // of its region.
  setLimitationRegion({0, 0, FLT_MAX, FLT_MAX});
  switchAnimation(POSE_WALK);
  movingWithOffset({kAWindow, 0}, kRunning, true);
  // The run takes 1.5 seconds, so the step ends 0.3 seconds after the fighter has arrived.
  endStepAfter(kGone);
}
