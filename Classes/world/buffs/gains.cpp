/*
 * Raises or lowers a fighter's attributes in two ways. Gain adds an amount to one bonus of the
 * target at each launch, remembers the sum and subtracts it at the end, so that gains from several
 * buffs add up. Factor remembers no change: at each launch and at the end, it goes through the
 * target's buffs, joins the values of those with the same apply function and sets the result. The
 * BuffClass constants tie record names to these classes and their arguments.
 */
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/objects/damage_info.h"
#include "Classes/world/objects/game_obj.h"

// Buffs that raise or lower attributes.

namespace {

enum Targets { kHero = 1, kPet = 2, kEnemy = 4 };  // the kinds of fighters that a buff affects

bool isAffected(const QZGameObj& target, int targets) {
  const DATA_TYPE type = target.getData()->type;
  return targets & (type == ROLE_DATA ? kHero : type == PET_DATA ? kPet : kEnemy);
}

/// A function that returns the change for this target. `effect` is the buff's value.
using Amount = float (*)(const QZGameObj&, float effect);
float plain(const QZGameObj&, float effect) { return effect; }
float whole(const QZGameObj&, float effect) { return std::trunc(effect); }
float less(const QZGameObj&, float effect) { return -effect; }
// Cuts off the fraction, so that the HP base changes by whole points: 1250 * 0.25 = 312.5 gives
// 312.
float ofHP(const QZGameObj& target, float effect) { return std::trunc(target.getSumHPBase() * effect); }
float ofStr(const QZGameObj& target, float effect) { return target.getSumStr() * effect; }
float ofDef(const QZGameObj& target, float effect) { return target.getSumDef() * effect; }

class Gain : public QZBuffObj {
 public:
  Gain(QZGameObj::BONUS bonus, int targets, Amount amount) : bonus_(bonus), targets_(targets), amount_(amount) {}

 protected:
  void launchEffect_impl(float) override {
    if (isAffected(*getTarget(), targets_)) change(amount_(*getTarget(), getEffectValue()));
  }
  // Goes through the virtual `change`, so FilledGain takes back the current points as well. For a
  // target that wasn't affected, gained_ is 0 and nothing happens.
  void cleanupLaunchEffect() override { change(-gained_); }
  virtual void change(float by) {
    QZCookedNum<float>* bonus = getTarget()->getBuffBonus(bonus_);
    if (!bonus || by == 0) return;
    *bonus += by;
    gained_ += by;
    getTarget()->refreshProperties();
  }

 private:
  QZGameObj::BONUS bonus_;
  int targets_;
  Amount amount_;
  // Holds the amounts really added. A share of the strength, worked out again at the end, could
  // differ from what was given.
  float gained_ = 0;  // sum of all launches
};

/// Raises the maximum and the current HP (or MP). The end takes both back, but leaves at least 1.
class FilledGain final : public Gain {
 public:
  explicit FilledGain(QZGameObj::BONUS bonus, int targets)
      : Gain(bonus, targets, whole), isHP_(bonus == QZGameObj::HP_BASE) {}

