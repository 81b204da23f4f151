/*
 * A boss that changes its size during one skill and turns around during another. Both effects hang
 * on skillStep, which acts on the step number before the base class carries out the step. For the
 * pounding skill, step 0 stores the current scale in own_ and starts the growth, later steps set a
 * size from a table, and skillEnd restores own_. The steps in the data below therefore have to
 * match the numbers in the class.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

namespace {

using namespace rows;

/// Grows, and pounds the ground until it has its normal size again. Meanwhile a boulder comes from behind it, and rocks
/// fall on its target. At other times it attacks both sides alternately.
class QZEnemy429 final : public QZEnemyObj {
  static constexpr unsigned kTurns = 429000, kPounds = 429010;

  void skillStep(unsigned id, unsigned short step) override {
    // One entry for each of the five steps of 429010; a further step would read past the end. With
    // own_ = 1.2, steps 1 to 4 set 1.74, 1.56, 1.44 and 1.2. Entry 0 isn't read, since step 0
    // starts the growth instead.
    constexpr float kSizes[] = {1, 1.45f, 1.3f, 1.2f, 1};
    // Turns before the base call, so that the step's attack already goes to the other side.
    if (id == kTurns && step > 0) setOrientation(1 - getOrientation());
    if (id == kPounds) step == 0 ? startGrowing() : setScale(own_ * kSizes[step]);
    QZEnemyObj::skillStep(id, step);
  }
  void skillEnd(unsigned id) override {
    unscheduleObjSelector(&QZEnemy429::grow);
    // Limited to kPounds, because own_ is stored by that skill: before its first use it is 1,
    // which needn't be the boss's scale.
    if (id == kPounds) setScale(own_);
  }

  void startGrowing() {
    own_ = getScaleY();
    scheduleObjSelector(&QZEnemy429::grow, kMoveInterval);
  }
  void grow(float seconds) {
    constexpr float kLargest = 1.5f, kInSeconds = .9f;
    // Adds the same amount per second, whatever the length of an update. With own_ = 1.2 that is
    // about .67 per second, from 1.2 to 1.8 in .9 seconds, the length of step 0. The minimum stops
    // a long update from overshooting.
    setScale(std::min(getScaleY() + own_ * (kLargest - 1) * seconds / kInSeconds, own_ * kLargest));
  }

  float own_ = 1;
};

// Called with falling strengths, from 2 down to .5, so the shaking fades as the boss shrinks.
Step pound(float strength, std::vector<Fire> fires) {
  return {.lasts = .6f, .fires = std::move(fires), .shake = {.times = 1, .amplitude = strength}, .pose = 1};
}
constexpr Fire kRock{.bullet = 3, .flies = true, .from = {TARGET, CENTRE, {0, 80}}};
constexpr Fire kBoulder{.flies = true, .from = {CAMERA, OWN_FEET, {-300, 34}}};
// Has the same starting point as kBoulder; change both together.
constexpr Fire kItsDust{.bullet = 2, .flies = true, .from = {CAMERA, OWN_FEET, {-300, 34}}, .harmless = true};

// Skill 429000 consists of three equal steps. As skillStep turns the boss at the second and third,
// it attacks one side, the other, and the first again, in 2.1 seconds.
const EnemyClass<QZEnemy429> enemy429{
    429,
    {.closeRangeSqr = 4900,
     .coreRect = {-20, 4, 40, 50},
     .sprOffset = {0, 34},
     .poses = {{429000}, {429010}, {429010}, {429020}, {429030}},
     .skills = {{.id = 429030,
                 .guard = ARMOUR | FIRM,
                 .steps = {{.lasts = 1},
                           {.lasts = 3,
                            .fires = {{.flies = true, .from = {.plus = {30, 0}}},
                                      {.bullet = 2,
                                       .flies = true,
                                       .from = {.plus = {80, 0}},
                                       .times = 9,
                                       .apart = .3f,
                                       .way = {40, 0},
                                       .delay = .3f,
                                       .hidden = true},
                                      {.bullet = 3,
                                       .flies = true,
                                       .from = {.plus = {80, 0}},
                                       .times = 9,
                                       .apart = .3f,
                                       .way = {40, 0},
                                       .turn = -5,
                                       .delay = .3f,
                                       .angle = 40,
                                       .hidden = true}}}}},
                {.id = 429010,
                 .guard = ARMOUR | FIRM,
                 .steps = {{.lasts = .9f},
                           pound(2, {kBoulder, kItsDust}),
                           pound(1.5f, {kRock}),
                           pound(1, {kRock}),
                           pound(.5f, {kRock})}},
                {.id = 429020, .steps = {{.lasts = .4f}, {.lasts = .9f, .fires = {{.flies = true}}}}},
                {.id = 429000,
                 .guard = ARMOUR,
                 .steps = std::vector<Step>(3, {.lasts = .7f, .fires = {{.survivesInterrupt = true}}, .pose = 0})}},
     .sequels = {{.bullet = 429013,
                  .when = Sequel::LANDED,
                  .fires = {{.bullet = 4, .harmless = true}, {.bullet = 5, .harmless = true}}},
                 {.bullet = 429021,
                  .when = Sequel::HIT,
                  .fires = {{.bullet = 2, .harmless = true}, {.bullet = 3, .flies = true, .times = 6, .turn = 60}}}},
     .superArmorBelow = .9f,
     .scale = 1.2f}};

}  // namespace
