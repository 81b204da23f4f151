#pragma once
#include <cfloat>

#include "Classes/pictures/animation.h"
#include "Classes/world/fighters/step.h"

/// A pose for a skill. The poses that a whole family shares aren't listed here. A skill with several poses has a row
/// for each.
struct Pose {
  unsigned skill;
  float delay = .1f;  ///< seconds per frame, unless the skill's bullet defines it. Skeletons ignore it
  bool loops = false;
  std::vector<QZAnimationDesc::SubPart> parts;
};

inline constexpr float kAsDescribed = -1;

/// A skill, and the conditions for casting it. The fighter casts the first skill that is ready and has its target in
/// range. A skill with several ranges has a row for each; the first one defines its cooldown, protection and steps.
struct FighterSkill {
  unsigned id;
  float from = 0, to = FLT_MAX;  ///< squared distance to the target; `to` = FLT_MAX: any distance and direction
  /// Cooldown in seconds, to which up to 0.5 are added at random; 0 = always ready. By default, the skill's record
  /// defines range, probability and cooldown.
  float cd = kAsDescribed;
  float cdMore = 0;      ///< random addition to the cooldown, in seconds
  float firstCd = -1;    ///< first cooldown; -1 = like later ones. Ignored for pets
  float hpBelow = 1;     ///< can only be cast with at most this share of HP left. Ignored for pets
  bool onTerra = false;  ///< can only be cast on the ground
  int guard = NONE;      ///< sum of Guard values: the protection during the skill
  std::vector<Step> steps = rows::blow();
};

/// The way in which a fighter approaches its target.
struct Approach {
  enum Way : char {
    TARGET,  ///< directly to the target
    BESIDE,  ///< beside the target, so that several fighters don't overlap
    STAYS,   ///< stays, but can be pushed, unless it is `rooted`
    /// Around and above the target. If it is nearer than `near`, far to one side. Only for fighters without gravity.
    HOVERS,
    /// To the edge of the picture that is away from the target. If the target corners it there, to the other edge.
    KEEPS_OFF,
  } way = TARGET;
  float near = 0;

  Approach(Way way, float near = 0) : way(way), near(near) {}
};

/// The data that defines a kind of fighter. The ids depend on the kind's number: 321 has the skills 321000, 321010 and
/// so on. Skill 321010 has the bullets 321011, 321012 and so on.
struct FighterKind {
  float closeRangeSqr = 400, closeRangeMinSqr = 0;  ///< stops at this squared distance
  Rect coreRect{-15, 4, 30, 40};
  Point sprOffset{0, 35};
  Approach approach = Approach::TARGET;
  std::vector<Pose> poses;
  std::vector<FighterSkill> skills;  ///< in order of priority
  bool startsAsDescribed = false;    ///< takes first cooldowns from the skills' records, not from `cd`
  std::vector<Sequel> sequels;
  /// Bullets that accompany the fighter until it leaves. For kind 404, the number 1 means bullet 404001.
  std::vector<Fire> companions;
  std::vector<unsigned> buffs;   ///< buffs that the fighter enters with
  float superArmorBelow = .35f;  ///< share of HP below which a boss gets super armour after several hits
  bool armoured = false;         ///< hits never interrupt the fighter
  bool undragable = false;       ///< can't be dragged away
  bool rooted = false;           ///< can't be moved in any way
  bool ignored = false;          ///< can't be hit or targeted, and the level doesn't wait for its death
  float scale = 1;
  /// Enemies, bullets and buffs that belong to other numbers, but are used by this kind. They are loaded before the
  /// fight.
  std::vector<unsigned> brings;
  unsigned sameAs = 0;  ///< id of the kind whose rows and class it uses; only the pictures differ
  float walkDelay = .2f, hurtDelay = .01f;

  const FighterSkill* findSkill(unsigned id) const {
    for (const FighterSkill& skill : skills)
      if (skill.id == id) return &skill;
    return nullptr;
  }
};
