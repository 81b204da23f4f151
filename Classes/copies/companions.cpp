// What comes and goes with a copy: its pet and its magic weapon.
#include "Classes/copies/fighter.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

void Fighter::setMagicWeapon(QZMagicWeapon* weapon) { weapon_ = weapon; }

// The weapon comes along even when no game scene is running, while the pet needs one to be entered
// in. The hero must already be in a game layer, because that layer and his position decide where
// both appear.
void Fighter::bringCompanions() {
  auto* fight = QZGameSceneProtocol::running();
  // It is a generic lambda since the weapon and the pet have different classes. Scheduler, action
  // manager, master and map are set before awake(), so neither wakes up without them.
  const auto bring = [&](auto* one) {
    one->setScheduler(hero_->getScheduler());
    one->setActionManager(hero_->getActionManager());
    one->setMaster(hero_);
    one->addSpriteToMap(hero_->getGameLayer(), hero_->getPosition());
    one->awake();
  };
  if (weapon_) bring(weapon_.get());
  QZGameObj* pet = getPet();
  if (!pet || !fight) return;
  constexpr int kPlayerSide = 1;
  // The pet takes over side, targets, region and delegates from the hero before bring() wakes it.
  pet->setGroupIndex(hero_->getGroupIndex());
  pet->setGroupIndexOfTarget(hero_->getGroupIndexOfTarget());
  pet->setLimitationRegion(hero_->getGameLayer()->getLevelTotalRegion());
  pet->setDelegate(hero_->getDelegate());
  pet->setCollisionDelegate(hero_->getCollisionDelegate());
  bring(pet);
  pet->setOrientation(hero_->getOrientation());
  pet->setHoldsUpLevel(false);
  fight->addElementToPool(hero_->getGroupIndex() == kPlayerSide ? POOL_PLAYER_SIDE_STATIC : POOL_ENEMIES, pet, false);
}

void Fighter::dismissCompanions() {
  // The Ref keeps the pet alive while the delegate and cleanup() let go of it. For a pet that is
  // already asleep no death is reported.
  if (const Ref<QZGameObj> pet = getPet(); pet && !pet->getSleep()) {
    if (QZGameObjDelegate* delegate = pet->getDelegate()) delegate->objIsDead(pet);  // the pools forget it
    pet->cleanup();
  }
  if (weapon_) weapon_->cleanup();
}

/// Some only work when he looks at who they are meant for.
bool Fighter::useMagicWeaponNaturally() {
  constexpr float kReach = 600;
  // True also means that there is nothing to wait for: he has no weapon, or his can't be cast in a
  // PK. False is left for a target that isn't in sight.
  if (!weapon_ || (hero_->getIsOnPK() && !weapon_->canBeCastInPK())) return true;
  // The reach is passed squared: 600 * 600 = 360000.
  if (weapon_->needFaceToTarget() && !isTargetInSight(kReach * kReach, 0, true)) return false;
  weapon_->castSkill();
  return true;
}
