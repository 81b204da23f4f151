/*
 * Runs a buff from its application to its end. applyToTarget makes room in the target's stack and
 * starts the buff, at once or after a delay; on the map, timers then launch the effect, follow the
 * target and limit the duration. cleanup undoes the effect and clears the target, so a null
 * target_ tells a running method that the buff has ended. Methods that may trigger this hold a
 * reference to the buff itself.
 */
#include "Classes/world/buffs/buff_obj.h"

#include "Classes/data/built_in_data.h"
#include "Classes/lib/failure.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"

bool QZBuffObj::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // The cast also gives null for null data. Initialization continues with the default record, so
  // getBuffData stays usable.
  if (!dynamic_cast<const QZBuffData*>(data)) {
    reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10010)");
    data = getDefaultDataByType(BUFF_DATA);
  }
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  setEffectValue(getBuffData()->effect_value);
  setDuration(getBuffData()->duration);
  setVisible(getBuffData()->visible);
  return true;
}

QZGameObj* QZBuffObj::getTarget() const { return target_; }
QZGameObj* QZBuffObj::getLauncher() const { return launcher_; }

bool QZBuffObj::applyToTarget(QZGameObj* target, QZGameObj* launcher, float delay) {
  const size_t held = target->buffCount(getBuffData()->id), limit = getBuffData()->stackVolume;
  // A limit of 0 means no limit. Otherwise this leaves room for one more: with a limit of 3 and 3
  // held, it removes 3 - 3 + 1 = 1.
  if (limit && held >= limit) target->removeBuff(getBuffData(), true, held - limit + 1);
  // A refused buff returns before it has a target or a timer.
  if (!target->addBuff(this)) return false;
  target_ = target;
  launcher_ = launcher;
  lastTargetCenter_ = target->getObjCenter();
  delay > 0 ? void(scheduleObjSelectorOnce(&QZBuffObj::launchDelayTimer, delay)) : launchDelayTimer(0);
  return true;
}

void QZBuffObj::launchDelayTimer(float) {
  const Point center = target_->getObjCenter();
  // A position set beforehand keeps its distance from the target. If the target moves from (100,
  // 50) to (130, 50) during the delay, a buff at (100, 80) starts at (130, 80).
  const Point place = hasPosition() ? getPosition() + center - lastTargetCenter_ : center;
  lastTargetCenter_ = center;
  addSpriteToMap(target_->getAnyLayer(), place);
}

void QZBuffObj::objectDidEnterMap() {
  const Ref<QZBuffObj> alive(this);
  const QZBuffData& data = *getBuffData();
  awake();
  age_ = 0;
  remainingLaunches_ = data.launch_times;
  // A negative duration sets no end timer: such a buff ends with its launches.
  if (getDuration() >= 0 && getDuration() != kForever)
    scheduleObjSelectorOnce(&QZBuffObj::lastingEndTimer, getDuration());
  if (data.launch_interval >= 0) scheduleObjSelector(&QZBuffObj::launchEffectSchedule, data.launch_interval);
  scheduleObjSelector(&QZBuffObj::followTargetSchedule, 0);
  // This uses up one launch: of 3 launch_times, 2 remain for the interval.
  if (data.launch_instantly) launchEffectSchedule(0);
  if (!target_) return;  // the effect itself has ended the buff
  if (QZBuffDelegate* delegate = getDelegate()) delegate->buffDidStart(this);
  // With neither a duration nor an interval, no timer would end the buff later, so it ends here
  // once its launches are spent.
  if (remainingLaunches_ <= 0 && !isAnyLifeControllerActived_impl()) end();
}

bool QZBuffObj::isAnyLifeControllerActived_impl() const {
  return getDuration() >= 0 || getBuffData()->launch_interval >= 0;
}

bool QZBuffObj::isTargetGone() const { return !QZGameObj::isFightable(target_); }

void QZBuffObj::wound(float damage) {
  // The damage may end this buff and clear target_, but the record below still needs the target.
  const Ref<QZGameObj> target = getTarget();
  const float taken = launcher_ ? target->takeDamageFromAttacker(launcher_, QZGameObj::UNREDUCED, damage, false, true)
                                : target->takeDamage(QZGameObj::UNREDUCED, damage, false, true);
  battleRecord().recordSufferDamage(taken, target, this);
}

