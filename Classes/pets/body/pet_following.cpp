#include <cmath>

#include "Classes/pets/body/pet_object.h"
#include "Classes/world/field/game_scene_protocol.h"

// Following the master, and finding enemies near the master.

namespace {

constexpr float kOutOfFollow = 480;    // beyond this it appears beside the master at once
constexpr float kHighJump = 160;       // height of its jump
constexpr float kLetsGo = 120;         // beyond this distance from its master it doesn't fight
constexpr float kLookEvery = 1;        // interval in seconds for finding an enemy
constexpr Point kBesideMaster{0, 10};  // slightly above the ground

}  // namespace

void QZPetObject::setMaster(QZGameObj* master) {
  refreshMastersPace(false);
  QZSkilledObj::setMaster(master);
  if (!master) return;
  setGroupIndex(master->getGroupIndex());
  setGroupIndexOfTarget(master->getGroupIndexOfTarget());
  refreshMastersPace(getGameLayer());
}

/// Some pets make their master faster while they are together.
void QZPetObject::refreshMastersPace(bool together) {
  constexpr float kUsual = 2;
  const bool hurries = together && !getIsClone();
  const float more = hurries ? std::trunc(kUsual * (1 + gain(&PetPropPlus::masterPaceRate))) - kUsual : 0;
  if (QZGameObj* master = getMaster(); master && more != masterHurries_)
    master->setPaceLength(master->getPaceLength() - masterHurries_ + more);
  masterHurries_ = more;
}

void QZPetObject::setLimitationRegion(Rect region) {
  QZSkilledObj::setLimitationRegion(region);
  if (getMaster() && isFightable(this) && positionLimiter(getPosition()) != getPosition()) comeToMaster();
}

void QZPetObject::updateGameState(float seconds) {
  if (getTownLayer()) return followInTown();
  if (task_ == LEAVE && getState() == IDLE) return leaveFight(true);
  if (think(*this, seconds)) return;
  if (isFightable(this) && !isCastingSkillNaturally()) tryCastPassiveSkill();
  if (getMaster() && !isDead() && !getIsOutOfControl()) {
    if (keepUp()) return;
    seekFoe(seconds);
    if (!getTargetOfHatred() && getState() == IDLE) return tryCastBuffSkill(), void(setState(FOLLOWING));
  }
  QZSkilledObj::updateGameState(seconds);
}

/// Returns whether the master is too far away to walk there, or higher than the pet can jump.
bool QZPetObject::isLeftBehind() const {
  const Point way = getMaster()->getPosition() - getPosition();
  return std::abs(way.x) >= kOutOfFollow || way.y >= kHighJump;
}

bool QZPetObject::keepUp() {
  const QZGameObj& master = *getMaster();
  if (getBlockApproach() || !isFightable(&master)) return false;
  if (isLeftBehind() && comeToMaster()) return true;
  if (getTargetOfHatred() && std::abs(master.getPosition().x - getPosition().x) > kLetsGo) {
    setTargetOfDefault(nullptr);
    setTargetOfHatred(nullptr);
    if (isMovingNaturally()) setState(IDLE);
  }
  return false;
}

/// Moves the pet to its master's side at once. Returns false if it can't interrupt its current action.
bool QZPetObject::comeToMaster() {
  if (!setState(IDLE, getState() == IDLE)) return false;
  const QZGameObj& master = *getMaster();
  setTargetOfHatred(nullptr);
  stopMoving();
  setVelocity(Point{});
  setDestinationPosition(kNoPlace);
  setPosition(master.getPosition() + kBesideMaster);
  setOrientation(master.getOrientation());
  setIsOnTerra(false);
  startFalling();
  return true;
}

/// A pet doesn't attack wild pets, so that its master can catch them.
static bool mayBeCaught(const QZGameObj* foe) {
  const auto* wild = dynamic_cast<const QZPetObject*>(foe);
  return wild && !wild->getPet().isOwned() && wild->getPetData().can_be_catched;
}

