#pragma once
#include <cfloat>
#include <span>
#include <vector>

#include "Classes/pictures/animation.h"
#include "engine/core/geometry.h"

/// One pose beside "rest", "walk", "hurt" and "die". A skill has as many as its id stands in the list.
struct Pose {
  unsigned skill;
  float delay = .1f;  ///< seconds a frame, where the skill's bullet doesn't say
  bool loops = false;
  std::vector<QZAnimationDesc::SubPart> parts;
};

/// How strong a skill's bullet is: what its record says, times …
struct Power {
  enum Of : char {
    ATTACK,  ///< the enemy's own strength
    LEVEL,   ///< 1; in the endless tower it grows with the enemy's level
    RECORD,  ///< 1, wherever it is
  } of = ATTACK;
  float factor = 1, plus = 0;  ///< "twice as strong", "and 50 more"
};

/// How a skill strikes, always with the bullet whose id is the skill's plus 1. Whatever else it does, its class says in
/// `skillStep`.
enum class Strike : char {
  NONE,
  BLOW,   ///< falls with the swing, and moves with the enemy
  SHOT,   ///< leaves during the swing: its record says when and from where
  THROW,  ///< leaves when the wind-up is over, and ends the skill
};

enum class Guard : char { NONE, SUPER_ARMOUR, INVINCIBLE };  ///< while the skill lasts

struct Shake {
  int direction = 0;
  unsigned times = 0;
  float amplitude = 4, delay = 0;
};

/// A skill, and when it is cast: the first whose target is in range and which isn't cooling down. One that stands twice
/// has several ranges.
struct FighterSkill {
  unsigned id;
  float from = 0, to = FLT_MAX;  ///< the target's distance, squared; up to FLT_MAX nobody looks where he is
  float cd = 0;                  ///< seconds; 0 = the skill's description rules all: range, chance and cooldown
  Strike strike = Strike::BLOW;
  Power power;
  bool aimed = false;  ///< its bullet knows the target
  Guard guard = Guard::NONE;
  int phases = 1;
  bool onTerra = false;  ///< only with its feet on the ground
  Point start;           ///< of a throw, from its centre
  Shake shake;
};

/// Where it goes to reach its target: straight there, or a little beside it, so that several don't stand in one place.
enum class Approach : char { TARGET, BESIDE };

/// All that tells one kind of enemy from another, as far as numbers can say it.
struct FighterKind {
  float closeRangeSqr = 400, closeRangeMinSqr = 0;  ///< where it stops: so near, but no nearer
  Rect coreRect{-15, 4, 30, 40};
  Point sprOffset{0, 35};
  Approach approach = Approach::TARGET;
  std::vector<Pose> poses;
  std::vector<FighterSkill> skills;  ///< in the order in which it thinks of them
  bool startsAsDescribed = false;    ///< its first strikes wait as long as their descriptions say, not their rows
  bool hidesInSkill = false;         ///< the skill's pictures show it instead
  float walkDelay = .2f, hurtDelay = .01f;

  const FighterSkill* findSkill(unsigned id) const {
    for (const FighterSkill& skill : skills)
      if (skill.id == id) return &skill;
    return nullptr;
  }
};
