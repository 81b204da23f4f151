#include <cmath>

#include "Classes/pets/body/pet_object.h"
#include "Classes/world/field/game_scene_protocol.h"

// How a pet keeps up with its master, and finds somebody to fight near him.

namespace {

constexpr float kOutOfFollow = 480;    // beside him at once
constexpr float kHighJump = 160;       // it can't hop so high
constexpr float kLetsGo = 120;         // so far from its master it fights nobody: he would wait for them in vain
constexpr float kLookEvery = 1;        // seconds, for somebody to fight
constexpr Point kBesideMaster{0, 10};  // it lands there

}  // namespace

void QZPetObject::setMaster(QZGameObj* master) {
  refreshMastersPace(false);
  QZSkilledObj::setMaster(master);
  if (!master) return;
  setGroupIndex(master->getGroupIndex());
  setGroupIndexOfTarget(master->getGroupIndexOfTarget());
  refreshMastersPace(getGameLayer());
}

/// With some of them he goes faster; when they part he is as slow as before.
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

/// Too far away to walk, or higher than it can hop.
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

/// False: it can't stop what it does.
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

/// A wild one is its master's affair: his gourd may need a while.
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

/// Looks for a foe near the pet and its master, once a second. Does nothing while the pet has a target.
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

/// A fight, a fall or its master's side ends it.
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
  // Or it would stand still before its next way.
  setVelocity({0, getVelocity().y});
  setDestinationPosition(kNoPlace);
  if (getState() == MOVING || getState() == FOLLOWING) setState(IDLE);
}

/// There it may go up and down, too.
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

/// On shorter legs than enemies have; and it leaves behind whatever works on it.
void QZPetObject::runAway_impl() {
  constexpr float kAWindow = 568, kRunning = 2.5f, kGone = 3;
  removeBuff(static_cast<const QZBuffData*>(nullptr), true);
  QZSkilledObj::runAway_impl();
  movingWithOffset({kAWindow, 0}, kRunning, true);
  endStepAfter(kGone);
}