 private:
  void change(float by) override {
    QZGameObj& target = *getTarget();
    // Read before Gain::change, which refreshes the properties. With 80 HP, a value of 50 gives
    // 130. If the fighter is down to 30 at the end, 30 - 50 is raised to 1.
    const float points = std::max(1.f, (isHP_ ? target.getHP() : target.getMP()) + by);
    Gain::change(by);
    // A dead target keeps its HP, since the minimum of 1 would bring it back to life.
    if (by == 0 || target.isDead()) return;
    isHP_ ? target.setHP(points) : target.setMP(points);
    target.refreshProperties();
  }
  bool isHP_;
};

using G = QZGameObj;
const BuffClass<FilledGain> hpAndBase("QZBuffImproveHpAndBase", G::HP_BASE, kHero | kPet),
    mpAndBase("QZBuffImproveMpAndBase", G::MP_BASE, +kHero);
const BuffClass<Gain> str("QZBuffImproveStr", G::STR, kHero | kPet, plain),
    def("QZBuffImproveDef", G::DEF, +kHero, plain), hpRecover("QZBuffImproveHpRecover", G::HP_RECOVER, +kHero, plain),
    petCritical("QZBuffImprovePetCrit", G::CRITICAL, +kPet, plain),
    hpByPercent("QZBuffImproveHpBaseByPercent", G::HP_BASE, kHero | kPet, ofHP),
    strByPercent("QZBuffImproveStrByPercent", G::STR, kHero | kPet, ofStr),
    defByPercent("QZBuffImproveDefByPercent", G::DEF, kHero | kPet, ofDef),
    lessDamage("QZBuffDecreateseDamageByPercent", G::SELF_DAMAGE, +kPet, less),
    lessDef("QZDebuffDecreaseDef", G::DEF, +kEnemy, less),
    lessMagDef("QZDebuffDecreaseMagdef", G::MAG_DEF, +kEnemy, less);

// --- Factors that all buffs of a kind determine together

class Factor : public QZBuffObj {
 public:
  using Join = float (*)(float, float);
  using Apply = void (*)(QZGameObj&, float);
  Factor(float none, Join join, Apply apply) : none_(none), join_(join), apply_(apply) {}

 protected:
  void launchEffect_impl(float) override { applyAll(); }
  void cleanupLaunchEffect() override { applyAll(); }

 private:
  void applyAll() {
    float all = none_;
    for (const auto& buff : getTarget()->getBuffArray()) {
      const auto* other = dynamic_cast<const Factor*>(buff.get());
      // Buffs belong together if they share apply_, whatever their record names. So a healMore of
      // 1.5 and a healLess of 0.8 give 1 * 1.5 * 0.8 = 1.2.
      if (other && other->isActing() && other->apply_ == apply_) all = join_(all, other->getEffectValue());
    }
    apply_(*getTarget(), all);
  }

  float none_;
  Join join_;
  Apply apply_;
};

float times(float a, float b) { return a * b; }
float latest(float, float b) { return b; }
void multiplyHealing(QZGameObj& target, float percent) { target.setHealPercent(percent); }
void multiplyDamage(QZGameObj& target, float factor) { target.setDamageMultiplicator(factor); }
void attack(QZGameObj& target, float value) {
  if (auto* bonus = isAffected(target, kPet) ? target.getBuffBonus(G::ATTACK) : nullptr) *bonus = value;
}

/// Multiplies the damage that the target takes. With a duration of -1, it ends after some hits instead.
class DamageIncrease final : public Factor {
 public:
  DamageIncrease() : Factor(1, latest, multiplyDamage) {}

 private:
  void launchEffect_impl(float seconds) override {
    if (getDuration() == -1) observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &DamageIncrease::onDamage);
    Factor::launchEffect_impl(seconds);
  }
  void cleanupLaunchEffect() override {
    events().forget(this);
    Factor::cleanupLaunchEffect();
  }
  // Keeps the buff from ending right after its launch, even when only hits will end it.
  bool isAnyLifeControllerActived_impl() const override { return true; }
  void onDamage(QZDamageInfo* hit) {
    // The event reports hits on other fighters too, and those don't count. With remainingLaunches_
    // at 3, the third hit on the target brings it to 0 and ends the buff.
    if (hit->target == getTarget() && --remainingLaunches_ <= 0) end();
  }
};

const BuffClass<Factor> healMore("QZBuffHealIncerase", 1.f, times, multiplyHealing),
    healLess("QZDebuffHealReduction", 1.f, times, multiplyHealing),
    petDamage("QZBuffImprovePetDamage", 0.f, latest, attack);
const BuffClass<DamageIncrease> damageEnhance("QZDebuffDamageEnhanceByRate");

}  // namespace
