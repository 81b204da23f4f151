#include "Classes/data/data_manager.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/role_bullet.h"

// Enemies that use the attacks of a hero.

namespace {

using namespace rows;

constexpr int kAsBefore = 99;    // keeps the current animation
constexpr float kArmour = 1.5f;  // heroes have more armour than the enemies that these attacks were made for

class Imitator : public QZEnemyObj, public QZRoleBulletDelegate {
 protected:
  /// Uses a hero's bullet, with an offset from its centre and a damage factor.
  template <class Bullet>
  void strikeLikeHero(unsigned number, Point ahead = {}, float harder = 1) {
    const auto* record = gameData().getBulletDataByID(number);
    auto* bullet = record && mayAct() ? make<Bullet>(record, getScheduler(), getActionManager()) : nullptr;
    if (!bullet) return;
    bullet->setLauncher(this);
    bullet->setDamageCoefficient(getAttackValue() * harder);
    bullet->setTarget(getTargetOfHatred());
    bullet->setRoleBulletDelegate(this);
    markBulletInterruptable(bullet);
    bullet->launch(getObjCenter() + Point{forward(ahead.x), ahead.y});
  }

 private:
  void collisionDurationEnd(QZRoleBullet* bullet) override { bullet->vanish(); }
};

/// Attacks, and lets light burst out of itself, much farther ahead than behind.
class QZEnemy402 final : public Imitator {
  static constexpr unsigned kStrike = 402000, kLight = 402010;

  void skillStep(unsigned id, unsigned short step) override {
    Imitator::skillStep(id, step);
    if (step != 1) return;
    if (id == kStrike) strikeLikeHero<QZRoleBulletClose>(1001, {0, 8});
    if (id != kLight) return;
    strikeLikeHero<QZRoleBulletClose>(2141, {-5, 0}, kArmour);
    strikeLikeHero<QZRoleBulletProjectile>(2142);
  }
};

const EnemyClass<QZEnemy402> enemy402{
    402,
    {.closeRangeSqr = 2500,
     .coreRect = {-15, 4, 30, 34},
     .sprOffset = {0, 28},
     .poses = {{402000}, {402010}, {402010, .1f, true}},
     .skills = {{.id = 402010, .to = 6400, .cd = 4, .steps = {{.lasts = .5f}, {.lasts = 3, .floats = true}}},
                {.id = 402000, .to = 4900, .cd = 2, .steps = {{.lasts = .2f}, {.lasts = .46f, .pose = kAsBefore}}}},
     .brings = {1001, 2141, 2142}}};

/// Heals itself and all others nearby again and again, so defeat it first.
class QZEnemy403 final : public Imitator {
  static constexpr unsigned kStrike = 403000, kBloom = 403010, kHealing = 200004;

  void skillStep(unsigned id, unsigned short step) override {
    constexpr float kFar = 300;
    Imitator::skillStep(id, step);
    if (step != 1) return;
    if (id == kStrike) strikeLikeHero<QZRoleBulletProjectile>(2001);
    if (id != kBloom) return;
    strikeLikeHero<QZRoleBulletClose>(2131, {8, 0}, kArmour);
    give(kHealing, *this, getSumHPBase());
    for (const auto& one : friends(kFar)) give(kHealing, *one, one->getSumHPBase());
  }
};

const EnemyClass<QZEnemy403> enemy403{
    403,
    {.closeRangeSqr = 8100,
     .coreRect = {-15, 4, 30, 34},
     .sprOffset = {0, 28},
     .poses = {{403000}, {403010}, {403010, .1f, true}},
     .skills = {{.id = 403010, .cd = 10, .steps = {{.lasts = .5f}, {.lasts = 2, .floats = true}}},
                {.id = 403000, .to = 12100, .cd = 2, .steps = {{.lasts = .2f}, {.lasts = .46f, .pose = kAsBefore}}}},
     .brings = {2001, 2131, 200004}}};

}  // namespace
