/*
 * Describes a pet of four stages, nearly all of it as tables: each stage is built with `grown`
 * from the kind before it, so their order matters. The class adds no behaviour of its own; it only
 * tells ComboPet which skill is the ultimate and which parts of other skills belong to it. Those
 * parts name steps by number, so they depend on the tables below.
 */
#include "Classes/pets/kinds/combo_pet.h"

// The tiger family: hits don't interrupt its leap, and its roar breaks the ground ahead.

using namespace rows;

namespace {

constexpr unsigned kClaw = 218000, kSpring = 218010, kFury = 218020, kRoar = 218030, kHunt = 218040;

class Tiger final : public ComboPet {
  unsigned ultimate() const override { return kHunt; }
  const std::vector<ComboPart>& encores() const override {
    // kClaw stands in for kSpring with the same step numbers. That works because both have steps 0
    // and 1 in the tables.
    static const ComboPart falling{.skill = kSpring, .steps = {0, 1}, .instead = kClaw, .leaps = true},
        roaring{kRoar, {0, 1, 2}};
    // Two leaps, the blows, then two roars. The list for kFury begins with 1, which leaves out its
    // empty first step. It is built at the first call and shared by every tiger, so it must not
    // depend on one of them.
    static const std::vector<ComboPart> all{falling, falling, {kFury, {1, 2, 3, 4}}, roaring, roaring};
    return all;
  }
};

// `closeRangeSqr` and `to` are squared distances. The claw reaches 50, as 50 * 50 is 2500, and the
// tiger comes closer than that, to about 32. If `to` were the smaller one, it could stop too far
// away to strike.
const PetClass<Tiger> pet218{
    218,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 14},
     .poses = {{kClaw}, {kClaw}, {kSpring}},
     .skills = {{.id = kClaw, .to = 2500, .steps = {{}, {.fires = {{.bullet = 2}}}}},
                {.id = kSpring,
                 .to = 3600,
                 .guard = ARMOUR,
                 .steps = {{.fires = {{.survivesInterrupt = true}}},
                           {.lasts = .2f, .fires = {{.bullet = 2, .survivesInterrupt = true}}}}}}}};

// After the empty first step the four blows take .4 + .4 + .2 + .5 = 1.5 seconds. In kClaw,
// `.fires = {{}}` is one hit with default values, not an empty list; `{}` would take the hit away.
const PetClass<Tiger> pet219{
    219, grown(pet218.kind, {.closeRangeSqr = 1600,
                             .coreRect = {-15, 4, 30, 37},
                             .sprOffset = {0, 25},
                             .poses = {{kFury}, {kFury, .1f, true}},
                             .skills = {{.id = kFury,
                                         .to = 3600,
                                         .onTerra = true,
                                         .guard = ARMOUR,
                                         .steps = {{},
                                                   {.lasts = .4f, .fires = {{.bullet = 2, .survivesInterrupt = true}}},
                                                   {.lasts = .4f, .fires = {{.bullet = 3, .survivesInterrupt = true}}},
                                                   {.lasts = .2f, .fires = {{.bullet = 4, .survivesInterrupt = true}}},
                                                   {.lasts = .5f, .fires = {{.survivesInterrupt = true}}}}},
                                        {.id = kClaw, .to = 2500, .steps = {{}, {.fires = {{}}}}}}})};

// From this stage on it roars, and the ground ahead breaks.
const PetClass<Tiger> pet220{220,
                             grown(pet219.kind, {.closeRangeSqr = 1600,
                                                 .coreRect = {-15, 4, 30, 37},
                                                 .sprOffset = {0, 27},
                                                 .poses = {{kRoar}, {kRoar}},
                                                 .skills = {{.id = kRoar,
                                                             .to = 40000,
                                                             .onTerra = true,
                                                             .steps = {{},
                                                                       {.fires = {{.survivesInterrupt = true}}},
                                                                       {.lasts = .1f,
                                                                        .fires = {{.bullet = 2,
                                                                                   .from = {.y = FEET, .plus = {54, 0}},
                                                                                   .times = 7,
                                                                                   .apart = .06f,
                                                                                   .way = {54, 0},
                                                                                   .survivesInterrupt = true}}}}}}})};

// None of the two steps of kHunt fires anything: the hits come from the parts in Tiger::encores.
// The first step has its own guard, SAFE, while the skill as a whole has ARMOUR.
const PetClass<Tiger> pet221{
    221,
    grown(
        pet220.kind,
        {.closeRangeSqr = 1600,
         .coreRect = {-22, 4, 36, 43},
         .sprOffset = {3, 32},
         .poses = {{kHunt}},
         .skills = {{.id = kHunt, .guard = ARMOUR, .steps = {{.lasts = 1, .guard = SAFE, .pose = 1}, {.pose = 0}}}}})};

}  // namespace
