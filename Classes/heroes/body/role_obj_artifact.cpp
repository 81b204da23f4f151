// He rides his artifact, and from its sixth level on flies with it.
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/world/map/game_layer.h"

namespace {
constexpr float kPeace = 5;  // seconds without a fight until he rides again
}  // namespace

/// In fights only a player's own hero, also while he is cursed into another's shape.
bool QZRoleObj::ifUseArtifact() const {
  constexpr unsigned kHeroes = 5;
  const bool mayRide = !mind_ || getTownLayer();
  return hero_->getUseArtifact() && getRidingAllowed() && mayRide && !getIsOnPK() && getObjData()->id <= kHeroes;
}

bool QZRoleObj::flies() const {
  return getRoleInfoDesc()->getArtifact().getArtifactLevel() >= QZArtifactObj::FLYING_LEVEL;
}

/// The same while he stands on it. One that doesn't fly lets him jump on his own feet.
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
  constexpr float kGently = -.2f;
  floats_ = true;
  velocity_.y = getJumpSpeed() * kGently;
}

void QZRoleObj::interruptAtrifactEffect() {
  if (!ifUseArtifact() || !getGameLayer()) return;
  ridesIn_ = kPeace;
  scheduleObjSelector(&QZRoleObj::artifactCoolDownSchedule, kMoveInterval);
  floats_ = false;
  if (std::exchange(rides_, false) && isCarriedIn(getState())) showHowHeMoves();
}

void QZRoleObj::artifactCoolDownSchedule(float seconds) {
  ridesIn_ = isCarriedIn(getState()) ? ridesIn_ - seconds : kPeace;
  if (ridesIn_ <= 0) mount();
}

void QZRoleObj::rideChanged() {
  refreshLooks();
  if (!getSprite() || getSleep()) return;
  if (ifUseArtifact()) return isCarriedIn(getState()) ? mount() : interruptAtrifactEffect();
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
