/*
 * Defines the boss with the number 428 and its skill table. Its shadow is a second object of the
 * same class, marked as a double, so each method here may run for either of them. The boss summons
 * the shadow and starts its run; when the shadow falls, a flag is set, and the next suitable call
 * of tryCastSkill turns it into the revenge skill. Revenge joins the steps of the ambush and the
 * thunder.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/objects/movable_spr.h"

namespace {

using namespace rows;

/// Attacks from behind. Lightning strikes below its clouds: between two of them the hero is safe. Its shadow runs back
/// and forth and does no damage. Hits on the shadow also hurt the boss, whatever protects it. But when the shadow is
/// defeated, the boss attacks at once.
class QZEnemy428 final : public QZEnemyObj {
  static constexpr unsigned kCastShadow = 428020, kAmbush = 428030, kThunder = 428040, kRuns = 428060,
                            kRevenge = 428070;

  // A double may choose no skill at all. The run and the revenge are started only by direct calls
  // of castSkill, and a second shadow has to wait until the first is gone.
  bool mayCast(unsigned skill) const override {
    return !isDouble() && skill != kRuns && skill != kRevenge && (skill != kCastShadow || !shadow_);
  }
  bool tryCastSkill() override {
    // If the state doesn't allow a skill yet, the flag stays set, so the revenge is delayed and
    // not lost.
    if (!avenges_ || !newStateIsAcceptable(ENEMY_STATE_SKILL)) return QZEnemyObj::tryCastSkill();
    avenges_ = false;
    castSkill(kRevenge, 0);
    return true;
  }

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    // the skill was cancelled, since there was no target
    if (getCurrSkillID() != id || getCurrSkillPhase() != step) return;
    if (id == kCastShadow) castShadow();
    if (id == kRuns) switchAnimation(POSE_WALK);
    // Steps 0 and 1 come from fromBehind(), steps 2 to 4 are steps 0 to 2 of thunder(). If
    // fromBehind() gets another step, both numbers here must change.
    if (id == kRevenge) step < 2 ? showPose(kAmbush, step) : showPose(kThunder, step - 2u);
  }

  void castShadow() {
    constexpr float kAhead = 40, kShare = .2f, kSize = .8f;
    // The cast relies on summoning the boss's own number, which belongs to this class.
    auto* shadow = static_cast<QZEnemy428*>(summon(getData()->id, placeOf({SELF, FEET, {kAhead, 0}})));
    if (!shadow) return;
    shadow_ = shadow;
    shadow->setDouble(true);
    // Depends on the boss's HP at this moment: with 1000 HP, the shadow gets 200.
    shadow->setHP(kShare * getHP());
    shadow->setScale(kSize);
    shadow->getSprite()->setColor({0, 0, 128});
    shadow->getSprite()->setOpacity(200);
    shadow->castSkill(kRuns, 0);
  }
  // Clearing the pointer also lets mayCast allow a new shadow.
  void minionFell(QZSkilledObj&) override {
    shadow_ = nullptr;
    avenges_ = true;
  }

  Weak<QZEnemyObj> shadow_;
  bool avenges_ = false;  // attacks as soon as possible
};

std::vector<Step> fromBehind() {
  return {{.lasts = .4f},
          {.lasts = .6f,
           .fires = {{.hidden = true, .survivesInterrupt = true}},
           .turnsToTarget = true,
           .needsTarget = true,
           .appears = {TARGETS_BACK, FEET, {60, 0}}}};
}

/// Returns the steps of the thunder skill: first a spark, then three clouds.
std::vector<Step> thunder() {
  // The clouds do no damage themselves. The sequel in the table strikes 97 below each and 7 to the
  // side, so the cloud at {0, 140} strikes at {-7, 43}.
  constexpr unsigned kSpark = 428041, kCloud = 428042;
  const auto cloud = [](Point place) {
    return Fire{.bullet = kCloud, .flies = true, .from = {.plus = place}, .harmless = true};
  };
  return {
      {.fires = {{.bullet = kSpark, .flies = true, .power = {RECORD}, .aimed = true, .straight = true, .holds = true}},
       .needsTarget = true},
      {.lasts = 1,
       .fires = {cloud({0, 140}), cloud({90, 130}), cloud({-90, 125})},
       .guard = ARMOUR | FIRM,
       .needsTarget = true},
      {.lasts = .5f}};
}

// Takes the first list by value, since it is extended and returned.
std::vector<Step> both(std::vector<Step> first, const std::vector<Step>& then) {
  first.insert(first.end(), then.begin(), then.end());
  return first;
}

// The poses end with 428050. The run and the revenge have none here, so skillStep has to show
// theirs.
const EnemyClass<QZEnemy428> enemy428{
    428,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{428000},
               {428010},
               {428020},
               {428030},
               {428030},
               {428040, .1f, true},
               {428040, .1f, true},
               {428040},
               {428050, .1f, true},
               {428050, .1f, true}},
     .skills = {{.id = 428000, .steps = blow({.survivesInterrupt = true})},
                {.id = 428010, .steps = shot({.from = {.plus = {50, 15}}, .delay = .2f, .hidden = true})},
                {.id = 428020, .steps = {{}}},
                {.id = 428030, .steps = fromBehind()},
                {.id = 428040, .steps = thunder()},
                {.id = 428050,
                 .steps = {{.lasts = .25f}, {.fires = {{.flies = true, .holds = true}}, .guard = SAFE, .runs = 10}}},
                {.id = 428060, .guard = ARMOUR | FIRM, .steps = {{.lasts = kForever, .runs = 1.2f}}},
                {.id = 428070, .steps = both(fromBehind(), thunder())}},
     .sequels = {{.bullet = 428042,
                  .fires = {{.bullet = 3, .from = {.plus = {-7, -97}}, .survivesInterrupt = true},
                            {.bullet = 4, .flies = true, .harmless = true}}}},
     .superArmorBelow = .9f}};

}  // namespace
