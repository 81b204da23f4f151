/*
 * Turns the casting of a magic weapon into buffs for its master. One class gives its list of buffs
 * at once; the other strikes first and gives a shield when the time of that blow's collisions
 * ends. The shield reports its end to the weapon, which then ends the second buff as well.
 */
#include "Classes/heroes/body/role_obj.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/bullets/role_bullet.h"

// Magic weapons that heal or strengthen their master.

namespace {

struct Gift {
  unsigned buff;
  float delay = 0;
};

class Blessing final : public QZMagicWeapon {
 public:
  Blessing(bool growsWithMaster, std::vector<Gift> gifts) : grows_(growsWithMaster), gifts_(std::move(gifts)) {}

 private:
  void castSkill_impl() override {
    // With kGrows, an effect value of 1.5 at level 20 gives 30.
    const float effect = getEffectValue() * (grows_ ? static_cast<float>(master().getLevel()) : 1);
    for (const auto& [buff, delay] : gifts_) giveBuff(buff, effect, master(), delay);
  }
  bool grows_;
  std::vector<Gift> gifts_;
};

constexpr bool kGrows = true;
const MagicWeaponClass<Blessing> weapon500000(500000,
                                              {.powerByEnhancement = 2, .fiveElements = 2, .mp = 10, .cooldown = 15},
                                              !kGrows, std::vector<Gift>{{200001}});
const MagicWeaponClass<Blessing> weapon500006(500006, {.power = 1, .fiveElements = 2, .mp = 10, .cooldown = 15}, kGrows,
                                              std::vector<Gift>{{200015}, {200013, .2f}});

/// Attacks, and protects the master with a shield. A second buff lasts as long as the shield.
class Shield final : public QZMagicWeapon, public QZBuffDelegate {
 public:
  Shield(unsigned second, float effect) : second_(second), effect_(effect) {}

 private:
  static constexpr unsigned kBlow = 500103, kShield = 200002;

  void castSkill_impl() override { strike(kBlow); }
  void collisionDurationEnd(QZRoleBullet* bullet) override {
    QZMagicWeapon::collisionDurationEnd(bullet);
    // Time has passed since the cast, so the master may no longer be able to fight.
    if (!masterFights()) return;
    QZBuffObj* shield = giveBuff(kShield, getEffectValue() * master().getSumDef(), master());
    if (!shield || !second_) return;
    shield->setDelegate(this);
    // The last companion has to end before the new one takes its place, because buffDidEnd reaches
    // only the one stored here. The member is emptied first, so a call of buffDidEnd meanwhile
    // finds nothing to end twice.
    if (const auto last = std::exchange(companion_, nullptr)) last->end();
    companion_ = giveBuff(second_, effect_ * (hasFiveElements() ? 2.f : 1.f), master(), 0, shield->getDuration());
  }
  void buffDidEnd(QZBuffObj*) override {
    if (const auto last = std::exchange(companion_, nullptr)) last->end();
  }

  unsigned second_;
  float effect_;
  Ref<QZBuffObj> companion_;
};

constexpr MagicWeaponKind kGuard{
    .powerByEnhancement = 1, .fiveElements = 2, .mp = 40, .cooldown = 20, .bullets = {500103}};
// A second buff of 0 means the shield comes alone. Otherwise the effect is .5, or 1 with the five
// elements.
const MagicWeaponClass<Shield> weapon500003(500003, kGuard, 0u, 0.f), weapon500009(500009, kGuard, 200012u, .5f);

}  // namespace
