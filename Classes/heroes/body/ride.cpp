#include "Classes/heroes/body/ride.h"

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/lib/role_ids.h"
#include "Classes/world/map/game_layer.h"

using Role = QZRoleObj;

/// In fights only the hero that the player controls can ride, also while a curse has changed its shape.
bool Ride::ifUseArtifact() const {
  const bool mayRide = !hero_.getMind() || hero_.getTownLayer();
  return hero_.getHero().getUseArtifact() && hero_.getRidingAllowed() && mayRide && !hero_.getIsOnPK() &&
         isRoleIDValid(static_cast<int>(hero_.getObjData()->id));
}

bool Ride::isAtPeace() const {
  return hero_.getState() == Role::IDLE || hero_.isMovingNaturally() || hero_.isFloatingNaturally();
}

// --- Appearance

/// Returns the riding animation that replaces `animation`. On an artifact that can't fly, a jumping hero keeps its own.
int Ride::poseFor(int animation) const {
  if (!carries_) return animation;
  if (animation == Role::REST) return Role::FLY;
  const bool inAir = animation == Role::JUMP || animation == Role::DOUBLE_JUMP || animation == Role::FALL;
  return animation == Role::RUN || (inAir && flies()) ? Role::FLY_RUN : animation;
}

void Ride::showMovement() {
  const bool inAir = hero_.getGameLayer() && hero_.getState() == Role::IN_AIR;
  hero_.switchAnimation(inAir ? Role::FALL : hero_.getVelocity().x != 0 ? Role::RUN : Role::REST, true);
}

// --- Mounting and dismounting

void Ride::enterMap() {
  floats_ = false;
  const bool carries = ifUseArtifact();
  if (std::exchange(carries_, carries) != carries) showMovement();
}

void Ride::refresh() {
  if (!hero_.getSprite() || hero_.getSleep()) return;
  if (ifUseArtifact()) return isAtPeace() ? mount() : leave();
  carries_ = floats_ = false;
  hero_.unscheduleObjSelector(&Role::artifactCoolDownSchedule);
  showMovement();
}

void Ride::stateChanged() {
  if (!isAtPeace()) leave();
}

static constexpr float kPeace = 5;  // seconds without fighting until the hero mounts again

void Ride::leave() {
  if (!ifUseArtifact() || !hero_.getGameLayer()) return;
  comesIn_ = kPeace;
  hero_.scheduleObjSelector(&Role::artifactCoolDownSchedule, kMoveInterval);
  floats_ = false;
  if (std::exchange(carries_, false) && isAtPeace()) showMovement();
}

void Ride::wait(float seconds) {
  comesIn_ = isAtPeace() ? comesIn_ - seconds : kPeace;
  if (comesIn_ <= 0) mount();
}

void Ride::mount() {
  carries_ = true;
  hero_.unscheduleObjSelector(&Role::artifactCoolDownSchedule);
  if (hero_.getGameLayer() && !hero_.getIsOnTerra() && flies()) sink();
  hero_.switchAnimation(Role::RIDE, true);
}

// --- Flying

bool Ride::flies() const {
  return carries_ && hero_.getRoleInfoDesc()->getArtifact().getArtifactLevel() >= QZArtifactObj::FLYING_LEVEL;
}

void Ride::sink() {
  constexpr float kGently = -.2f;
  floats_ = true;
  hero_.velocity_.y = hero_.getJumpSpeed() * kGently;
}

/// A hero that is already sinking keeps its speed.
void Ride::jumpRelease() { floats_ &= hero_.getVelocity().y <= 0; }
