/*
 * Builds enemy kinds out of data alone: each row constructs a constant EnemyClass<QZEnemyObj> from
 * a number and a nested description, so a kind is changed by its values, not by methods. Inside a
 * row, the skill id joins an entry in .skills to its entries in .poses. A skill may have several
 * poses, and .pose in a step picks one of them, counted from 0: 321010 has two, and its last step
 * takes the second with .pose = 1. Fields left out keep their defaults, and C++ demands that the
 * named ones stand in the order of their declaration.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Enemies from 311 on. A row describes a kind completely: how it stands and walks, and what its skills do (step.h).

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

/// Swings its axe, spins, and lets the ground explode all around. The bullet that runs along the ground is invisible.
Kind enemy311{
    311,
    {.closeRangeSqr = 625,
     .coreRect = {-20, 4, 40, 62},
     .sprOffset = {0, 46},
     .poses = {{311000}, {311010}, {311020}, {311030}},
     .skills = {
         {.id = 311020, .guard = SAFE, .steps = after({.power = {LEVEL}})},
         {.id = 311010, .guard = SAFE, .steps = {{.fires = {{.power = {LEVEL}}, {.bullet = 2, .power = {LEVEL}}}}}},
         {.id = 311030, .guard = ARMOUR, .steps = shot({.power = {LEVEL}})},
         {.id = 311000, .steps = blow({.power = {.plus = 80}})}}}};

/// Throws skulls from a distance. A bony hand pulls distant heroes closer.
Kind enemy312{
    312,
    {.closeRangeSqr = 625,
     .coreRect = {-20, 4, 40, 62},
     .sprOffset = {0, 53},
     .poses = {{312000}, {312010}, {312020}, {312030}},
     .skills = {{.id = 312030, .guard = SAFE, .steps = blow({.power = {RECORD}, .aimed = true})},
                {.id = 312020, .guard = SAFE, .steps = blow({.power = {LEVEL, 1.5f}, .from = {.plus = {0, -13}}})},
                {.id = 312010, .guard = ARMOUR, .steps = blow({.power = {LEVEL, 2}})},
                {.id = 312000, .steps = thrown({.power = {.factor = 2}, .from = {.plus = {0, -13}}})}}}};

/// Roars; rocks shoot up below its target.
Kind enemy313{
    313,
    {.closeRangeSqr = 1600,
     .coreRect = {-25, 4, 55, 72},
     .sprOffset = {0, 53.5f},
     .poses = {{313000}, {313010}},
     .skills = {
         {.id = 313000, .to = 2300, .cd = 2},
         {.id = 313010,
          .cd = 10,
          .onTerra = true,
          .steps = {{.guard = ARMOUR},
                    {.fires = {{.power = {LEVEL}, .from = {TARGET, OWN_FEET, {0, 25}}, .aimed = true, .holds = true}},
                     .needsTarget = true}}}}}};

// A kind with a single skill and no steps of its own, so the skill runs with the defaults.
// Distances are squared: the enemy counts as close at 40 (1600), and its skill reaches to about 48
// (2300), which leaves a small margin. In every row of this table that sets .to, the reach is at
// least closeRangeSqr, so an enemy that has come close still has a skill that gets to its target.
// The third number of .coreRect is a width, so the body spans x from -5 to 30 and isn't centred.
Kind enemy314{314,
              {.closeRangeSqr = 1600,
               .coreRect = {-5, 4, 35, 46},
               .sprOffset = {0, 38},
               .poses = {{314000}},
               .skills = {{.id = 314000, .to = 2300, .cd = 2}}}};

/// Throws three feathers, one after the other.
Kind enemy315{315,
              {.closeRangeSqr = 20000,
               .coreRect = {-18, 4, 35, 52},
               .sprOffset = {0, 40},
               .approach = Approach::BESIDE,
               .poses = {{315000}},
               .skills = {{.id = 315000,
                           .to = 38000,
                           .cd = 3,
                           .steps = {{.fires = {{.flies = true, .delay = .1f},
                                                {.flies = true, .from = {.plus = {0, -5}}, .delay = .3f},
                                                {.flies = true, .delay = .5f}}}}}}}};

/// Shoots a homing light.
Kind enemy316{316,
              {.closeRangeSqr = 16000,
               .coreRect = {-18, 4, 35, 52},
               .sprOffset = {0, 40},
               .approach = Approach::BESIDE,
               .poses = {{316000}},
               .skills = {{.id = 316000,
                           .to = 25000,
                           .cd = 5,
                           .steps = {{.fires = {{.flies = true, .aimed = true}}, .needsTarget = true}}}}}};

// Both skills have the same reach, 2300, so the distance doesn't decide between them; they differ
// in their cooldowns, 2 and 6, and in their steps. 317000 leaves the steps out and takes the
// defaults, while 317010 spells out a blow in order to give it the power LEVEL. Close range is
// 1000, about 32, well inside the reach of about 48. The kind shares Approach::BESIDE with 315 and
// 316, but those stop much farther away, at 20000 and 16000, about 141 and 126.
Kind enemy317{317,
              {.closeRangeSqr = 1000,
               .coreRect = {-8, 4, 42, 52},
               .sprOffset = {0, 42},
               .approach = Approach::BESIDE,
               .poses = {{317000}, {317010}},
               .skills = {{.id = 317000, .to = 2300, .cd = 2},
                          {.id = 317010, .to = 2300, .cd = 6, .steps = blow({.power = {LEVEL}})}}}};

/// Strikes with its club, and throws a rock.
Kind enemy318{318,
              {.closeRangeSqr = 625,
               .coreRect = {-20, 4, 40, 64},
               .sprOffset = {0, 50},
               .poses = {{318000}, {318010}, {318020}},
               .skills = {{.id = 318020, .guard = ARMOUR, .steps = thrown({.power = {LEVEL, 1.5f}})},
                          {.id = 318010, .guard = SAFE, .steps = blow({.power = {.factor = 2}, .aimed = true})},
                          {.id = 318000, .steps = blow({.power = {.plus = 50}})}}}};

/// Crouches, then charges. Meanwhile it is invincible.
Kind enemy319{
    319,
    {.closeRangeSqr = 625,
     .coreRect = {-20, 4, 40, 60},
     .sprOffset = {0, 50},
     .poses = {{319000}, {319010}, {319020}, {319020}},
     .skills = {{.id = 319010, .guard = ARMOUR, .steps = blow({.power = {LEVEL, 1.5f}})},
                {.id = 319020,
                 .guard = SAFE,
                 .steps = {{}, {.lasts = 1.3f, .fires = {{.power = {LEVEL, 1.5f}}}, .dash = {200, 0}, .dashes = 1.3f}}},
                {.id = 319000}}}};

// The two ranges overlap: 320000 reaches to 50 (2500) and 320010 to 150 (22500), and as the throw
// sets no .from, both suit a target within 50. Beyond that only the throw is left. A .from would
// reserve it for distant targets, as 327010 does with .from = 10000. closeRangeSqr equals the
// reach of the first skill, so there is no margin: with a .to below 2500, the enemy would have
// only the throw at the edge of its close range.
Kind enemy320{320,
              {.closeRangeSqr = 2500,
               .coreRect = {-25, 4, 55, 50},
               .sprOffset = {0, 41},
               .poses = {{320000}, {320010}},
               .skills = {{.id = 320000, .to = 2500, .cd = 2},
                          {.id = 320010, .to = 22500, .cd = 5, .steps = thrown({.power = {LEVEL}})}}}};

/// Sinks into the ground, disappears for a moment, and attacks from right beside its target.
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

// Also the model for 325, which refers to it with .sameAs, so a change to this row concerns that
// kind too. Enemy 497 in fighters_4.cpp, in contrast, repeats the close range, the body and the
// sprite offset as numbers of its own and doesn't follow. The body starts at -12 and is 30 wide,
// so it reaches from -12 to 18, and in height from 4 to 49.
Kind enemy322{322,
              {.closeRangeSqr = 1600,
               .coreRect = {-12, 4, 30, 45},
               .sprOffset = {0, 37},
               .poses = {{322000}},
               .skills = {{.id = 322000, .to = 2300, .cd = 2}}}};
// Differs from 322 in its ids and in the height of the sprite offset, 41 instead of 37; the body,
// the ranges and the cooldown are the same numbers written a second time. Nothing ties the two
// rows together, so a change meant for both has to be made in both. This one is the model for 326.
// When copying such a row, change the skill id in .poses as well as in .skills, because a pose
// belongs to the skill whose number it carries.
Kind enemy323{323,
              {.closeRangeSqr = 1600,
               .coreRect = {-12, 4, 30, 45},
               .sprOffset = {0, 41},
               .poses = {{323000}},
               .skills = {{.id = 323000, .to = 2300, .cd = 2}}}};

/// Throws its wheel and waits until it returns, or stands on it and rolls.
Kind enemy324{324,
              {.closeRangeSqr = 1600,
               .coreRect = {-12, 4, 33, 45},
               .sprOffset = {0, 39},
               .poses = {{324000}, {324010}, {324010, .1f, true}, {324020}, {324020, .1f, true}},
               .skills = {{.id = 324010,
                           .to = 62500,
                           .cd = 5,
                           .guard = ARMOUR,
                           .steps = {{}, {.fires = {{.flies = true, .power = {LEVEL}, .holds = true}}}}},
                          {.id = 324020,
                           .to = 10000,
                           .cd = 5,
                           .guard = ARMOUR,
                           .steps = {{}, {.fires = {{.flies = true, .power = {LEVEL}, .holds = true, .rides = true}}}}},
                          {.id = 324000, .to = 2500, .cd = 2}}}};

// Each row holds nothing but the number of the kind it takes after: 325 follows 322, and 326
// follows 323. As .sameAs takes a number and not a C++ object, renaming the variable enemy322 has
// no effect here, while giving that kind another number means changing this line too. The two
// models are separate rows, so a new value for 322 concerns 325 but not 326. To let one of them
// differ from its model, a separate description like that of 323 is the pattern in this table.
Kind enemy325{325, {.sameAs = 322}}, enemy326{326, {.sameAs = 323}};

/// Strikes from afar with a whip, spins when the hero is near, and hurls venom from a distance.
Kind enemy327{327,
              {.closeRangeSqr = 2000,
               .coreRect = {-12, 4, 60, 60},
               .sprOffset = {0, 47},
               .poses = {{327000}, {327010}, {327020}},
               .skills = {{.id = 327020, .to = 2500, .cd = 5, .guard = ARMOUR, .steps = blow({.power = {LEVEL}})},
                          {.id = 327000, .to = 8100, .cd = 2},
                          {.id = 327010,
                           .from = 10000,
                           .to = 62500,
                           .cd = 5,
                           .guard = ARMOUR,
                           .steps = {{.fires = {{.power = {LEVEL}}}},
                                     {.lasts = kAtOnce, .fires = {{.bullet = 2, .flies = true, .power = {LEVEL}}}}}}}}};

/// Crouches, then strikes twice.
Kind enemy328{328,
              {.closeRangeSqr = 1600,
               .coreRect = {-12, 4, 30, 45},
               .sprOffset = {0, 35},
               .poses = {{328000}, {328000}},
               .skills = {{.id = 328000, .to = 1600, .cd = 1.5f, .steps = {{}, {.fires = {{}}}}}}}};

/// Two enemies that draw a deep breath, then blow dust or fire.
Kind enemy331{331,
              {.closeRangeSqr = 2500,
               .coreRect = {-20, 4, 39, 52},
               .sprOffset = {0, 35},
               .poses = {{331000}},
               .skills = {{.id = 331000, .to = 2500, .cd = 2, .steps = after({})}}}};
// Has the same step as 331, after({}), with empty braces and therefore the default values for what
// it fires. Both reach to 50 (2500), but this one comes as near as 40 (1600), which gives it a
// margin of 10 where 331 has none. Its body is narrower as well: 30 wide from -8, so it spans -8
// to 22, against -20 to 19 for 331.
Kind enemy332{332,
              {.closeRangeSqr = 1600,
               .coreRect = {-8, 4, 30, 52},
               .sprOffset = {0, 38},
               .poses = {{332000}},
               .skills = {{.id = 332000, .to = 2500, .cd = 2, .steps = after({})}}}};

/// Flies above its target, and spits homing bullets.
Kind enemy333{333,
              {.closeRangeSqr = 1600,
               .coreRect = {-12, 4, 30, 45},
               .sprOffset = {0, 41},
               .approach = {Approach::HOVERS, 50},
               .poses = {{333000}},
               .skills = {{.id = 333000, .to = 9000, .cd = 6, .steps = shot({.aimed = true})}}}};

/// A boss that floats: it shoots homing lights, ice bursts out of the ground around it, and it disappears and returns
/// beside its target.
Kind enemy338{
    338,
    {.closeRangeSqr = 2000,
     .coreRect = {-12, 4, 33, 45},
     .sprOffset = {0, 39},
     .approach = {Approach::HOVERS, 100},
     .poses = {{338000}, {338010}, {338020}, {338030}, {338030}},
     .skills = {
         {.id = 338010,
          .firstCd = 10,
          .guard = SAFE,
          .steps = {{},
                    {.lasts = kAtOnce,
                     .fires = {{.flies = true, .power = {RECORD}, .from = {CAMERA, FLOOR, {0, 180}}, .aimed = true}},
                     .needsTarget = true}}},
         {.id = 338030,
          .guard = SAFE,
          .steps = {{},
                    {.lasts = .8f, .hides = true},
                    {.fires = {{.power = {LEVEL, 1.2f}}},
                     .dash = {260, 0},
                     .dashes = 2,
                     .turnsToTarget = true,
                     .needsTarget = true,
                     .appears = {TARGET, FEET, {-50, 10}},
                     .pose = 1}}},
         {.id = 338020,
          .guard = SAFE,
          .steps = blow({.power = {LEVEL, 1.5f},
                         .from = {SELF, FLOOR, {-100, 110}},
                         .times = 5,
                         .way = {50, 0},
                         .survivesInterrupt = true})},
         {.id = 338000, .steps = shot({.aimed = true})}}}};

/// A boss with two swords and a wheel that returns to it. When it is hurt, it hides behind a ring of light.
Kind enemy342{
    342,
    {.closeRangeSqr = 1600,
     .coreRect = {-12, 4, 33, 53},
     .sprOffset = {0, 40},
     .poses = {{342000}, {342000}, {342000}, {342010}, {342010, .1f, true}, {342020}, {342030}},
     .skills = {{.id = 342030, .hpBelow = .8f, .guard = SAFE, .steps = {{}, {.lasts = kAtOnce, .buffs = {200009}}}},
                {.id = 342000,
                 .steps = {{},
                           {.fires = {{.survivesInterrupt = true}}},
                           {},
                           {.lasts = kAtOnce, .fires = {{.bullet = 2, .flies = true, .from = {.plus = {45, -15}}}}}}},
                {.id = 342010, .guard = ARMOUR, .steps = {{}, {.fires = {{.flies = true, .holds = true}}}}},
                {.id = 342020,
                 .guard = SAFE,
                 .steps = {{},
                           {.lasts = kAtOnce,
                            .fires = {{.flies = true, .times = 2, .apart = .1f, .straight = true}},
                            .needsTarget = true}}}}}};

/// A boss that attacks with lightning: around itself, at its target, and from the sky.
Kind enemy346{
    346,
    {.closeRangeSqr = 1600,
     .coreRect = {-22, 4, 50, 70},
     .sprOffset = {0, 58},
     .poses = {{346000}, {346010}, {346020}},
     .skills = {{.id = 346010,
                 .guard = SAFE,
                 .steps = {{},
                           {.lasts = .15f,
                            .fires = {{.flies = true, .power = {RECORD}, .from = {TARGET, FLOOR, {0, 380}}},
                                      {.bullet = 2,
                                       .power = {RECORD},
                                       .from = {TARGET, FLOOR, {0, 30}},
                                       .survivesInterrupt = true}},
                            .needsTarget = true},
                           {.lasts = .1f,
                            .fires = {{.bullet = 3,
                                       .power = {RECORD},
                                       .from = {LAST, CENTRE, {0, 50}},
                                       .aimed = true,
                                       .survivesInterrupt = true},
                                      {.bullet = 5,
                                       .power = {LEVEL},
                                       .from = {LAST, CENTRE, {0, 50}},
                                       .aimed = true,
                                       .survivesInterrupt = true},
                                      {.bullet = 4,
                                       .power = {RECORD},
                                       .from = {LAST, CENTRE, {0, -30}},
                                       .survivesInterrupt = true}},
                            .needsTarget = true,
                            .sound = 346010,
                            .shake = {.times = 2}}}},
                {.id = 346000,
                 .firstCd = 2,
                 .guard = ARMOUR,
                 .steps = {{}, {.lasts = 2.4f, .fires = {{.power = {LEVEL}, .survivesInterrupt = true}}}}},
                {.id = 346020,
                 .guard = ARMOUR,
                 .steps = blow(
                     {.power = {LEVEL}, .from = {TARGET, FEET, {0, 10}}, .delay = .2f, .survivesInterrupt = true})}}}};

}  // namespace
