/*
 * Counts one beaten foe for a mission and reads the progress from the mission's first target.
 */
#include "Classes/features/missions/mission_manager.h"
#include "Classes/lib/json.h"
#include "tests/account/gains/gain.h"

namespace {

constexpr int kMission = 801, kFoe = 301;

void beatOne() {
  // Enters the mission only if it is missing; its target names the same foe as `kFoe`.
  if (!missions().getMissionItemById(kMission))
    missions().deserializeFromJsonValue(*parseJson(R"({"dali": [{"tid": 801, "state": 2, "target": [301, 500]}]})"));
  missions().updateMissionsProgresses(MissionTarget::KILLS, kFoe, 1);
}

const Gains gains = {{"a beaten foe whom a mission wants", beatOne, [] {
                        // Before the first kill there may be no such mission, which counts as 0.
                        const QZMissionItem* mission = missions().getMissionItemById(kMission);
                        return mission ? static_cast<long long>(mission->getMissionTarget().front().done) : 0;
                      }}};

}  // namespace
