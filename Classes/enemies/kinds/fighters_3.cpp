#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Fighters from 311 on. A row says all about a kind: how it stands and walks, and what its skills do (step.h).

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

/// Sinks into the ground, is gone for a moment, and strikes from right beside its target.
Kind enemy321{321,
              {.closeRangeSqr = 4900,
               .coreRect = {-15, 4, 50, 70},
               .sprOffset = {0, 62},
               .poses = {{321000}, {321010}, {321010}, {321020}},
               .skills = {{.id = 321010,
                           .guard = SAFE,
                           .steps = {{},
                                     {.lasts = .8f, .hides = true},
                                     {.fires = {{.power = {LEVEL, 1.2f}}},
                                      .turnsToTarget = true,
                                      .needsTarget = true,
                                      .appears = {TARGET, FEET, {-50, 25}},
                                      .pose = 1}}},
                          {.id = 321020, .guard = ARMOUR},
                          {.id = 321000, .steps = blow({.power = {.plus = 50}, .aimed = true})}}}};

}  // namespace
