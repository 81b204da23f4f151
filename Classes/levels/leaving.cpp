#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/levels/day_rewards.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/guide/guild_town_judgers.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {

RequestSender::Body reportOf(const LeaveLevelQueryInfo& end) {
  const Errand errand = levels().getErrand(end.levelID);
  RequestSender::Body report{{"levelid", end.levelID.raw()},
                             {"result", end.mode == LEAVE_WON},
                             {"battleresult", end.mode},
                             {"levelmark", errand.mark.raw()},
                             {"entrytime", Json::Int64(end.entryTime)},
                             {"bid", errand.building.raw()},
                             {"gid", errand.guild.raw()},
                             {"progress_id", 0}};
  for (const std::string& key : end.fromSpot.getMemberNames()) report.all[key] = end.fromSpot[key];
  return report;
}
RequestSender::Body cardOf(const LeaveLevelQueryInfo& end) {
  return {{"levelid", end.levelID.raw()}, {"entrytime", Json::Int64(end.entryTime)}};
}

constexpr float kMessageSize = 20, kMessageSeconds = 2;

}  // namespace

void QZLevelManager::leaveLevel(const LeaveLevelQueryInfo& query) {
  const int id = query.levelID;
  const LeaveLevelQueryInfo before = std::exchange(lastLeave_, query);
  // a repeated report: its checkpoint has been deleted already
  if (query.entryTime && query.entryTime == before.entryTime) lastLeave_.fromSpot = before.fromSpot;
  if (query.saveFlags) saves().setSaveFlagCluster(query.saveFlags);
  if (QZLevelSpotInfo* spot = getLevelSpotInfo(id)) {
    lastLeave_.fromSpot = spot->getReport();
    if (const auto* fight = QZGameSceneProtocol::running()) spot->setSecondsFought(fight->getGameTimeInSecs());
    if (query.mode == LEAVE_ABORTED) spot->handlePlayerAbortAndLeaveLevel();
    const SpotKind::Row* kind = SpotKind::find(id);
    if (kind && kind->reported)
      setCanEnter(id, query.mode == LEAVE_ABORTED);
    else if (query.mode != LEAVE_ABORTED && query.mode != LEAVE_TO_NEXT_FLOOR)
      resetLevelState(id);
    setNeedToUploadSpotInfo(id, true);
  }
  reportEnd();
}

void QZLevelManager::levelWon(int id, long entryTime) {
  const QZLevelSpotInfo* spot = getLevelSpotInfo(id);
  noteVictory({.levelID = id,
               .mode = LEAVE_WON,
               .entryTime = entryTime,
               .fromSpot = spot ? spot->getReport() : Json::Value(Json::objectValue)});
  passSubLevel(id, 1);
}

/// The winner may draw a card. If the reply is lost or the game ends before, the next town repeats both requests in
/// this order, since the server only offers cards after it knows of the victory.
void QZLevelManager::noteVictory(const LeaveLevelQueryInfo& end) {
  const int id = end.levelID;
  dayRewards().levelWon(id);
  updateTodayPassedSubLevels(id);
  owe(TAG_REQUEST_LEAVE_LEVEL, reportOf(end));
  owe(TAG_REQUEST_LEVEL_LOTTERY, cardOf(end));
}

void QZLevelManager::reportEnd() {
  if (lastLeave_.mode == LEAVE_WON) noteVictory(lastLeave_);
  sendRequest(TAG_REQUEST_LEAVE_LEVEL, reportOf(lastLeave_), box(lastLeave_.levelID.raw()));
}

/// Adds data that only concerns the last fight. For earlier fights, no card counts as removed.
void QZLevelManager::addTo(Json::Value& body) {
  if (body["action"] == QZ_ACTION_LEVEL_ENTER.name) return addEntryTo(body);
  const bool isLast = getLongValueFromJson(body["entrytime"], 0) == lastLeave_.entryTime;
  if (body["action"] == QZ_ACTION_LEVEL_LOTTERY.name) body["removed"] = isLast ? discardedCards() : Json::arrayValue;
  if (body["action"] == QZ_ACTION_LEVEL_VICTORY.name && isLast)
    body["sensitive_info"] = battleRecord().getBattleRecordJson();
}

void QZLevelManager::levelLeft(const Json::Value& reply, Box<int>* level) {
  if (!level) return;  // the player has already left
  battleRecord().stopRecord();
  readRewards(reply);
  const bool goesOn = lastLeave_.mode == LEAVE_TO_NEXT_FLOOR;
  const bool lostGuild = belongsToGuild(level->value) && !returnToGuild(level->value, reply);
  // the server has saved the end, so the checkpoint is deleted
  if (SpotKind::find(level->value) && !goesOn) resetLevelState(level->value), comeOut();
  const bool dismissed = !goesOn && hiring().emptyHireInfoAfterHireRoleUsedIfNecessary();
  const std::string message = dismissed ? "" : getStringValueFromJson(reply["msg"]);
  if (!message.empty()) game().showMissionCompleteTip(message, kWhite, kMessageSize);
  goOut(dismissed || lostGuild || !message.empty() ? kMessageSeconds : 0);
}

/// Returns false if the player is no longer in the guild. Then a message says so, and the player returns home.
bool QZLevelManager::returnToGuild(int level, const Json::Value& reply) {
  setErrand({});
  GuildTown& town = Provider<GuildTown>::getOrNobody();
  town.cameHome(reply);
  if (lastLeave_.destState == GameStates::STATE_TO_GUILD_TOWN)
    lastLeave_.destState = getDestGameStateAfterLeaveLevel(level);
  return town.isTownKnown();
}

void QZLevelManager::goOut(float delay) {
  if (lastLeave_.nextLevel) return play(static_cast<int>(lastLeave_.nextLevel));
  if (!lastLeave_.destState) return;
  comeOut();
  game().setStateWithDelay(lastLeave_.destState, delay);
}

/// Asks the player to send the report again, since the server must save the checkpoint.
void QZLevelManager::askToReportAgain(const QZError* error) {
  game().registerErrorHandler(TAG_REQUEST_LEAVE_LEVEL, this);
  game().showErrorAlert(const_cast<QZError*>(error), false, QZGlobalManager::ALERT_OK_CANCEL);
}

bool QZLevelManager::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) {
  if (error->getErrorTag() != TAG_REQUEST_LEAVE_LEVEL) return true;
  if (option.getOption() == 1)
    reportEnd();
  else
    goOut(0);  // remaining changes are saved later
  return true;
}

// --- Cards

bool QZLevelManager::requestToLotteryLevelPassedCard(int id) {
  if (player().getPoints() < getDiscardCost()) return offerPoints(), false;
  return buy(TAG_REQUEST_LEVEL_LOTTERY, {getDiscardCost()}, cardOf({.levelID = id, .entryTime = lastLeave_.entryTime}),
             box(id));
}

/// Takes the prize from a reply. The result screen shows the drawn card itself; in a town a message does.
Outcome QZLevelManager::prizeReceived(const Json::Value& reply, Box<int>* level) {
  Items prizes;
  const Json::Value& list = reply.isMember("reward") ? reply["reward"] : reply["goodsdata"];
  if (const Outcome taken = takeRewards(list, {}, level ? &prizes : nullptr); !taken) return taken;
  setPrizes(std::move(prizes));
  if (reply.isMember("firstpass")) deserializeTodayPassLevelFromJsonValue(reply["firstpass"]);
  return true;
}
