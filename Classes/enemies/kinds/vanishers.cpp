/*
 * Defines three enemies that hide and strike, as tables of skills whose steps say when they are
 * hidden, guarded or moved. Enemy 377 adds a reservation: freePlace() looks at the places its
 * fellows hold, step 0 of the strike books one, step 1 appears there and skillEnd() gives it back.
 * Enemy 381 only changes the cooldown of its dash when one ends.
 */
#include <array>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/motion/actions.h"

// Enemies that disappear and attack from unexpected places.

namespace {

using namespace rows;

/// Leaps out of view. Its shadow shows where it will land.
const EnemyClass<QZEnemyObj> enemy334{
    334,
    {.closeRangeSqr = 2000,
     .coreRect = {-12, 4, 33, 45},
     .sprOffset = {0, 39},
     .poses = {{334000}, {334010}, {334010}, {334020}, {334020, .1f, true}},
     .skills = {{.id = 334020,
                 .guard = ARMOUR,
                 .steps = {{},
                           {.lasts = 2.5f,
                            .fires = {{.power = {.factor = 1.5f}, .survivesInterrupt = true}},
                            .dash = {260, 0},
                            .dashes = 2,
                            .turnsToTarget = true,
                            .needsTarget = true}}},
                {.id = 334010,
                 .guard = SAFE,
                 .steps = {{},
                           {.lasts = 4,
                            .fires = {{.bullet = 2, .flies = true, .power = {.factor = 2}, .turns = true},
                                      {.from = {SELF, FEET, {0, 12}}, .harmless = true}},
                            .hides = true},
                           {.fires = {{.from = {SELF, FEET, {0, 12}}, .harmless = true},
                                      {.bullet = 3,
                                       .flies = true,
                                       .power = {.factor = 2},
                                       .from = {SELF, FEET, {0, 330}},
                                       .turns = true,
                                       .hidden = true,
                                       .holds = true}},
                            .hides = true,
                            .needsTarget = true,
                            .appears = {TARGET, FEET}},
                           {.pose = 1}}},
                {.id = 334000, .steps = {{.fires = {{}, {.bullet = 2}}}}}}}};

/// Becomes half transparent and invincible, then suddenly attacks beside its target. There are four places around a
/// target: if none is free, it waits.
class QZEnemy377 final : public QZEnemyObj {
  static constexpr unsigned kFade = 377000, kStrike = 377010;
  static constexpr int64_t kFaded = 377;  // key of its protection
  // `looks` is the orientation that faces the target from there: 1 on its left side, 0 on its
  // right.
  struct Place {
    Point fromTarget;
    int looks;
  };
  // The order is the preference, since freePlace() takes the first free one. `place_` points into
  // this array, so the difference of the pointers gives the index.
  static constexpr Place kPlaces[] = {{{-60, 0}, 1}, {{-56, 24}, 1}, {{56, 24}, 0}, {{60, 0}, 0}};

  /// Returns the first place that no other enemy uses; null if there is none.
  const Place* freePlace(const QZGameObj* target) const {
    constexpr float kAnywhere = 1e5;
    if (!isFightable(target)) return nullptr;
    std::array<bool, std::size(kPlaces)> taken{};
    // An enemy blocks a place only while it holds one beside the same target. If another holds
    // {-60, 0} there, taken[0] is true and the result is {-56, 24}.
    for (const auto& one : friends(kAnywhere))
      if (const auto* other = dynamic_cast<const QZEnemy377*>(one.get()); other && other->place_)
        taken[static_cast<size_t>(other->place_ - kPlaces)] |= other->prey_ == target;
    const auto free = std::find(taken.begin(), taken.end(), false);
    return free == taken.end() ? nullptr : &kPlaces[free - taken.begin()];
  }

  bool mayCast(unsigned skill) const override {
    // Tests the cooldown first, which saves the search through the friends while the strike can't
    // be cast anyway.
    return skill != kStrike || (!isSkillOnCD(skill) && freePlace(getTargetOfHatred()));
  }

  void skillStep(unsigned id, unsigned short step) override {
    constexpr float kFading = .5f;
    if (id == kFade) fade(true);
    if (id == kStrike && step == 0) {
      // Books the place now, so that others choose another one during the .7 seconds of this step.
      // Fading takes .5 seconds, so the sprite is gone before it reappears.
      prey_ = getTargetOfHatred();
      place_ = freePlace(prey_);
      getSprite()->runAction(act::fadeOut(kFading));
    }
    // Ends the strike before the base class runs the step, so a strike without a place or target
    // doesn't fire.
    if (id == kStrike && step == 1 && !appear()) return endSkill();
    QZEnemyObj::skillStep(id, step);
  }

