// He rides his artifact, and from its sixth level on flies with it.
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/world/map/game_layer.h"

namespace {
// Of a jump's speed
constexpr float kRises = .13f, kSinks = -.2f;
}  // namespace

/// Only a player's own hero, in his own shape.
bool QZRoleObj::ifUseArtifact() const {
  constexpr unsigned kHeroes = 5;
  return hero_->getUseArtifact() && getRidingAllowed() && !mind_ && !getIsOnPK() && getObjData()->id <= kHeroes;
}

bool QZRoleObj::flies() const {
  return getRoleInfoDesc()->getArtifact().getArtifactLevel() >= QZArtifactObj::FLYING_LEVEL;
}

/// The same while he sits on it. One that doesn't fly lets him jump on his own feet.
int QZRoleObj::carried(int animation) const {
  if (animation == REST) return FLY;
  const bool inAir = animation == JUMP || animation == DOUBLE_JUMP || animation == FALL;
  return animation == RUN || (inAir && flies()) ? FLY_RUN : animation;
}

void QZRoleObj::mount() {
  rides_ = true;
  ridesIn_ = 0;
  unscheduleObjSelector(&QZRoleObj::artifactCoolDownSchedule);
  if (getGameLayer() && !getIsOnTerra() && flies()) sink();
  switchAnimation(RIDE, true);
}

void QZRoleObj::sink() {
  floats_ = true;
  velocity_.y = getJumpSpeed() * kSinks;
}

void QZRoleObj::interruptAtrifactEffect() {
  constexpr float kPeace = 5;
  if (!ifUseArtifact() || !getGameLayer()) return;
  ridesIn_ = kPeace;
  scheduleObjSelector(&QZRoleObj::artifactCoolDownSchedule, kMoveInterval);
  floats_ = false;
  if (std::exchange(rides_, false) && isCarriedIn(getState())) showHowHeMoves();
}

/// The time of peace begins when the fighting is over.
void QZRoleObj::artifactCoolDownSchedule(float seconds) {
  if (!isCarriedIn(getState())) return interruptAtrifactEffect();
  if ((ridesIn_ -= seconds) <= 0) mount();
}

void QZRoleObj::rideChanged() {
  refreshLooks();
  if (!getSprite() || getSleep()) return;
  if (ifUseArtifact()) return mount();
  rides_ = floats_ = false;
  unscheduleObjSelector(&QZRoleObj::artifactCoolDownSchedule);
  showHowHeMoves();
}

void QZRoleObj::showHowHeMoves() {
  const bool inAir = getGameLayer() && getState() == IN_AIR;
  switchAnimation(inAir ? FALL : velocity_.x != 0 ? RUN : REST, true);
}

void QZRoleObj::animationFinishedPlaying(QZAnimation* animation) {
  QZGameObj::animationFinishedPlaying(animation);
  if (getCurrentAnimationKey() == RIDE) showHowHeMoves();
}

bool QZRoleObj::jumpAsFloat(int flags) {
  const bool up = flags & JUMP_UP;
  if (!obeys() || (!up && getIsOnTerra())) return false;
  const float speed = speedOf(true);
  const Point velocity{flags & JUMP_RIGHT  ? speed
                       : flags & JUMP_LEFT ? -speed
                                           : 0,
                       up ? getJumpSpeed() * kRises : getVelocity().y};
  if (velocity == velocity_) return false;
  resetAvaliableJumpTimes();
  floats_ |= up;
  setVelocity(velocity, true);
  if (velocity.x != 0) setDestinationPosition({velocity.x > 0 ? kWithoutEnd : -kWithoutEnd, kWithoutEnd});
  setState(IN_AIR, true);
  clearImpulse();
  return true;
}
