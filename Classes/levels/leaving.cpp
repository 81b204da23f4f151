#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/account/store_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {

/// Won once a day, these have a reward of their own.
constexpr struct {
  int first, last;
  void (QZPlayer::*setState)(int level, int state);
} kDungeons[] = {{700049, 700052, &QZPlayer::setQuicksandDungeonState},
                 {700074, 700076, &QZPlayer::setChaosgateDungeonState}};
constexpr int kEarned = 1;

constexpr float kMessageSize = 20, kMessageSeconds = 2;

constexpr std::string_view kOwedPrizes = "prizes";  // what the device remembers: victories, by role
std::string nameOfRole() {
  const auto* saves = QZSaveLoadManager::sharedManager();
  return std::to_string(saves->getServerID()) + "/" + saves->getCurrentRid();
}

}  // namespace

void QZLevelManager::leaveLevel(const LeaveLevelQueryInfo& query) {
  lastLeave_ = query;
  const int id = query.levelID;
  if (query.saveFlags) QZSaveLoadManager::sharedManager()->setSaveFlagCluster(query.saveFlags);
  if (QZLevelSpotInfo* spot = getLevelSpotInfo(id)) {
    if (query.mode == LEAVE_ABORTED) {
      if (const auto* fight = QZGameSceneProtocol::running()) spot->setSecondsFought(fight->getGameTimeInSecs());
      spot->handlePlayerAbortAndLeaveLevel();
    } else {
      resetLevelState(id);
    }
    setNeedToUploadSpotInfo(id, true);
  }
  for (const auto& dungeon : kDungeons)
    if (query.mode == LEAVE_WON && dungeon.first <= id && id <= dungeon.last)
      (QZPlayer::player()->*dungeon.setState)(id, kEarned);
  rememberPrize(query.mode == LEAVE_WON);  // the answer may never come
  reportEnd();
}

void QZLevelManager::reportEnd() {
  const LeaveLevelQueryInfo& end = lastLeave_;
  ask(TAG_REQUEST_LEAVE_LEVEL, {{"levelid", end.levelID.raw()},
                                {"result", end.mode == LEAVE_WON},
                                {"battleresult", end.mode},
                                {"levelmark", end.levelMark.raw()},
                                {"entrytime", Json::Int64(end.entryTime)},
                                {"bid", end.bid.raw()},
                                {"gid", end.gid.raw()},
                                {"progress_id", 0},
                                {"sensitive_info", QZBattleRecordManager::sharedManager()->getBattleRecordJson()}});
}

void QZLevelManager::levelLeft(const Json::Value& reply) {
  QZBattleRecordManager::sharedManager()->stopRecord();
  QZPlayer* player = QZPlayer::player();
  player->setPoints(getLongValueFromJson(reply["point"], player->getPoints()));
  readRewards(reply);
  rememberPrize(getCountOfCurrentLevelPassedGiftItem());
  if (spotKindOf(lastLeave_.levelID)) resetLevelState(lastLeave_.levelID);  // from now on the server has it
  const std::string message = getStringValueFromJson(reply["msg"]);
  if (!message.empty()) QZGlobalManager::sharedManager()->showMissionCompleteTip(message, kWhite, kMessageSize);
  goOut(message.empty() ? 0 : kMessageSeconds);
}

void QZLevelManager::goOut(float delay) {
  if (lastLeave_.destState) QZGlobalManager::sharedManager()->setStateWithDelay(lastLeave_.destState, delay);
}

/// The server should know where he has left off.
void QZLevelManager::askToReportAgain(const QZError* error) {
  QZGlobalManager::sharedManager()->showErrorAlert(const_cast<QZError*>(error), false,
                                                   QZGlobalManager::ALERT_OK_CANCEL);
}

bool QZLevelManager::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) {
  if (error->getErrorTag() != TAG_REQUEST_LEAVE_LEVEL) return true;
  if (option.getOption() == 1)
    reportEnd();
  else
    goOut(0);  // what has changed is saved later
  return true;
}

// --- The cards

bool QZLevelManager::requestToLotteryLevelPassedCard(int id) {
  if (QZPlayer::player()->getPoints() < getDiscardCost()) return refuse("点券不足"), false;
  return ask(TAG_REQUEST_LEVEL_LOTTERY,
             {{"levelid", id}, {"entrytime", Json::Int64(lastLeave_.entryTime)}, {"removed", discardedCards()}},
             box(getDiscardCost()));
}

void QZLevelManager::prizeGotten(const Json::Value& reply, Box<int>* cost) {
  if (takePrizes(reply)) QZStoreManager::pointsTaken(reply, cost->value);
}

/// False when he has it already: whoever asks twice hears the same twice.
bool QZLevelManager::takePrizes(const Json::Value& reply) {
  if (owedPrize().isNull()) return false;
  readPrizes(reply);
  for (const auto& prize : getPrizeArray()) bag().addItemToBagForcely(prize);
  if (reply.isMember("firstpass")) deserializeTodayPassLevelFromJsonValue(reply["firstpass"]);
  rememberPrize(false);
  return true;
}

// --- A prize that he hasn't taken yet

/// Whether the role in play may still take one for its last victory, which the server knows by its time.
void QZLevelManager::rememberPrize(bool isOwed) {
  auto* saves = QZSaveLoadManager::sharedManager();
  Json::Value owed = saves->recall(kOwedPrizes);
  if (!owed.isObject()) owed = Json::objectValue;
  owed.removeMember(nameOfRole());
  if (isOwed) {
    Json::Value& victory = owed[nameOfRole()];
    victory["levelid"] = lastLeave_.levelID.raw();
    victory["entrytime"] = Json::Int64(lastLeave_.entryTime);
  }
  saves->remember(kOwedPrizes, owed);
}

Json::Value QZLevelManager::owedPrize() {
  const Json::Value owed = QZSaveLoadManager::sharedManager()->recall(kOwedPrizes);
  const Json::Value victory = owed.isObject() ? owed[nameOfRole()] : Json::Value();
  return victory.isObject() ? victory : Json::Value();
}

void QZLevelManager::fetchOwedPrize() {
  if (const Json::Value victory = owedPrize())
    ask(TAG_REQUEST_OWED_PRIZE,
        {{"levelid", victory["levelid"]}, {"entrytime", victory["entrytime"]}, {"removed", Json::arrayValue}});
}

void QZLevelManager::owedPrizeGotten(const Json::Value& reply) {
  if (!takePrizes(reply)) return;
  QZStoreManager::pointsTaken(reply, 0);
  QZGlobalManager::sharedManager()->showGameTip({getPrizeArray().begin(), getPrizeArray().end()}, 1.5f);
}
