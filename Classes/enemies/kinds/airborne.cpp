/*
 * Defines three enemies, each as a row of data, registered under its number, and a small class for
 * what the row leaves open. The row lists the skills as steps, and skillStep() is told the skill
 * and the index of the step, counted from 0. The classes compare these with fixed numbers, so a
 * step added to or removed from a row can require a change in its class. The overrides of
 * skillStep() and runAway_impl() call the base class before they add their own part.
 */
#include <cmath>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

// Enemies that fly, hang in the air, or jump high.

namespace {

using namespace rows;

/// Has wings, and flies away when it flees. It rushes ahead in four leaps without turning: behind it the hero is safe.
class QZEnemy410 final : public QZEnemyObj {
  static constexpr unsigned kRush = 410010;

  void entered() override { setGravityEffectEnabled(true); }  // gravity was off while it was away
  // Gravity goes off before the climb, which it would otherwise pull down, and entered() turns it
  // on again. The flight covers 568 points along both axes in 1.5 seconds, in the pose of the
  // rush.
  void runAway_impl() override {
    constexpr float kAWindow = 568, kUpAndAway = 1.5f;
    QZEnemyObj::runAway_impl();
    setGravityEffectEnabled(false);
    showPose(kRush);
    movingWithOffset({kAWindow, kAWindow}, kUpAndAway, false);
  }
};

const EnemyClass<QZEnemy410> enemy410{
    410,
    {.closeRangeSqr = 3600,
     .coreRect = {-35, 4, 80, 70},
     .sprOffset = {0, 44},
     .poses = {{410000}, {410010}, {410020}},
     .skills =
         {{.id = 410000, .guard = ARMOUR, .steps = shot()},
          {.id = 410010,
           .guard = ARMOUR,
           .steps = std::vector<Step>(4, {.fires = {{.flies = true}}, .dash = {100, 0}, .dashes = .2f, .pose = 0})},
          {.id = 410020,
           .guard = SAFE,
           .steps = {{.fires = {{.flies = true, .from = {.plus = {-70, 0}}},
                                {.flies = true, .from = {.plus = {-40, 0}}, .delay = .2f, .hidden = true},
                                {.bullet = 2, .flies = true, .from = {.plus = {70, 0}}},
                                {.bullet = 2, .flies = true, .from = {.plus = {40, 0}}, .delay = .2f, .hidden = true}}},
                     {.lasts = 1}}}},
     .superArmorBelow = .9f}};

constexpr unsigned kClapper = 238042, kStones = 415031;

/// A bell that hangs over the way and drops its clapper on its target. Then stones shoot up from there, farther and
/// farther away: a hero that stays is safe after the first.
class QZEnemy418 final : public QZEnemyObj {
  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    const QZGameObj* target = getTargetOfHatred();
    // Step 0 in the row is empty, and the clapper falls in step 1. The target may be gone by then,
    // so it is checked again.
    if (step != 1 || !isFightable(target)) return;
    constexpr float kBelow = 36, kFall = 1, kIntoGround = 3;
    const Point ground = groundUnder(target->getPosition());
    // Starts 36 points below the bell's centre, but at least 36 above the ground. With the ground
    // at 0, a centre at 200 gives 164, and one at 50 gives 36 instead of 14.
    const Point start{getPosition().x, std::max(getObjCenter().y - kBelow, ground.y + kBelow)};
    // The offset is the end minus the start, so after one second the clapper is 3 points below the
    // ground where the target stood. It doesn't follow a target that moves on.
    if (QZEnemyBullet* clapper = shoot(kClapper, {.from = start}))
      clapper->movingWithOffset(ground - Point{0, kIntoGround} - start, kFall, false);
  }
};

// The landing of the clapper sets off the stones: one at once in the middle, two at -50 and 50
// after half a second, and two at -100 and 100 after a full one.
const EnemyClass<QZEnemy418> enemy418{
    418,
    {.closeRangeSqr = 2500,
     .coreRect = {-30, 4, 60, 60},
     .sprOffset = {0, 34},
     .approach = Approach::STAYS,
     .poses = {{418000}},
     .skills = {{.id = 418000, .steps = {{}, {.lasts = 2, .needsTarget = true}}}},
     .sequels = {{.bullet = kClapper,
                  .when = Sequel::LANDED,
                  .fires = {{.bullet = kStones, .flies = true, .from = {.plus = {0, 30}}},
                            {.bullet = kStones,
                             .flies = true,
                             .from = {.plus = {-50, 30}},
                             .times = 2,
                             .way = {100, 0},
                             .delay = .5f,
                             .hidden = true},
                            {.bullet = kStones,
                             .flies = true,
                             .from = {.plus = {-100, 30}},
                             .times = 2,
                             .way = {200, 0},
                             .delay = 1,
                             .hidden = true}}}},
     .armoured = true,
     .rooted = true,
     .brings = {kClapper, kStones}}};

/// Jumps out of the view, and after a random time lands behind its target.
class QZEnemy422 final : public QZEnemyObj {
  static constexpr unsigned kVanish = 422010;

  void skillStep(unsigned id, unsigned short step) override {
    constexpr float kLongest = 3;
    QZEnemyObj::skillStep(id, step);
    // Replaces the one second in the row by 1, 2 or 3: a draw of 1.4 is rounded up to 2, and max()
    // covers a draw of exactly 0.
    if (id == kVanish && step == 1) endStepAfter(std::max(1.f, std::ceil(qzBetween(0, kLongest))));
  }
};

// A leap of 200 points takes 10 frames, a third of a second at 30 frames per second. If the height
// in the row changes, this must too.
constexpr float kLeap = 1.f / 3;  // at 20 points per frame
// 422010 and 422020 are listed twice because each has two poses, which get the keys 5 and 6, and 7
// and 8. After hiding, the enemy appears 200 points above the level of its target's feet and 50 to
// the side, at its back; the dash of -200 then brings it down to that level.
const EnemyClass<QZEnemy422> enemy422{
    422,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{422000}, {422010}, {422010}, {422020}, {422020}},
     .skills = {{.id = 422000, .steps = {{.fires = {{.bullet = 2}, {.bullet = 1}}}}},
                {.id = 422010,
                 .steps = {{.guard = ARMOUR, .dash = {0, 200}, .dashes = kLeap, .floats = true},
                           {.lasts = 1, .guard = SAFE, .hides = true, .floats = true, .pose = 0},
                           {.fires = {{}},
                            .guard = ARMOUR,
                            .dash = {0, -200},
                            .dashes = kLeap,
                            .turnsToTarget = true,
                            .floats = true,
                            .needsTarget = true,
                            .appears = {TARGETS_BACK, FEET, {50, 200}},
                            .pose = 1}}},
                {.id = 422020,
                 .steps =
                     {{.dash = {0, 145}, .dashes = .45f, .floats = true},
                      {.lasts = .4f,
                       .fires = {{.flies = true, .from = {.plus = {45, -9}}, .times = 4, .turn = -5, .angle = -30}},
                       .floats = true,
                       .needsTarget = true}}}},
     .superArmorBelow = .9f}};

}  // namespace
