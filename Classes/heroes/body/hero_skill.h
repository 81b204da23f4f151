#pragma once
#include <vector>

#include "Classes/lib/find.h"

class QZRoleObj;

/// What a hero can cast: a row in the table of his class. A skill goes through phases, from 0 on. One ends when its
/// blow is over (`OUTLIVES_FLIGHT` in the blow's record) or after a time; then the next one follows.
struct HeroSkill {
  /// Begins a phase.
  using Cast = void (QZRoleObj::*)(int phase);
  enum Place { Anywhere, OnGround, InAir };
  static constexpr int kNone = -1;

  unsigned id;
  int mp;            ///< at the first level; negative = nobody casts it, it works by itself
  float cd, cdOnPK;  ///< seconds until it can be cast again
  float lasting;     ///< it holds him so long; kForever = until its last phase is over
  Cast cast = {};    ///< blows and passive skills have none
  struct Phases {
    std::vector<int> next = {};     ///< what follows each phase by itself
    std::vector<int> pressed = {};  ///< and when the player asks for it again meanwhile
  } phases = {};
  struct Animations {
    int count = 1;  ///< one for each phase; the later phases keep the last one
    int loops = 0;  ///< so many of the first ones go on and on
  } animations = {};
  Place place = Anywhere;            ///< where it can begin
  std::vector<unsigned> buffs = {};  ///< that he gets; they are loaded with his bullets

  static int after(int phase, const std::vector<int>& follows) {
    const auto at = static_cast<size_t>(phase);
    return at < follows.size() ? follows[at] : kNone;
  }
};

/// How the heroes of one class fight.
struct HeroSkillSet {
  std::vector<unsigned> combo;  ///< blow after blow
  unsigned jumpAttack = 0;
  std::vector<HeroSkill> skills;
  // In the hyper state
  float hyperStrength = 1;  ///< he hits so many times as hard
  bool hyperArmor = false;  ///< and no blow stops him

  const HeroSkill* find(unsigned id) const { return findBy(skills, id, &HeroSkill::id); }
};

/// For a row's `cast`.
template <class Hero>
constexpr HeroSkill::Cast as(void (Hero::*cast)(int)) {
  return static_cast<HeroSkill::Cast>(cast);
}
