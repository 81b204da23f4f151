/*
 * Sets up the bosses 364 and 411. Their rows hold the timing, guards and fixed attacks of the
 * skills, while skillStep adds what depends on chance. The overrides call the base class first, so
 * the step described in the row has begun before the extra bullets appear.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

// Very heavy bosses.

namespace {

using namespace rows;

/// Snaps forwards, spits, and lets nine springs burst out of the ground in random order.
class QZEnemy364 final : public QZEnemyObj {
  // The bullets have the number of their skill plus 1: 364011 for the drops and 364021 for the
  // springs.
  static constexpr unsigned kSpit = 364010, kSprings = 364020;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (id == kSpit && step == 1) spit();
    if (id == kSprings && step == 1) letSpringsBurst();
  }

  // Releases ten drops at once. Each place is drawn independently from 36 combinations, so two
  // drops may start at the same point.
  void spit() {
    constexpr int kDrops = 10;
    for (int i = 0; i < kDrops; ++i) {
      const float x = anyOf({-37.f, -20.f, -3.f, 14.f, 31.f, 50.f}), y = anyOf({-40.f, -20.f, 0.f, 20.f, 40.f, 60.f});
      shoot(kSpit + 1, {.from = getObjCenter() + Point{x, y}});
    }
  }

  // Spreads nine places from -180 to 140 around the centre, 40 apart, with a slightly random
  // height. Each place is used once.
  void letSpringsBurst() {
    constexpr int kSpringCount = 9;
    constexpr float kFirst = -180, kApart = 40;
    std::vector<Point> places;
    for (int i = 0; i < kSpringCount; ++i)
      places.push_back(getObjCenter() + Point{kFirst + kApart * static_cast<float>(i), anyOf({-20.f, -15.f, -10.f})});
    // The places are drawn at random, but number counts upwards, so it alone decides when a spring
    // bursts: the first waits 0 intervals, the third waits 2.
    for (float number = 0; !places.empty(); ++number) {
      QZEnemyBullet* spring = arm(kSprings + 1, {.power = {LEVEL}, .from = takeAny(places), .survivesInterrupt = true});
      // If no bullet can be had, the remaining springs are dropped too.
      if (!spring) return;
      // The delay must be set before launch, which is why the spring is armed first and not shot
      // directly.
      spring->setLaunchDelay(number * spring->bulletData()->aniInterval);
      spring->launch();
    }
  }
};

// The rows of 364010 and 364020 name no fires, because spit and letSpringsBurst release the
// bullets at step 1, after the empty step 0.
const EnemyClass<QZEnemy364> enemy364{
    364,
    {.closeRangeSqr = 1600,
     .coreRect = {-35, 4, 80, 70},
     .sprOffset = {0, 44},
     .poses = {{364000}, {364000}, {364010}, {364020}},
     .skills = {{.id = 364000,
                 .guard = ARMOUR,
                 .steps = {{.turnsToTarget = true},
                           {.lasts = .2f,
                            .fires = {{.power = {TARGET_HP, .16f}, .survivesInterrupt = true}},
                            .dash = {150, 0},
                            .dashes = .2f,
                            .needsTarget = true}}},
                {.id = 364010, .guard = ARMOUR, .steps = {{}, {.lasts = kAtOnce}}},
                {.id = 364020, .guard = SAFE, .steps = {{}, {.lasts = .9f}}}}}};

/// Returns spikes that shoot up one after the other, away from the boss.
constexpr Fire spikes(float first, float apart, int times, float pause) {
  // The sign of apart gives the direction. For example, spikes(30, 50, 5, .22f) puts spikes at 30,
  // 80, 130, 180 and 230, the last one .88 seconds after the first.
  return {.bullet = 411011,
          .flies = true,
          .from = {.plus = {first, -10}},
          .times = times,
          .apart = pause,
          .way = {apart, 0},
          .delay = .075f};
}

/// Stamps, and tramples everything between both edges of the view. While it tramples, it is invincible until it gets
/// tired.
class QZEnemy411 final : public QZEnemyObj {
  static constexpr unsigned kTrumpet = 411040;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    // In half of the cases, ten more spikes follow, from 40 to 490, within 1.17 seconds.
    if (id == kTrumpet && qzChance() < .5f) fire(id, spikes(40, 50, 10, .13f));
  }
};

// The two spike rows of 411010 differ only in sign, so they run to opposite sides. In the last
// step of 411020 the guard falls from SAFE to ARMOUR and the speed from 13 to 10.4: this is the
// tired phase.
const EnemyClass<QZEnemy411> enemy411{
    411,
    {.closeRangeSqr = 22500,
     .coreRect = {-80, 4, 160, 100},
     .sprOffset = {0, 34},
     .poses = {{411010}, {411020}, {411020, .1f, true}, {411040}},
     .skills = {{.id = 411010, .steps = {{.fires = {spikes(30, 50, 5, .22f), spikes(-30, -50, 5, .22f)}}}},
                {.id = 411020,
                 .steps = {{.guard = SAFE},
                           {.fires = {{.flies = true, .hidden = true, .harmless = true, .holds = true},
                                      {.bullet = 2, .survivesInterrupt = true, .endsWithSkill = true}},
                            .guard = SAFE,
                            .runs = 13},
                           {.lasts = 1.2f, .guard = ARMOUR, .runs = 10.4f}}},
                {.id = 411040, .steps = shot({.delay = .35f, .hidden = true})}},
     .superArmorBelow = .9f}};

}  // namespace
