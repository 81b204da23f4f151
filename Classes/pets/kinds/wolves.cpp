/*
 * Describes a pet of two stages and its helper, a copy that it keeps in `shadow_`. In the ultimate
 * the wolf calls the copy at step 1 and lets it cast the same skill at step 2, so that both play
 * the repeated parts side by side. Wolf and copy run the same class; getIsClone separates their
 * roles. What meetShadow blocks in the copy, skillEnd releases again.
 */
#include "Classes/pets/kinds/combo_pet.h"
#include "Classes/pets/kinds/pet_copies.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/fighters/ally.h"

// The wolf family: its shadow fights with it. In the last stage they hunt together, and a moon falls between them.

using namespace rows;

namespace {

constexpr unsigned kBite = 238000, kShadow = 238010, kRush = 238020, kHowl = 238030, kMoon = 238040,
                   kMoonfall = 238050;       // the last part of the hunt
constexpr float kNear = 3600, kFar = 90000;  // `kNear` is farther than the distance that it keeps from its target
constexpr unsigned kRisingMoon = 238041, kFallingMoon = 238045;

class Wolf final : public ComboPet {
  // pet239 gives kMoon two steps of its own, 0 and 1, so the repeated skills begin at 2. Another
  // step in that row would move BEGIN.
  enum Hunt : unsigned short { MEET = 1, BEGIN };  // BEGIN is the first step of the repeated skills

  unsigned ultimate() const override { return kMoon; }
  const std::vector<ComboPart>& encores() const override {
    // kMoonfall names itself as its replacement, so it takes part whether or not the pet has
    // learnt it.
    static const std::vector<ComboPart> all{
        {kRush, {0, 1, 2}}, {kHowl, {0, 1}}, {.skill = kMoonfall, .steps = {0, 1, 2}, .instead = kMoonfall}};
    return all;
  }

  void skillStep(unsigned id, unsigned short step) override {
    // The copy leaves out the two opening steps, which belong to the wolf, and jumps to the
    // repeated ones.
    if (id == kMoon && getIsClone() && step == 0) return joinHunt();
    if (id == kMoon && !getIsClone() && step == MEET) meetShadow();
    // The copy is started just before the wolf's own step, so both begin the repeated skills
    // together. If it is gone by now, the wolf hunts alone.
    if (id == kMoon && !getIsClone() && step == BEGIN && shadow()) shadow()->castSkill(kMoon, 0);
    ComboPet::skillStep(id, step);
  }
  void besides(unsigned skill, unsigned short step) override {
    if (skill == kShadow && step == 1) callShadow();
    // Only within the ultimate: a howl cast by itself doesn't turn the wolf.
    if (skill == kHowl && step == 0 && getCurrSkillID() == kMoon) turnBack();
    // Both play this step, but only the wolf calls the moon; otherwise two would fall.
    if (skill == kMoonfall && step == 2 && !getIsClone()) callMoon();
  }
  void skillEnd(unsigned id) override {
    if (id != kMoon || !shadow()) return;
    shadow()->setBlockApproach(false);
    shadow()->setBlockStr(false);
  }

  // --- Shadow

  QZPetObject* shadow() const { return isFightable(shadow_) ? shadow_.get() : nullptr; }

  /// Creates the shadow, whose bites heal the wolf.
  void callShadow() {
    constexpr PetCopy kBehind{.ahead = -40, .strength = .5f, .seconds = 18};
    constexpr unsigned kShared = 200508;
    // This asks `shadow_` and not shadow(), so one that can't fight any more is dismissed, too.
    if (shadow_) dismissAlly(*shadow_);
    shadow_ = sendCopy(*this, kBehind);
    if (!shadow_) return;
    removeBuff(kShared, true);
    if (const Ref<QZBuffObj> buff(QZBuffFactory::sharedFactory()->createBuff(kShared, *this)); buff)
      buff->applyToTarget(this, shadow_);
  }

  /// Lets the wolf and its shadow drop down beside their master, to run past each other.
  void meetShadow() {
    constexpr Point kAbove{40, 50};
    // Without kShadow there is nobody to meet, so the wolf stays where it is.
    if (!getPet().isSkillHasLearned(kShadow)) return;
    if (getMaster()) setPosition(getMaster()->getPosition() + kAbove);
    if (!isOnTerraReally()) setIsOnTerra(false), startFalling();
    setOrientation(1);
    callShadow();
    if (!shadow_) return;
    // The wolf turns only after the copy has been placed, because `ahead` is counted from the way
    // it faces at that moment.
    setOrientation(0);
    shadow_->setBlockApproach(true);
    shadow_->setBlockStr(true);
  }
  void joinHunt() {
    setInvincibleEnabled(true, kMoon);
    // The turns must be there before the jump, since BEGIN is already the first of them.
    chooseTurns();
    goTo(BEGIN);
  }
  // After running past each other they turn round to face each other: the wolf gets 1, its copy 0.
  // A wolf alone just reverses, from 0 to 1 or from 1 to 0.
  void turnBack() { setOrientation(shadow() ? 1 : getIsClone() ? 0 : 1 - getOrientation()); }

