#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/world/bullets/bullet_obj.h"

class QZTrapBullet;

/// A turret: it shoots at the hero from a fixed place. One kind does so once, and what it has shot stays as a danger;
/// the other waits until he comes near, and loads again afterwards.
class QZTrap : public QZMovableObj {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void cleanup() override;
  const QZTrapData* trapData() const { return static_cast<const QZTrapData*>(getData()); }
  bool waitsForHero() const { return trapData()->trapType; }
  /// Loads it: when it stands on the map, and has its fight as collision delegate.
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
  Ref<QZAnimation> picture_;  // of what it shoots, so that it stays loaded
};

/// A trap's bullet: it flies where that points, and hits until it vanishes.
class QZTrapBullet : public QZBulletObj {
 public:
  /// Shows in front of its trap, and waits.
  void ready();
  void launch(Point start = kNoPlace) override;
  bool hasCollidedWith(QZGameObj& target) override;

  QZ_PROPERTY(Point, getDirection, setDirection);  ///< points in a frame

 protected:
  std::string imgResPath_impl() const override;
  int zOrderForMapSpriteAdding() const override { return 590; }

 private:
  const QZTrap* trap() const { return static_cast<const QZTrap*>(getLauncher()); }
  void vanishSchedule(float) { vanish(); }

  int hitTicks_ = 0;
};