QZGameObj* QZPetObject::findFoe(const Rect& around) const {
  auto* fight = QZGameSceneProtocol::running();
  const int condition = foesToSeek() << QZGameFieldDetectionDelegate::SCAN_SHIFT;
  QZGameFieldDetectionDelegate::Targets spared;
  QZGameObj* foe = fight ? fight->scanTargets(around, condition, nullptr) : nullptr;
  for (; getPet().isOwned() && mayBeCaught(foe); foe = fight->scanTargets(around, condition, &spared))
    spared.emplace_back(foe);
  return foe;
}

QZGameObj* QZPetObject::seekNaturally(float radius) const {
  return findFoe({getObjCenter() - Point{radius, radius}, Size{2 * radius, 2 * radius}});
}

/// Looks for an enemy near the pet and its master once a second. Does nothing while the pet has a target.
void QZPetObject::seekFoe(float seconds) {
  constexpr float kAhead = 160, kBelow = 50, kAbove = 100;
  if ((sought_ += seconds) < kLookEvery || isFightable(getTargetOfHatred())) return;
  sought_ = 0;
  const Rect own = getAABB();
  const float master = getMaster()->getPosition().x;
  const float left = std::max(own.minX() - kAhead, master - kLetsGo);
  const float right = std::min(own.maxX() + kAhead, master + kLetsGo);
  QZGameObj* foe = findFoe({left, own.minY() - kBelow, right - left, own.size.height + kAbove});
  if (!foe) return;
  if (getState() == FOLLOWING || getState() == MOVING) setState(IDLE);
  setTargetOfHatred(foe);
}

void QZPetObject::followMaster() { scheduleObjSelector(&QZPetObject::followMasterSchedule, kMoveInterval); }

/// Walks to the master. Ends when the pet fights, is hurt, or has arrived.
void QZPetObject::followMasterSchedule(float) {
  const QZGameObj* master = getMaster();
  const bool goesOn = isFightable(master) && !getTargetOfHatred() && !getBlockApproach() &&
                      (getState() == FOLLOWING || getState() == MOVING);
  const float way = goesOn ? master->getPosition().x - getPosition().x : 0;
  if (way * way > kind().closeRangeSqr) {
    setState(MOVING);
    setDestinationPosition(master->getPosition());
    startMoving();
    approachDestination();
    return;
  }
  unscheduleObjSelector(&QZPetObject::followMasterSchedule);
  if (!goesOn && getState() != FOLLOWING) return;
  // Otherwise the pet would pause before it walks on.
  setVelocity({0, getVelocity().y});
  setDestinationPosition(kNoPlace);
  if (getState() == MOVING || getState() == FOLLOWING) setState(IDLE);
}

/// Follows the master in a town, where the pet also walks up and down.
void QZPetObject::followInTown() {
  constexpr float kFaster = 2.4f;
  constexpr Point kBehind{0, 3};
  const QZGameObj* master = getMaster();
  if (!master || !master->getTownLayer()) return;
  const Point way = master->getPosition() - getPosition();
  const bool walks = way.dot(way) > kind().closeRangeSqr;
  if (walks) {
    const float near = std::sqrt(kind().closeRangeSqr) - 1;
    movingWithDestination(master->getPosition() + kBehind - Point{way.x > 0 ? near : -near, 0},
                          kFaster * master->getPaceLength());
  } else if (getVelocity() != Point{}) {
    setVelocity(Point{});
  } else if (std::abs(way.x) >= 1) {
    setOrientation(way.x > 0 ? 1 : 0);
  }
  switchAnimation(walks ? POSE_WALK : POSE_REST);
}

/// Flees like other enemies, but slower, and without buffs.
void QZPetObject::runAway_impl() {
  constexpr float kAWindow = 568, kRunning = 2.5f, kGone = 3;
  removeBuff(static_cast<const QZBuffData*>(nullptr), true);
  QZSkilledObj::runAway_impl();
  movingWithOffset({kAWindow, 0}, kRunning, true);
  endStepAfter(kGone);
}
