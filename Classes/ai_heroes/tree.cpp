// The behaviour tree of an AI hero in a duel: it reacts to the rival's skills, casts its own when they are in range,
// and evades bullets.
#include "Classes/account/player.h"
#include "Classes/ai_heroes/fighter.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/hero.h"

using namespace BehaviorTree;

namespace {

/// Returns the reactions to this rival.
Branch answersTo(int rival, const CopyWays& ways) {
  Branches answers;
  for (const auto& [hero, steps] : ways.answers)
    if (hero == rival) answers.push_back(all(steps));
  return answers.empty() ? fail() : any(std::move(answers));
}

Branch initiativeOf(const CopyWays& ways) {
  Branches beginnings;
  for (const Branches& steps : ways.initiative) beginnings.push_back(all(steps));
  return beginnings.empty() ? fail() : any(std::move(beginnings));
}

/// Keeps its distance at 30 % of its HP or less. If it has fewer HP than the rival, it already does so at 60 %.
Branch retreat() {
  return all({any({hp(SELF, AT_MOST, .3f), all({hp(SELF, AT_MOST, .6f), hpAgainstRival(LESS)})}), keep(100, 200)});
}

}  // namespace

Branch Fighter::tree() const {
  constexpr unsigned kTries = 10;  // one second
  constexpr float kCaution = .6f, kMagicWeapon = 20;
  const Hero* player = ::player().getHero();
  const int rival = getRivalRoleIDForAI() ? getRivalRoleIDForAI() : player ? player->getRoleInfoDesc().getRoleID() : 0;

  Branches blows;
  for (const unsigned skill : skills_)
    if (!std::count(ways_->notByThemselves.begin(), ways_->notByThemselves.end(), skill))
      blows.push_back(tries(castNear(skill), kTries));
  blows.push_back(strikeNear());
  return together(
      {repeat(any({answersTo(rival, *ways_), initiativeOf(*ways_), any(std::move(blows)), retreat(), keep(20, 80)})),
       repeat(all({alert(), any({dodge(0, true), jump()}), pause(kCaution)})),
       repeat(all({useMagicWeapon(), pause(kMagicWeapon)})), repeat(enterHyper()), repeat(succeed())});
}
