/*
 * Gives a boss a super armour buff while its share of HP is below its threshold.
 */
#include "Classes/enemies/tough_boss.h"

#include "Classes/data/data_manager.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_manager.h"

void ToughBoss::addSuperArmorToBoss() {
  constexpr unsigned kSuperArmor = 200007;
  constexpr float kShort = 5, kLong = 10;
  const float left = getHP() / getSumHPBase();
  // Either self-protection or being the main target is enough; a share exactly at the threshold
  // gets nothing.
  if ((!getSelfProtectionEnable() && !getIsMainBattleTarget()) || left >= getPercentOfHpToEnterSuperArmor()) return;
  const auto* record = QZDataManager::sharedManager()->getBuffDataByID(kSuperArmor);
  const Ref<QZBuffObj> armour(QZBuffFactory::sharedFactory()->createBuff(record, getScheduler(), getActionManager()));
  if (!armour) return;
  // Exactly half counts as low: 500 of 1000 HP gives 10 seconds.
  armour->setDuration(left > .5f ? kShort : kLong);
  QZBattleManager::sharedManager()->applyBuffToGameObj(armour, this, nullptr);
}
