/*
 * Holds one row for each type of mission, which ties its keys and request numbers to the class
 * that is created for it.
 */
#include "Classes/features/missions/mission_kinds.h"

#include <algorithm>

#include "Classes/features/missions/mission_item.h"

namespace {

template <class Mission>
constexpr auto create = []() -> QZMissionItem* { return fresh<Mission>(); };

}  // namespace

const std::vector<MissionKind>& missionKinds() {
  using enum MissionKind::Type;
  constexpr auto kAtOnce = QZStoreManager::FINISH_MISSION, kGuilds = QZStoreManager::FINISH_GUILD_MISSION;
  // Must stay a single, unchanging table, because missions keep pointers to its rows and the
  // manager compares kinds by address.
  static const std::vector<MissionKind> kinds{
      {DAILY, "dailytask", "dali", 18, 21, 18, kAtOnce, create<QZMissionItem>},
      {WANTED, "boss", "wabo", 19, 22, 19, kAtOnce, create<QZWantedMissionItem>},
      {TIME_LIMITED, "timelimit", "tilili", 33, 34, 20, kAtOnce, create<QZTimeLimitedMissionItem>},
      {STORY, "storytask", nullptr, 44, 44, 40, kAtOnce, create<QZStoryMissionItem>},
      {GUILD_DAILY, "dailytask", "gdali", 38, 40, 38, kGuilds, create<QZMissionItem>},
      {GUILD_TIME_LIMITED, "timetask", "gtilili", 39, 41, 39, kGuilds, create<QZTimeLimitedMissionItem>}};
  return kinds;
}

const MissionKind& missionKind(MissionKind::Type type) {
  // The result is dereferenced without a check, so a new Type needs a row.
  return *std::ranges::find(missionKinds(), type, &MissionKind::type);
}
