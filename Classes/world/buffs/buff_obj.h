#pragma once
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/objects/movable_obj.h"

class QZBuffObj;
class QZGameObj;

class QZBuffDelegate : public virtual Watchable {
 public:
  virtual void buffDidStart(QZBuffObj*) {}
  virtual void buffDidTriggerAnEffect(QZBuffObj*) {}
  virtual void buffWillEnd(QZBuffObj*) {}
  virtual void buffDidEnd(QZBuffObj*) {}
};

/// A temporary effect on a fighter. It follows the fighter, and takes effect once or at intervals. Subclasses override
/// `launchEffect_impl`, and `cleanupLaunchEffect` if the end must undo the effect. That is called whatever ends the
/// buff.
class QZBuffObj : public QZMovableObj {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;

  /// Returns false if the target accepts no buffs. If the target then has more buffs of this kind than the record
  /// allows, the oldest ones end.
  bool applyToTarget(QZGameObj* target, QZGameObj* launcher, float delay = 0);
  void end() { lastingEndTimer(0); }

  const QZBuffData* getBuffData() const { return static_cast<const QZBuffData*>(getData()); }
  QZGameObj* getTarget() const;
  QZGameObj* getLauncher() const;  ///< the fighter who applied the buff, or null
  /// Returns whether the screen shows the buff among the player's buffs.
  bool isNeedToPutIntoBuffSlot() const { return getIconIDInBuffSlot() != 0; }
  /// Returns whether the buff has taken effect.
  bool isActing() const { return launched_; }
  unsigned getIconIDInBuffSlot() const { return getBuffData()->icon_id_in_buff_slot; }
  /// Returns a source number for `setInvincibleEnabled` and the like. Each buff has its own, so that the protection
  /// remains while another buff grants it.
  int64_t source() const { return reinterpret_cast<intptr_t>(this); }
  /// Deals damage to the target, on behalf of the launcher if there is one.
  void wound(float damage);
  /// Returns the seconds until the buff ends by itself; FLT_MAX = never.
  float getSecondsLeft() const;

  QZ_PROPERTY(QZCookedNum<float>, getEffectValue, setEffectValue);
  QZ_PROPERTY(float, getDuration, setDuration);  ///< in seconds; negative = until one interval after the last launch
  QZ_PROPERTY(Point, getOffset, setOffset);      ///< distance from the target's centre
  QZ_PROPERTY(Weak<QZBuffDelegate>, getDelegate, setDelegate);

 protected:
  /// Applies the effect. Called at each interval, with the seconds since the last call.
  virtual void launchEffect_impl(float seconds) = 0;
  /// Undoes the effects of all launches together. Only called if there was one.
  virtual void cleanupLaunchEffect() {}
  /// Returns whether the buff is used up before its time is over, such as a broken shield.
  virtual bool isSpent() const { return false; }
  /// Returns whether the target has left the fight. The buff then ends.
  virtual bool isTargetGone() const;
  /// Returns the target's other active buffs of this type. When this one ends, their share of the effect must remain.
  std::vector<const QZBuffObj*> othersOfType() const;
  /// Returns whether something will end the buff later. Otherwise, it ends right after its launch.
  virtual bool isAnyLifeControllerActived_impl() const;
  int remainingLaunches_ = 0;

  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  Point getSprOffset_impl() const override { return getBuffData()->offset; }
  int zOrderForMapSpriteAdding() const override;
  void objectDidEnterMap() override;

 private:
  void launchDelayTimer(float);
  void launchEffectSchedule(float seconds);
  void followTargetSchedule(float seconds);
  void lastingEndTimer(float);

  Ref<QZGameObj> target_, launcher_;
  Point lastTargetCenter_;
  bool launched_ = false;
  float age_ = 0;  // in seconds
};
