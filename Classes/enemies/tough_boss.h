#pragma once
#include "Classes/enemies/enemy_obj.h"

/// A boss who keeps his armour for longer than others when he was hurt too often in a row: longest when less than half
/// of his HP is left.
class ToughBoss : public QZEnemyObj {
 protected:
  float superArmorSeconds(float hpLeft) const override { return hpLeft > .5f ? 5 : 10; }
};
