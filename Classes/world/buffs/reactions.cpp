/*
 * Lets a buff act when something happens in the fight instead of at its launch. The launch
 * subscribes to one event and the end unsubscribes; in between, onEvent hands each report to a
 * plain function. The reports aren't limited to the buff's own target, so that function must check
 * whether the target or the launcher took part.
 */
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/killings_info.h"
#include "Classes/world/objects/damage_info.h"
#include "Classes/world/objects/game_obj.h"

// Buffs that react to events in the fight.

namespace {

template <class Info>
class Reaction final : public QZBuffObj {
 public:
  using React = void (*)(QZBuffObj&, QZGameObj& target, const Info&, float effect);
  Reaction(Event<Info> event, React react, bool protects) : event_(event), react_(react), protects_(protects) {}

 private:
  void launchEffect_impl(float) override {
    observe(this, event_, &Reaction::onEvent);
    if (protects_) getTarget()->setInvincibleEnabled(true, source());
  }
  void cleanupLaunchEffect() override {
    events().forget(this);
    if (protects_) getTarget()->setInvincibleEnabled(false, source());
  }
  void onEvent(Info* info) {
    // The reaction may end this buff. The reference keeps the object alive until the call returns.
    const Ref<QZBuffObj> alive(this);
    if (const Ref<QZGameObj> target = getTarget()) react_(*this, *target, *info, getEffectValue());
  }

  Event<Info> event_;
  React react_;
  bool protects_;
};

void heal(QZGameObj* fighter, float amount, int source = 0) {
  if (fighter && fighter->getCanIncreaseHPBySkill()) fighter->increaseHP(amount, true, source);
}

void reflect(QZBuffObj& buff, QZGameObj& target, const QZDamageInfo& hit, float effect) {
  // Without the first check, two fighters who both reflect would send the same hit back and forth.
  if (hit.attackType & QZGameObj::REFLECTED || hit.target != &target) return;
  if (!QZGameObj::isFightable(hit.attacker)) return;
  if (hit.amount <= 0) return;  // absorbed by a shield. As a damage, 0 would mean the target's attack value
  // A hit of 200 with an effect of 0.3 sends back 60. The battle record gets the returned amount,
  // not the one asked for.
  const float taken = hit.attacker->takeDamageFromAttacker(&target, QZGameObj::REFLECTED | QZGameObj::UNREDUCED,
                                                           hit.amount * effect, false);
  battleRecord().recordSufferDamage(taken, &target, &buff);
}

void freeze(QZBuffObj&, QZGameObj& target, const QZDamageInfo& hit, float chance) {
  constexpr unsigned kFreeze = 200100;
  // Every hit in the fight takes a random number here. So two devices that see the same fight stay in step.
  if (qzChance() >= chance) return;
  if (hit.attacker == &target && QZGameObj::isFightable(hit.target))
    battles().applyBuffToGameObj(kFreeze, hit.target, &target);
}

void healByHit(QZBuffObj&, QZGameObj& target, const QZDamageInfo& hit, float effect) {
  if (hit.target == &target) heal(&target, hit.amount * effect);
}
void healByLaunchersHit(QZBuffObj& buff, QZGameObj& target, const QZDamageInfo& hit, float effect) {
  // The null check matters: a hit without an attacker would otherwise match a buff without a
  // launcher.
  if (hit.attacker && hit.attacker == buff.getLauncher()) heal(&target, hit.amount * effect);
}
void healByKill(QZBuffObj&, QZGameObj& target, const QZKillingsInfo& kill, float effect) {
  // The effect is a fixed number of points here, while healByHit takes it as a share of the
  // damage.
  if (kill.attacker == &target) heal(&target, effect);
}
void shareHealing(QZBuffObj& buff, QZGameObj& target, const QZHPRecoverInfo& healing, float) {
  constexpr int kShared = 1;  // source of shared healing, which isn't shared again
  // Heals the launcher by the full amount. If two fighters are linked to each other, kShared stops
  // the healing from going round endlessly.
  if (healing.source != kShared && healing.target == &target) heal(buff.getLauncher(), healing.amount, kShared);
}

using OnHit = BuffClass<Reaction<QZDamageInfo>>;
// The last argument makes the target invincible while the buff lasts. Only recoverByHit sets it,
// and its target gains HP from the amount of each hit.
const OnHit counterDamage("QZBuffCounterDamage", QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE, reflect, false),
    freezeByHit("QZBuffProbabilityFreezeTargetByHit", QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, freeze, false),
    recoverByHit("QZBuffRecoverHPByHit", QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE, healByHit, true),
    recoverByObjHit("QZBuffRecoverHPByObjHitTarget", QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, healByLaunchersHit, false);
const BuffClass<Reaction<QZKillingsInfo>> recoverByKill("QZBuffRecoverHPByKillObj", QZ_EVENT_GAME_OBJ_KILLED,
                                                        healByKill, false);
const BuffClass<Reaction<QZHPRecoverInfo>> heartChain("QZBuffRecoverHPByHeartChain", QZ_EVENT_GAME_OBJ_HAS_RECOVERED_HP,
                                                      shareHealing, false);

}  // namespace
