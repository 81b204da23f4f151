#include "Classes/heroes/power.h"

#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/gear/bonuses.h"

int GET_CURRENT_ROLE_POWER() {
  constexpr int kForLevel = 15, kForSkillEffect = 3;
  const Hero* hero = QZPlayer::player()->getHero();
  if (!hero) return 0;
  int power = hero->getLevel() * kForLevel;
  for (const auto& item : QZBagManager::sharedManager()->getEquipedItems())
    if (static_cast<QZEquipItem*>(item.get())->getEquipType() != QZEquipItem::ARTIFACT_CORE)
      GET_EQUIP_POWER(item, power);
  for (const auto& skill : QZSkillManager::sharedManager()->getPassiveSkills())
    power += skill->getGrade() * skill->getGrade();
  return power + static_cast<int>(hero->getRoleInfoDesc().computeAllSkillEffectsStrPlus() * kForSkillEffect);
}
