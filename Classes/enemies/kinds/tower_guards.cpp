#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// The enemies of the tower: its guards, one for every ten floors, and those of the bonus floor.

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

/// Stamps, and the ground explodes in front of it, farther and farther away.
Kind enemy405{405,
              {.closeRangeSqr = 3600,
               .coreRect = {-20, 4, 40, 62},
               .sprOffset = {0, 46},
               .poses = {{405000}, {405010}},
               .skills = {{.id = 405010,
                           .to = 48400,
                           .cd = 7,
                           .firstCd = 3,
                           .onTerra = true,
                           .guard = ARMOUR,
                           .steps = thrown({.from = {SELF, FEET, {60, 0}}, .times = 4, .apart = .18f, .way = {64, 0}})},
                          {.id = 405000, .to = 10000, .cd = 3, .steps = blow({.survivesInterrupt = true})}}}};

/// Leaps through its target, and spits ice back at it.
Kind enemy406{
    406,
    {.closeRangeSqr = 4900,
     .coreRect = {-14, 4, 28, 40},
     .sprOffset = {0, 24},
     .poses = {{406000}, {406000}, {406010}},
     .skills = {
         {.id = 406000,
          .from = 2500,
          .to = 48400,
          .cd = 5,
          .guard = ARMOUR,
          .steps = {{},
                    {.lasts = .8f,
                     .fires = {{.survivesInterrupt = true}},
                     .dash = {260, 0},
                     .dashes = .8f,
                     .turnsToTarget = true,
                     .needsTarget = true}}},
         {.id = 406010, .to = 48400, .cd = 3, .steps = shot({.times = 3, .turn = 16, .delay = .15f, .angle = -16})}}}};

/// Keeps its distance, and lets a light shoot up below its target. When the hero comes near, the guard disappears and
/// reappears behind the hero.
Kind enemy407{407,
              {.closeRangeSqr = 19600,
               .coreRect = {-15, 4, 30, 50},
               .sprOffset = {0, 38},
               .poses = {{407000}, {407010}, {407010}},
               .skills = {{.id = 407010,
                           .to = 8100,
                           .cd = 6,
                           .firstCd = 2,
                           .guard = SAFE,
                           .steps = {{},
                                     {.lasts = .5f, .hides = true},
                                     {.fires = {{.survivesInterrupt = true}},
                                      .turnsToTarget = true,
                                      .needsTarget = true,
                                      .appears = {TARGETS_BACK, FEET, {70, 25}},
                                      .pose = 1}}},
                          {.id = 407000,
                           .to = 57600,
                           .cd = 3,
                           .steps = blow({.from = {TARGET, FEET, {0, 30}}, .survivesInterrupt = true})}}}};

/// A chest, which doesn't move.
Kind enemy408{408,
              {.coreRect = {-24, 2, 48, 40},
               .sprOffset = {0, 22},
               .approach = Approach::STAYS,
               .skills = {},
               .armoured = true,
               .undragable = true,
               .rooted = true}};

/// A rich man who avoids fights.
Kind enemy413{413,
              {.coreRect = {-16, 4, 32, 46},
               .sprOffset = {0, 36},
               .approach = {Approach::KEEPS_OFF, 150},
               .skills = {},
               .armoured = true,
               .undragable = true}};

}  // namespace
