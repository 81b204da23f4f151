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

/// Something good or bad that a fighter has for a while. It follows him, works at once or at intervals, and when it
/// ends, whatever the reason, it undoes what it did. A kind says what that is, in two functions.
class QZBuffObj : public QZMovableObj {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;

  /// False: he takes none. Of more than the record allows at a time, the oldest end.
  bool applyToTarget(QZGameObj* target, QZGameObj* launcher, float delay = 0);
  void end() { lastingEndTimer(0); }

  const QZBuffData* getBuffData() const { return static_cast<const QZBuffData*>(getData()); }
  QZGameObj* getTarget() const;
  QZGameObj* getLauncher() const;  ///< on whose behalf; perhaps nobody
  /// Whether the fight shows it among the player's buffs.
  bool isNeedToPutIntoBuffSlot() const { return getIconIDInBuffSlot() != 0; }
  /// It works on him now.
  bool isActing() const { return launched_; }
  unsigned getIconIDInBuffSlot() const { return getBuffData()->icon_id_in_buff_slot; }
  /// Until it ends by itself; FLT_MAX = it never does.
  float getSecondsLeft() const;

  QZ_PROPERTY(QZCookedNum<float>, getEffectValue, setEffectValue);
  QZ_PROPERTY(float, getDuration, setDuration);  ///< seconds; negative = it goes by its launches
  QZ_PROPERTY(Point, getOffset, setOffset);      ///< from his centre, while it follows him
  QZ_PROPERTY(Weak<QZBuffDelegate>, getDelegate, setDelegate);

 protected:
  /// What it does. Called once for each launch, with the time since the last.
  virtual void launchEffect_impl(float seconds) = 0;
  /// Undoes all launches together. Only called when there was one.
  virtual void cleanupLaunchEffect() {}
  /// There is nothing left of it, whatever its time.
  virtual bool isSpent() const { return false; }
  /// He has left the fight, and it ends.
  virtual bool isTargetGone() const;
  /// Others of its type that work on him now. When it ends, it leaves them what is theirs.
  std::vector<const QZBuffObj*> twins() const;
  /// Whether something will end it later; else it ends right after its launch.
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
