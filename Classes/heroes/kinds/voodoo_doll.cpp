/*
 * Implements a decoy that stands on its target's side of the fight and hands each hit it takes to
 * that target, showing the resulting damage on itself. After init, appear must supply the target
 * and place the doll on the map; from then on updates make it chase the target. It ends when its
 * time is up or when the target can no longer be fought, and both ways lead through lifeEndsTimer.
 */
#include "Classes/heroes/kinds/voodoo_doll.h"

#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/rounding.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/tokens/token_node.h"

bool QZVoodooDoll::init(QZRoleObj* caster) {
  caster_ = caster;
  const auto* record = gameData().getData<QZRoleData>(kRecord);
  return QZGameObj::init(record, caster->getScheduler(), caster->getActionManager());
}

// --- Life cycle

void QZVoodooDoll::appear(QZGameObj& target) {
  target_ = &target;
  // The doll joins the target's group and aims at the caster's, so the caster's side can treat it
  // as a foe.
  setGroupIndex(target.getGroupIndex());
  setGroupIndexOfTarget(caster_->getGroupIndex());
  setLimitationRegion(target.getLimitationRegion());
  // Cleanup reports the doll's end to this delegate, so it has to be set before the doll can end.
  setDelegate(caster_->getDelegate());
  setCollisionDelegate(caster_->getCollisionDelegate());
  setHoldsUpLevel(false);
  addSpriteToMap(caster_->getGameLayer(), caster_->getPosition());
  setCanNotHatred(true);
  setSuperArmorEnabled(true, kRecord);
  setOrientation(caster_->getOrientation());
  awake();
  if (auto* fight = QZGameSceneProtocol::running())
    fight->addElementToPool(getGroupIndex() == PLAYER_GROUP ? POOL_PLAYER_SIDE_STATIC : POOL_ENEMIES, this, true);
}

void QZVoodooDoll::scheduleNecessaryObjSelectors() {
  constexpr float kLifetime = 10, kOnPK = 6;
  QZGameObj::scheduleNecessaryObjSelectors();
  // The doll lasts 6 seconds if its caster is in PK, otherwise 10, also when the caster is already
  // gone.
  scheduleObjSelectorOnce(&QZVoodooDoll::lifeEndsTimer, caster_ && caster_->getIsOnPK() ? kOnPK : kLifetime);
}

void QZVoodooDoll::lifeEndsTimer(float) {
  // Removal may drop the last other reference to the doll, so this one keeps it alive until the
  // method returns.
  const Ref<QZGameObj> alive(this);
  // With a caster, the doll is removed through it, so that the caster doesn't go on controlling
  // it; without one, it cleans up itself.
  caster_ ? caster_->removeControllableObject(this) : cleanup();
}

void QZVoodooDoll::cleanup() {
  const Ref<QZGameObj> alive(this);
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objIsDead(this);  // removes it from the fight's lists
  QZGameObj::cleanup();
}

/// Runs to its target's position of a moment ago.
void QZVoodooDoll::updateGameState(float seconds) {
  constexpr float kLooksAgain = 1, kThere = 5;
  if (!isFightable(target_)) return lifeEndsTimer(0);
  destinationRefreshTime_ += seconds;
  // While the doll is on its way, it picks a new destination at most once a second; without a
  // destination, it looks on every update.
  if (hasDestination() && destinationRefreshTime_ < kLooksAgain) return;
  destinationRefreshTime_ = 0;
  // Only the horizontal distance counts: with the doll at x 296 and the target at 300, it stays
  // where it is.
  if (std::abs(target_->getPosition().x - getPosition().x) > kThere) moveToDestinationNaturally(target_->getPosition());
}

// --- Hits passed on to the target

float QZVoodooDoll::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  constexpr float kOnPK = .25f;
  if (!isFightable(target_)) return 0;
  // The hit can end the target, and the doll with it, so both are held until the end of the
  // method.
  const Ref<QZGameObj> alive(this), target(target_);
  if (caster_ && caster_->getIsOnPK()) value *= kOnPK;
  // The target works out the real loss. In PK a hit of 100 reaches it as 25; if it then loses 20,
  // the doll records, shows and returns 20.
  const float taken = target->takeDamageFromAttacker(attacker, type, value, critical, silent);
  battleRecord().recordSufferDamage(taken, target, this);
  // A silent hit leaves out the spark, but its number still appears.
  if (!silent) addEffectToken_impl(TOKEN_SPARK);
  addNumberToken_impl(taken, critical ? TOKEN_CRITICAL : TOKEN_DAMAGE);
  // Checked again because this very hit may have finished the target; the doll then goes at once
  // instead of at the next update.
  if (!isFightable(target_)) lifeEndsTimer(0);
  return taken;
}

float QZVoodooDoll::takeDamage(int type, float value, bool critical, bool silent) {
  // Damage without an attacker takes the same path, so it also reaches the target and is reduced
  // in PK.
  return takeDamageFromAttacker(nullptr, type, value, critical, silent);
}

// --- Picture

QZSkeletonAnimation::KeyMap QZVoodooDoll::composeSkeletonAniMap() {
  return {{IDLE, {"rest", true}}, {MOVING, {"walk", true}}};
}

void QZVoodooDoll::addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) {
  showTokenOnMap(type == TOKEN_SPARK ? _tokenSpark(2) : _tokenMiss(), getGameLayer(), getObjCenter());
}

void QZVoodooDoll::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  constexpr Point kAbove{0, 20};
  const int number = cutToInt(std::abs(value));
  // Damage that cuts to 0 shows no number.
  if (number)
    showNumberOnMap(_tokenDamageOnEnemy(number, type == TOKEN_CRITICAL), getGameLayer(), getObjCenter() + kAbove);
}
