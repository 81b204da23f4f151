/*
 * Connects the levels to the saved role, to server replies and to failed requests. The objects at
 * the top hold handlers that call `levels()` when a part of the role is read or written, or when a
 * reply has a certain field or code. The request table below them pairs the tag of a request with
 * the method that takes its reply. After a failed request, the payment of an entry is given back
 * first, and only then may the player be asked to report the end of a level again.
 */
#include "Classes/levels/level_manager.h"

#include "Classes/account/role_data.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/common_fields.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {

const RoleMember members[] = {
    RoleMember({.key = "level",
                .order = 40,
                .flag = SavedGame::SAVE_LEVELS,
                .must = Json::objectValue,
                .read = [](const Json::Value& json) { return levels().deserializeFromJsonValue(json); },
                .write = [] { return levels().serializedJsonValue(); },
                .renewed = true}),
    RoleMember({.key = "firstpass",
                .order = 40,
                .read = [](const Json::Value& ids) { return levels().deserializeTodayPassLevelFromJsonValue(ids); }}),
    RoleMember({.key = "level_free_info",
                .order = 40,
                .beside = true,
                .read = [](const Json::Value& byLevel) { return levels().refreshLevelFreeInfo(byLevel); }}),
    RoleMember({.key = "gdrop",
                .order = 40,
                .beside = true,
                .read =
                    [](const Json::Value& drops) {
                      // The update has no result, so this member counts as read even if the value
                      // has no version and was ignored.
                      levels().updateGlobalDropList(drops);
                      return true;
                    }}),
    RoleMember({.key = "ticket",
                .order = 40,
                .within = "bag",
                .read = [](const Json::Value& json) { return levels().returnTicket(json); },
                .write = [] { return levels().getTicketJson(); }}),
    RoleMember({.key = "lvdata",
                .flag = SavedGame::SAVE_LEVELS,
                .beside = true,
                .write = [] { return levels().composeLevelSpotInfoJsonValue(); },
                .saved = [] { levels().clearFlagsAboutSpotInfoUploadIfNecessary(); }}),
};

const ReplyField globalDrops([](const Json::Value& reply) {
  if (reply.isMember("gdrop")) levels().updateGlobalDropList(reply["gdrop"]);
});

const ReplyCode ghostTownReset{codes::ghostTownReset, [](QZError* error) {
                                 levels().levelResetByServer(kGhostTownLevel, error);
                                 return true;
                               }};

}  // namespace

// The first three requests share one action, so only the tag tells their replies apart.
const std::vector<RequestType> QZLevelManager::kRequests = {
    {QZ_ACTION_LEVEL_ENTER, TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_PRICE, Waits | ErrorTip, &QZLevelManager::priceReceived},
    {QZ_ACTION_LEVEL_ENTER, TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_ENTER, Waits | ErrorTip, &QZLevelManager::levelOpened},
    {QZ_ACTION_LEVEL_ENTER, TAG_REQUEST_BUY_LEVEL_ENTRY, Waits | ErrorTip | Spends | Grants,
     &QZLevelManager::entryBought},
    {QZ_ACTION_LEVEL_DATA, TAG_REQUEST_LEVEL_DATA, UserData | Saves, &QZLevelManager::levelDataReceived},
    {QZ_ACTION_LEVEL_VICTORY, TAG_REQUEST_LEAVE_LEVEL, Waits | Grants, &QZLevelManager::levelLeft},
    {QZ_ACTION_LEVEL_LOTTERY, TAG_REQUEST_LEVEL_LOTTERY, Waits | Grants, &QZLevelManager::prizeReceived},
};

bool QZLevelManager::prophaseHandleAllError(const QZError* error) {
  errorHandledElsewhere(error);
  Feature::prophaseHandleAllError(error);
  const bool leaves = error->getErrorTag() == TAG_REQUEST_LEAVE_LEVEL;
  const bool fights = game().getState() == GameStates::STATE_BATTLE;
  if (leaves && (lastLeave_.destState || lastLeave_.nextLevel || fights))
    askToReportAgain(error);  // a player who is on the result screen is asked there
  return true;
}

void QZLevelManager::errorHandledElsewhere(const QZError* error) {
  // Only requests to enter a level carry this query. For other user data, or null, the cast gives
  // null and nothing is returned.
  if (auto* query = dynamic_cast<EnterLevelQueryInfo*>(error->getUserData())) giveBack(*query);
}

void QZLevelManager::levelResetByServer(int id, const QZError* error) {
  events().post(QZ_EVENT_GO_ON);
  const bool fights = game().getState() == GameStates::STATE_BATTLE,
             comesIn = game().getState() == GameStates::STATE_TO_BATTLE;
  // The running level may be a sub-level, so its owner is compared with `id`. A player who is
  // elsewhere only sees the message.
  if (!(fights || comesIn) || ownerOf(static_cast<int>(game().getCurrentLevelId())) != id)
    return void(game().showGameTip(error->getDesc()));
  resetLevelState(id);
  setNeedToUploadSpotInfo(id, true);
  // Captures only the id, because in a fight this runs when the message ends, after `error` may be
  // gone. While the level is still loading there may be no running scene, and so no loot to take.
  const auto leave = [id](QZTipLayer* = nullptr) {
    if (auto* fight = QZGameSceneProtocol::running()) fight->takeLoot();
    levels().leaveLevel({.levelID = id, .destState = levels().getDestGameStateAfterLeaveLevel(id)});
  };
  if (fights) return void(game().showGameTipWithEndCallback(error->getDesc(), 0, kWhite, leave, 2));
  game().showGameTip(error->getDesc());
  leave();  // the loading screen clears messages
}

// `LevelProgress` asks this for a place that is opened by an item.
bool QZLevelManager::holdsKey(int itemId) const { return bag().containsItem(itemId); }

std::optional<QZLevelSpotInfo::Items> QZLevelManager::getDrops(int id, const QZGameObj* enemy, bool clear) const {
  // Without spot info or an enemy the result is nullopt, so the enemy's own table row decides.
  QZLevelSpotInfo* spot = getLevelSpotInfo(id);
  return spot && enemy ? spot->getEnemyDrops(enemy, clear) : std::nullopt;
}

void QZLevelManager::updateGlobalDropList(const Json::Value& json) {
  // Without a version the present list stays. With a version but no array in "list", the drops end
  // up empty.
  if (!json.isObject() || !json.isMember("gdropversion")) return;
  globalDropsVersion_ = getIntValueFromJson(json["gdropversion"], 0);
  globalDrops_.clear();
  if (!json["list"].isArray()) return;
  // Entries that aren't objects, or that give no item, are left out.
  for (const auto& drop : json["list"])
    if (QZItem* item = drop.isObject() ? createItemByJson(drop["item"]) : nullptr)
      globalDrops_.push_back({item, getIntValueFromJson(drop["prob"], 0)});
}
