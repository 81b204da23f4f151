/*
 * Merges the records of two stages of a pet, with the later one taking precedence, and then sorts
 * the skills.
 */
#include "Classes/pets/body/grown.h"

#include <algorithm>

FighterKind grown(const FighterKind& before, FighterKind now, const std::vector<unsigned>& order) {
  const size_t own = now.poses.size();
  const auto hasPose = [&](unsigned skill) {
    // Compares with the later stage's own poses, not with copied ones, so several earlier poses
    // for one skill are all kept.
    return std::any_of(now.poses.begin(), now.poses.begin() + static_cast<std::ptrdiff_t>(own),
                       [&](const Pose& one) { return one.skill == skill; });
  };
  for (const Pose& pose : before.poses)
    if (!hasPose(pose.skill)) now.poses.push_back(pose);
  for (const FighterSkill& skill : before.skills)
    if (!now.findSkill(skill.id)) now.skills.push_back(skill);
  now.sequels.insert(now.sequels.end(), before.sequels.begin(), before.sequels.end());
  const auto place = [&](const FighterSkill& skill) { return std::find(order.begin(), order.end(), skill.id); };
  // Skills missing from `order` rank equally behind the listed ones and keep their sequence.
  std::stable_sort(now.skills.begin(), now.skills.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  return now;
}
