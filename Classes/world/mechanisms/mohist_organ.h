#pragma once
#include <functional>

#include "Classes/data/levels/map_data.h"
#include "Classes/lib/registry.h"
#include "Classes/world/objects/movable_obj.h"

/// A mechanism on the map, such as a plate to step on. When it fires, it calls the function that its owner has set.
/// Each kind registers its class for its type.
class QZMohistOrgan : public QZMovableObj {
 public:
  enum ORGAN_STATE : unsigned { IDLE = 0, RUNNING = 1, TRIGGERED = 2 };
  using Trigger = std::function<void(QZMohistOrgan&)>;

  /// Returns null if there is no record, or no class for its type.
  static QZMohistOrgan* createMohistOrgan(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager);
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void setSleep(bool sleep) override;
  /// Adds the organ to the running fight.
  void enterFight(Point place);
  void destroy();

  void setTrigger(Trigger trigger) { trigger_ = std::move(trigger); }
  void trigger();
  QZ_PROPERTY(QZCookedNum<unsigned>, getState, setState);
  /// Returns the last dead fighter, if this organ reacts to deaths.
  virtual QZGameObj* getLastDeadGameObj() const { return nullptr; }

  bool hasCollidedWith(QZGameObj& other) override { return updateContact(other, true); }
  void hasNotCollidedWith(QZGameObj& other) override { updateContact(other, false); }

 protected:
  const QZMohistOrganData& organData() const { return static_cast<const QZMohistOrganData&>(*getData()); }
  virtual void pressed() {}  ///< called in each frame while the hero touches the organ
  virtual void released() {}
  void scheduleNecessaryObjSelectors() override;
  void loadFrameStyleImgResource_impl() override;
  QZMovableSpr* createSpr_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }

 private:
  std::string pictureId() const;
  bool updateContact(const QZGameObj& other, bool touches);
  void updateSensorBBSchedule(float) { handleCollision(); }

  Trigger trigger_;
};

enum MOHIST_ORGAN_TYPE : int {
  ORGAN_ACTUAL_TIMING = 1,
  ORGAN_COUNTDOWN = 2,
  ORGAN_DEATH_NOTE = 3,
};
