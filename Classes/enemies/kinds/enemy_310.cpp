/*
 * Runs kind 310: the base class takes phase 0 of a skill, and a later phase is handled here by
 * firing several bullets from one call. Both attacks end that phase themselves, the rain after a
 * wait and the throw immediately. The row at the bottom gives these two skills two phases, which
 * is what brings them here.
 */
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"

/// A boss: strikes, lets ten rocks rain one after the other, and throws four at once.
class QZEnemy310 final : public QZEnemyObj {
  void skillStep(unsigned id, unsigned short phase) override {
    if (phase == 0) return QZEnemyObj::skillStep(id, phase);
    // Whatever isn't the rain becomes a throw, so another skill with a phase above 0 needs its own
    // case.
    id == kRain ? rain() : throwFour();
  }

  void rain() {
    constexpr int kRocks = 10;
    constexpr float kApart = 30, kHeight = 192;
    setGuard(Guard::SUPER_ARMOUR, false, kRain);
    float falling = 0;
    // Counts down, so the duration kept in falling is normally that of rock 0, which has no delay.
    // If no rock is created, falling stays 0 and the map shakes after .5.
    for (int i = kRocks - 1; i >= 0; --i) {
      // Rock 9 starts at 30 * (9 - 4) = 150 with a delay of .9, rock 0 at -120 with none.
      const Point from = getPosition() + Point{forward(kApart * static_cast<float>(i - 4)), kHeight};
      if (auto* rock = shoot(
              kRain + 2, {.power = {Power::LEVEL}, .from = from, .delay = .1f * static_cast<float>(i), .turns = true}))
        falling = rock->bulletData()->movingDuration;
    }
    endPhaseAfter(2);
    shakeMap({.direction = 0, .times = 2, .delay = falling + .5f});
  }

  void throwFour() {
    // The starting points rise and draw nearer as the angle grows, from (80, 40) at 0 to (50, 100)
    // at 45.
    for (const auto& [x, y, angle] :
         {std::tuple{80.f, 40.f, 0.f}, {70.f, 60.f, 15.f}, {60.f, 80.f, 30.f}, {50.f, 100.f, 45.f}})
      shoot(kThrow + 2, {.power = {Power::LEVEL}, .from = getPosition() + Point{forward(x), y}, .angle = angle});
    endPhase();
  }

 public:
  static constexpr unsigned kBlow = 310000, kRain = 310010, kThrow = 310020;
};

static const EnemyClass<QZEnemy310> enemy310{
    310,
    {.closeRangeSqr = 625,
     .coreRect = {-20, 4, 40, 64},
     .sprOffset = {0, 44},
     .poses = {{QZEnemy310::kBlow}, {QZEnemy310::kRain}, {QZEnemy310::kThrow}},
     .skills = {{.id = QZEnemy310::kThrow, .cd = 4, .power = {Power::LEVEL}, .guard = Guard::INVINCIBLE, .phases = 2},
                {.id = QZEnemy310::kBlow, .to = 5625, .cd = 1},
                {.id = QZEnemy310::kRain,
                 .from = 5625,
                 .to = 90000,
                 .cd = 5,
                 .power = {Power::RECORD},
                 .aimed = true,
                 .guard = Guard::SUPER_ARMOUR,
                 .phases = 2}}}};
