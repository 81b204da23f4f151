/*
 * Tests the bullet's current hitbox for collisions and applies what a hit does: damage, push,
 * interruption, healing and buffs. `bulletBoundingUpdater` advances the hitbox index over time,
 * and each hit test sets the matching box before it handles collisions. `damageAndPush` rolls
 * dodge and critical hit, then leaves the actual loss of HP to `wound`. Damage and buffs can end
 * the bullet midway, so later steps check that it still has its launcher or scheduler.
 */
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/tokens/token_node.h"

// Hit tests of bullets, and the effects of a hit.

// --- Hitboxes

void QZBulletObj::updateSensorBBSchedule(float seconds) {
  // A false result ends the hit phase; the version below never gives one, so that is up to
  // overrides.
  if (!updateSensorBBSchedule_impl(seconds)) setState(COLLISION_OVER);
}

bool QZBulletObj::updateSensorBBSchedule_impl(float) {
  setLocalBB(currentBulletBounding());
  handleCollision();
  return true;
}

void QZBulletObj::bulletBoundingUpdater(float seconds) {
  constexpr float kWithoutInterval = .01f;
  const QZBulletData& data = *bulletData();
  boundingElapsed_ += seconds;
  // With an interval of 0.1, 0.25 seconds select hitbox 2. If there are 3 hitboxes, 0.35 seconds
  // would give 3, so the index stays at 2, the last one, and the updater stops.
  bounding_ = static_cast<unsigned>(boundingElapsed_ / (data.aniInterval > 0 ? data.aniInterval : kWithoutInterval));
  if (bounding_ < data.boudingCount) return;
  bounding_ = data.boudingCount - 1;
  unscheduleObjSelector(&QZBulletObj::bulletBoundingUpdater);
  if (data.aniRepeatTimes >= 0) animationFinishedPlaying(nullptr);
}

Rect QZBulletObj::currentBulletBounding() const {
  const QZBulletData& data = *bulletData();
  const QZAnimation* shown = getSprite() ? getSprite()->getAnimation() : nullptr;
  const auto frame = shown ? static_cast<unsigned>(std::max(shown->getCurrentFrameIndex(), 0)) : 0;
  if (data.boudings.empty()) return shown ? shown->getBoundingBoxByFrameIndex(frame) : Rect{};
  // Before the last hitbox, the timed index decides. After that, a looping animation may go on
  // choosing by its frame: frame 6 of 4 hitboxes gives 6 % 4 = 2. Otherwise the last hitbox stays.
  if (bounding_ + 1 < data.boudings.size()) return data.boudings[bounding_];
  const auto* fight = QZGameSceneProtocol::running();
  const bool goesRound =
      shown && shown->getIfLoop() && shown->getSubAnimationCount() && !(fight && fight->avoidRandomIfPossible());
  return goesRound ? data.boudings[frame % data.boudings.size()] : data.boudings.back();
}

// --- Hits

QZBulletObj::TargetHitCondition_& QZBulletObj::hitsOf(QZGameObj& target) {
  const auto at = std::find_if(hits_.begin(), hits_.end(), [&](const auto& hit) { return hit.target == &target; });
  // Adds an entry at the first hit. The reference becomes invalid when another target is added, so
  // don't keep it across calls that may do so.
  return at == hits_.end() ? hits_.emplace_back(TargetHitCondition_{&target}) : *at;
}

bool QZBulletObj::happens(float chance) const { return chance > qzChance(); }

bool QZBulletObj::damageAndPush(QZGameObj& target) {
  const bool missed = happens(target.getSumDodge());
  float damage = 0;
  if (!missed && !bulletCapabilityTest(HARMLESS)) {
    const bool critical = happens(getCriticalRate());
    damage = getSumDamage() * (critical ? getCriticalBonus() : 1.f) + getCriticalExtraDamage();
    damage = std::max(0.f, damage + battles().calcGodPowerDamage(getFighter(), &target, damage));
    // Builds on the result of the line above: if 100 has become 120, the level's share is computed
    // from 120. Both steps stop at 0, so a malus can't turn damage into healing.
    damage = std::max(0.f, damage + battles().calcLevelExtraDamage(getFighter(), &target, damage));
    battleRecord().recordAttackDamage(damage, this);
    if (damage > 0) damage = wound(target, damage, critical);
  }
  if (!launcher_) return false;  // the damage may have ended the bullet
  if (missed) {
    constexpr Point kAbove{0, 15};
    showTokenOnMap(_tokenMiss(), getGameLayer(), target.getObjCenter() + kAbove);
    return false;
  }
  // `damage` is now what the target really took. A harmless or fully absorbed hit doesn't push,
  // but still returns true.
  if (damage != 0) target.applyImpulse(impulse(), getAABB().center(), getScaleX() < 0);
  return true;
}

float QZBulletObj::wound(QZGameObj& target, float damage, bool critical) {
  const float taken = target.takeDamageFromAttacker(getFighter(), bulletData()->attackType, damage, critical);
  battleRecord().recordSufferDamage(taken, &target, this);
  if (taken == 0 || !bulletCapabilityTest(INTERRUPTS) || target.getIsPaused()) return taken;
  QZGameObjDelegate* delegate = target.getDelegate();
  // Without a delegate the target is always interrupted. With one, the state must be acceptable
  // and the delegate must agree; it isn't asked if the state is refused.
  if (!delegate || (target.newStateIsAcceptable(QZGameObj::HURT) && delegate->objWillGetHurt(&target)))
    target.setState(QZGameObj::HURT);
  return taken;
}

void QZBulletObj::healLauncher(float amount) {
  QZGameObj* fighter = getFighter();
  // Heals at least 1 HP: a share of 0.3 becomes 1.
  if (fighter && !fighter->isDead() && fighter->getCanIncreaseHPBySkill())
    fighter->increaseHP(std::max(amount, 1.f), true);
}

void QZBulletObj::castBuff(unsigned id, QZGameObj& target, QZGameObj* launcher, float factor) const {
  if (id == 0 || target.getSleep() || !getScheduler()) return;  // an earlier buff may have ended the bullet
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(id, *this);
  if (!buff) return;
  // Scales the effect before the target gets the buff: 20 with factor 0.5 arrives as 10.
  buff->setEffectValue(buff->getEffectValue() * factor);
  buff->applyToTarget(&target, launcher);
}
