/*
 * Registers three transactions on one mission whose progress has reached its target: claiming its
 * reward, settling it at once, and raising its level. `finish` loads the mission before each of
 * them, and `act` then finds it by its id.
 */
#include "Classes/features/missions/mission_manager.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kMission = 801;

void finish(server::GameServer&) {
  missions().deserializeFromJsonValue(
      *parseJson(R"({"dali": [{"tid": 801, "state": 3, "target": [301, 1], "targetprogress": [301, 1]}]})"));
}
// Looked up at each call, because the mission is loaded in `finish`, long after the table below is
// built.
QZMissionItem* mission() { return missions().getMissionItemById(kMission); }

const Transactions transactions = {
    {"a mission's reward",
     {},
     finish,
     [](Node&) { return std::string(missions().acquireMissionReward(mission()) ? "" : "can't claim"); }},
    {"a mission done at once",
     {},
     finish,
     [](Node&) { return std::string(missions().acquireMissionRewardImmediately(mission()) ? "" : "can't pay"); }},
    {"a star for a mission",
     {},
     finish,
     [](Node&) { return std::string(missions().upgradeMissionLevel(mission()) ? "" : "can't pay"); }},
};

}  // namespace