  /// Lets the moon fall between the wolf and its shadow, with twice the damage. Without a shadow it falls ahead.
  void callMoon() {
    constexpr float kAhead = 180, kHigh = 200, kTwice = 2;
    // Half the distance to the shadow, with its sign. With the wolf at 100 and the shadow at 300
    // it is 100, so the moon appears at 200, in the middle; with the shadow at -100 it is -100.
    const float way = shadow() ? (shadow()->getPosition().x - getPosition().x) / 2 : forward(kAhead);
    QZEnemyBullet* moon =
        shoot(kFallingMoon,
              {.power = {Power::ATTACK, shadow() ? kTwice : 1}, .from = getPosition() + Point{way, kHigh}, .scale = 2});
    if (moon) moon->runRotateAction(.5f, -30);
  }

  // Weak, as the copy may leave before the wolf does. Most methods ask shadow(), which also gives
  // null for one that can't fight.
  Weak<QZPetObject> shadow_;
};

// The rush hits 6 times, .4 seconds apart, which fits into the 2.4 seconds of its step. Step 1 of
// kShadow is empty and ends at once: it only gives `besides` the moment to call the copy.
const PetClass<Wolf> pet238{
    238,
    {.closeRangeSqr = 3000,
     .coreRect = {-15, 4, 30, 37},
     .sprOffset = {0, 43},
     .poses = {{kBite}, {kBite}, {kShadow}, {kRush}, {kRush, .1f, true}, {kHowl}},
     .skills = {{.id = kBite, .to = kNear, .steps = {{}, {.fires = {{}}}}},
                {.id = kShadow, .guard = SAFE, .steps = {{}, {.lasts = kAtOnce}}},
                {.id = kRush,
                 .to = kNear,
                 .onTerra = true,
                 .guard = SAFE,
                 .steps = {{},
                           {.lasts = 2.4f,
                            .fires = {{.times = 6, .apart = .4f, .scatter = {20, 8}, .survivesInterrupt = true}}}}},
                {.id = kHowl,
                 .to = kFar,
                 .onTerra = true,
                 .guard = SAFE,
                 .steps = {{}, {.lasts = kAtOnce, .fires = {{.flies = true}}}}}}}};

// kRush has three steps from this stage on, as the list in `encores` expects; the younger one has
// two. In kMoonfall the rising moon comes first, then 1.8 seconds pass, and step 2 lets the other
// one fall. When that lands, the sequel sends out one hit to each side, 90 away.
const PetClass<Wolf> pet239{
    239,
    grown(pet238.kind,
          {.closeRangeSqr = 3000,
           .coreRect = {-15, 4, 30, 37},
           .sprOffset = {0, 43},
           .poses =
               {{kBite}, {kRush}, {kRush, .1f, true}, {kHowl}, {kHowl}, {kMoon}, {kMoonfall}, {kMoonfall, .1f, true}},
           .skills = {{.id = kMoon, .guard = SAFE, .steps = {{.lasts = 1, .pose = 1}, {.lasts = .6f, .pose = 0}}},
                      {.id = kBite, .to = kNear, .steps = blow({.bullet = 2})},
                      {.id = kRush,
                       .to = kNear,
                       .onTerra = true,
                       .guard = SAFE,
                       .steps = {{.fires = {{.bullet = 2, .survivesInterrupt = true}}},
                                 {.lasts = .9f,
                                  .fires = {{.bullet = 3, .flies = true}, {.bullet = 4, .flies = true}},
                                  .dash = {230, 0},
                                  .dashes = .9f},
                                 {.lasts = .9f}}},
                      {.id = kHowl,
                       .to = kFar,
                       .onTerra = true,
                       .guard = SAFE,
                       .steps = {{}, {.fires = {{.flies = true}}}}},
                      {.id = kMoonfall,
                       .guard = SAFE,
                       .steps = {{.fires = {{.bullet = kRisingMoon, .flies = true}}},
                                 {.lasts = 1.8f},
                                 {.lasts = 2, .pose = 1}}}},
           .sequels = {{
               .bullet = kFallingMoon,
               .when = Sequel::LANDED,
               .fires = {{.bullet = 3, .flies = true, .from = {.y = OWN_FEET, .plus = {90, 0}}},
                         {.bullet = 4, .flies = true, .from = {.y = OWN_FEET, .plus = {-90, 0}}}},
           }}},
          {kMoon, kBite, kShadow, kRush, kHowl, kMoonfall})};

}  // namespace
