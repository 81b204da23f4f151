#pragma once
#include <vector>

#include "Classes/lib/find.h"

class QZRoleObj;

/// A skill that a hero can cast: one row in the table of its class. A skill has phases, from 0 on. A phase ends when
/// its attack is over (`OUTLIVES_FLIGHT` in the attack's record) or after a time; then the next one starts.
struct HeroSkill {
  /// Starts a phase.
  using Cast = void (QZRoleObj::*)(int phase);
  enum Place { Anywhere, OnGround, InAir };
  static constexpr int kNone = -1;

  unsigned id;
  int mp;            ///< MP cost at level 1; negative: passive skill
  float cd, cdOnPK;  ///< cooldown in seconds
  float lasting;     ///< seconds in which the hero can't move; kForever: until the last phase has ended
  Cast cast = {};    ///< empty for combo attacks and passive skills
  struct Phases {
    std::vector<int> next = {};     ///< next phase after each phase
    std::vector<int> pressed = {};  ///< next phase if the player presses the button again
  } phases = {};
  struct Animations {
    int count = 1;  ///< one for each phase; later phases use the last one
    int loops = 0;  ///< number of animations at the beginning that loop
  } animations = {};
  Place place = Anywhere;            ///< position in which the skill can be cast
  std::vector<unsigned> buffs = {};  ///< buffs that the skill applies; they are preloaded

  static int after(int phase, const std::vector<int>& follows) {
    const auto at = static_cast<size_t>(phase);
    return at < follows.size() ? follows[at] : kNone;
  }
};

/// The attacks and skills of one class of heroes.
struct HeroSkillSet {
  std::vector<unsigned> combo;  ///< attacks in order
  unsigned jumpAttack = 0;
  std::vector<HeroSkill> skills;
  // In the hyper state:
  float hyperStrength = 1;  ///< damage factor
  bool hyperArmor = false;  ///< hits don't interrupt the hero

  const HeroSkill* find(unsigned id) const { return findBy(skills, id, &HeroSkill::id); }
};

/// Converts a member function to the type of `HeroSkill::cast`.
template <class Hero>
constexpr HeroSkill::Cast as(void (Hero::*cast)(int)) {
  return static_cast<HeroSkill::Cast>(cast);
}
