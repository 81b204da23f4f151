/*
 * Defines two hovering enemies as tables of poses and skills, the second with code of its own. For
 * enemy 330, skillStep() lets the base class run a step and then adds what the table doesn't hold:
 * a spray of random sparks, or a summoned enemy 329. Weak references to the minions limit later
 * calls.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

// Flying enemies, and one that summons them.

namespace {

using namespace rows;

/// Swoops down on a target below it.
const EnemyClass<QZEnemyObj> enemy329{
    329,
    {.closeRangeSqr = 0,
     .coreRect = {-15, 30, 30, 34},
     .sprOffset = {-4, 50},
     .approach = {Approach::HOVERS, 32},
     .poses = {{329000}},
     .skills = {{.id = 329000,
                 .to = 6000,
                 .cd = 4,
                 .cdMore = 3,
                 .steps = {{.lasts = .8f, .fires = {{}}, .dash = {20, -50}, .dashes = .35f}}}}}};

/// Summons more enemies of kind 329, until more than ten are alive.
class QZEnemy330 final : public QZEnemyObj {
  static constexpr unsigned kSpray = 330000, kCall = 330020, kMinion = 329;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    // The ids must match those in the table below. The sparks come with the second of this skill's
    // three steps.
    if (id == kSpray && step == 1) spray();
    if (id == kCall) call();
  }

  void call() {
    constexpr size_t kEnough = 10;
    // Drops minions that can't fight any more, so only the others count. With 10 left an eleventh
    // comes; with 11 none does.
    std::erase_if(minions_, [](const auto& one) { return !isFightable(one); });
    if (minions_.size() > kEnough) return;
    if (QZEnemyObj* minion = summon(kMinion, getPosition())) minions_.emplace_back(minion);
  }

  /// Shoots sparks of three kinds in all directions.
  void spray() {
    constexpr int kFewest = 30, kMore = 24, kSorts = 3;
    // Gives 30 to 53 sparks: a draw of 23.7 adds 23, and min() keeps a draw of exactly 24 from
    // adding 24.
    for (int left = kFewest + std::min(kMore - 1, static_cast<int>(qzBetween(0, kMore))); left > 0; --left) {
      const auto sort = static_cast<unsigned>(std::min(kSorts - 1, static_cast<int>(qzBetween(0, kSorts))));
      QZEnemyBullet* spark = arm(kSpray + 2 + sort, {.flies = true, .power = {RECORD}, .angle = qzBetween(0, 360)});
      // Without a bullet, the rest of the spray is dropped too.
      if (!spark) return;
      spark->setPredefinedVelocity({2 + qzBetween(0, 7), spark->getPredefinedVelocity().y});
      spark->launch();
    }
  }

  std::vector<Weak<QZEnemyObj>> minions_;
};

const EnemyClass<QZEnemy330> enemy330{
    330,
    {.closeRangeSqr = 0,
     .coreRect = {-28, 0, 60, 88},
     .sprOffset = {0, 41},
     .approach = {Approach::HOVERS, 100},
     .poses = {{330000}, {330000}, {330000}, {330010}, {330020}},
     .skills = {{.id = 330000, .to = 100000, .cd = 10, .guard = ARMOUR, .steps = {{.fires = {{}}}, {}, {}}},
                {.id = 330010,
                 .to = 100000,
                 .cd = 4,
                 .steps = shot({.from = {TARGET, FEET, {-60, 320}}, .times = 5, .way = {30, 0}})},
                {.id = 330020, .to = 100000, .cd = 10, .steps = {{}}}},
     .brings = {329}}};

}  // namespace
