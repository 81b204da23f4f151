#pragma once
#include "Classes/battle/game_scene.h"

/// A level behind one of the tower's doors. Whoever has come through it is still in the tower: won, it leads back to
/// his floor; left or lost, it counts as the tower. Entered by itself it is a common level.
class TowerSideScene : public QZGameScene {
 protected:
  void handleLevelPassed(bool won) override;
  float getPatience(const QZPortal&) const override { return 1; }
  bool hasComeFromTower() const { return getReportedLevel() != static_cast<int>(getLevelId()); }
  /// He goes on in the tower.
  virtual void comeBack();
};
