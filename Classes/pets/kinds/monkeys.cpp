/*
 * Describes a pet of four stages that fights with copies of itself. Tables hold its skills, and
 * Monkey adds what they can't express: creating copies, waiting for the ground and sending copies
 * away. A copy is a Monkey too and runs the same skillStep, so getIsClone decides which part of
 * the troop skill it plays. The step numbers in `troop` tie the enum, the list built by steps()
 * and the checks in skillStep together; they have to change together.
 */
#include "Classes/pets/body/grown.h"
#include "Classes/pets/kinds/pet_copies.h"
#include "Classes/world/fighters/ally.h"

// The monkey family: it creates a copy of itself when it attacks, and in the last stage a whole troop.

using namespace rows;

namespace {

constexpr unsigned kKnock = 226000, kDouble = 226010, kDash = 226020, kWaves = 226030, kTroop = 226040;
// Shared by the last two stages. It already names kTroop, which only pet229 has in its table.
const std::vector<unsigned> kOrder{kTroop, kWaves, kDash, kKnock, kDouble};

/// Returns hits on both sides, each farther away.
std::vector<Fire> waves() {
  // Each side gets one hit at the pet itself and, .4 seconds later, three more. With `way` 75
  // these are at 75, 150 and 225, and with -75 at the same distances on the other side.
  std::vector<Fire> all;
  for (const auto& [bullet, way] : {std::pair{2u, 75.f}, {1u, -75.f}}) {
    all.push_back({.bullet = bullet, .survivesInterrupt = true});
    all.push_back({.bullet = bullet,
                   .from = {.plus = {way, 0}},
                   .times = 3,
                   .apart = .4f,
                   .way = {way, 0},
                   .scatter = {20, 15},
                   .delay = .4f,
                   .survivesInterrupt = true});
  }
  return all;
}

/// The troop: the monkey rises into the air and sends out four copies. Then it attacks like them.
namespace troop {

// In numbers: WINDS_UP 0, RISES 1, SENDS 2, SENT 6, COMES_DOWN 7, DASHES 8, LANDS 10, STRIKES 11.
// SENT is the first step after the four that send a copy, and step 9, without a name, is the dash
// itself.
enum : unsigned short { WINDS_UP, RISES, SENDS, SENT = SENDS + 4, COMES_DOWN, DASHES, LANDS = DASHES + 2, STRIKES };

std::vector<Step> steps() {
  constexpr float kRises = .4f;
  const Step rising{.lasts = kRises, .dash = {0, 33}, .dashes = kRises, .floats = true, .pose = 1};
  std::vector<Step> all{{}};
  // COMES_DOWN - RISES is 7 - 1, so six equal steps fill the numbers 1 to 6. At .4 seconds each,
  // the ascent takes 2.4 seconds.
  all.insert(all.end(), COMES_DOWN - RISES, rising);
  all.push_back({.floats = true, .pose = 2});
  all.push_back({.pose = 3});
  all.push_back({.lasts = 1.5f,
                 .fires = {{.bullet = 229021, .survivesInterrupt = true}},
                 .dash = {300, 0},
                 .dashes = 1.5f,
                 .pose = 4});
  all.push_back({.lasts = .05f});
  all.push_back({.pose = 5});
  std::vector<Fire> fires = waves();
  // The waves are numbered within kWaves, but here another skill fires them. So they get their
  // full ids: 2 becomes 226032 and 1 becomes 226031.
  for (Fire& one : fires) one.bullet += kWaves;
  all.push_back({.lasts = 1.3f, .fires = fires});
  return all;
}

}  // namespace troop

class Monkey final : public QZPetObject {
  void skillStep(unsigned id, unsigned short step) override {
    // Step 1 of kDouble has no hit and ends at once; it is there for this call.
    if (id == kDouble && step == 1) split();
    if (id == kTroop) {
      // A copy starts the skill at step 0 like the monkey, but jumps to step 8. So it neither
      // rises nor passes the steps that send copies; otherwise copies would send out more copies.
      if (getIsClone() && step == troop::WINDS_UP) return goTo(troop::DASHES);
      // Still in the air, it goes back to step 10 for .05 seconds, again and again, until there is
      // ground for the strike.
      if (step == troop::STRIKES && !isOnTerraReally()) return goTo(troop::LANDS);
      // Steps 2, 3, 4 and 5 send one copy each, with the sides 0, 1, 0, 1.
      if (step >= troop::SENDS && step < troop::SENT) sendAhead(step % 2);
    }
    QZPetObject::skillStep(id, step);
  }

