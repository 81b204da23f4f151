#pragma once
#include "Classes/enemies/enemy_obj.h"

/// A boss that keeps its super armour longer than others after it was hit several times in a row, longest with less
/// than half of its HP.
class ToughBoss : public QZEnemyObj {
 protected:
  float superArmorSeconds(float hpLeft) const override { return hpLeft > .5f ? 5 : 10; }
};
