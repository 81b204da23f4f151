/*
 * Takes a hero's body through its stay on a map: setup, entry, state changes, defeat and revival.
 * For states, one function filters which may be entered, another tells which may break off the
 * current one, `setState_impl` acts on the new state, and `endOfStateLasting_impl` picks the one
 * that follows. Casting, gauge and ride keep their own progress and are told of the changes from
 * here. A mind, if set, is told of entering, leaving and interrupted skills; without one the
 * player is in control. Objects that the hero controls end when it leaves the map or is cleaned
 * up.
 */
#include "Classes/heroes/body/role_obj.h"

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/core/lists.h"

QZRoleObj::QZRoleObj() = default;
QZRoleObj::~QZRoleObj() = default;

bool QZRoleObj::init(Hero* hero, Scheduler* scheduler, ActionManager* actionManager, const QZRoleData* body) {
  if (!hero) return false;
  hero_ = hero;
  // `body` replaces only the record given to the base class. Level and MP still come from the hero
  // itself.
  if (!QZGameObj::init(body ? body : &hero->getData(), scheduler, actionManager)) return false;
  hero->setBody(this);
  setGroupIndex(PLAYER_GROUP);
  setGroupIndexOfTarget(FOE_GROUP);
  // Calls the base class directly, since the override would send the level back to the Hero it was
  // just read from.
  QZGameObj::setLevel(static_cast<unsigned>(hero->getLevel()));
  mp_ = getSumMPBase();
  refreshTaoismBaseInfo();
  return true;
}

void QZRoleObj::setMind(QZIntelligentRoleProtocol* mind) {
  mind_ = mind;
  setCameraPushEnabled(!mind);
}

void QZRoleObj::leaveLoot(Point place) {
  if (mind_) mind_->leaveLoot(*this, place);
}

QZRoleObj* QZRoleObj::fighting() {
  const auto* fight = QZGameSceneProtocol::running();
  // The cast is unchecked, so the current role of a running scene must be a QZRoleObj.
  return fight ? static_cast<QZRoleObj*>(fight->getCurRole()) : nullptr;
}

void QZRoleObj::objectWillEnterMap() {
  casting_.forget();  // first, since some skills of all fighters begin with a cooldown
  QZGameObj::objectWillEnterMap();
  hero_->setBody(this);  // another body may have acted for the hero since
  QZGameObj::setLevel(static_cast<unsigned>(hero_->getLevel()));
  // The level and the skills' attributes come before HP and MP are filled, so that the maxima read
  // next can include them.
  QZSkillManager::sharedManager()->addAttributesToRole(hero_);
  setHP(getSumHPBase());
  mp_ = getSumMPBase();
  gauge_.leaveHyperState();
  gauge_.set(0);
  stopsOnLanding_ = false;
  velocity_ = {};  // speed left over from before another hero took its place
  setDestinationPosition(kNoPlace);
  jumpsLeft_ = kJumps;
  if (!mind_) setIsOnPK(false);  // an AI hero's creator has already set this
  setCameraPushEnabled(!mind_);
}

void QZRoleObj::objectDidEnterMap() {
  ride_.enterMap();
  if (mind_) mind_->entered(*this);
}

void QZRoleObj::objectWillExitMap() {
  // Ending the objects or telling the mind could release the last other reference to the hero, so
  // this one holds it until the end.
  const Ref<Object> alive(this);
  endControllableObjs();
  if (mind_) mind_->left(*this);
}

void QZRoleObj::updateGameState(float seconds) {
  if (mind_) mind_->decide(*this, seconds);
}

void QZRoleObj::scheduleNecessaryObjSelectors() {
  QZGameObj::scheduleNecessaryObjSelectors();
  if (!getSprite() || isDead()) return;
  // The interval is part of the recovery rate: `autoRecoverSchedule` adds the full amount at each
  // call, without multiplying it by the seconds.
  scheduleObjSelector(&QZRoleObj::autoRecoverSchedule, 1);
  scheduleObjSelector(&QZRoleObj::skillCooldownSchedule, kMoveInterval);
}

void QZRoleObj::cleanup() {
  const Ref<Object> alive(this);
  // Saved before the base class cleans up, for `revive` to restore.
  lastOrientation_ = getOrientation();
  endControllableObjs();
  QZGameObj::cleanup();
  casting_.forget();
  // These bonuses belong to the Hero, which can outlive this body, so they would carry over to its
  // next one.
  hero_->getBuffPropPlus() = {};
}

// --- Objects that the hero controls

namespace {

bool hasEnded(const QZMovableObj& one) {
  const auto* bullet = dynamic_cast<const QZBulletObj*>(&one);
  return bullet ? bullet->getState() == QZBulletObj::VANISHED : one.getSleep();
}

void end(QZMovableObj& one) {
  auto* bullet = dynamic_cast<QZBulletObj*>(&one);
  bullet ? bullet->vanish() : one.cleanup();
}

}  // namespace

void QZRoleObj::addControllableObj(QZMovableObj* one) {
  // Ended objects are dropped only here, so the list may hold some in the meantime.
  // `controllableObjByID` skips them.
  std::erase_if(controlled_, [](const auto& old) { return hasEnded(*old); });
  controlled_.emplace_back(one);
}

