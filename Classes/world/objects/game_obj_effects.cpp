/*
 * Puts temporary effects on a fighter and ends them again, and keeps the buffs, bullets and
 * listeners that belong to it. A pause stops the fighter's scheduled calls, motion and animation
 * until a separate timer calls endPause. Common skills are polled at a fixed interval and give
 * buffs through the battle manager, subject to cooldown, chance and HP. Bulk removal works on
 * copies or emptied lists, because ending a buff or a bullet may change the list it came from.
 */
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/lib/find.h"
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/core/lists.h"

// Temporary effects on a fighter, and the buffs and bullets that it keeps for them.

void Sources::set(bool on, int64_t source) {
  // A source is held at most once: after two calls of set(true, 7), one set(false, 7) removes it.
  // Other sources stay.
  const auto at = std::find(sources_.begin(), sources_.end(), source);
  if (on && at == sources_.end()) sources_.push_back(source);
  if (!on && at != sources_.end()) sources_.erase(at);
}

// --- Frozen, out of control, or protected

void QZGameObj::pauseForDuration(float seconds) {
  Scheduler* scheduler = getScheduler();
  if (getSleep() || !scheduler) return;
  // The timer needs a target of its own. If it ran on the fighter, pausing the fighter below would
  // stop it too, and the pause would never end.
  if (!pauseClock_) pauseClock_ = fresh<Object>();
  scheduler->cancelAll(pauseClock_.get());  // a new pause replaces the previous one
  // The weak reference lets the fighter be destroyed before the time is up.
  scheduler->once(seconds, pauseClock_.get(), [self = Weak(this)](float) {
    if (self) self->endPause();
  });
  scheduler->pause(this);
  if (Node* motion = getMotionNode()) motion->pause();
  if (QZMovableSpr* sprite = getSprite()) sprite->pauseAnimation();
  paused_ = true;
}

void QZGameObj::endPause() {
  if (!paused_) return;
  // Cleared before the rest, because setVelocity does nothing for a paused fighter.
  paused_ = false;
  if (Scheduler* scheduler = getScheduler()) scheduler->cancelAll(pauseClock_.get()), scheduler->resume(this);
  if (Node* motion = getMotionNode()) motion->resume();
  if (QZMovableSpr* sprite = getSprite()) sprite->resumeAnimtaion();
  // A fighter that was being knocked sideways stands still after the pause. This has to come
  // before clearImpulse, as it reads the impulse.
  if (impulse_.x != 0) setVelocity(Point{});
  clearImpulse();
}

void QZGameObj::depriveObjOfControl(float seconds) {
  outOfControl_ = scheduleObjSelectorOnce(&QZGameObj::reassertControlSchedule, seconds);
}

void QZGameObj::disableInvincibleForcely() {
  invincible_.clear();
  removeBuff(AFTER_REVIVAL, true);
}

void QZGameObj::addSuperArmorToBoss() {
  constexpr unsigned kSuperArmor = 200007;
  const float left = getHP() / getSumHPBase();
  // The HP share must be strictly below the threshold: at 0.3, a fighter with 300 of 1000 HP gets
  // no armour, one with 299 does.
  if ((!getSelfProtectionEnable() && !getIsMainBattleTarget()) || left >= getPercentOfHpToEnterSuperArmor()) return;
  QZBuffObj* armour = QZBuffFactory::sharedFactory()->createBuff(kSuperArmor, *this);
  if (!armour) return;
  // With a result of 0 or less, the buff keeps the duration it was created with.
  if (const float seconds = superArmorSeconds(left); seconds > 0) armour->setDuration(seconds);
  armour->applyToTarget(this, nullptr);
}

// --- Buffs

bool QZGameObj::addBuff(QZBuffObj* buff) {
  buffs_.emplace_back(buff);
  return true;
}

size_t QZGameObj::buffCount(unsigned id) const {
  return static_cast<size_t>(
      std::count_if(buffs_.begin(), buffs_.end(), [&](const auto& buff) { return buff->getBuffData()->id == id; }));
}

void QZGameObj::removeBuff(QZBuffObj* buff, bool destroy) {
  // Without `destroy` the buff merely leaves the list and its cleanup doesn't run.
  destroy ? buff->cleanup() : void(removeFrom(buffs_, buff));
}

