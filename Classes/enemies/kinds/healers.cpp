#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Enemies that heal others.

namespace {

using namespace rows;

/// Heals itself and all others nearby. The effect is larger the fewer HP they have lost.
class QZEnemy378 final : public QZEnemyObj {
  static constexpr unsigned kHeal = 378010, kHealing = 200512;

  void skillStep(unsigned id, unsigned short step) override {
    constexpr float kFar = 300;
    QZEnemyObj::skillStep(id, step);
    if (id != kHeal) return;
    give(kHealing, *this, getHP());
    for (const auto& one : friends(kFar)) give(kHealing, *one, one->getHP());
  }
};

const EnemyClass<QZEnemy378> enemy378{
    378,
    {.closeRangeSqr = 19600,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{378000}, {378000}, {378010}},
     .skills =
         {{.id = 378010, .cd = 12, .firstCd = 1, .steps = {{.fires = {{.harmless = true}}}}},
          {.id = 378000, .to = 25600, .cd = 2, .steps = {{.fires = {{.flies = true}}}, {.fires = {{.flies = true}}}}}},
     .brings = {200512}}};

}  // namespace
