#include "Classes/enemies/enemy_obj.h"

#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_spr.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/motion/actions.h"

namespace {
constexpr int kEnemies = 2, kPlayerSide = 1;                       // groups
constexpr unsigned kRunAway = 994375421;                           // stands in the place of a skill while it flees
constexpr unsigned kLeavesCorpse = 1 << 0, kLeavesGhost = 1 << 1;  // dead_info
enum ANIMATION { REST, WALK, HURT, DIE };
}  // namespace

const QZEnemyData* QZEnemyObj::getEnemyData() const { return static_cast<const QZEnemyData*>(getData()); }

unsigned QZEnemyObj::getResourceNumber() const {
  return getEnemyData()->resource_id ? getEnemyData()->resource_id : getEnemyData()->id;
}

bool QZEnemyObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZGameObj::init(data, scheduler, actionManager)) return false;
  setGroupIndex(kEnemies);
  setGroupIndexOfTarget(kPlayerSide);
  readSkills();
  drawTaoism();
  return true;
}

void QZEnemyObj::drawTaoism() {
  const QZEnemyData& data = *getEnemyData();
  if (data.taoism_pool.empty()) return setTaoismType(0);
  constexpr int kAny = -1, kElements = 8;
  const auto draw = [](size_t count) { return static_cast<int>(static_cast<double>(count) * qzRandomInRangef(0, 1)); };
  const int drawn = data.taoism_pool[static_cast<size_t>(draw(data.taoism_pool.size()))];
  setTaoismType(drawn == kAny ? draw(kElements) + 1 : drawn);
  if (getTaoismType() == 0) return;
  setTaoismExtraPlus(data.taoism_attack_rate);
  setTaoismExtraMinus(data.taoism_defense_rate);
}

void QZEnemyObj::cleanup() {
  const Ref<Object> alive(this);
  const bool dead = isDead();
  QZGameObj::cleanup();
  if (dead) changeStateValueForcibly(ENEMY_STATE_DEAD);  // and stays so, for whoever still looks at it
  targetOfHatred_ = master_ = nullptr;
  setTargetOfDefault(nullptr);
  buffPropPlus_ = {};
  forgetSkill();
}

void QZEnemyObj::objectWillEnterMap() {
  QZGameObj::objectWillEnterMap();
  prepareInitialSkillCD();
}

void QZEnemyObj::scheduleNecessaryObjSelectors() {
  constexpr float kCooldownInterval = .1f;
  QZGameObj::scheduleNecessaryObjSelectors();
  scheduleObjSelector(&QZEnemyObj::skillCooldownSchedule, kCooldownInterval);
}

QZRegionMargin QZEnemyObj::getLimitationRegionMargin() const {
  const Size body = getBodyRect().size;
  return {-body.width / 2, -body.width / 2, 8, body.height};  // it may stand half outside
}

// --- What it is worth: the server may want to see that a boss was as strong as he should be

float QZEnemyObj::getSumHPBase() const {
  const float hp = std::max(1.f, base_.hp + buffPropPlus_.hpPlus);
  QZBattleRecordManager::sharedManager()->recordBossMinHPBase(this, hp);
  return hp;
}

float QZEnemyObj::getSumDef() const {
  const float def = base_.def + buffPropPlus_.defPlus;
  QZBattleRecordManager::sharedManager()->recordBossMinDef(this, def);
  return def;
}

float QZEnemyObj::getSumMagDefRate() const {
  const float rate = base_.magDefRate + buffPropPlus_.magDefRatePlus;
  QZBattleRecordManager::sharedManager()->recordBossMinMagDef(this, rate);
  return rate;
}

// --- Whom it fights

bool QZEnemyObj::isFightable(const QZGameObj* target) const {
  return target && !target->isDead() && !target->getSleep();
}

void QZEnemyObj::setTargetOfHatred(QZGameObj* target) {
  if (target == targetOfHatred_) return;
  targetOfHatred_ = target;
  if (target && !getTargetOfDefault()) setTargetOfDefault(target);
  approachRetargetTimer_ = 0;
}

void QZEnemyObj::chooseTarget() {
  if (!isFightable(targetOfHatred_)) {
    const auto* fight = QZGameSceneProtocol::running();
    QZGameObj* hero = fight ? fight->getCurRole() : nullptr;  // somebody may stand in for the one whom it met first
    setTargetOfHatred(isFightable(getTargetOfDefault()) ? getTargetOfDefault() : isFightable(hero) ? hero : nullptr);
  }
  if (targetOfHatred_ && targetOfHatred_->getCanNotHatred()) setTargetOfHatred(nullptr);
}

