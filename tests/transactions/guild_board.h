#pragma once
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "tests/net/play.h"

/// Loads the player's guild, unless the game knows it. Returns false if the player has none.
inline bool loadGuild() {
  if (!guilds().getGuild()) guilds().requestGuildInfo(), OwnServer::runFrames(3);
  return guilds().getGuild();
}

/// Loads the board of a building in the player's guild, unless it is the last one that was loaded. Returns false if
/// that fails.
inline bool openBoard(int building) {
  for (int times = 0; guilds().getBuildingTold() != building && times < 2; ++times) {
    if (loadGuild()) guilds().requestGuildBuildingInfo(building), OwnServer::runFrames(3);
  }
  return guilds().getBuildingTold() == building;
}

/// Returns a name that depends on the role, since guilds can't have the same name.
inline std::string ownName() {
  const int sign = 0x5000 + savedGame().getCurrentNumRid() % 0x1000;
  return {static_cast<char>(0xE0 | sign >> 12), static_cast<char>(0x80 | (sign >> 6 & 63)),
          static_cast<char>(0x80 | (sign & 63))};
}
