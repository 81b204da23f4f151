#include "Classes/data/data_manager.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/tough_boss.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

// Enemies with explosives.

namespace {

using namespace rows;

/// Throws bombs, which explode with their full strength even after the enemy has been defeated. The enemy also explodes
/// itself when it is defeated. If it blows itself up near its end, that explosion does far more damage.
class QZEnemy375 final : public QZEnemyObj {
  static constexpr unsigned kBomb = 375001, kBlast = 375011, kGiveUp = 375010, kEnd = 375021, kOwnEnd = 375022;

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kGiveUp && step == 1) return hasGivenUp_ = true, selfDestruct();
    QZEnemyObj::skillStep(id, step);
  }

  void bulletVinished(QZEnemyBullet* bullet) override {
    QZEnemyObj::bulletVinished(bullet);
    if (bullet->getData()->id == kBomb) burst(*bullet);
  }

  /// Creates the explosion directly, since `arm` does nothing for a dead fighter.
  void burst(const QZEnemyBullet& bomb) {
    const auto* record = gameData().getBulletDataByID(kBlast);
    auto* blast = record ? make<QZEnemyBulletClose>(record, bomb.getScheduler(), bomb.getActionManager()) : nullptr;
    if (!blast) return;
    blast->setCollisionDelegate(bomb.getCollisionDelegate());
    blast->setLauncher(this);
    blast->setDamageCoefficient(bomb.getDamageCoefficient());
    blast->launch(bomb.getPosition());
  }

  void fallen() override {
    const bool byItself = std::exchange(hasGivenUp_, false);
    const Power power{byItself ? Power::TARGET_HP_BASE : Power::ATTACK};
    blow(byItself ? kOwnEnd : kEnd, {.power = power, .survivesInterrupt = true});
  }

  bool hasGivenUp_ = false;
};

const EnemyClass<QZEnemy375> enemy375{
    375,
    {.closeRangeSqr = 2500,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{375000}, {375010}},
     .skills = {{.id = 375000, .steps = after({.from = {.plus = {32, -7}}, .survivesInterrupt = true})},
                {.id = 375010, .steps = {{}, {}}}},
     .armoured = true}};

/// A bomb with legs. It lights its fuse near its target, or after 15 seconds, and explodes. While it burns, a single
/// hit defeats it. If it explodes, it drops no loot.
class WalkingBomb final : public QZEnemyObj {
  void skillEnd(unsigned) override {
    if (isDead()) return;
    if (getState() == HURT) return selfDestruct();
    setState(DEAD);
  }
};

FighterKind walkingBomb(unsigned number, float high, float burst) {
  const unsigned near = number * 1000, anywhere = near + 10;
  const std::vector<Step> burns{
      {.lasts = .42f},
      {.lasts = burst, .fires = {{.bullet = near + 1, .power = {TARGET_HP_BASE}}}, .needsTarget = true}};
  return {.closeRangeSqr = 0,
          .closeRangeMinSqr = -1,
          .coreRect = {-18, 4, 36, high},
          .sprOffset = {0, 34},
          .poses = {{near}, {anywhere}},
          .skills = {{.id = near, .to = 4800, .cd = 0, .steps = burns}, {.id = anywhere, .cd = 15, .steps = burns}}};
}
const EnemyClass<WalkingBomb> enemy465{465, walkingBomb(465, 40, 1)}, enemy466{466, walkingBomb(466, 60, .3f)},
    enemy467{467, walkingBomb(467, 60, .5f)};

/// A toad with wings. Its spit explodes where it lands.
class QZEnemy388 final : public ToughBoss {
  static constexpr unsigned kRain = 388010, kDrop = 388012;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (id == kRain && step % 2 == 1 && isFightable(getTargetOfHatred())) spit();
  }

  void spit() {
    constexpr float kSpeed = 4, kAside = 150, kAboveGround = 12;
    const int drops = qzChance() < .5f ? 1 : 2;
    const Point ground = groundUnder(getTargetOfHatred()->getPosition()) + Point{0, kAboveGround};
    for (int i = 0; i < drops; ++i) {
      const float aside = qzBetween(-kAside, kAside);
      if (QZEnemyBullet* drop = shoot(kDrop)) drop->movingWithDestination(ground + Point{aside, 0}, kSpeed);
    }
  }
  void bulletReachDestination(QZBulletObj* drop) override { drop->vanish(); }
};

const EnemyClass<QZEnemy388> enemy388{
    388,
    {.closeRangeSqr = 2500,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .approach = {Approach::HOVERS, 100},
     .poses = {{388000}, {388010}, {388010}},
     .skills = {{.id = 388000, .steps = {{}, {.lasts = .05f, .fires = {{.flies = true, .straight = true}}}}},
                {.id = 388010, .steps = {{.lasts = .3f}, {}, {.lasts = .3f, .pose = 0}, {.pose = 1}}}},
     .sequels = {{.bullet = 388001, .when = Sequel::LANDED}, {.bullet = 388012, .fires = {{}}}},
     .superArmorBelow = .8f}};

}  // namespace
