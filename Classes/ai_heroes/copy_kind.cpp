#include "Classes/ai_heroes/copy_kind.h"

#include "Classes/ai_heroes/fighter.h"
#include "Classes/data/fighters/skill_data.h"

using namespace BehaviorTree;

namespace {

std::map<int, CopyWays>& kinds() {
  static std::map<int, CopyWays> all;
  return all;
}

const Fighter& fighter(const Thinker& owner) { return static_cast<const Fighter&>(owner); }

/// Returns a condition: the rival is at about the same height, or too high to reach. If the rival is in between, the
/// hero jumps. Skills that can only be cast on the ground don't need this.
Branch level() {
  constexpr float kLevel = 40, kOutOfReach = 150;
  return all(
      {within(kLevel, LOWER), any({within(kLevel, HIGHER), beyond(kOutOfReach, HIGHER), all({jump(), fail()})})});
}

enum Range { ANYWHERE, IN_RANGE };

/// Returns the action with the conditions from the skill's description: when to cast it, and from where.
Branch described(const QZRoleSkillDescData& how, unsigned skill, Range range, Branch action) {
  Branches steps{isReady(&how, true), check([=](Thinker& owner) { return !owner.body().isSkillOnCD(skill); })};
  if (range == IN_RANGE) {
    steps.push_back(any(
        {between(how.min_dist, how.max_dist, STRAIGHT, true), keep(how.min_dist, how.max_dist, {.areSquares = true})}));
    if (!how.need_to_fire_on_terra) steps.push_back(level());
  }
  if (how.need_to_face_to_target) steps.push_back(face());
  steps.push_back(std::move(action));
  return all(std::move(steps));
}

Branch casting(unsigned skill, Range range) {
  return [=](Thinker& owner) -> Ref<BehaviorTreeNode> {
    const auto* how = fighter(owner).hasLearnt(skill) ? fighter(owner).describe(skill) : nullptr;
    return how ? grow(described(*how, skill, range, castSkill(static_cast<int>(skill))), owner) : nullptr;
  };
}

}  // namespace

CopyKind::CopyKind(int hero, CopyWays ways) { kinds().emplace(hero, std::move(ways)); }

const CopyWays& CopyKind::of(int hero) {
  static const CopyWays none;
  const auto at = kinds().find(hero);
  return at == kinds().end() ? none : at->second;
}

Branch cast(unsigned skill) { return casting(skill, ANYWHERE); }
Branch castNear(unsigned skill) { return casting(skill, IN_RANGE); }

Branch learnt(unsigned skill, Branch then) {
  return [=](Thinker& owner) { return fighter(owner).hasLearnt(skill) ? grow(then, owner) : nullptr; };
}

Branch strikeNear() {
  return [](Thinker& owner) {
    constexpr float kReach = 70;
    const unsigned blow = fighter(owner).getLastBlow();
    const auto* how = fighter(owner).describe(blow);
    return grow(how ? described(*how, blow, IN_RANGE, attack())
                    : all({any({between(0, kReach), keep(0, kReach)}), level(), attack()}),
                owner);
  };
}

Branch perhaps(Branch part) {
  return [=](Thinker& owner) { return grow(part, owner) ? grow(any({part, succeed()}), owner) : nullptr; };
}

Branch threatenedBy(std::vector<unsigned> bullets) {
  return alert({.region = {-240, -100, 480, 50}, .bullets = std::move(bullets)});
}

Branch ownLasts(unsigned skill, int phase) { return lasts(skill, phase, SELF); }
