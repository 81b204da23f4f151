#pragma once
#include "Classes/features/guild/guild_manager.h"
#include "tests/net/play.h"

/// Whether the player stands before the board of that building of his guild. He looks again if he has just come back.
inline bool sees(int building) {
  for (int times = 0; guilds().getBuildingTold() != building && times < 2; ++times) {
    if (!guilds().getGuild()) guilds().requestGuildInfo(), OwnServer::runFrames(3);
    if (guilds().getGuild()) guilds().requestGuildBuildingInfo(building), OwnServer::runFrames(3);
  }
  return guilds().getBuildingTold() == building;
}
