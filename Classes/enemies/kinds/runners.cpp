#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Enemies that cross the screen and escape.

namespace {

using namespace rows;

/// Carries a treasure across the view and back, then disappears for good: the player has to defeat it in time.
class Runner final : public QZEnemyObj {
  enum Way : unsigned short { THERE, BACK, OUT };

  void skillStep(unsigned id, unsigned short step) override {
    setOrientation(step == THERE ? 1 : 0);
    if (step == OUT) setLimitationRegion({-FLT_MAX / 2, 0, FLT_MAX, FLT_MAX});
    QZEnemyObj::skillStep(id, step);
  }

  /// Turns round at the edge of the view.
  void updateGameState(float seconds) override {
    QZEnemyObj::updateGameState(seconds);
    const unsigned short way = getCurrSkillPhase();
    if (getCurrSkillID() && way != OUT && getOrientation() != (way == THERE ? 1 : 0)) goTo(way + 1);
  }

  void skillEnd(unsigned) override {
    if (!isDead()) leaveFight(true);
  }
};

FighterKind runner(unsigned number, float low, float longest) {
  constexpr float kPace = 4;
  const unsigned run = number * 1000;
  return {.closeRangeSqr = 0,
          .closeRangeMinSqr = -1,
          .coreRect = {-18, low, 36, 40},
          .sprOffset = {0, 34},
          .poses = {{run, .1f, true}},
          .skills = {{.id = run,
                      .cd = 2,
                      .steps = {{.lasts = longest, .runs = kPace},
                                {.lasts = 9, .runs = kPace},
                                {.lasts = .6f, .dash = {90, 0}, .dashes = .6f}}}},
          .armoured = true,
          .undragable = true};
}
const EnemyClass<Runner> enemy454{454, runner(454, 14, 9)}, enemy455{455, runner(455, 4, 5)};

}  // namespace
