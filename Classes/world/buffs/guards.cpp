#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"

// Buffs that switch something on until they end.

namespace {

class Switch : public QZBuffObj {
 public:
  using Turn = void (*)(QZBuffObj&, QZGameObj& target, bool on);
  explicit Switch(Turn turn) : turn_(turn) {}

 protected:
  void launchEffect_impl(float) override {
    if (!std::exchange(on_, true)) turn_(*this, *getTarget(), true);
  }
  void cleanupLaunchEffect() override { turn_(*this, *getTarget(), on_ = false); }

 private:
  Turn turn_;
  bool on_ = false;
};

void armour(QZBuffObj& buff, QZGameObj& target, bool on) { target.setSuperArmorEnabled(on, buff.source()); }
void protect(QZBuffObj& buff, QZGameObj& target, bool on) { target.setInvincibleEnabled(on, buff.source()); }
void onlyShow(QZBuffObj&, QZGameObj&, bool) {}

const BuffClass<Switch> superArmor("QZBuffSuperArmor", armour), onlyVisionEffect("QZBuffOnlyVisionEffect", onlyShow);

/// A switch that all buffs of a kind share. It stays on until the last of them ends.
class SharedSwitch final : public Switch {
 public:
  using Switch::Switch;

 private:
  void cleanupLaunchEffect() override {
    if (othersOfType().empty()) Switch::cleanupLaunchEffect();
  }
};

void disturb(QZBuffObj&, QZGameObj&, bool on) {
  on ? battles().disturbJoystickLayer() : battles().resetJoystickLayer();
}
void mark(QZBuffObj&, QZGameObj& target, bool on) {
  events().post(on ? "GAME_OBJ_DID_BE_MARKED" : "GAME_OBJ_DID_BE_UNMARKED", &target);
}
const BuffClass<SharedSwitch> disturbJoystick("QZDebuffDisturbJoystick", disturb), aimMark("QZDebuffAimMark", mark);

/// Makes the target invincible. A visible buff also makes its picture pale.
class Invincible final : public Switch {
 public:
  Invincible() : Switch(protect) {}

 private:
  void launchEffect_impl(float seconds) override {
    Switch::launchEffect_impl(seconds);
    showPale(true);
  }
  void cleanupLaunchEffect() override {
    Switch::cleanupLaunchEffect();
    const auto others = othersOfType();
    showPale(std::any_of(others.begin(), others.end(), [](const auto* other) { return other->getVisible(); }));
  }
  void showPale(bool pale) const {
    QZMovableSpr* sprite = getTarget()->getSprite();
    if (sprite && getVisible()) sprite->setOpacity(pale ? 128 : 255);
  }
};
const BuffClass<Invincible> invincible("QZBuffInvincible");

/// A shield that absorbs damage until it is used up.
class Shield final : public QZBuffObj {
  QZCookedNum<float>* strength() const { return getTarget()->getBuffBonus(QZGameObj::SHIELD); }
  /// Returns the shield that the other buffs still have. Damage is taken from this one first.
  float withoutThis() const {
    float others = 0;
    for (const QZBuffObj* other : othersOfType()) others += other->getEffectValue();
    return std::min<float>(*strength(), others);
  }
  void launchEffect_impl(float) override {
    if (strength()) *strength() = withoutThis() + getEffectValue(), armour(*this, *getTarget(), true);
  }
  void cleanupLaunchEffect() override {
    if (strength()) *strength() = withoutThis(), armour(*this, *getTarget(), false);
  }
  bool isSpent() const override { return isActing() && strength() && *strength() <= 0; }
};
const BuffClass<Shield> absorbDamage("QZBuffAbsorbDamage");

/// Slows walking and jumping by a share. The end gives back exactly what was taken.
class Slowing : public QZBuffObj {
 public:
  explicit Slowing(float slowest) : slowest_(slowest) {}

 protected:
  void launchEffect_impl(float) override {
    QZGameObj& target = *getTarget();
    const float pace = slowed(target.getPaceLength()), jump = slowed(target.getJumpSpeed());
    pace_ += target.getPaceLength() - pace;
    jump_ += target.getJumpSpeed() - jump;
    target.setPaceLength(pace);
    target.setJumpSpeed(jump);
  }
  void cleanupLaunchEffect() override {
    QZGameObj& target = *getTarget();
    target.setPaceLength(target.getPaceLength() + pace_);
    target.setJumpSpeed(target.getJumpSpeed() + jump_);
  }

 private:
  float slowed(float speed) const { return std::max(std::min(speed, slowest_), speed * (1 - getEffectValue())); }
  float slowest_, pace_ = 0, jump_ = 0;
};
const BuffClass<Slowing> decreaseSpeed("QZDebuffDecreaseSpeed", .5f);

/// Slows walking and jumping by a share; 1 prevents both. A fighter that is in the air at the end may jump again, so
/// that it can save itself.
class Rooting final : public Slowing {
 public:
  Rooting() : Slowing(0) {}

 private:
  void cleanupLaunchEffect() override {
    Slowing::cleanupLaunchEffect();
    getTarget()->resetAvaliableJumpTimes();
  }
};
const BuffClass<Rooting> frozenMovability("QZDebuffFrozenMovability");

}  // namespace
