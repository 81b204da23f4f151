// What comes and goes with a copy: its pet and its magic weapon.
#include "Classes/ai_heroes/fighter.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/fighters/ally.h"

void Fighter::setMagicWeapon(QZMagicWeapon* weapon) { weapon_ = weapon; }

void Fighter::bringCompanions() {
  if (weapon_) weapon_->accompany(*hero_);
  if (getPet()) placeAlly(*getPet(), *hero_);
}

void Fighter::dismissCompanions() {
  if (getPet()) dismissAlly(*getPet());
  if (weapon_) weapon_->cleanup();
}

/// Some only work when he looks at who they are meant for.
bool Fighter::useMagicWeaponNaturally() {
  constexpr float kReach = 600;
  if (!weapon_ || (hero_->getIsOnPK() && !weapon_->canBeCastInPK())) return true;
  if (weapon_->needFaceToTarget() && (!target_ || !hero_->sees(*target_, kReach * kReach, 0, true))) return false;
  weapon_->castSkill();
  return true;
}
