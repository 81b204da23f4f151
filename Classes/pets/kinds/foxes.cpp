/*
 * Describes pets 210 to 213 as rows that grow from each other, with one class for all of them. The
 * class itself only names the ultimate, lists the parts that it repeats and lengthens one
 * cooldown; ComboPet does the rest. A stage without kDance in its row never gets to that list.
 */
#include "Classes/pets/kinds/combo_pet.h"

// The fox family: it bites, from the second stage on several times in a row. With nine tails it leaps from enemy to
// enemy.

using namespace rows;

namespace {

constexpr unsigned kBite = 210000, kPounce = 210010, kBites = 210020, kFoxfire = 210030, kDance = 210040;

class Fox final : public ComboPet {
  unsigned ultimate() const override { return kDance; }
  const std::vector<ComboPart>& encores() const override {
    // Five of the seven bites in the row are used. If kBites isn't learned, kBite takes its place,
    // with as many of these steps as it has.
    static const ComboPart pouncing{kPounce, {0}}, blazing{kFoxfire, {0, 1}}, turning{kDance, {1}},
        biting{.skill = kBites, .steps = {0, 1, 2, 3, 4}, .instead = kBite, .leaps = true},
        last{.skill = kBite, .steps = {0}, .leaps = true};
    // The leap belongs to the first step of a part, so each round of bites starts at a new enemy
    // if there is one. `turning` is the ultimate's own second step. When no enemy is left to leap
    // to, the dance ends early.
    static const std::vector<ComboPart> all{pouncing, blazing, biting, turning, biting, turning,
                                            biting,   turning, biting, turning, last};
    return all;
  }
  /// Returns a skill's cooldown. That of the leap is longer than its record says.
  float describedCD(unsigned skill) const override {
    constexpr float kOutOfBreath = 10;
    // A cooldown of 5 becomes 15 for kPounce; the others stay as they are.
    return ComboPet::describedCD(skill) + (skill == kPounce ? kOutOfBreath : 0);
  }
};

std::vector<Step> bites(size_t times) { return std::vector<Step>(times, {.lasts = .2f, .fires = {{}}}); }

const PetClass<Fox> pet210{
    210,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 12},
     .poses = {{kBite}, {kPounce}},
     .skills = {{.id = kBite, .to = 2500}, {.id = kPounce, .to = 3600, .steps = blow({.survivesInterrupt = true})}}}};

const PetClass<Fox> pet211{211, grown(pet210.kind, {.closeRangeSqr = 1600,
                                                    .coreRect = {-15, 4, 30, 37},
                                                    .sprOffset = {0, 20},
                                                    .poses = {{kBites, .1f, true}},
                                                    .skills = {{.id = kBites, .to = 3600, .steps = bites(7)}}})};

// The first flame of a wild fox does a sixth of the damage.
const PetClass<Fox> pet212{
    212, grown(pet211.kind, {.closeRangeSqr = 2500,
                             .coreRect = {-16, 4, 33, 48},
                             .sprOffset = {0, 30},
                             .poses = {{kFoxfire}},
                             .skills = {{.id = kFoxfire,
                                         .to = 40000,
                                         .steps = {{},
                                                   {.lasts = kAtOnce,
                                                    .fires = {{.flies = true, .power = {.wild = 1 / 6.f}},
                                                              {.bullet = 2, .flies = true}}}}}}})};

// With two steps of its own, the dance starts its repeated parts at step 2.
const PetClass<Fox> pet213{
    213,
    grown(
        pet212.kind,
        {.closeRangeSqr = 2500,
         .coreRect = {-16, 4, 33, 48},
         .sprOffset = {0, 30},
         .poses = {{kDance}},
         .skills = {{.id = kDance, .guard = ARMOUR, .steps = {{.lasts = 1, .guard = SAFE, .pose = 1}, {.pose = 0}}}}})};

}  // namespace
