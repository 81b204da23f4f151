/*
 * Sets up the kinds 306, 310 and 468. Enemy 310 needs only its row and uses the common class,
 * while the other two add a little code. For 306, skillStep raises the body box during the leap
 * and starts a schedule that skillEnd has to stop again. Enemy 468 is only shifted when it enters,
 * and the rest of its behaviour comes from a single skill without end.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Heavy enemies, which mostly come alone.

namespace {

using namespace rows;

/// Leaps, so that it can only be hit in the air, and paws the ground before it charges.
class QZEnemy306 final : public QZEnemyObj {
  static constexpr unsigned kLeap = 306010;

  // The leap has a single step in its row, so the box is raised once per cast. A second step would
  // run these lines again, and also schedule the selector again.
  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (id != kLeap) return;
    Rect box = getLocalBB();
    // Moves the box up by 50 without changing its size, so attacks close to the ground pass below
    // it.
    box.origin.y += 50;
    setLocalBB(box);
    // The schedule outlives this step and goes on until skillEnd removes it.
    scheduleObjSelector(&QZEnemy306::updateSensorBBSchedule, 0);
  }
  // Only the leap starts the schedule, so the other skills have nothing to stop here.
  void skillEnd(unsigned id) override {
    if (id == kLeap) unscheduleObjSelector(&QZEnemy306::updateSensorBBSchedule);
  }
};

// Ranges are squared distances. The leap is for 25 to 75 (625 to 5625), and 306000 is for 75 to
// 125 (5625 to 15625), so they meet without overlapping. The charge covers 250 at 120 per second,
// which takes about 2.08 seconds.
const EnemyClass<QZEnemy306> enemy306{
    306,
    {.closeRangeSqr = 10000,
     .coreRect = {-20, 4, 50, 60},
     .sprOffset = {0, 52},
     .poses = {{306000}, {306010}, {306020}, {.skill = 306020, .parts = {{0, -1, 5}}}},
     .skills = {{.id = 306020,
                 .cd = 8,
                 .guard = ARMOUR,
                 .steps = {{}, {.fires = {{.power = {LEVEL}}}, .dash = {250, 0}, .dashes = 250 / 120.f}}},
                {.id = 306010,
                 .from = 625,
                 .to = 5625,
                 .cd = 5,
                 .onTerra = true,
                 .guard = ARMOUR,
                 .steps = {{.fires = {{.power = {LEVEL}}}, .shake = {.times = 1, .delay = .7f}}}},
                {.id = 306000, .from = 5625, .to = 15625, .cd = 2}}}};

/// A boss: attacks, lets ten rocks fall one after the other, and throws four at once.
const EnemyClass<QZEnemyObj> enemy310{
    310,
    {.closeRangeSqr = 625,
     .coreRect = {-20, 4, 40, 64},
     .sprOffset = {0, 44},
     .poses = {{310000}, {310010}, {310020}},
     .skills = {{.id = 310020,
                 .cd = 4,
                 .guard = SAFE,
                 .steps = {{.fires = {{.power = {LEVEL}}}},
                           {.lasts = kAtOnce,
                            .fires = {{.bullet = 2,
                                       .flies = true,
                                       .power = {LEVEL},
                                       .from = {SELF, FEET, {80, 40}},
                                       .times = 4,
                                       .way = {-10, 20},
                                       .turn = 15}}}}},
                {.id = 310000, .to = 5625, .cd = 1},
                {.id = 310010,
                 .from = 5625,
                 .to = 90000,
                 .cd = 5,
                 .steps = {{.fires = {{.power = {RECORD}, .aimed = true}}, .guard = ARMOUR},
                           {.lasts = 2,
                            .fires = {{.bullet = 2,
                                       .flies = true,
                                       .power = {LEVEL},
                                       .from = {SELF, FEET, {-120, 192}},
                                       .times = 10,
                                       .apart = .1f,
                                       .way = {30, 0},
                                       .turns = true}},
                            .shake = {.times = 2, .delay = 1.38f}}}}}}};

/// A totem as high as the view, which doesn't attack. Below 70 % of its HP, hits no longer interrupt it.
class QZEnemy468 final : public QZEnemyObj {
  // The shift is relative to the place where the enemy was put, so it must happen just once per
  // entry.
  void entered() override { setPosition(getPosition() + Point{10, 0}); }
};

// The resistance to hits is the guard of a skill whose last step lasts forever. With 1000 HP, the
// skill becomes possible below 700, and once it is in that step, it doesn't run out by itself.
const EnemyClass<QZEnemy468> enemy468{
    468,
    {.coreRect = {-45, -10, 90, 360},
     .sprOffset = {0, 45},
     .approach = Approach::STAYS,
     .poses = {{468000}, {468000, .1f, true}},
     .skills = {{.id = 468000,
                 .cd = 0,
                 .hpBelow = .7f,
                 .guard = ARMOUR,
                 .steps = {{.fires = {{.harmless = true, .survivesInterrupt = true}}}, {.lasts = kForever}}}}}};

}  // namespace
