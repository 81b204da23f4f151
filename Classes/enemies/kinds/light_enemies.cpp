#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Enemies that come in gangs. A row describes a kind completely: how it stands and walks, and what its skills do
// (step.h).

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

/// Disappears behind its own attack.
Kind enemy300{300,
              {.coreRect = {-15, 30, 30, 34},
               .sprOffset = {0, 38},
               .approach = Approach::BESIDE,
               .poses = {{300000}},
               .skills = {{.id = 300000, .to = 400, .cd = 6, .steps = {{.fires = {{}}, .hides = true}}}},
               .startsAsDescribed = true,
               .walkDelay = .1f,
               .hurtDelay = .1f}};

Kind enemy301{301,
              {.closeRangeSqr = 600,
               .coreRect = {-10, 4, 30, 34},
               .sprOffset = {0, 28},
               .poses = {{301000}, {301010}},
               .skills = {{.id = 301000, .to = 600, .cd = 2},
                          {.id = 301010, .to = 600, .cd = 5, .steps = blow({.power = {LEVEL}})}},
               .startsAsDescribed = true}};

Kind enemy302{302,
              {.coreRect = {-10, 4, 30, 34},
               .sprOffset = {0, 30},
               .poses = {{302000}},
               .skills = {{.id = 302000, .to = 625, .cd = 2}},
               .startsAsDescribed = true}};

Kind enemy303{303,
              {.coreRect = {-10, 4, 30, 38},
               .sprOffset = {0, 30},
               .poses = {{303000}, {303010}},
               .skills = {{.id = 303000, .to = 625, .cd = 2},
                          {.id = 303010, .from = 625, .to = 2500, .cd = 5, .steps = blow({.power = {LEVEL}})}},
               .startsAsDescribed = true}};

/// The heavy throw of enemy 304, which shakes the ground. It is used for near heroes, and whenever the normal throw
/// isn't possible.
const std::vector<Step> kHeavyThrow{
    {}, {.lasts = kAtOnce, .fires = {{.flies = true, .power = {LEVEL}}}, .shake = {.direction = 1, .times = 1}}};
Kind enemy304{304,
              {.coreRect = {-10, 4, 30, 38},
               .sprOffset = {0, 34},
               .poses = {{304000}, {304010}},
               .skills = {{.id = 304010, .to = 625, .cd = 6, .guard = ARMOUR, .steps = kHeavyThrow},
                          {.id = 304000, .from = 625, .to = 40000, .cd = 3, .steps = thrown()},
                          {.id = 304010, .cd = 6}}}};

/// Throws while it swings. From time to time the ground burns in front of it, wherever its target is.
Kind enemy305{
    305,
    {.closeRangeSqr = 625,
     .coreRect = {-25, 4, 30, 42},
     .sprOffset = {0, 39},
     .poses = {{305000}, {305010}},
     .skills = {{.id = 305000, .to = 5625, .cd = 3, .steps = shot()},
                {.id = 305010, .cd = 10, .guard = ARMOUR, .steps = blow({.power = {LEVEL}, .aimed = true})}}}};

Kind enemy307{307,
              {.closeRangeSqr = 1600,
               .sprOffset = {0, 37},
               .poses = {{307000}},
               .skills = {{.id = 307000, .to = 2300, .cd = 2}}}};

Kind enemy308{308,
              {.closeRangeSqr = 1600,
               .sprOffset = {-10, 37},
               .approach = Approach::BESIDE,
               .poses = {{308000}},
               .skills = {{.id = 308000, .to = 2400, .cd = 2, .steps = {{.fires = {{}}, .hides = true}}}}}};

/// Shoots from the hip.
Kind enemy309{309,
              {.closeRangeSqr = 25000,
               .coreRect = {-6, 4, 30, 40},
               .sprOffset = {0, 37},
               .approach = Approach::BESIDE,
               .poses = {{309000}},
               .skills = {{.id = 309000, .to = 38000, .cd = 2, .steps = thrown({.from = {.plus = {0, -17}}})}},
               .walkDelay = .1f,
               .hurtDelay = .1f}};

}  // namespace