  // Returns false, with nothing changed, if step 0 found no free place or the target can't be
  // fought any more.
  bool appear() {
    if (!place_ || !isFightable(prey_)) return false;
    fade(false);
    // Takes x from the target's centre but y from its position. With the centre at x = 500, the
    // position at y = 100 and the place {-56, 24}, it appears at (444, 124).
    setPosition(Point{prey_->getObjCenter().x, prey_->getPosition().y} + place_->fromTarget);
    setOrientation(place_->looks);
    // There may be no ground at the new place, for example beside a ledge.
    if (!isOnTerraReally()) setIsOnTerra(false), startFalling();
    return true;
  }

  void skillEnd(unsigned id) override {
    // Other skills are ignored, so the transparency and protection from kFade outlast that skill,
    // until the strike or the loss of the target.
    if (id != kStrike) return;
    place_ = nullptr;
    fade(false);
  }

  void updateGameState(float seconds) override {
    QZEnemyObj::updateGameState(seconds);
    if (isFaded_ && !isFightable(getTargetOfHatred())) fade(false);  // there is no target left
  }

  void fade(bool fades) {
    isFaded_ = fades;
    setInvincibleEnabled(fades, kFaded);
    getSprite()->setOpacity(fades ? 128 : 255);
  }

  // Gives up the place, or freePlace() of the others could still count it as taken.
  void cleanup() override {
    place_ = nullptr;
    isFaded_ = false;
    QZEnemyObj::cleanup();
  }

  Weak<QZGameObj> prey_;
  const Place* place_ = nullptr;  // beside the target
  bool isFaded_ = false;
};

const EnemyClass<QZEnemy377> enemy377{
    377,
    {.closeRangeSqr = 10000,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{377000}, {377010}, {377010}},
     .skills = {{.id = 377000, .cd = 8, .firstCd = 1, .steps = {{.fires = {{.bullet = 2, .harmless = true}}}}},
                {.id = 377010, .cd = 2, .steps = {{.lasts = .7f, .guard = SAFE}, {.fires = {{.bullet = 377001}}}}}}}};

/// A boss that dashes unexpectedly. After three dashes in a row it has to rest.
class QZEnemy381 final : public QZEnemyObj {
  static constexpr unsigned kDash = 381030;

  void skillEnd(unsigned id) override {
    constexpr int kInARow = 3;
    constexpr float kAtOnce = .001f;
    // The id is tested first, so only dashes count. Dashes 1 and 2 get a cooldown of almost
    // nothing; at 3 the remainder is 0 and the cooldown is left as it is.
    if (id == kDash && ++dashes_ % kInARow) setSkillCDWithRandomCD(kDash, kAtOnce, false);
  }

  int dashes_ = 0;
};

constexpr Fire swing(unsigned bullet) { return {.bullet = bullet, .flies = true, .hidden = true}; }

// Skill 381030 has three steps but two poses: the first step is hidden, and the others name theirs
// with 0 and 1. Skill 381020 first rises, then appears 240 above the target's centre and dashes
// down.
const EnemyClass<QZEnemy381> enemy381{
    381,
    {.closeRangeSqr = 2500,
     .coreRect = {-32, 4, 64, 57},
     .sprOffset = {0, 34},
     .poses = {{381000}, {381000}, {381010}, {381020, .1f, true}, {381020, .1f, true}, {381030}, {381030}},
     .skills = {{.id = 381030,
                 .guard = ARMOUR,
                 .steps = {{.lasts = .3f,
                            .fires = {{.flies = true, .harmless = true}},
                            .guard = SAFE,
                            .hides = true,
                            .floats = true},
                           {.fires = {swing(2)},
                            .floats = true,
                            .needsTarget = true,
                            .appears = {TARGET, FEET, {-80, 0}},
                            .pose = 0},
                           {.fires = {swing(2), swing(3)}, .floats = true, .pose = 1}}},
                {.id = 381000,
                 .steps = {{.fires = {{.survivesInterrupt = true}}}, {.fires = {{.bullet = 2, .flies = true}}}}},
                {.id = 381010,
                 .steps = {{.fires = {{.flies = true, .power = {RECORD}, .aimed = true, .hidden = true},
                                      {.bullet = 2, .flies = true, .power = {RECORD}, .hidden = true},
                                      {.bullet = 3, .flies = true, .power = {RECORD}, .hidden = true},
                                      {.bullet = 4, .flies = true, .power = {RECORD}, .hidden = true}}}}},
                {.id = 381020,
                 .steps = {{.lasts = .5f, .guard = SAFE, .dash = {0, 375}, .dashes = .5f, .floats = true},
                           {.lasts = .8f,
                            .fires = {{.flies = true}},
                            .guard = ARMOUR,
                            .dash = {0, -230},
                            .dashes = .8f,
                            .floats = true,
                            .needsTarget = true,
                            .appears = {TARGET, CENTRE, {0, 240}}}}}},
     .superArmorBelow = .9f}};

}  // namespace
