/*
 * Defines the four stages of one pet family and the steps of their skills. The rows say which
 * bullets each step fires, and Bird adds what rows can't express: healing when the pet comes out
 * of its flight, and an ultimate that depends on the other skills learned. Its skillStep acts
 * first and then hands over to the base class, unless it ends the step itself. The flight and the
 * ultimate share the same two fires.
 */
#include "Classes/pets/body/grown.h"

// The bird family: it spits fire. When its HP are low, it flies away in a flame and returns with full HP.

using namespace rows;

namespace {

constexpr unsigned kSpit = 230000, kFlight = 230010, kDart = 230020, kEmbers = 230030, kPhoenix = 230040;
constexpr Fire kFlame{.bullet = kFlight + 1, .flies = true, .power = {RECORD}, .holds = true, .rides = true},
    kAshes{.bullet = kFlight + 2, .power = {RECORD}, .survivesInterrupt = true};

/// Returns a volley on both sides: one bullet after the other, each farther away.
std::vector<Fire> onBothSides(const Fire& fire, int times) {
  // With 5 times, each side gets bullets at 40, 110, 165, 220 and 275 points, one every 0.43
  // seconds. The first is separate because the gap after it is 70 points instead of 55.
  constexpr float kNear = 40, kNext = 110, kApart = 55, kBeat = .43f, kUp = 10;
  std::vector<Fire> all;
  for (const float side : {1.f, -1.f}) {
    Fire first = fire, others = fire;
    first.from.plus += Point{side * kNear, kUp};
    others.from.plus += Point{side * kNext, kUp};
    others.way = {side * kApart, 0};
    others.delay += kBeat;
    others.apart = kBeat;
    others.times = times - 1;
    all.push_back(first);
    all.push_back(others);
  }
  return all;
}

class Bird final : public QZPetObject {
  // These are indices into the steps of kPhoenix in the row of pet233, so adding or moving a step
  // there means changing them here.
  enum : unsigned short { BEGINS, CALLS, BURNS, FLIES, RISES };  // steps of its ultimate

  bool knows(unsigned skill) const { return getPet().isSkillHasLearned(static_cast<int>(skill)); }
  bool mayCast(unsigned skill) const override { return skill != kPhoenix || isOnTerraReally(); }

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kPhoenix && step == BEGINS) runUltimateAnimation();
    if (id == kPhoenix && step == FLIES) letPhoenixesRise();
    const bool comesOut = id == kFlight ? step == 1 : id == kPhoenix && step == RISES && knows(kFlight);
    if (comesOut) heal();
    // Without the flight skill, the pet neither hides nor heals in its ultimate: both steps end
    // before the base class handles them. The rising phoenixes were already released above, so
    // they don't depend on the flight.
    if (id == kPhoenix && (step == FLIES || step == RISES) && !knows(kFlight)) return endStep();
    QZPetObject::skillStep(id, step);
  }

  void letPhoenixesRise() {
    constexpr Fire kRising{.bullet = kDart + 2, .flies = true, .delay = .5f, .turns = true, .hidden = true};
    constexpr float kLower = 70;
    constexpr int kPairs = 5;
    const bool burns = knows(kEmbers);
    // Takes the fires from step 1 of the embers skill, because its step 0 has none. Changing the
    // order of steps in pet232 would break this.
    if (burns)
      for (const Fire& one : kind().findSkill(kEmbers)->steps[1].fires) fire(kEmbers, one);
    if (!knows(kDart)) return;
    Fire rising = kRising;
    // Without embers, the phoenixes start 70 points lower, and there are four on each side instead
    // of five.
    if (!burns) rising.from.plus.y -= kLower;
    for (const Fire& one : onBothSides(rising, burns ? kPairs : kPairs - 1)) fire(kDart, one);
  }

  /// Restores all HP of the player's fighting pet, or up to half of a wild pet's.
  void heal() {
    if (getPet().isOwned() && getPet().getTameState() != Pet::FIGHTING) return;
    // A wild pet with 1000 base HP and 300 left gets 200; with 600 left it gets nothing, as the
    // check below never lowers HP.
    const float whole = getSumHPBase() * (getPet().isOwned() ? 1 : .5f);
    if (getHP() < whole) increaseHP(whole - getHP(), true);
  }
};

const PetClass<Bird> pet230{
    230,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 14},
     .poses = {{kSpit}},
     .skills = {{.id = kSpit, .to = 2500, .steps = thrown()},
                {.id = kFlight,
                 .guard = ARMOUR,
                 .steps = {{.fires = {kFlame}, .hides = true}, {.lasts = kAtOnce, .fires = {kAshes}}}}}}};

// Each later stage is built from the kind of the one before, so the rows must stay in this order
// in one file, where objects are constructed from top to bottom.
const PetClass<Bird> pet231{
    231, grown(pet230.kind, {.closeRangeSqr = 1600,
                             .coreRect = {-15, 4, 30, 37},
                             .sprOffset = {0, 15},
                             .poses = {{kDart}},
                             .skills = {{.id = kDart, .to = 10000, .guard = SAFE, .steps = thrown()}}})};

const PetClass<Bird> pet232{
    232, grown(pet231.kind,
               {.closeRangeSqr = 1600,
                .coreRect = {-15, 4, 30, 37},
                .sprOffset = {0, 17},
                .poses = {{kEmbers}},
                .skills = {{.id = kEmbers,
                            .onTerra = true,
                            .guard = SAFE,
                            .steps = {{}, {.lasts = 1, .fires = onBothSides({.survivesInterrupt = true}, 5)}}}}})};

// The last stage also flies during its ultimate, while it casts the other fire skills that it has learned.
const PetClass<Bird> pet233{
    233, grown(pet232.kind,
               {.closeRangeSqr = 1600,
                .coreRect = {-15, 4, 30, 37},
                .sprOffset = {0, 17},
                .poses = {{kPhoenix}, {kPhoenix}},
                .skills = {{.id = kPhoenix,
                            .guard = ARMOUR,
                            .steps = {{.lasts = 1, .guard = SAFE, .pose = 2},
                                      {.guard = SAFE, .pose = 0},
                                      {.fires = {{.survivesInterrupt = true}}, .guard = SAFE, .pose = 1},
                                      {.fires = {kFlame}, .hides = true},
                                      {.lasts = kAtOnce, .fires = {kAshes}},
                                      {.lasts = 1.2f}}},
                           {.id = kSpit, .to = 2500, .steps = thrown({.bullet = 2})}},
                .superArmorBelow = .9f},
               {kPhoenix, kEmbers, kDart, kSpit, kFlight})};

}  // namespace
