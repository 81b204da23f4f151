#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/world/bullets/bullet_obj.h"

class QZTrapBullet;

/// A trap that shoots from a fixed place. One kind shoots once, and its bullet stays dangerous. The other kind waits
/// until the hero is near, and reloads after each shot.
class QZTrap : public QZMovableObj {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  const QZTrapData* trapData() const { return static_cast<const QZTrapData*>(getData()); }
  bool waitsForHero() const { return trapData()->trapType; }
  /// Loads the trap. It must be on the map already, and have its collision delegate.
  void setBullet();

 protected:
  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  QZMovableSpr* createSpr_impl() override;
  int zOrderForMapSpriteAdding() const override { return 595; }

 private:
  bool testLaunchCondition() const;
  void trapBulletUpdateSchedule(float);
  void trapBulletSetReadySchedule(float) { setBullet(); }

  Ref<QZTrapBullet> loaded_;
  Ref<QZAnimation> picture_;  // the bullet's animation; keeps its picture loaded
};

/// A trap's bullet. It flies in its direction. If its trap waits for the hero, it hits `maxHurtCount` times at most.
class QZTrapBullet : public QZBulletObj {
 public:
  /// Shows the bullet in front of its trap, where it waits for `launch`.
  void ready();
  void launch(Point start = kNoPlace) override;
  bool hasCollidedWith(QZGameObj& target) override;

  QZ_PROPERTY(Point, getDirection, setDirection);  ///< speed in points per frame

 protected:
  std::string imgResPath_impl() const override;
  int zOrderForMapSpriteAdding() const override { return 590; }

 private:
  const QZTrap* trap() const { return static_cast<const QZTrap*>(getLauncher()); }
  void vanishSchedule(float) { vanish(); }

  int hitTicks_ = 0;
};
