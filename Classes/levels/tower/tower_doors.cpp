/*
 * Moves the player between the tower and the levels behind its doors, and carries a finished
 * corridor over into the tower's run.
 */
#include "Classes/levels/tower/tower_doors.h"

#include "Classes/app/game_states.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/corridor_spot_info.h"
#include "Classes/levels/tower/endless_spot_info.h"

void goThroughTowerDoor(int level) {
  levels().goInside(level, kEndlessTower);
  gameStates().gotoPlayLevel(static_cast<unsigned>(level));
}

void returnToTower() { levels().play(kEndlessTower); }

void updateEndlessSpotInfoFromCorridor() {
  using Run = QZLevelEndlessSpotInfo;
  Run* run = towerRun();
  if (!run) return;
  run->setCorridorSpotInfo(nullptr);
  run->setHasEnteredCorridor(false);
  const int floor = Run::baseFloorIndexFromSub(run->getCurFloorIndex() + Run::kFloorsInBlock);
  // The distance is measured from the floor where the corridor was entered, so it is added up
  // before the run is given its new floor.
  run->setFloorsSkipped(run->getFloorsSkipped() + floor - run->getCurFloorIndex());
  run->updateSpotInfoWithFloorIdx(floor, false);
  levels().floorPassed(floor - 1);  // skipped floors count for later jumps
  levels().setNeedToUploadSpotInfo(kEndlessTower, true);
}
