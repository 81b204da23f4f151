#pragma once
#include <vector>

#include "Classes/world/objects/movable_obj.h"
#include "engine/core/geometry.h"

// Skills in rows. A skill consists of steps. In each step, the fighter shows a pose, moves and fires. Values that a row
// omits have the defaults below. The others must be in the order of the declarations. With `using namespace rows;` at
// the top of a file of kinds:
//
//   {.id = 302000, .to = 625, .cd = 2}                                       a melee hit: the bullet 302001
//   {.id = 301010, .to = 600, .cd = 5, .steps = blow({.power = {LEVEL}})}    a melee hit that depends on the level
//   {.id = 309000, .to = 38000, .cd = 2, .steps = thrown()}                  a pose, then the projectile 309001
//   {.id = 321010, .guard = SAFE,                                            is invincible while it …
//    .steps = {{},                                                           … sinks into the ground (its first pose),
//              {.lasts = .8f, .hides = true},                                … is invisible for a moment,
//              {.fires = {{}}, .needsTarget = true,                          … and strikes from behind with 321011,
//               .appears = {TARGETS_BACK, FEET, {50, 0}}, .pose = 1}}}       in its second pose
//
// A step ends after `lasts` seconds. If that isn't set, it ends when its bullets with `holds` are gone. Without such
// bullets, it ends with its pose, or else with its dash. A pose that loops never ends.
//
// The end of a skill undoes `guard`, `hides` and `floats`, even if the fighter was hurt or has died. Buffs go on. Dead
// fighters fire nothing: bullets that aren't launched yet vanish.

/// The protection of a fighter during a skill or step. Values can be combined: `ARMOUR | FIRM`.
enum Guard : int {
  AS_ITS_SKILL = -1,
  NONE = 0,
  ARMOUR = 1,  ///< hits do damage, but don't interrupt the fighter
  SAFE = 2,    ///< invincible; with `hides`, it can't be touched or targeted, either
  FIRM = 4,    ///< bullets can't drag the fighter away
};

/// The strength of a bullet. Its record's value is multiplied by (`of` * `factor` + `plus`) * `wild`.
struct Power {
  enum Of : char {
    ATTACK,  ///< the launcher's attack value
    /// Grows with an enemy's level, like the HP of heroes. In the endless tower, the enemy's record defines it.
    LEVEL,
    RECORD,          ///< grows with an enemy's level, also in the endless tower; doesn't grow for pets
    TARGET_HP,       ///< the target's current HP
    TARGET_HP_BASE,  ///< the target's maximum HP
  } of = ATTACK;
  float factor = 1, plus = 0;
  float wild = 1;  ///< additional factor for a fighter without a master
};

/// A place, relative to the fighter that uses it. If the place is at a target and there is none, the fighter doesn't
/// fire.
struct Spot {
  enum X : char {
    SELF,
    TARGET,
    TARGETS_BACK,
    CAMERA,  ///< the centre of the picture
    LAST,    ///< start of the fighter's last bullet whose X wasn't LAST
  } x = SELF;
  enum Y : char {
    CENTRE,
    FEET,
    OWN_FEET,  ///< height of the fighter's own feet, whatever X is
    FLOOR,     ///< the bottom of the level
  } y = CENTRE;
  Point plus;  ///< offset forward and up; with TARGETS_BACK, it is behind the target

  bool operator==(const Spot&) const = default;
};

/// A bullet or a volley of bullets.
struct Fire {
  unsigned bullet = 1;  ///< added to the skill's id; from 1000 on, the bullet's own id
  bool flies = false;   ///< true: a projectile; false: a melee hit, which ends when the fighter is hurt
  Power power;
  Spot from;
  int times = 1;                   ///< number of bullets
  float apart = 0;                 ///< seconds between two bullets
  Point way;                       ///< distance between two bullets, forward and up
  Point scatter;                   ///< maximum random offset to each side
  float turn = 0;                  ///< degrees between two bullets
  float delay = 0;                 ///< in seconds; added to the record's delay
  float angle = 0;                 ///< in degrees upwards; added to the record's direction
  float scale = 1;                 ///< size, relative to the record's
  bool aimed = false;              ///< has the fighter's target; homing if the record says so
  bool straight = false;           ///< flies to the target's current place
  bool turns = false;              ///< the picture turns in the direction of flight
  bool hidden = false;             ///< invisible until the delay is over; without a delay, always
  bool harmless = false;           ///< hits nobody; usually only a picture
  bool survivesInterrupt = false;  ///< a melee hit that goes on when the fighter is interrupted
  bool endsWithSkill = false;      ///< vanishes with the skill, if not earlier
  bool holds = false;              ///< the step lasts until this bullet is gone
  bool rides = false;              ///< the fighter moves with this bullet

  unsigned numberIn(unsigned skill) const { return bullet < 1000 ? skill + bullet : bullet; }
};

/// The follow-up of a bullet: the launcher fires these from where it ended. `SELF` and `LAST` mean that place. Bullets
/// that end because of the launcher's death or hurt have none.
///   .sequels = {{.bullet = 409042, .when = Sequel::LANDED, .fires = {{.bullet = 1, .flies = true}}}}   409041 follows
struct Sequel {
  unsigned bullet;  ///< id of the first bullet; numbers in `fires` are added to its skill's id
  enum When : char {
    GONE,    ///< the bullet has vanished; also happens after HIT and LANDED
    HIT,     ///< the bullet has hit a fighter, and ends
    LANDED,  ///< the bullet has touched terrain, and ends; its record needs `needTerraTest`
  } when = GONE;
  std::vector<Fire> fires;
  unsigned buff = 0;  ///< applied to the fighter that was hit, or else to the target
};

struct Shake {
  int direction = 0;  ///< 0 = vertical, 1 = horizontal
  unsigned times = 0;
  float amplitude = 4, delay = 0;
};

/// Special values of `Step::lasts`.
inline constexpr float kWithPose = -1;  ///< until the pose ends, or bullets that `holds` are gone
inline constexpr float kAtOnce = 0;     ///< the next step begins immediately

struct Step {
  float lasts = kWithPose;  ///< in seconds
  std::vector<Fire> fires;
  int guard = AS_ITS_SKILL;
  Point dash;                  ///< movement forward and up
  float dashes = 0;            ///< duration of `dash` in seconds
  float runs = 0;              ///< in points per frame; runs to and fro between the edges of the picture
  bool turnsToTarget = false;  ///< turns once, at the beginning of the step
  bool hides = false;
  bool floats = false;          ///< no gravity; necessary for a dash upwards
  bool needsTarget = false;     ///< without a target, the step is skipped
  Spot appears;                 ///< place to which the fighter is moved first
  std::vector<unsigned> buffs;  ///< applied to the fighter itself
  unsigned sound = 0;
  Shake shake;
  int pose = -1;  ///< index of the skill's pose; -1 = number of the step
};

namespace rows {

using enum Power::Of;
using enum Spot::X;
using enum Spot::Y;

// Commonly used lists of steps.
std::vector<Step> blow(const Fire& fire = {});  ///< a melee hit during the pose
std::vector<Step> shot(Fire fire = {});         ///< a projectile during the pose
std::vector<Step> after(const Fire& fire);      ///< a melee hit after the pose, which ends the skill
std::vector<Step> thrown(Fire fire = {});       ///< a projectile after the pose, which ends the skill

}  // namespace rows
