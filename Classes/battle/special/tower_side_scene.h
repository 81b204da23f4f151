#pragma once
#include "Classes/battle/game_scene.h"

/// A level behind one of the tower's doors. It counts as part of the tower: after a victory the player returns there.
/// Leaving or losing this level counts for the tower, too. If it was started directly, it is an ordinary level.
class TowerSideScene : public QZGameScene {
 protected:
  void handleLevelPassed(bool won) override;
  float getPatience(const QZPortal&) const override { return 1; }
  bool hasComeFromTower() const { return getReportedLevel() != static_cast<int>(getLevelId()); }
  /// Returns to the tower.
  virtual void comeBack();
};
