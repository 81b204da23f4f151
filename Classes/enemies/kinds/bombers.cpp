#include "Classes/data/data_manager.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"

// What they throw bursts, and so do they.

namespace {

using namespace rows;

/// Its bombs burst even when it has fallen meanwhile, as strong as they were thrown. Struck down it bursts, too; but
/// far worse when it does so by itself, near its end.
class QZEnemy375 final : public QZEnemyObj {
  static constexpr unsigned kBomb = 375001, kBlast = 375011, kGiveUp = 375010, kEnd = 375021, kOwnEnd = 375022;

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kGiveUp && step == 1) return void(hasGivenUp_ = setState(DYING));
    QZEnemyObj::skillStep(id, step);
  }

  void bulletVinished(QZEnemyBullet* bullet) override {
    QZEnemyObj::bulletVinished(bullet);
    if (bullet->getData()->id == kBomb) burst(*bullet);
  }

  /// The dead arm nothing, so it has to be made by hand.
  void burst(const QZEnemyBullet& bomb) {
    const auto* record = QZDataManager::sharedManager()->getBulletDataByID(kBlast);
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
    blow(byItself ? kOwnEnd : kEnd, {.power = power, .outlivesHurt = true});
  }

  bool hasGivenUp_ = false;
};

const EnemyClass<QZEnemy375> enemy375{
    375,
    {.closeRangeSqr = 2500,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{375000}, {375010}},
     .skills = {{.id = 375000, .steps = after({.from = {.plus = {32, -7}}, .outlivesHurt = true})},
                {.id = 375010, .steps = {{}, {}}}},
     .armoured = true}};

}  // namespace
