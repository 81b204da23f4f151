// An AI hero without a behaviour tree: it runs after its target and casts skills in range.
#include <cmath>

#include "Classes/ai_heroes/fighter.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"

void Fighter::pursue() {
  constexpr float kNear = 32, kSamePlace = .1f, kHigh = 60;
  QZRoleObj& hero = *hero_;
  hero.enterHyperState();
  const Point way = target_->getPosition() - hero.getPosition();
  if (hero.getState() == QZGameObj::IDLE) hero.setOrientation(way.x >= 0 ? 1 : 0);
  if (tryCastSkill() || hero.isCastingSkillNaturally()) return;

  const bool near = std::abs(way.x)<kNear, right = way.x> 0;
  if (way.y > kHigh) {
    jumpNaturally(near ? BehaviorTree::kUp : right);
  } else if (!near || std::abs(way.x) < kSamePlace) {
    hero.runWithoutDestination(right ? QZRoleObj::WALK_RIGHT : QZRoleObj::WALK_LEFT);
  } else {
    hero.stopPacing();
  }
}

bool Fighter::tryCastSkill() {
  for (const unsigned skill : skills_)
    if (canCast(skill) && castSkillNaturally(static_cast<int>(skill))) return true;
  if (canCast(getLastBlow()) && hero_->attack()) return true;
  useMagicWeaponNaturally();
  return false;
}

bool Fighter::canCast(unsigned skill) const {
  const auto* how = describe(skill);
  return how && !hero_->isSkillOnCD(skill) && target_ &&
         hero_->sees(*target_, how->max_dist, how->min_dist, how->need_to_face_to_target) &&
         (!how->need_to_fire_on_terra || hero_->isOnTerraReally()) && qzChance() < how->fire_probability;
}
