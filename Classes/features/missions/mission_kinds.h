#pragma once
#include "Classes/paying/store_manager.h"

class QZMissionItem;

/// The differences between the kinds of missions. Requests use their numbers.
struct MissionKind {
  enum Type : int {
    DAILY = 0,
    WANTED = 1,
    TIME_LIMITED = 2,
    STORY = 3,
    GUILD_DAILY = 129,  // all guild missions have the bit MissionState::GUILD_MISSION
    GUILD_TIME_LIMITED = 130
  };
  bool isGuilds() const { return type >= GUILD_DAILY; }
  bool isDaily() const { return type == DAILY || type == GUILD_DAILY; }
  bool isTimeLimited() const { return type == TIME_LIMITED || type == GUILD_TIME_LIMITED; }

  Type type;
  const char* list;                                ///< key in the server's list, or in the guild's data
  const char* saved;                               ///< key in the saved data of accepted missions
  int claim, claimAtOnce, upgrade;                 ///< the "type" of these requests
  QZStoreManager::PURCHASE_DIRECTLY_TYPE service;  ///< price for finishing it at once
  QZMissionItem* (*create)();
};

const std::vector<MissionKind>& missionKinds();
const MissionKind& missionKind(MissionKind::Type type);
