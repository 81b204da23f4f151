#pragma once
#include <limits>
#include <vector>

#include "Classes/world/objects/movable_obj.h"
#include "engine/core/geometry.h"

// What a skill does, in rows: steps, one after the other. In each its caster shows a pose, moves and fires. What a row
// leaves unsaid is false, 0 or none; what it says stands in the order of the declarations below. With
// `using namespace rows;` at the head of a file of kinds:
//
//   {.id = 302000, .to = 625, .cd = 2}                                       strikes once: its blow is the bullet
//   302001
//   {.id = 301010, .to = 600, .cd = 5, .steps = blow({.power = {LEVEL}})}    as hard as its record says
//   {.id = 309000, .to = 38000, .cd = 2, .steps = thrown()}                  winds up, then 309001 flies
//   {.id = 321010, .guard = SAFE,                                            it can't be wounded while it …
//    .steps = {{},                                                           … sinks into the ground (its first pose),
//              {.lasts = .8f, .hides = true},                                … is gone for a moment,
//              {.fires = {{}}, .needsTarget = true,                          … and strikes from behind with 321011,
//               .appears = {TARGETS_BACK, FEET, {50, 0}}, .pose = 1}}}       which is its second pose
//
// A step lasts as long as `lasts` says; else until its bullets that `holds` are gone; else until its pose is over, or
// its dash; else until the next tick. A pose that loops is never over.
//
// How strong a blow is and what ends it differs between the generations of enemies. What their usual ones say:
//
//   enemies    a blow                                      what flies
//   311 – 326  its own .power                              its own .power
//   327 – 381  nothing                                     .power = {RECORD}
//   382 – 384  nothing                                     .harmless = true
//   388 – 499  .survivesInterrupt = true, but for the light     nothing
//
// Whatever a skill has changed about its caster is undone when it ends, also when a hurt or his death ends it. The dead
// fire nothing: what still waits to leave vanishes.

/// What protects him meanwhile; to be added up: `ARMOUR | FIRM`.
enum Guard : int {
  AS_ITS_SKILL = -1,
  NONE = 0,
  ARMOUR = 1,  ///< blows wound him, but don't interrupt him
  SAFE = 2,    ///< nothing wounds him; who also hides can't even be touched or sought
  FIRM = 4,    ///< nobody drags him away
};

/// How strong a bullet is: what its record says, times …
struct Power {
  enum Of : char {
    ATTACK,  ///< its launcher's own strength
    LEVEL,   ///< as much as heroes of his level bear more than a beginner; in the endless tower his record rules that
    RECORD,  ///< the same, whatever his record says
    TARGET_HP,       ///< what his target has left
    TARGET_HP_BASE,  ///< what his target has when unhurt
  } of = ATTACK;
  float factor = 1, plus = 0;  ///< "twice as strong", "and 50 more"
  float wild = 1;              ///< so many times as strong when he has no master
};

/// A place, seen from the fighter who asks for it. Without a target nothing is fired from there.
struct Spot {
  enum X : char {
    SELF,
    TARGET,
    TARGETS_BACK,
    CAMERA,  ///< the middle of the view
    LAST,    ///< where his last bullet began whose own X isn't LAST
  } x = SELF;
  enum Y : char {
    CENTRE,
    FEET,
    OWN_FEET,  ///< his, whoever X is
    FLOOR,     ///< the lowest place of the level
  } y = CENTRE;
  Point plus;  ///< from there ahead, and up; at TARGETS_BACK so far behind him

  bool operator==(const Spot&) const = default;
};

/// A bullet, or a volley.
struct Fire {
  unsigned bullet = 1;  ///< its number, counted from the skill's; from 1000 on, the whole number
  bool flies = false;   ///< by itself; else it's a blow, which moves along and ends when its caster is hurt
  Power power;
  Spot from;
  int times = 1;                   ///< so many; and between two of them …
  float apart = 0;                 ///< … seconds
  Point way;                       ///< … points ahead and up
  Point scatter;                   ///< by chance, up to so many points to each side
  float turn = 0;                  ///< … degrees
  float delay = 0;                 ///< seconds until it leaves, beside its record's
  float angle = 0;                 ///< degrees; it flies so much higher
  float scale = 1;                 ///< so many times as large as its record says
  bool aimed = false;              ///< it knows his target, and follows him when its record says so
  bool straight = false;           ///< flies to where his target is now
  bool turns = false;              ///< along its way
  bool hidden = false;             ///< until its delay is over; without one for good
  bool harmless = false;           ///< it is only there to be seen
  bool survivesInterrupt = false;  ///< of its caster; what flies always does
  bool endsWithSkill = false;      ///< at the latest
  bool holds = false;              ///< the step lasts as long as this one
  bool rides = false;              ///< its launcher goes where it goes

  unsigned numberIn(unsigned skill) const { return bullet < 1000 ? skill + bullet : bullet; }
};

/// What becomes of a bullet. Whoever fired it fires these where it has ended: there is their `SELF`, and `LAST`. Those
/// that his death or a hurt cuts short have none.
///   .sequels = {{.bullet = 409042, .when = Sequel::LANDED, .fires = {{.bullet = 1, .flies = true}}}}   409041 follows
struct Sequel {
  unsigned bullet;  ///< its whole number; those of `fires` are counted from its skill's
  enum When : char {
    GONE,    ///< by itself
    HIT,     ///< somebody; that ends it
    LANDED,  ///< touched the ground, for which its record says `needTerraTest`; that ends it, too
  } when = GONE;
  std::vector<Fire> fires;
  unsigned buff = 0;  ///< for whom it has hit, or for the target
};

struct Shake {
  int direction = 0;  ///< 0 up and down, 1 to and fro
  unsigned times = 0;
  float amplitude = 4, delay = 0;
};

/// Values of `lasts`.
inline constexpr float kWithPose = -1;  ///< or with a bullet that holds it
inline constexpr float kAtOnce = 0;     ///< the next one begins in the same moment

struct Step {
  float lasts = kWithPose;  ///< seconds
  std::vector<Fire> fires;
  int guard = AS_ITS_SKILL;
  Point dash;                  ///< so far ahead and up …
  float dashes = 0;            ///< … in so many seconds
  float runs = 0;              ///< points a frame, to and fro between the edges of the view
  bool turnsToTarget = false;  ///< at its beginning
  bool hides = false;
  bool floats = false;          ///< without gravity; a dash upwards needs that
  bool needsTarget = false;     ///< or the step is skipped
  Spot appears;                 ///< he is there all at once
  std::vector<unsigned> buffs;  ///< for himself
  unsigned sound = 0;
  Shake shake;
  int pose = -1;  ///< which one of the skill's; -1: the first step shows the first, and so on as long as there are any
};

namespace rows {

using enum Power::Of;
using enum Spot::X;
using enum Spot::Y;

// The usual lists of steps.
std::vector<Step> blow(const Fire& fire = {});  ///< strikes while he swings
std::vector<Step> shot(Fire fire = {});         ///< lets it fly while he swings
std::vector<Step> after(const Fire& fire);      ///< swings first; the blow ends the skill, and lives on
std::vector<Step> thrown(Fire fire = {});       ///< the same with what flies

}  // namespace rows
