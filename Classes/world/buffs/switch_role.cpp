/*
 * Sends in a random other hero while the buff lasts and brings the first one back at its end.
 * switched_ links the two steps: it tells the end whether there is anything to undo, and it keeps
 * the buff going while its own target is off the field.
 */
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

namespace {

/// Replaces the player's hero by another one for a while.
class SwitchRole final : public QZBuffObj {
  void launchEffect_impl(float) override {
    auto* fight = QZGameSceneProtocol::running();
    if (!fight || fight->getCurRole() != getTarget()) return;
    std::vector<unsigned> others{1, 2, 3, 4};
    // For hero 3, this leaves 1, 2 and 4.
    std::erase(others, getTarget()->getData()->id);
    switched_ = true;  // the hero falls asleep now, which mustn't end the buff
    // If the switch is refused, the flag is false again and the end leaves the heroes alone.
    switched_ = fight->switchToReplacementRole(anyOf(others));
  }

  void cleanupLaunchEffect() override {
    auto* fight = QZGameSceneProtocol::running();
    if (!switched_ || !fight || fight->getRole() != getTarget() || fight->getCurRole() == getTarget()) return;
    constexpr unsigned kPuff = 384051;
    constexpr float kSoon = .1f;
    if (const QZBulletData* record = gameData().getBulletDataByID(kPuff)) {
      auto* puff = make<QZEnemyBulletProjectile>(record, getScheduler(), getActionManager());
      // The replacement is still the current hero here, since the switch back comes later.
      puff->setLauncher(fight->getCurRole());
      puff->launch();
    }
    fight->switchToNormalRoleWithDelay(kSoon);
  }

  bool isTargetGone() const override { return !switched_ && QZBuffObj::isTargetGone(); }

  bool switched_ = false;
};

const BuffClass<SwitchRole> switchRole("QZDebuffSwitchRole");

}  // namespace
