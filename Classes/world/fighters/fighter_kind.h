#pragma once
#include <cfloat>

#include "Classes/pictures/animation.h"
#include "Classes/world/fighters/step.h"

/// One pose beside those that all of a family have. A skill has as many as its id stands in the list.
struct Pose {
  unsigned skill;
  float delay = .1f;  ///< seconds a frame, where the skill's bullet doesn't say
  bool loops = false;
  std::vector<QZAnimationDesc::SubPart> parts;
};

inline constexpr float kAsDescribed = -1;

/// A skill, and when it is cast: the first that isn't cooling down and whose target is in range. One that stands twice
/// has several ranges.
struct FighterSkill {
  unsigned id;
  float from = 0, to = FLT_MAX;  ///< the target's distance, squared; up to FLT_MAX nobody looks where he is
  float cd = kAsDescribed;  ///< seconds, 0 = always ready. Unsaid, its description rules range, chance and cooldown
  float cdMore = 0;         ///< by chance up to so many seconds more
  float firstCd = -1;       ///< when he enters; unsaid, as long as the others
  float hpBelow = 1;        ///< only with so much of his HP left
  bool onTerra = false;     ///< only with his feet on the ground
  int guard = NONE;         ///< from Guard, as long as it lasts
  std::vector<Step> steps = rows::blow();
};

/// Where he goes to reach his target.
struct Approach {
  enum Way : char {
    TARGET,     ///< straight there
    BESIDE,     ///< a little beside it, so that several don't stand in one place
    STAYS,      ///< nowhere; but blows may push him, unless he is `rooted`
    HOVERS,     ///< above it and around; when it is nearer than `near`, far to one side. For those without gravity
    KEEPS_OFF,  ///< to the edge of the view where it isn't, and to the other one when it comes near
  } way = TARGET;
  float near = 0;

  Approach(Way way, float near = 0) : way(way), near(near) {}
};

/// All that tells one kind of fighter from another, as far as rows can say it. Numbers of a kind: 321 has the skills
/// 321000, 321010 and so on, and these the bullets 321011, 321012 …
struct FighterKind {
  float closeRangeSqr = 400, closeRangeMinSqr = 0;  ///< where he stops: so near, but no nearer
  Rect coreRect{-15, 4, 30, 40};
  Point sprOffset{0, 35};
  Approach approach = Approach::TARGET;
  std::vector<Pose> poses;
  std::vector<FighterSkill> skills;  ///< in the order in which he thinks of them
  bool startsAsDescribed = false;    ///< his first strikes wait as long as their descriptions say, not their rows
  std::vector<Sequel> sequels;
  std::vector<Fire> companions;  ///< around him as long as he is there; counted from his number: 404, 1 is 404001
  std::vector<unsigned> buffs;   ///< that he comes with
  float superArmorBelow =
      .35f;                 ///< with so much of his HP left, a boss hurt too often in a row is in armour for a while
  bool armoured = false;    ///< blows never interrupt him
  bool undragable = false;  ///< nobody drags him away
  bool rooted = false;      ///< stays where he was put, whatever pushes or calls him
  bool ignored = false;     ///< nobody touches him, aims at him or waits for his end
  float scale = 1;
  std::vector<unsigned> brings;  ///< who and what else comes with him from outside his own thousand: enemies, bullets,
                                 ///< buffs. They are loaded before the fight
  unsigned sameAs = 0;           ///< that kind, in other clothes: only its rows count, and its class
  float walkDelay = .2f, hurtDelay = .01f;

  const FighterSkill* findSkill(unsigned id) const {
    for (const FighterSkill& skill : skills)
      if (skill.id == id) return &skill;
    return nullptr;
  }
};
