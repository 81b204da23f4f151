/*
 * Describes a pet of three stages as tables of skills and poses, plus one small rule in code. Each
 * later stage is built with `grown` from the kind of the one before, so the definitions must stay
 * in this order: constants of a file are initialised from top to bottom. The tables number the
 * steps of a skill from 0, and skillStep gets these numbers. It steps in only for the stomp and
 * leaves everything else to QZPetObject.
 */
#include "Classes/pets/body/grown.h"

// The frog family: from the second stage on it leaps behind its target, and in the third one also onto it.

using namespace rows;

namespace {

constexpr unsigned kTongue = 234000, kBelch = 234010, kLeap = 234020, kStomp = 234030;

/// Returns the steps of an attack: the swing, then the hit.
std::vector<Step> strike(const Fire& fire = {.survivesInterrupt = true}) {
  return {{}, {.lasts = .2f, .fires = {fire}}};
}

class Frog final : public QZPetObject {
  // Positions in the steps of kStomp in pet236. A step added there before them shifts both.
  enum : unsigned short { FALLS = 1, LANDED };  // steps of its stomp

  void skillStep(unsigned id, unsigned short step) override {
    // The rise may end high above the ground. As long as there is none below, step 2 goes back to
    // step 1, which lasts .05 seconds, and so asks again. Returning here skips the base class, so
    // the hit of step 2 waits for the landing.
    if (id == kStomp && step == LANDED && !isOnTerraReally()) return goTo(FALLS);
    QZPetObject::skillStep(id, step);
  }
};

const PetClass<Frog> pet234{
    234,
    {.closeRangeSqr = 1000,
     .coreRect = {-13, 20, 26, 25},
     .sprOffset = {0, 33},
     .poses = {{kTongue}, {kBelch}},
     .skills = {{.id = kTongue, .to = 4900, .steps = strike()}, {.id = kBelch, .to = 4900, .steps = strike()}}}};

// Both steps need a target. The bullet comes three times, 25 apart and beginning at -25: at -25, 0
// and 25 around the target's centre.
const PetClass<Frog> pet235{235,
                            grown(pet234.kind, {.closeRangeSqr = 1000,
                                                .coreRect = {-13, 20, 26, 25},
                                                .sprOffset = {0, 33},
                                                .poses = {{kLeap}, {kLeap}},
                                                .skills = {{.id = kLeap,
                                                            .to = 14400,
                                                            .steps = {{.needsTarget = true},
                                                                      {.fires = {{.bullet = kBelch + 1,
                                                                                  .from = {TARGET, CENTRE, {-25, 0}},
                                                                                  .times = 3,
                                                                                  .way = {25, 0},
                                                                                  .survivesInterrupt = true}},
                                                                       .turnsToTarget = true,
                                                                       .needsTarget = true,
                                                                       .appears = {TARGETS_BACK, FEET, {40, 10}}}}}}})};

const PetClass<Frog> pet236{
    236,
    grown(
        pet235.kind,
        {.closeRangeSqr = 1000,
         .coreRect = {-20, 20, 40, 38},
         .sprOffset = {0, 33},
         .poses = {{kStomp}, {kStomp}},
         .skills = {{.id = kStomp,
                     .to = 2500,
                     .guard = ARMOUR,
                     .steps = {{.lasts = 1, .dash = {0, 250}, .dashes = 1, .floats = true},
                               {.lasts = .05f, .pose = 1},
                               {.lasts = .4f, .fires = {{.from = {.plus = {0, -60}}, .survivesInterrupt = true}}}}}}})};

}  // namespace
