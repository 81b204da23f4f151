#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"

// What is switched on for as long as the buff lasts.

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

/// Each buff is a source of its own: another one of its kind goes on.
int64_t source(const QZBuffObj& buff) { return reinterpret_cast<intptr_t>(&buff); }

void armour(QZBuffObj& buff, QZGameObj& target, bool on) { target.setSuperArmorEnabled(on, source(buff)); }
void protect(QZBuffObj& buff, QZGameObj& target, bool on) {
  constexpr uint8_t kPale = 128, kFull = 255;
  target.setInvincibleEnabled(on, source(buff));
  if (QZMovableSpr* sprite = target.getSprite(); sprite && buff.getVisible())
    sprite->setOpacity(target.getInvincibleEnabled() ? kPale : kFull);
}
void disturb(QZBuffObj&, QZGameObj&, bool on) {
  if (auto* fight = QZGameSceneProtocol::running()) fight->disturbControls(on);
}
void mark(QZBuffObj&, QZGameObj& target, bool on) {
  events().post(on ? "GAME_OBJ_DID_BE_MARKED" : "GAME_OBJ_DID_BE_UNMARKED", &target);
}
void onlyShow(QZBuffObj&, QZGameObj&, bool) {}

const BuffClass<Switch> superArmor("QZBuffSuperArmor", armour), invincible("QZBuffInvincible", protect),
    disturbJoystick("QZDebuffDisturbJoystick", disturb), aimMark("QZDebuffAimMark", mark),
    onlyVisionEffect("QZBuffOnlyVisionEffect", onlyShow);

/// A shield takes the blows until it is used up.
class Shield final : public QZBuffObj {
  QZCookedNum<float>* strength() const { return getTarget()->getBuffBonus(QZGameObj::SHIELD); }
  void launchEffect_impl(float) override {
    if (strength()) *strength() += getEffectValue(), armour(*this, *getTarget(), true);
  }
  void cleanupLaunchEffect() override {
    if (strength()) *strength() = std::max(0.f, *strength() - getEffectValue()), armour(*this, *getTarget(), false);
  }
  bool isSpent() const override { return isActing() && strength() && *strength() <= 0; }
};
const BuffClass<Shield> absorbDamage("QZBuffAbsorbDamage");

/// Pace and jumps are slowed by a share; what was taken is given back, whatever else has changed meanwhile.
class Slowing final : public QZBuffObj {
 public:
  explicit Slowing(float slowest) : slowest_(slowest) {}

 private:
  float slowed(float speed) const { return std::max(std::min(speed, slowest_), speed * (1 - getEffectValue())); }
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
  float slowest_, pace_ = 0, jump_ = 0;
};
const BuffClass<Slowing> decreaseSpeed("QZDebuffDecreaseSpeed", .5f), frozenMovability("QZDebuffFrozenMovability", 0.f);

}  // namespace
