// The pet and the magic weapon of an AI hero.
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

/// Some weapons only work if the hero faces their target.
bool Fighter::useMagicWeaponNaturally() {
  constexpr float kReach = 600;
  if (!weapon_ || (hero_->getIsOnPK() && !weapon_->canBeCastInPK())) return true;
  if (weapon_->needFaceToTarget() && (!target_ || !hero_->sees(*target_, kReach * kReach, 0, true))) return false;
  weapon_->castSkill();
  return true;
}
