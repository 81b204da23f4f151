#include "Classes/app/global_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/tower_manager.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/app/stage.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

void unlockTower(server::GameServer&) {
  levels().passSubLevel(700041, 1);
  FakeStage::go(GameStates::STATE_TO_TOWN);  // the town can ask the player
}

/// Pays for a run through the tower that begins on this floor.
template <int floor>
std::string jump(Node&) {
  levels().enterLevel(kEndlessTower, floor, ENTER_ASK_PRICE, 0, [](EnterLevelQueryInfo* query) {
    query->price = TowerManager::getJumpFloorCost(floor, false);
    levels().requestToEnter(query);
  });
  OwnServer::runFrames(3);
  return "";
}

const Transactions transactions = {
    {"a jump in the tower for spirit", {}, unlockTower, jump<31>},
    {"a jump in the tower for points", {}, unlockTower, jump<41>},
};

}  // namespace
