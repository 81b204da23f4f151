#pragma once
#include <functional>

#include "Classes/data/levels/map_data.h"
#include "Classes/lib/registry.h"
#include "Classes/world/objects/movable_obj.h"

/// A mechanism on the map. When it fires it does what its owner has told it to. Each kind enters itself under its type.
class QZMohistOrgan : public QZMovableObj {
 public:
  enum ORGAN_STATE : unsigned { IDLE = 0, RUNNING = 1, TRIGGERED = 2 };
  using Trigger = std::function<void(QZMohistOrgan&)>;

  /// Null without a record, and for a type that nobody has entered.
  static QZMohistOrgan* createMohistOrgan(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void setSleep(bool sleep) override;
  /// Into the fight that runs.
  void enterFight(Point place);
  void destroy();

  void setTrigger(Trigger trigger) { trigger_ = std::move(trigger); }
  void trigger();
  QZ_PROPERTY(QZCookedNum<unsigned>, getState, setState);
  /// Of those that watch for deaths.
  virtual QZGameObj* getLastDeadGameObj() const { return nullptr; }

  bool hasCollidedWith(QZGameObj& other) override { return see(other, true); }
  void hasNotCollidedWith(QZGameObj& other) override { see(other, false); }

 protected:
  const QZMohistOrganData& organData() const { return static_cast<const QZMohistOrganData&>(*getData()); }
  virtual void pressed() {}  ///< the hero stands on it; told again and again
  virtual void released() {}
  void scheduleNecessaryObjSelectors() override;
  void loadFrameStyleImgResource_impl() override;
  QZMovableSpr* createSpr_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }

 private:
  std::string pictureId() const;
  bool see(const QZGameObj& other, bool touches);
  void updateSensorBBSchedule(float) { handleCollision(); }

  Trigger trigger_;
};

enum MOHIST_ORGAN_TYPE : int {
  ORGAN_ACTUAL_TIMING = 1,
  ORGAN_COUNTDOWN = 2,
  ORGAN_DEATH_NOTE = 3,
};
