/*
 * Registers the missions building and keeps the received task object until takeTasks; JSON without
 * such an object leaves waiting tasks alone.
 */
#include "Classes/features/guild/buildings/missions.h"

const GuildBuildingKind::Row registration(
    {.id = GUILD_MISSIONS, .place = 5, .name = "任务", .board = BOARD_GUILD_MISSIONS, .flag = 512, .create = [] {
       return fresh<QZGuildMissionBuilding>();
     }});

void QZGuildMissionBuilding::readOwn(const Json::Value& json) {
  if (json["tasklist"].isObject()) tasks_ = json["tasklist"];
}