namespace {
template <class Test>
void removeBuffs(QZGameObj& from, bool destroy, size_t count, Test test) {
  // The copy keeps the loop valid while entries disappear, and its references keep each buff alive
  // during its own removal. As addBuff appends, a limited count takes the oldest matches first.
  for (const Ref<QZBuffObj>& buff : QZGameObj::Buffs(from.getBuffArray())) {
    if (!test(*buff)) continue;
    from.removeBuff(buff, destroy);
    if (--count == 0) return;  // a `count` of 0 wraps around here, so that all are removed
  }
}
}  // namespace

void QZGameObj::removeBuff(const QZBuffData* record, bool destroy, size_t count) {
  // A null record matches every buff, which purgeBuffPool relies on.
  removeBuffs(*this, destroy, count, [&](const QZBuffObj& buff) { return !record || buff.getData() == record; });
}

void QZGameObj::removeBuff(unsigned buffId, bool destroy, size_t count) {
  removeBuffs(*this, destroy, count, [&](const QZBuffObj& buff) { return buff.getData()->id == buffId; });
}

// The cast picks the overload for records; a bare nullptr would fit the one for buff objects as
// well.
void QZGameObj::purgeBuffPool() { removeBuff(static_cast<const QZBuffData*>(nullptr), true); }

// --- Bullets

void QZGameObj::markBulletInterruptable(QZBulletObj* bullet) {
  // Vanished bullets are dropped whenever a new one arrives, so they don't pile up during a long
  // fight.
  std::erase_if(interruptable_, [](const auto& old) { return old->getState() == QZBulletObj::VANISHED; });
  interruptable_.emplace_back(bullet);
}

void QZGameObj::purgeInterruptableBulletPool(bool vanish) {
  // The member is emptied before the first bullet vanishes, so code called from there can add
  // bullets without disturbing this loop.
  for (const Ref<QZBulletObj>& bullet : std::exchange(interruptable_, {}))
    if (vanish) bullet->vanish();
}

QZBulletObj* QZGameObj::findAnyBulletInInterruptablePool(unsigned id) const {
  return findIf(interruptable_, [=](const auto& bullet) { return bullet->getData() && bullet->getData()->id == id; });
}

void QZGameObj::removeGameObjEventDelegate(QZGameObjEventDelegate* delegate) {
  std::erase_if(eventDelegates_, [&](const auto& one) { return !one || one.get() == delegate; });
}

// --- Common skills: they depend on the fighter's record and on the current level

namespace {
const std::vector<QZCookedNum<unsigned>>* commonSkills(const QZGameObjData& data) {
  const auto* fight = QZGameSceneProtocol::running();
  // The level id is the index of the list; with no fight running it is 0.
  return findAt(data.common_skill, fight ? static_cast<int>(fight->getLevelId()) : 0);
}
const QZGameObjCommonSkillData* commonSkill(unsigned id) { return gameData().getData<QZGameObjCommonSkillData>(id); }
}  // namespace

void QZGameObj::prepareCommonSkill() {
  const auto* skills = commonSkills(*getObjData());
  if (!skills) return;
  for (const unsigned id : *skills)
    if (const auto* skill = commonSkill(id)) setSkillCD(id, skill->skill_init_cd);
  scheduleObjSelector(&QZGameObj::tryCastCommonSkillSchedule, kMoveInterval);
}

void QZGameObj::tryCastCommonSkillSchedule(float) {
  const auto* skills = commonSkills(*getObjData());
  if (!skills) return;
  for (const unsigned id : *skills) {
    const auto* skill = commonSkill(id);
    // With a probability of 0.25 the skill passes if the draw is below 0.25; from 1 upwards
    // nothing is drawn. A skill that fails a condition keeps its cooldown as it is and gets
    // another try at the next poll.
    if (!skill || isSkillOnCD(id) || (skill->probability < 1 && qzChance() >= skill->probability) ||
        getHP() / getHPBase() > skill->hp_percent_to_cast || (skill->need_to_fire_on_tera && !isOnTerraReally()))
      continue;
    constexpr int kGivesBuff = 1;
    for (const auto& [kind, value] : skill->effect)
      if (kind == kGivesBuff && !isDead()) battles().applyBuffToGameObj(static_cast<unsigned>(value), this, nullptr);
    refreshSkillCD(id);
  }
}

// --- Running away

void QZGameObj::prepareRunAway() {
  // With a time of 0 no timer starts, but reduceHP can still trigger the flight through low HP.
  if (getRunAwayTime() > 0)
    scheduleObjSelectorOnce(&QZGameObj::tryRunAwaySchedule, static_cast<float>(getRunAwayTime()));
}

void QZGameObj::tryRunAwaySchedule(float) { battles().triggerEnemyRunAway(this); }
