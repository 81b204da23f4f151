#pragma once
#include "Classes/paying/store_manager.h"

class QZMissionItem;

/// What differs between the kinds of missions. Who asks the server for one, asks by these.
struct MissionKind {
  enum Type : int {
    DAILY = 0,
    WANTED = 1,
    TIME_LIMITED = 2,
    STORY = 3,
    GUILD_DAILY = 129,  // MissionState::GUILD_MISSION, and the like of the others
    GUILD_TIME_LIMITED = 130
  };
  bool isGuilds() const { return type >= GUILD_DAILY; }
  bool isDaily() const { return type == DAILY || type == GUILD_DAILY; }
  bool isTimeLimited() const { return type == TIME_LIMITED || type == GUILD_TIME_LIMITED; }

  Type type;
  const char* list;                                ///< its key in the server's list, or in the guild's own
  const char* saved;                               ///< its key in what is saved of those that he works on
  int claim, claimAtOnce, upgrade;                 ///< the "type" of these requests
  QZStoreManager::PURCHASE_DIRECTLY_TYPE service;  ///< what it costs to be done at once
  QZMissionItem* (*create)();
};

const std::vector<MissionKind>& missionKinds();
const MissionKind& missionKind(MissionKind::Type type);