void QZRoleObj::removeControllableObject(QZMovableObj* one) {
  // The list may own the last reference, and `end` still needs the object after its removal. An
  // object that isn't in the list is left alone.
  const Ref<QZMovableObj> alive(one);
  if (removeFrom(controlled_, one)) end(*one);
}

void QZRoleObj::endControllableObjs() {
  // The list is emptied first, so that an object which is removed from it while ending can't
  // disturb this loop.
  for (const auto& one : std::exchange(controlled_, {})) end(*one);
}

QZMovableObj* QZRoleObj::controllableObjByID(unsigned id) const {
  return findIf(controlled_, [=](const auto& one) { return !hasEnded(*one) && one->getData()->id == id; });
}

// --- States

bool QZRoleObj::newStateFilter_impl(int state) const {
  // The order of these checks matters. Death comes before the pause, so a paused hero can still
  // enter DYING but not ATTACKING, and from DYING only DEAD follows.
  const int now = getState();
  if (getSleep() || now == DEAD) return false;
  if (now == DYING) return state == DEAD;
  if (state == DYING || state == DEAD) return true;
  if (getIsPaused()) return false;
  if (state == HURT && (getInvincibleEnabled() || getSuperArmorEnabled())) return false;
  // In the air IN_AIR may follow itself, which lets a second jump choose its animation anew.
  if (getIsOnTerra()) return state != now;
  // A hero must land before it walks, and finish an attack before the next.
  return state != IDLE && state != MOVING && state != RUNNING && !(state == ATTACKING && now == ATTACKING);
}

bool QZRoleObj::currStateInterruptTest_impl(int state) const {
  if (QZGameObj::currStateInterruptTest_impl(state)) return true;
  const int now = getState();
  // A recovering hero can break off into anything except HURT, unless the base class permits that
  // too.
  return now == RECOVERING ? state != HURT : state == HURT && (now == ATTACKING || now == CASTING);
}

float QZRoleObj::getStateLasting_impl(int state) const {
  const auto lasting = [&](unsigned id) {
    const HeroSkill* skill = skillSet().find(id);
    return skill ? skill->lasting : 0;
  };
  switch (state) {
    case ATTACKING:
      return getIsOnTerra() ? lasting(casting_.getNextBlow()) : kBlowInAir;
    case CASTING:
      return lasting(casting_.getSkill());
    case HURT:
    case RECOVERING:
      // A hit takes .3 seconds of HURT and then .3 of RECOVERING, so .6 until the hero is idle
      // again.
      return .3f;
    case DYING:
      return 1;
    default:
      return 0;
  }
}

void QZRoleObj::endOfStateLasting_impl(int state) {
  if (state == HURT) {
    setState(RECOVERING);
  } else if (state == ATTACKING || state == RECOVERING || state == CASTING) {
    casting_.end(false);
    // Only a skill can pass into walking, and only if the hero still has horizontal speed and an
    // endless destination, marked by an x of FLT_MAX or -FLT_MAX.
    const bool runsOn = state == CASTING && velocity_.x != 0 && movesWithoutDestination();
    setState(!getIsOnTerra() ? IN_AIR : runsOn ? MOVING : IDLE);
  } else {
    QZGameObj::endOfStateLasting_impl(state);
  }
}

void QZRoleObj::setState_impl() {
  const Ref<QZRoleObj> alive(this);
  ride_.stateChanged();
  QZGameObj::setState_impl();
  switch (getState()) {
    case ATTACKING:
      return casting_.startAttack();
    case HURT: {
      if (!isPushed()) clearImpulse(), setVelocity(Point{});  // otherwise the hero keeps the speed of the push
      // Read before `end`, which finishes the action that the button belongs to.
      const unsigned disturbed = casting_.getButton();
      casting_.end(true);
      if (mind_ && disturbed) mind_->hurtDuring(*this, disturbed);
      return;
    }
    case DYING:
      setVelocity(Point{});
      casting_.end(true);
      gauge_.leaveHyperState();
      return switchAnimation(TOMB);
    case DEAD:
      purgeInterruptableBulletPool(true);
      return cleanup();
    case RUNNING:
      return switchAnimation(RUN);
    case IN_AIR:
      // When rising with one of the two jumps left the hero shows JUMP, with none left
      // DOUBLE_JUMP.
      return switchAnimation(velocity_.y <= 0 ? FALL : jumpsLeft_ > 0 ? JUMP : DOUBLE_JUMP);
    default:
      return;
  }
}

void QZRoleObj::revive() {
  // The state is forced because `newStateFilter_impl` lets nothing follow DEAD.
  changeStateValueForcibly(IDLE);
  setOrientation(lastOrientation_);
  switchAnimation(REST);
  endPause();
  setCollisionEnabled(true);
  if (QZGameObjDelegate* delegate = getDelegate()) {
    delegate->objHPChanged(this);
    delegate->objMPChanged(this);
    delegate->objHyperEnergyChanged(this);
  }
  battles().applyBuffToGameObj(AFTER_REVIVAL, this, nullptr);
}