std::vector<const QZBuffObj*> QZBuffObj::othersOfType() const {
  std::vector<const QZBuffObj*> found;
  for (const auto& buff : target_->getBuffArray())
    if (buff != this && buff->isActing() && buff->getBuffData()->buff_type == getBuffData()->buff_type)
      found.push_back(buff);
  return found;
}

void QZBuffObj::launchEffectSchedule(float seconds) {
  if (isTargetGone()) return end();
  // With 2 launches left, two calls launch the effect and the third goes to the else branch.
  if (remainingLaunches_-- > 0) {
    launched_ = true;
    launchEffect_impl(seconds);
    // The effect may have ended the buff, in which case target_ is null and no trigger is
    // reported.
    if (QZBuffDelegate* delegate = getDelegate(); delegate && target_) delegate->buffDidTriggerAnEffect(this);
  } else {
    unscheduleObjSelector(&QZBuffObj::launchEffectSchedule);
    // A buff with a duration stays on without launches until its end timer.
    if (getDuration() < 0) end();
  }
}

float QZBuffObj::getSecondsLeft() const {
  const QZBuffData& data = *getBuffData();
  // Without a duration, the launches determine the time: 5 launches at an interval of 2 last 10
  // seconds, so 6 are left at age 4.
  const float lasting = getDuration() >= 0             ? getDuration()
                        : data.launch_times == INT_MAX ? kForever
                                                       : data.launch_interval * static_cast<float>(data.launch_times);
  return std::max(lasting - age_, 0.f);
}

void QZBuffObj::followTargetSchedule(float seconds) {
  age_ += seconds;
  if (isTargetGone() || isSpent()) return end();
  // The centre stored at launch has no offset, so the first call moves the buff by the offset, and
  // later calls only by what has changed.
  const Point center = target_->getObjCenter() + getOffset();
  if (center == lastTargetCenter_) return;
  setPosition(getPosition() + center - lastTargetCenter_);
  lastTargetCenter_ = center;
}

void QZBuffObj::lastingEndTimer(float) {
  const Ref<QZBuffObj> alive(this);
  // cleanup clears the delegate, so it is kept here for the last report. The weak reference turns
  // null if the delegate is destroyed meanwhile.
  const Weak<QZBuffDelegate> delegate = getDelegate();
  if (delegate) delegate->buffWillEnd(this);
  cleanup();
  if (delegate) delegate->buffDidEnd(this);
}

void QZBuffObj::cleanup() {
  const Ref<QZBuffObj> alive(this);  // the target may hold the last reference
  if (target_) target_->removeBuff(this, false);
  // Clears the flag before the call, so a nested cleanup can't undo the effect twice. A buff that
  // never launched has nothing to undo.
  if (std::exchange(launched_, false)) cleanupLaunchEffect();
  target_ = launcher_ = nullptr;
  setDelegate(nullptr);
  QZMovableObj::cleanup();
}

int QZBuffObj::zOrderForMapSpriteAdding() const {
  const QZMovableSpr* under = target_ ? target_->getSprite() : nullptr;
  // Over a target sprite at z-order 10, the buff gets 11, or 9 if it belongs behind.
  return (under ? under->getZOrder() : 0) + (getBuffData()->is_behind_target ? -1 : 1);
}

void QZBuffObj::loadFrameStyleImgResource_impl() {
  const QZBuffData& data = *getBuffData();
  if (!data.visible) return;
  // A resource_id of 0 falls back to the record's own id: id 12 gives buff/buff_12/buff_12.plist.
  const std::string name = "buff_" + std::to_string(data.resource_id ? data.resource_id : data.id.raw());
  auto* description = QZAnimationDesc::create("buff/" + name + "/" + name + ".plist");
  if (!description) return;
  auto* animation = QZAnimation::create({description}, this, data.ani_interval);
  animation->setIfLoop(true);
  addAnimation(animation, 0);
}
