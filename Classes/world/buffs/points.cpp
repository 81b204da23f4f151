/*
 * Changes HP or MP through one small function for each kind of effect. Points holds nothing but
 * its function pointer, and each launch hands that function the buff, the target and the effect
 * value. The share functions turn the value into points and call the plain ones, so the limits
 * stand in one place.
 */
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/objects/game_obj.h"

// Buffs that change HP or MP at each launch. The end undoes nothing.

namespace {

class Points final : public QZBuffObj {
 public:
  using Work = void (*)(QZBuffObj&, QZGameObj& target, float effect);
  explicit Points(Work work) : work_(work) {}

 private:
  void launchEffect_impl(float) override { work_(*this, *getTarget(), getEffectValue()); }
  Work work_;
};

bool isHero(const QZGameObj& target) { return target.getData()->type == ROLE_DATA; }

void heal(QZBuffObj&, QZGameObj& target, float effect) {
  if (target.getCanIncreaseHPBySkill()) target.increaseHP(effect, true);
}
void healShare(QZBuffObj& buff, QZGameObj& target, float effect) { heal(buff, target, target.getSumHPBase() * effect); }
void giveMana(QZBuffObj&, QZGameObj& target, float effect) {
  if (isHero(target)) target.increaseMP(effect, true, false);
}
void giveManaShare(QZBuffObj& buff, QZGameObj& target, float effect) {
  giveMana(buff, target, target.getSumMPBase() * effect);
}

/// Takes HP, but only from a hero, and leaves at least 1.
void takeHP(QZBuffObj&, QZGameObj& target, float effect) {
  // With 30 HP and an effect of 50, min(50, 29) takes 29 and leaves 1.
  if (isHero(target)) target.increaseHP(-std::min(effect, target.getHP() - 1), true);
}
void takeHPShare(QZBuffObj& buff, QZGameObj& target, float effect) {
  // A share of 0.1 of an HP base of 1000 asks for 100. takeHP then limits that to the current HP
  // less 1.
  takeHP(buff, target, target.getSumHPBase() * effect);
}
void takeMana(QZBuffObj&, QZGameObj& target, float effect) {
  if (isHero(target)) target.increaseMP(-std::min(effect, target.getMP() - 1), true, false);
}

/// Deals damage that can kill the target.
void wound(QZBuffObj& buff, QZGameObj&, float effect) { buff.wound(effect); }

// A kind of buff is a record name paired with a function. Two names may share one, as the first
// two do.
const BuffClass<Points> recoverHp("QZBuffRecoverHp", heal), improveHp("QZBuffImproveHp", heal),
    recoverHpByPercent("QZBuffRecoverHpByPercent", healShare), recoverMana("QZBuffRecoverMana", giveMana),
    improveMp("QZBuffImproveMp", giveMana), recoverMpByPercent("QZBuffRecoverMpByPercent", giveManaShare),
    decreaseHp("QZDebuffDelayDecreaseHp", takeHP), decreaseHPByPercent("QZDebuffDecreaseHPByPercent", takeHPShare),
    decreaseMp("QZDebuffDelayDecreaseMp", takeMana), damageOverTime("QZDebuffDamageOverTime", wound);

}  // namespace
