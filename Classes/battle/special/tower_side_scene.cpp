#include "Classes/battle/special/tower_side_scene.h"

#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/tower_doors.h"

void TowerSideScene::handleLevelPassed(bool won) {
  if (!won || !hasComeFromTower()) return QZGameScene::handleLevelPassed(won);
  if (over_ || !towerRun()) return;  // the server has ended the run, and the player is about to leave
  levels().updateSpotInfoWhenGameWin();
  takeLoot();
  comeBack();
}

void TowerSideScene::comeBack() {
  over_ = true;
  setResting(PauseReason::PLAYER, true);
  returnToTower();
}
