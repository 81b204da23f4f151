// Leads from the handbook to the levels where an item is dropped.
#include "Classes/app/game_states.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/levels/level_manager.h"

namespace {

bool isLocked(int level) {
  return !level || levels().isSubLevelLocked(level) || levels().isWorldMapSubLevelInLocked(level) ||
         (levels().belongsToGuild(level) && !guilds().getGuild());
}

/// Opens the map with the level's place, or the board in the guild's town that offers the level.
bool go(int level) {
  auto& states = gameStates();
  if (levels().belongsToGuild(level)) {
    const bool sent = guilds().requestToEnterMyGuildTown();
    if (sent) states.setAutoReachUI(GameStates::DEST_GUILD_DUNGEON);
    return sent;
  }
  states.setAutoReachUI(GameStates::DEST_SUPER_LEVEL, box(level));
  states.setState(levels().getDestGameStateAfterLeaveLevel(level));
  return true;
}

const ItemOrigin registration({ItemOrigin::LEVEL, isLocked, go});

}  // namespace
