/*
 * Gives kind 306 its three skills and adds movement to two of them. The charge gets its
 * destination and velocity before the base class takes the step, while the leap changes the local
 * box after it. What the leap schedules is removed again in skillEnd, and both overrides hand
 * every skill on to QZEnemyObj.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

/// Leaps, so that it can only be hit in the air, and charges.
class QZEnemy306 final : public QZEnemyObj {
  void skillStep(unsigned id, unsigned short phase) override {
    if (id == kCharge) {
      setDestinationPosition(getPosition() + Point{forward(250), 0});
      clearImpulse();
      setVelocity(Point{forward(4), 0});
    }
    QZEnemyObj::skillStep(id, phase);
    if (id != kLeap) return;
    Rect box = getLocalBB();
    // Moves the box without resizing it: one that starts at y 4 and is 60 high then reaches from
    // 54 to 114.
    box.origin.y += 50;
    setLocalBB(box);
    scheduleObjSelector(&QZEnemy306::updateSensorBBSchedule, 0);
  }
  void skillEnd(unsigned id) override {
    if (id == kLeap) unscheduleObjSelector(&QZEnemy306::updateSensorBBSchedule);
    QZEnemyObj::skillEnd(id);
  }

 public:
  static constexpr unsigned kBlow = 306000, kLeap = 306010, kCharge = 306020;
};

static const EnemyClass<QZEnemy306> enemy306{
    306,
    {.closeRangeSqr = 10000,
     .coreRect = {-20, 4, 50, 60},
     .sprOffset = {0, 52},
     .poses = {{QZEnemy306::kBlow}, {QZEnemy306::kLeap}, {.skill = QZEnemy306::kCharge, .parts = {{0, -1, 5}}}},
     .skills = {{.id = QZEnemy306::kCharge, .cd = 8, .power = {Power::LEVEL}, .guard = Guard::SUPER_ARMOUR},
                {.id = QZEnemy306::kLeap,
                 .from = 625,
                 .to = 5625,
                 .cd = 5,
                 .power = {Power::LEVEL},
                 .guard = Guard::SUPER_ARMOUR,
                 .onTerra = true,
                 .shake = {.direction = 0, .times = 1, .delay = .7f}},
                {.id = QZEnemy306::kBlow, .from = 5625, .to = 15625, .cd = 2}}}};
