/*
 * Creates, starts and ends the hyper skills that belong to a hero's fashion and suits, and gives
 * the single skills helpers for bullets, buffs and damage. wornBy() builds new skill objects from
 * the equipment, both for preloading and for the real start. A started skill is handed to the hero
 * as a controllable object, and end() takes it away again. The wearer is a weak reference that
 * cleanup() clears, so helpers that read the hero's values need a wearer that still exists.
 */
#include "Classes/heroes/body/hyper_skill.h"

#include "Classes/data/data_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/suits.h"
#include "Classes/lib/game_events.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"

// --- Finding the hero's skills

std::vector<Ref<HyperSkill>> HyperSkill::wornBy(QZRoleObj& hero) {
  std::vector<Ref<HyperSkill>> skills;
  const auto add = [&](unsigned kind, const QZObjData* record, QZItem* fashion) {
    // An id without a registered class gives null and is skipped, so equipment without a hyper
    // skill needs no special case.
    const Ref<HyperSkill> skill = Creator<HyperSkill>::create(static_cast<int>(kind));
    if (!skill || !skill->init(record, hero.getScheduler(), hero.getActionManager())) return;
    skill->wearer_ = &hero;
    skill->fashion_ = fashion;
    skills.push_back(skill);
  };
  const QZRoleInfoDesc& worn = *hero.getRoleInfoDesc();
  // A fashion is looked up by its item id, while a suit's skill uses class_id if it is set, so
  // several rows can share one class. Only the fashion is remembered in the skill, which later
  // decides whether it ends with the hyper state.
  if (QZItem* fashion = worn.getEquipedItem(QZEquipItem::FASHION))
    add(fashion->getData()->id, fashion->getData(), fashion);
  for (const auto& [suit, effect] : getSuitEffects(worn.getEquipedItems()))
    if (const auto* skill = gameData().getData<QZSuitSkillData>(static_cast<unsigned>(effect->skill_id.raw())))
      add(skill->class_id ? static_cast<unsigned>(skill->class_id.raw()) : skill->id.raw(), skill, nullptr);
  return skills;
}

QZMovableObj::Samples HyperSkill::preloadAllOf(QZRoleObj& hero) {
  Samples samples;
  // These skills are neither awakened nor begun; they only name the objects whose sprites are then
  // created.
  for (const auto& skill : wornBy(hero)) skill->preload(samples);
  for (const auto& sample : samples) sample->getSprite(true);
  return samples;
}

// --- Life cycle

void HyperSkill::startAllOf(QZRoleObj& hero) {
  for (const auto& skill : wornBy(hero)) {
    skill->awake();
    hero.addControllableObj(skill);
    if (QZItem* fashion = skill->fashion_) {
      observe(skill.get(), QZ_EVENT_GAME_OBJ_EXIT_HYPER_STATE, &HyperSkill::timeIsOver, &hero);
      for (const Event<> gone : {QZ_EVENT_EQUIP_UNLOADING, QZ_EVENT_ITEM_REMOVED})
        observe(skill.get(), gone, &HyperSkill::timeIsOver, fashion);
    }
    // begin() comes last, when the hero already controls the skill and the events are observed, so
    // a skill that calls end() at once can be removed normally.
    skill->begin();
  }
}

void HyperSkill::end() {
  // Removal may drop the last other reference to the skill, so this one keeps it alive until the
  // function returns.
  const Ref<HyperSkill> alive(this);
  QZRoleObj* hero = wearer_;
  hero ? hero->removeControllableObject(this) : cleanup();
}

void HyperSkill::cleanup() {
  // The events have to be forgotten here, or a skill that ended early could still get timeIsOver()
  // when the hyper state ends.
  events().forget(this);
  QZMovableObj::cleanup();
  wearer_ = nullptr;
}

// --- Helpers

bool HyperSkill::wearerFights() const { return QZGameObj::isFightable(wearer_); }

float HyperSkill::damageFactor() const {
  constexpr float kOnPK = .3f, kOfCopies = .5f;
  // The factors don't multiply: a copy on PK gets 0.3, not 0.15.
  return wearer_->getIsOnPK() ? kOnPK : wearer_->isCopy() ? kOfCopies : 1;
}

float HyperSkill::attackValue() const { return wearer_->getAttackValue() * damageFactor(); }

float HyperSkill::getSkillCoeff(unsigned index, float missing) const {
  const auto* skill = dynamic_cast<const QZSuitSkillData*>(getData());
  // FLT_MAX marks a number that isn't there, both for a record of another type, such as a
  // fashion's, and for a coefficient that the row reports as missing.
  const float value = skill ? skill->getCoeffValue(index) : FLT_MAX;
  return value == FLT_MAX ? missing : value;
}

const QZObjData* HyperSkill::findBullet(unsigned id) { return gameData().getBulletDataByID(id); }

void HyperSkill::aim(QZBulletObj& bullet, float damage) const {
  bullet.setLauncher(wearer_);
  bullet.setDamageCoefficient(damage);
  // the hero's class controls when the bullet ends
  if (auto* heroBullet = dynamic_cast<QZRoleBullet*>(&bullet)) heroBullet->setRoleBulletDelegate(wearer_.get());
}

QZBuffObj* HyperSkill::give(unsigned id, const std::function<void(QZBuffObj&)>& prepare) const {
  const auto* record = gameData().getBuffDataByID(id);
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(record, getScheduler(), getActionManager());
  if (!buff) return nullptr;
  // The strength is set before the buff is applied, so it already counts when the buff takes
  // effect.
  prepare(*buff);
  return buff->applyToTarget(wearer_, nullptr) ? buff : nullptr;
}
