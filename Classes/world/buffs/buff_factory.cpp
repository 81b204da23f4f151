/*
 * Turns a buff record into an object in two steps: its buff_type selects a class name from a
 * table, and the name selects a creator from the registered classes. Callers with only an id go
 * through a record lookup first, and the new buff then shares the scheduler and action manager of
 * its giver. A missing record gives null silently, while a type without a class is also logged.
 */
#include "Classes/world/buffs/buff_factory.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/buffs/buff_obj.h"
#include "engine/core/log.h"

QZBuffFactory* QZBuffFactory::sharedFactory() {
  // Created on the first call, so BuffClass objects in other source files can register during
  // static initialization, in whatever order they are constructed.
  static QZBuffFactory factory;
  return &factory;
}

std::string_view QZBuffFactory::getClassNameByBuffType(unsigned type) {
  // The position in this table is the type number: 1 is QZBuffRecoverMana and 46 is
  // QZDebuffDisturbJoystick. Removing or inserting a name would shift all later types, so the
  // unused types 0 and 20 keep empty entries. The spelling must match the registered name exactly,
  // even where it looks odd, as in QZBuffHealIncerase.
  static constexpr std::string_view names[] = {"",
                                               "QZBuffRecoverMana",
                                               "QZBuffRecoverHp",
                                               "QZBuffImproveHp",
                                               "QZBuffImproveMp",
                                               "QZBuffImproveHpAndBase",
                                               "QZBuffImproveMpAndBase",
                                               "QZBuffImproveStr",
                                               "QZBuffImproveDef",
                                               "QZBuffImproveHpRecover",
                                               "QZBuffImprovePetCrit",
                                               "QZBuffImprovePetDamage",
                                               "QZBuffAbsorbDamage",
                                               "QZBuffHealIncerase",
                                               "QZBuffSuperArmor",
                                               "QZBuffRecoverHPByHit",
                                               "QZBuffRecoverHPByKillObj",
                                               "QZDebuffFreeze",
                                               "QZDebuffBind",
                                               "QZDebuffDamageOverTime",
                                               "",
                                               "QZDebuffHealReduction",
                                               "QZDebuffDamageEnhanceByRate",
                                               "QZDebuffDelayDecreaseHp",
                                               "QZDebuffDelayDecreaseMp",
                                               "QZDebuffAimMark",
                                               "QZBuffInvincible",
                                               "QZDebuffDecreaseDef",
                                               "QZDebuffDecreaseMagdef",
                                               "QZBuffCounterDamage",
                                               "QZBuffRecoverHPByHeartChain",
                                               "QZBuffRecoverHPByObjHitTarget",
                                               "QZDebuffDecreaseSpeed",
                                               "QZDebuffPoison",
                                               "QZBuffProbabilityFreezeTargetByHit",
                                               "QZDebuffSwitchRole",
                                               "QZBuffOnlyVisionEffect",
                                               "QZDebuffFrozenMovability",
                                               "QZBuffImproveHpBaseByPercent",
                                               "QZBuffImproveStrByPercent",
                                               "QZBuffImproveDefByPercent",
                                               "QZBuffRecoverHpByPercent",
                                               "QZBuffRecoverMpByPercent",
                                               "QZDebuffDecreaseHPByPercent",
                                               "QZBuffDecreateseDamageByPercent",
                                               "QZDebuffBindForcibly",
                                               "QZDebuffDisturbJoystick"};
  // The type is unsigned, so this one comparison covers the whole range: 47 and above give an
  // empty name, and so does a negative number converted to unsigned.
  return type < std::size(names) ? names[type] : "";
}

void QZBuffFactory::addSample(unsigned buffId, QZMovableObj::Samples& samples) const {
  // An id of 0 stands for no buff and skips the lookup.
  const auto* record = buffId ? gameData().getBuffDataByID(buffId) : nullptr;
  // Checks visibility before creating anything, so an invisible buff costs no object. The sample
  // gets no scheduler or action manager, unlike a buff made for a giver.
  QZBuffObj* buff = record && record->visible ? createBuff(record, nullptr, nullptr) : nullptr;
  // A buff without a sprite has no picture to keep loaded, so it isn't added.
  if (buff && buff->getSprite(true)) samples.emplace_back(buff);
}

QZBuffObj* QZBuffFactory::createBuff(unsigned id, const QZMovableObj& giver) const {
  const auto* record = gameData().getBuffDataByID(id);
  // The record may be null here, which the other overload handles.
  return createBuff(record, giver.getScheduler(), giver.getActionManager());
}

QZBuffObj* QZBuffFactory::createBuff(const QZBuffData* record, Scheduler* scheduler,
                                     ActionManager* actionManager) const {
  if (!record) return nullptr;
  // The map compares with std::less<>, so it can be searched by a string_view without building a
  // std::string.
  const auto at = classes_.find(getClassNameByBuffType(record->buff_type));
  if (at != classes_.end()) {
    QZBuffObj* buff = at->second();
    // A buff whose init fails is not handed out, so callers need to check only for null.
    return buff->init(record, scheduler, actionManager) ? buff : nullptr;
  }
  // For example, type 60 has an empty name, finds no creator and ends here. The message gives both
  // the record and the type, since either may be wrong.
  logError("buff " + std::to_string(record->id.raw()) + ": there is no class for type " +
           std::to_string(record->buff_type));
  return nullptr;
}
