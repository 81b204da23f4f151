// From the handbook to the levels where something is left behind.
#include "Classes/app/game_states.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/levels/level_manager.h"

namespace {

bool isLocked(int level) {
  return !level || levels().isSubLevelLocked(level) || levels().isWorldMapSubLevelInLocked(level);
}

/// To its map, which opens its place.
bool go(int level) {
  auto& states = gameStates();
  states.setAutoReachUI(GameStates::DEST_SUPER_LEVEL, box(level));
  states.setState(levels().getDestGameStateAfterLeaveLevel(level));
  return true;
}

const ItemOrigin entered({ItemOrigin::LEVEL, isLocked, go});

}  // namespace
