/*
 * Drives a crow whose mark attack branches on a hit, beside a swinging lantern with rows of flames
 * and a beam. The mark stores the crow's position and the target's; a strike that hits sets a
 * flag, and the step after it either ends the skill or goes on to the close attack, the way back
 * and a last strike. Steps come from the table, while the hooks add fading, movement and extra
 * bullets.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "engine/motion/actions.h"

namespace {

using namespace rows;

constexpr Spot kSky{CAMERA, OWN_FEET, {0, 200}};
constexpr int kAsBefore = 99;  // keeps the current animation

/// A crow with a lantern. A larger lantern swings from the sky, and its light sets the ground on fire: the hero is safe
/// on the side that the light comes from. The crow marks the hero's position and strikes there. If that hits, the crow
/// also attacks the hero at close range.
class QZEnemy424 final : public QZEnemyObj {
  static constexpr unsigned kLantern = 424010, kMark = 424020, kBeam = 424030;
  static constexpr unsigned kSwingingLamp = 424015, kItsLight = 424016, kMarkStrikes = 424023, kLastStrike = 424022;
  // These are indexes into the steps of skill 424020 below, so both must keep the same order. A
  // miss ends the skill after 0.3 + 1.2 = 1.5 seconds; a hit lets it run for 4.6.
  enum Moment : unsigned short { MARKS, STRIKES, GOES, STANDS_BESIDE, ATTACKS, GOES_AGAIN, IS_BACK, STRIKES_AGAIN };

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kMark && step == MARKS) remember();
    // Checked before the base class starts the step, so that after a miss the crow doesn't begin
    // to leave.
    if (id == kMark && step == GOES && !hasHit_) return endSkill();
    if (id == kMark && step == STANDS_BESIDE) turnToTarget();
    QZEnemyObj::skillStep(id, step);
    if (id == kLantern) swing();
    // the beam has started, so it can no longer be interrupted
    if (id == kBeam && step == 2) purgeInterruptableBulletPool(false);
    if (id != kMark) return;
    if (step == GOES || step == GOES_AGAIN) fade(act::fadeOut(kFading));
    if (step == STANDS_BESIDE || step == IS_BACK) fade(act::fadeIn(kFading));
    if (step == IS_BACK) setPosition(home_);
    // Strikes the place marked at the beginning, even if the target has moved since.
    if (step == STRIKES_AGAIN) blow(kLastStrike, {.from = marked_, .survivesInterrupt = true});
  }
  void skillEnd(unsigned id) override {
    if (id != kMark || !getSprite()) return;
    // The skill may end in the middle of a fade, so the fade is stopped before the crow is made
    // fully visible again.
    fade(nullptr);
    getSprite()->setOpacity(255);
  }

  /// Lets a lantern swing from the sky. Its light does damage, too.
  void swing() {
    constexpr float kWide = 45;
    for (const unsigned number : {kSwingingLamp, kItsLight}) {
      const QZEnemyBullet* one = shoot(number, {.from = placeOf(kSky)});
      if (!one || !one->getSprite()) continue;
      const float ahead = -forward(kWide);
      // Swings 45 degrees to one side, 90 back and 45 to the middle. One round takes 4 seconds and
      // ends at the starting angle, so the second joins on smoothly.
      one->getSprite()->runAction(act::repeat(
          2, act::sequence({act::rotateBy(1, ahead), act::rotateBy(2, -2 * ahead), act::rotateBy(1, ahead)})));
    }
  }

  void remember() {
    hasHit_ = false;
    home_ = getPosition();
    marked_ = placeOf({TARGET, CENTRE});
  }
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    QZEnemyObj::bulletHitTarget(bullet, target);
    // Once set, the flag stays until the next mark. Hits on others than the current target don't
    // count.
    hasHit_ |= bullet->getData()->id == kMarkStrikes && target == getTargetOfHatred();
  }

  // Stops the previous fade first, so that two don't work on the opacity at once. With null it
  // just stops. The reference in fading_ keeps the action valid for that.
  void fade(Action* action) {
    if (fading_ && getSprite()) getSprite()->stopAction(fading_);
    fading_ = action;
    if (action && getSprite()) getSprite()->runAction(action);
  }

  static constexpr float kFading = .3f;
  Point home_, marked_;
  bool hasHit_ = false;
  Ref<Action> fading_;
};

/// Returns a row of flames below the swinging light. `way`: their direction, 1 or -1.
constexpr Fire flames(float first, float way, int times, float after) {
  return {.bullet = 7,
          .flies = true,
          .from = {CAMERA, OWN_FEET, {first * 40, 15}},
          .times = times,
          .apart = .22f,
          .way = {way * 40, 0},
          .delay = after * .22f + .1f,
          .hidden = true};
}
constexpr Fire inTheSky(unsigned bullet) { return {.bullet = bullet, .flies = true, .from = kSky, .harmless = true}; }

// The steps in which the crow goes or comes back last 0.3 seconds, exactly as long as a fade. If
// kFading changes, they should change with it.
const EnemyClass<QZEnemy424> enemy424{
    424,
    {.closeRangeSqr = 8100,
     .coreRect = {-20, 4, 40, 50},
     .sprOffset = {0, 34},
     .poses = {{424000}, {424010}, {424020}, {424020}, {424020}, {424030}, {424030, .1f, true}, {424030}},
     .skills = {{.id = 424030,
                 .guard = ARMOUR,
                 .steps = {{.lasts = .5f, .fires = {{}}},
                           {.lasts = .6f},
                           {.lasts = 1.2f, .fires = {{.bullet = 2, .flies = true}}}}},
                {.id = 424010,
                 .guard = ARMOUR,
                 .steps = {{.lasts = 2.8f,
                            .fires = {inTheSky(2), inTheSky(1), inTheSky(3), inTheSky(4), flames(-1, 1, 6, 0),
                                      flames(3, -1, 8, 6), flames(-3, 1, 8, 14), flames(3, -1, 5, 22)}}}},
                {.id = 424020,
                 .guard = ARMOUR,
                 .steps = {{.lasts = .3f,
                            .fires = {{.from = {TARGET}, .harmless = true, .survivesInterrupt = true}},
                            .pose = 0},
                           {.lasts = 1.2f,
                            .fires = {{.bullet = 3, .from = {LAST}, .aimed = true, .survivesInterrupt = true}},
                            .pose = kAsBefore},
                           {.lasts = .3f, .pose = kAsBefore},
                           {.lasts = .3f, .needsTarget = true, .appears = {TARGET, FEET, {-50, 0}}, .pose = kAsBefore},
                           {.lasts = .7f, .fires = {{.bullet = 424001, .survivesInterrupt = true}}, .pose = 1},
                           {.lasts = .3f, .pose = kAsBefore},
                           {.lasts = .3f, .pose = kAsBefore},
                           {.lasts = 1.2f, .pose = 2}}},
                {.id = 424000, .guard = ARMOUR, .steps = {{.lasts = .7f, .fires = {{.survivesInterrupt = true}}}}}},
     .superArmorBelow = .9f}};

}  // namespace