void QZEnemyObj::updateGameState(float) {
  chooseTarget();
  if (getIsOutOfControl() || getState() != ENEMY_STATE_IDLE || !targetOfHatred_) return;
  if (!tryCastSkill()) setState(ENEMY_STATE_APPROACH);
}

bool QZEnemyObj::isTargetOfHatredInSight(float maxDistSqr, float minDistSqr, bool needFacing) const {
  if (!targetOfHatred_) return false;
  const Point way = targetOfHatred_->getPosition() - getPosition();
  if (minDistSqr == 0 && way.x == 0) return true;
  if (needFacing && getOrientation() != (way.x > 0 ? 1 : 0)) return false;
  const float distance = getGravity() != 0 ? way.x * way.x : way.dot(way);
  return minDistSqr <= distance && distance < maxDistSqr;
}

Point QZEnemyObj::getDestinationOfTarget_impl() const {
  if (!targetOfHatred_) return getPosition();
  Point place = targetOfHatred_->getPosition();
  if (kind().approach == Approach::BESIDE) {
    const auto chance = static_cast<float>(qzRandomInRangef(0, 1));
    place += {30 - 60 * chance, 30 * chance};
  }
  return place;
}

void QZEnemyObj::approachTargetSchedule(float seconds) {
  if (getIsOutOfControl()) return;
  const auto rest = [&] {
    if (!setState(ENEMY_STATE_IDLE)) return false;
    stopMoving();
    unscheduleObjSelector(&QZEnemyObj::approachTargetSchedule);
    return true;
  };
  if (!isFightable(targetOfHatred_) && rest()) return;
  if (tryCastSkill()) return unscheduleObjSelector(&QZEnemyObj::approachTargetSchedule);
  if (isTargetOfHatredInSight(kind().closeRangeSqr, kind().closeRangeMinSqr, true)) return void(rest());

  setState(ENEMY_STATE_WALK);
  constexpr float kLookAgain = 1;
  approachRetargetTimer_ += seconds;
  if (approachRetargetTimer_ > kLookAgain) approachRetargetTimer_ = 0, destination_ = kNoPlace;
  if (!hasDestination()) startMoving(), setDestinationPosition(getDestinationOfTarget_impl());
  approachDestination();
}

// --- States

bool QZEnemyObj::newStateFilter_impl(int state) const {
  const int now = getState();
  if (getSleep() || now == ENEMY_STATE_DEAD) return false;
  if (isDead() && state != ENEMY_STATE_DEAD && state != ENEMY_STATE_GHOST) return false;
  if (state == ENEMY_STATE_HURT) return !getInvincibleEnabled() && !getSuperArmorEnabled();
  return state != now;
}

bool QZEnemyObj::currStateInterruptTest_impl(int state) const {
  return state == ENEMY_STATE_HURT || state == ENEMY_STATE_GHOST || QZGameObj::currStateInterruptTest_impl(state);
}

float QZEnemyObj::getStateLasting_impl(int state) const {
  switch (state) {
    case ENEMY_STATE_ROLE_SKILL:
    case ENEMY_STATE_DYING:
      return 1.5f;
    case ENEMY_STATE_HURT:
      return .3f;
    case ENEMY_STATE_GHOST:
    case ENEMY_STATE_SKILL:
      return kWithoutEnd;
    default:
      return 0;
  }
}

/// Puts an end to a skill before its time. Its end may kill: whoever goes on after this asks for the state again.
void QZEnemyObj::breakSkillOff() {
  if (const unsigned skill = forgetSkill()) refreshSkillCD(skill), skillEnd(skill);
  purgeInterruptableBulletPool(true);
}

void QZEnemyObj::setState_impl() {
  const Ref<QZEnemyObj> alive(this);
  unscheduleObjSelector(&QZEnemyObj::manualCurrentStateEndTimer);
  const auto stand = [&] {
    if (!isPushed()) setVelocity(Point{});
    unscheduleObjSelector(&QZEnemyObj::approachTargetSchedule);
  };
  QZGameObj::setState_impl();
  switch (getState()) {
    case ENEMY_STATE_HURT:
      stand();
      return breakSkillOff();
    case ENEMY_STATE_DYING:
      stand();
      breakSkillOff();
      if (getState() == ENEMY_STATE_DYING) switchAnimation(DIE);
      return;
    case ENEMY_STATE_DEAD:
      return die();
    case ENEMY_STATE_GHOST:
      return leaveGhost();
    case ENEMY_STATE_SKILL:
      return stand();
    case ENEMY_STATE_APPROACH:
      setDestinationPosition(getDestinationOfTarget_impl());
      scheduleObjSelector(&QZEnemyObj::approachTargetSchedule, kMoveInterval);
      return;
    default:
      return;
  }
}

