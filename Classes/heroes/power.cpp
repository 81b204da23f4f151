/*
 * Computes the hero's strength and registers it as a saved value. A running total starts from the
 * level and is passed by reference through the equipment and the artifact; the skills are summed
 * apart and added last. Fractions are cut off part by part, so the order of truncating and adding
 * affects the result.
 */
#include "Classes/heroes/power.h"

#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/rounding.h"

namespace {

/// The power is saved for other players, who see it in lists.
const RoleMember member({.key = "power", .flag = SavedGame::SAVE_ROLE + SavedGame::SAVE_BAG, .write = [] {
                           // Power 0, which is also the answer without a hero, is written as a
                           // null value.
                           const int power = GET_CURRENT_ROLE_POWER();
                           return power > 0 ? Json::Value(power) : Json::Value();
                         }});

}  // namespace

void GET_ARTIFACT_POWER(const QZArtifactObj& artifact, int& power) {
  constexpr int kForLevel = 100;
  const auto sum = [&](const char* key) { return artifact.getSumAttribute(key); };
  // With STR 10, DEF 5, HP 110 and MP 50 the sum is 29.8, cut to 29. An artifact of level 3 then
  // adds 2 * 100, so the power grows by 229.
  const double values = std::trunc(sum(STR) + sum(DEF) + sum(HP) * .08f + sum(MP) * .12f);
  power = cutToInt(power + values + (artifact.getArtifactLevel() - 1) * kForLevel);
}

int GET_CURRENT_ROLE_POWER() {
  constexpr int kForLevel = 15, kForSkillEffect = 3;
  const Hero* hero = player().getHero();
  if (!hero) return 0;
  int power = hero->getLevel() * kForLevel;
  // The artifact's core is skipped here, since the artifact is counted as a whole below, and only
  // once it is open.
  for (const auto& item : bag().getEquipedItems())
    if (static_cast<QZEquipItem*>(item.get())->getEquipType() != QZEquipItem::ARTIFACT_CORE)
      GET_EQUIP_POWER(item, power);
  const QZRoleInfoDesc& desc = hero->getRoleInfoDesc();
  if (desc.ifArtifactOpen()) GET_ARTIFACT_POWER(desc.getArtifact(), power);
  double skills = std::trunc(desc.computeAllSkillEffectsStrPlus() * kForSkillEffect);
  // A passive skill counts by the square of its grade: grade 5 adds 25.
  for (const auto& skill : QZSkillManager::sharedManager()->getPassiveSkills())
    skills += skill->getGrade() * skill->getGrade();
  return cutToInt(power + skills);
}
