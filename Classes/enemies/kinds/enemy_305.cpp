#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"

/// Throws while it swings, and from time to time strikes at its target wherever that is.
class QZEnemy305 final : public QZEnemyObj {
  void skillStep(unsigned id, unsigned short phase) override {
    if (id == 305000 && phase == 0) {
      showPose(id);
      shoot(305001);
    } else if (id == 305010) {
      setGuard(Guard::SUPER_ARMOUR, true, id);
      showPose(id);
      if (auto* bullet = blow(305011, Power::LEVEL)) bullet->setTarget(getTargetOfHatred());
    }
  }
};

static const EnemyClass<QZEnemy305> enemy305{
    305,
    {.closeRangeSqr = 625,
     .coreRect = {-25, 4, 30, 42},
     .sprOffset = {0, 39},
     .poses = {{305000}, {305010}},
     .skills = {{.id = 305000, .to = 5625, .cd = 3}, {.id = 305010, .cd = 10, .guard = Guard::SUPER_ARMOUR}}}};