  /// Creates the monkey's copy, and removes the previous one.
  void split() {
    constexpr PetCopy kBehind{.ahead = -40, .strength = .5f, .seconds = 12};
    // The old copy goes first, so there is at most one from this skill. If sendCopy returns null,
    // `double_` is empty afterwards. The copies of the troop aren't kept here and so are not
    // affected.
    if (double_) dismissAlly(*double_);
    double_ = sendCopy(*this, kBehind);
  }

  void sendAhead(int side) {
    constexpr float kBeside = 40;
    QZPetObject* one = sendCopy(*this, {.ahead = forward(side ? -kBeside : kBeside), .strength = .6f, .seconds = 8});
    if (!one) return;
    one->setOrientation(side);
    // The cast comes after the turn, as the dash that follows goes in the direction the copy
    // faces.
    one->castSkill(kTroop, 0);
  }
  void skillEnd(unsigned id) override {
    // A copy of the troop has done its work after one run and needn't wait for its 8 seconds. Its
    // removal is scheduled instead of done here, because the copy's own skill code is still
    // running at this moment. One that is dead is left alone.
    if (id == kTroop && getIsClone() && !isDead()) scheduleObjSelectorOnce(&Monkey::leave, 0);
  }
  void leave(float) { dismissAlly(*this); }

  // Weak, because the copy may disappear before the monkey asks for it, for example when its time
  // is over.
  Weak<QZPetObject> double_;
};

const PetClass<Monkey> pet226{
    226,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 14},
     .poses = {{kKnock}, {kKnock}, {kDouble}},
     .skills = {{.id = kKnock, .to = 2500, .steps = {{}, {.fires = {{.survivesInterrupt = true}}}}},
                {.id = kDouble, .guard = ARMOUR, .steps = {{}, {.lasts = kAtOnce}}}}}};

const PetClass<Monkey> pet227{
    227,
    grown(
        pet226.kind,
        {.closeRangeSqr = 1600,
         .coreRect = {-15, 4, 30, 37},
         .sprOffset = {0, 25},
         .poses = {{kDash}},
         .skills = {
             {.id = kDash,
              .to = 10000,
              .guard = ARMOUR | FIRM,
              .steps = {{}, {.lasts = 1.2f, .fires = {{.survivesInterrupt = true}}, .dash = {250, 0}, .dashes = .8f}}},
             {.id = kKnock, .to = 2500, .steps = {{}, {.fires = {{.bullet = 2, .survivesInterrupt = true}}}}}}})};

// From this stage on it strikes twice in a row.
const PetClass<Monkey> pet228{
    228,
    grown(pet227.kind,
          {.closeRangeSqr = 1600,
           .coreRect = {-15, 4, 30, 37},
           .sprOffset = {0, 27},
           .poses = {{kKnock}, {kKnock}, {kKnock}, {kKnock}, {kWaves}},
           .skills =
               {{.id = kWaves, .onTerra = true, .guard = ARMOUR | FIRM, .steps = {{}, {.lasts = 1, .fires = waves()}}},
                {.id = kKnock,
                 .to = 2500,
                 .steps = {{},
                           {.fires = {{.bullet = 3, .from = {.plus = {0, 10}}, .survivesInterrupt = true}}},
                           {},
                           {.lasts = .4f, .fires = {{.bullet = 4, .survivesInterrupt = true}}}}}}},
          kOrder)};

// The poses of a skill count from 0 within that skill. So `.pose = 1` and `.pose = 4` in
// troop::steps() mean the two kTroop entries with `true`, for the ascent and the dash, and a pose
// inserted here shifts those numbers. kKnock now hits in its first step, too, without the empty
// one of the younger stages.
const PetClass<Monkey> pet229{
    229, grown(pet228.kind,
               {.closeRangeSqr = 1600,
                .coreRect = {-15, 4, 30, 37},
                .sprOffset = {0, 27},
                .poses = {{kKnock},
                          {kKnock},
                          {kDash},
                          {kDash, .1f, true},
                          {kTroop},
                          {kTroop, .1f, true},
                          {kTroop},
                          {kTroop},
                          {kTroop, .1f, true},
                          {kTroop}},
                .skills = {{.id = kTroop, .guard = ARMOUR | FIRM, .steps = troop::steps()},
                           {.id = kDash,
                            .to = 10000,
                            .guard = ARMOUR | FIRM,
                            .steps = {{},
                                      {.lasts = 1.5f,
                                       .fires = {{.bullet = 229021, .survivesInterrupt = true}},
                                       .dash = {300, 0},
                                       .dashes = 1.5f}}},
                           {.id = kKnock,
                            .to = 2500,
                            .steps = {{.fires = {{.bullet = 229001, .survivesInterrupt = true}}},
                                      {.fires = {{.bullet = 229002, .survivesInterrupt = true}}}}}}},
               kOrder)};

}  // namespace
