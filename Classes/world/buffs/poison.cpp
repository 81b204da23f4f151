#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/objects/game_obj.h"

namespace {

/// A stand-in launcher for the bomb. It is never on the map.
class QZPoisonBombDetonater final : public QZGameObj {};

/// Takes a share of the target's remaining HP. The fifth dose of the same poison explodes and ends all five.
class Poison final : public QZBuffObj {
  void launchEffect_impl(float) override {
    constexpr size_t kDosesToBurst = 5;
    const Ref<QZGameObj> target = getTarget();
    if (target->isDead() || (target->buffCount(getBuffData()->id) >= kDosesToBurst && burst(*target))) return;
    wound(target->getHP() * getEffectValue());
  }

  /// Returns false if the tables have no bomb or no launcher for it.
  bool burst(QZGameObj& target) {
    constexpr unsigned kBomb = 374002, kThrower = 300;
    const QZBulletData* record = gameData().getBulletDataByID(kBomb);
    const auto* throwerRecord = gameData().getData<QZEnemyData>(kThrower);
    if (!record || !throwerRecord) return false;
    const Ref<QZBuffObj> alive(this);
    auto* thrower = make<QZPoisonBombDetonater>(throwerRecord, getScheduler(), getActionManager());
    thrower->setGroupIndexOfTarget(target.getGroupIndex());
    auto* bomb = make<QZRoleBulletClose>(record, getScheduler(), getActionManager());
    const std::string name =
        "role_4_bul_" + std::to_string(record->resource_id ? record->resource_id : record->id.raw());
    bomb->setImgResPath("roles/role_4/bullet/" + name + "/" + name + ".plist");
    bomb->setLauncher(thrower);
    bomb->setDamageCoefficient(target.getHP());
    bomb->setCollisionDelegate(target.getCollisionDelegate());
    bomb->launch(target.getObjCenter());
    target.removeBuff(getBuffData(), true);
    return true;
  }
};

const BuffClass<Poison> poison("QZDebuffPoison");

}  // namespace