void QZEnemyObj::endOfStateLasting_impl(int state) {
  if (state == ENEMY_STATE_DYING && hasGhost()) return void(setState(ENEMY_STATE_GHOST));
  if (state == ENEMY_STATE_GHOST) return void(setState(ENEMY_STATE_DEAD));
  if (state != ENEMY_STATE_SKILL) return QZGameObj::endOfStateLasting_impl(state);

  if (skillHasNextPhase(currSkillID_, currSkillPhase_)) return castSkill(currSkillID_, currSkillPhase_ + 1);
  const unsigned skill = forgetSkill();
  const bool gone = skill == kRunAway;
  if (skill && !gone) refreshSkillCD(skill), skillEnd(skill);
  if (getState() != ENEMY_STATE_SKILL) return;  // that was its death
  purgeInterruptableBulletPool(false);
  unlockState();
  setState(ENEMY_STATE_IDLE);
  if (gone) leaveFight();
}

// --- Damage and death

float QZEnemyObj::takeDamage(int type, float value, bool critical, bool silent) {
  const float damage = QZGameObj::takeDamage(type, value, critical, silent);
  if (damage != 0) showDamage();
  return damage;
}

float QZEnemyObj::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  const float damage = QZGameObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
  if (isDead()) return 0;
  showDamage();
  if (!getIsMainBattleTarget() && isFightable(attacker)) setTargetOfHatred(attacker);
  return damage;
}

void QZEnemyObj::showDamage() {
  if (auto* sprite = static_cast<QZEnemySpr*>(getSprite())) sprite->updateEnemyHp(*this);
}

bool QZEnemyObj::leavesSomething() const { return getEnemyData()->dead_info & (kLeavesCorpse | kLeavesGhost); }

bool QZEnemyObj::hasGhost() const { return getEnemyData()->dead_info & kLeavesGhost; }

void QZEnemyObj::die() {
  QZMovableSpr* body = getSprite();
  if (body && getEnemyData()->dead_info & kLeavesCorpse) {
    body->setUserObject(this);  // others may still make something of it
    releaseSprite();
  }
  cleanup();
}

void QZEnemyObj::leaveGhost() {
  setCollisionEnabled(false);
  if (QZMovableSpr* body = getSprite())
    body->runAction(act::forever(act::sequence({act::moveBy(1, {0, 10}), act::moveBy(1, {0, -10})})));
  auto* ghost = QZGhostObj::create(this);
  if (auto* fight = QZGameSceneProtocol::running(); fight && ghost) fight->newEnemyEmitted(ghost, false);
  if (ghost) ghost->setUndragable(true, ghost->getObjID());
}

void QZEnemyObj::revive() {
  constexpr float kHPShare = .1f;
  if (QZMovableSpr* body = getSprite()) body->stopAllActions();
  updateMovableNodePosition();
  changeStateValueForcibly(ENEMY_STATE_IDLE);
  switchAnimation(REST);
  setCollisionEnabled(true);
  const unsigned level = getLevel() + 1;
  getLevelMode() == ENDLESS_LEVEL          ? setLevelInEndlessLevel(level)
  : getLevelMode() == WHEEL_FIGHTING_LEVEL ? setLevelInWheelFightingLevel(level)
                                           : setLevel(level);
  setHP(kHPShare * getSumHPBase());
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objHPChanged(this), delegate->objMPChanged(this);
}

// --- Running away

void QZEnemyObj::runAway() {
  if (currSkillID_ == kRunAway || isDead()) return;
  breakSkillOff();
  if (isDead()) return;
  setState(ENEMY_STATE_SKILL, true);
  currSkillID_ = kRunAway;
  currSkillPhase_ = 0;
  runAway_impl();
}

void QZEnemyObj::runAway_impl() {
  constexpr float kAWindow = 568, kRunning = 1.5f, kGone = 1.8f;
  setOrientation(1);
  setInvincibleEnabled(true, kRunAway);
  setLimitationRegion({0, 0, FLT_MAX, FLT_MAX});
  switchAnimation(WALK);
  movingWithOffset({kAWindow, 0}, kRunning, true);
  endPhaseAfter(kGone);
}

void QZEnemyObj::leaveFight() {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight) return;
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES}) fight->removeElementFromPool(pool, this, true);
  fight->enemyRanAway(this);  // it may come again
}
