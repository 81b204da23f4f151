#include "Classes/app/notices.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/bullets/role_bullet.h"

// A blow that takes along whom it hits.

namespace {

class Catcher final : public QZMagicWeapon {
 public:
  explicit Catcher(bool catchesGhosts) : catchesGhosts_(catchesGhosts) {}

 private:
  void castSkill_impl() override { strike(500101); }
  void bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) override {
    auto* ghost = catchesGhosts_ ? dynamic_cast<QZGhostObj*>(target) : nullptr;
    if (!ghost || static_cast<float>(qzRandomInRangef(0, 1)) > getEffectValue()) return;
    ghost->beCatched(getMaster());
    bullet->setCollisionEnabled(false);
    notices().showGameTip("捕捉成功");
  }
  bool catchesGhosts_;
};

constexpr MagicWeaponKind catcher(float mp) {
  return {.power = .4f, .fiveElements = 2, .mp = mp, .cooldown = 15, .bullets = {500101}, .inPK = false};
}
const MagicWeaponClass<Catcher> weapon500001(500001, catcher(0), false), weapon500007(500007, catcher(20), true);

}  // namespace
