#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Thieves.

namespace {

using namespace rows;

/// Runs back and forth with its loot, and pushes away heroes that come near. Hits don't stop it.
const EnemyClass<QZEnemyObj> enemy414{
    414,
    {.closeRangeSqr = 1600,
     .coreRect = {-24, 4, 48, 52},
     .sprOffset = {0, 42},
     .poses = {{414000, .1f, true}, {414010}},
     .skills = {{.id = 414010, .to = 4900, .cd = 5, .steps = blow()},
                {.id = 414000, .cd = 2, .cdMore = 2, .steps = {{.lasts = 2.6f, .runs = 3.4f}}}},
     .armoured = true,
     .undragable = true}};

}  // namespace
