/*
 * Keeps the lists of islands, the player's own island and the current fight, and exchanges them
 * with the server. A fight runs from `requestStartSnatchFairyIsland` through `snatchAnswered`,
 * which records it in `snatch_` and starts a level or a duel, to `requestEndSnatchFairyIsland`,
 * whose answer brings a new list. The lists, `own_` and `avenged_` hold references to islands, so
 * an update of an island shows wherever it is referenced. Whether `found_` is empty tells the
 * server which list the player is looking at.
 */
#include "Classes/features/islands/snatch_war_manager.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/login_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_LIST = "REQUEST_FAIRY_ISLAND_LIST", TAG_SEARCH = "REQUEST_FAIRY_ISLAND_SEARCH",
                           TAG_INFO = "REQUEST_FAIRY_ISLAND_INFO", TAG_SNATCH = "REQUEST_FAIRY_ISLAND_SNATCH",
                           TAG_SNATCH_END = "REQUEST_FAIRY_ISLAND_SNATCH_END",
                           TAG_DEFENSE_LOG = "REQUEST_FAIRY_ISLAND_DEFENSE_LOG",
                           TAG_QUIT = "REQUEST_FAIRY_ISLAND_QUIT_AND_RECEIVE_REWARD";
constexpr const char* kNoList = "获取仙岛列表失败！";

}  // namespace

// Loading and searching share one action but have separate tags, because a search spends something
// and its reply goes to a different list.
const std::vector<RequestType> QZSnatchWarManager::kRequests = {
    {140, "islandlist", TAG_LIST, Waits | ErrorTip, &QZSnatchWarManager::listReceived, kNoList},
    {140, "islandlist", TAG_SEARCH, Spends | ErrorTip, &QZSnatchWarManager::searched, kNoList},
    {141, "islandinfo", TAG_INFO, ErrorTip, &QZSnatchWarManager::infoReceived, "仙岛信息错误"},
    {142, "snatchisland", TAG_SNATCH, Spends | ErrorTip, &QZSnatchWarManager::snatchAnswered},
    {143, "snatchend", TAG_SNATCH_END, Grants, &QZSnatchWarManager::snatchEnded},
    {144, "defenselog", TAG_DEFENSE_LOG, ErrorTip, &QZSnatchWarManager::logReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_QUIT, Waits | ErrorTip, &QZSnatchWarManager::quit}};

// --- Lists of islands

bool QZSnatchWarManager::transferToSnatchWarMap() {
  if (playerHero().getLevel() < kOtherWorldMapsLevel)
    return ui::refuse("星域将在" + std::to_string(kOtherWorldMapsLevel) + "级后开放");
  // The box marks that the player wants to travel. `listReceived` checks only whether there is
  // one, not its value; a plain reload sends none.
  return sendRequest(TAG_LIST, {{"is_search", 0}}, box(true));
}

bool QZSnatchWarManager::requestFairyIslandList(bool isSearch) {
  if (!isSearch) return sendRequest(TAG_LIST, {{"is_search", 0}});
  // The cost comes with an earlier list, so a list must have been loaded before the first search.
  if (!searchCost_) return ui::refuse(kNoList);
  return buy(TAG_SEARCH, {searchCost_->getAmount(), searchCost_->getIdentify()}, {{"is_search", 1}});
}

bool QZSnatchWarManager::listReceived(const Json::Value& reply, Box<bool>* goesThere) {
  if (!readList(reply, false)) return false;
  if (goesThere) game().setState(GameStates::STATE_TO_SNATCH_WORLD);
  return true;
}

// Replaces the lists with those of the reply. A search fills `found_`, anything else fills `main_`
// and determines the player's own island again.
bool QZSnatchWarManager::readList(const Json::Value& reply, bool isSearch) {
  // Comes before any change, so a reply without a list leaves the current ones intact.
  if (!reply["islandlist"].isArray()) return false;
  Islands& islands = isSearch ? found_ : main_;
  found_.clear();
  // A search keeps the main list only while the player holds an island. Old search results are
  // dropped in either case.
  if (!isSearch || !own_) main_.clear();
  for (const Json::Value& one : reply["islandlist"])
    if (auto* island = QZFairyIslandInfo::create(one)) islands.emplace_back(island);
  if (!isSearch) {
    own_ = nullptr;
    for (const auto& island : main_)
      if (island->getOccupantType() == QZFairyIslandInfo::HELD_BY_PLAYER) own_ = island;
  }
  // Cost and remaining count keep their previous values if the reply doesn't contain them.
  if (const Ref<QZItem> cost = createItemByJson(reply["search_cost"])) searchCost_ = cost;
  left_ = getIntValueFromJson(reply["left_snatch_count"], left_);
  return true;
}

// --- Single islands

bool QZSnatchWarManager::requestFairyIslandInfoByIslandNumber(int number) {
  // An `occupant_id` of 0 marks a request by number; `infoReceived` uses it to tell the two kinds
  // of request apart.
  return sendRequest(
      TAG_INFO,
      {{"island_id", number}, {"occupant_id", 0}, {"revenge", false}, {"is_search_list", found_.empty() ? 0 : 1}});
}

bool QZSnatchWarManager::requestFairyIslandInfoByOccupantID(int rid) {
  // Cleared before sending, so that the island of an earlier attacker isn't shown while the reply
  // is on its way.
  avenged_ = nullptr;
  return sendRequest(
      TAG_INFO,
      {{"island_id", 0}, {"occupant_id", rid}, {"revenge", true}, {"is_search_list", found_.empty() ? 0 : 1}});
}

bool QZSnatchWarManager::infoReceived(const Json::Value& reply, const Json::Value& asked) {
  if (!reply.isMember("island_id") || !reply.isMember("map_id")) return false;
  // Kept for the report at the end of a fight, which sends it back.
  mapId_ = getIntValueFromJson(reply["map_id"], 0);
  // An attacker's island needn't be in a list, so it becomes an object of its own. Otherwise the
  // island is known, and its existing objects are updated.
  if (asked["occupant_id"] != 0)
    avenged_ = QZFairyIslandInfo::create(reply);
  else
    updateIsland(reply);
  return true;
}

/// Updates an island in all lists. The player may have lost it.
void QZSnatchWarManager::updateIsland(const Json::Value& json) {
  const int number = getIntValueFromJson(json["island_id"], 0);
  // The braces copy the lists but not the islands, which are shared through `Ref`, so the changes
  // reach the originals. `avenged_` can be null, hence the check in the loop.
  for (const Islands& list : {main_, found_, Islands{avenged_}})
    for (const auto& island : list)
      if (island && island->getIslandNumber() == number) island->deserializeAndUpdateFromJsonValue(json);
  // This only lets go of the island. A newly won one gets into `own_` when `readList` reads the
  // main list.
  if (own_ && own_->getOccupantType() != QZFairyIslandInfo::HELD_BY_PLAYER) own_ = nullptr;
}

// --- Fights for islands

bool QZSnatchWarManager::requestStartSnatchFairyIsland(QZFairyIslandInfo* island) {
  if (!island) return ui::refuse("欲占领的仙岛信息错误");
  // Sends the holder, the count and the loss as this copy of the island has them. If the server
  // refuses, `snatchAnswered` updates the copy from the reply.
  Body fields{{"island_id", island->getIslandNumber()},
              {"occupant_data_id", island->getOccupantDataID()},
              {"occupant_id", island->getOccupantID()},
              {"wastage_num", island->getContinuousOccupyCount()}};
  if (const QZItem* loss = island->getCurrentSnatchLoss()) fields.all["loss_reward"] = loss->serializedJsonValue();
  return sendRequest(TAG_SNATCH, fields, island);
}

/// Starts the fight: against a monster in a level, or against a player's copy in a duel.
Outcome QZSnatchWarManager::snatchAnswered(const Json::Value& reply, QZFairyIslandInfo* island) {
  if (!island) return false;
  // A result of 0 is a refusal. It returns true because the reply has been dealt with: the island
  // is updated and the player has seen the message.
  if (getIntValueFromJson(reply["result"], 0) == 0) {
    updateIsland(reply["island_info"]);
    ui::showTip(getStringValueFromJson(reply["errorMsg"]));
    return true;
  }
  // Recorded before the fight starts, since the report at its end reads everything from here. It
  // is a revenge only if the island is the very object that `requestFairyIslandInfoByOccupantID`
  // brought.
  snatch_ = {.island = island, .isRevenge = island == avenged_, .began = qzGetServerNow()};
  // Without an `occupant` the holder is a monster. The comma drops the result of `enterLevel` and
  // returns true.
  if (!reply.isMember("occupant")) return levels().enterLevel(kMonsterLevel, 1, ENTER_GO_ON), true;
  DuelSetup bout = getDuelSetup();
  bout.place = GameStates::STATE_TO_SNATCH_WAR;
  bout.left.power = getIntValueFromJson(reply["power"], 0);
  // The duel takes weariness as a fraction: 60 percent become 0.6.
  bout.right = {.rid = island->getOccupantID(),
                .power = island->getOccupantFightPower(),
                .weariness = static_cast<float>(island->getWeariness()) / 100};
  return pks().fight(reply["occupant"], std::move(bout));
}

/// Returns the settings of a fight for an island. A lost report is sent again when the player returns to the map.
DuelSetup QZSnatchWarManager::getDuelSetup() const {
  // The functions capture nothing and reach the manager through `snatchWars()`, so they don't
  // depend on the caller's variables. `snatchAnswered` adds the place and both fighters.
  return {.report =
              [](bool won) {
                ui::showTip(won ? "战斗胜利" : "战斗失败");
                return snatchWars().requestEndSnatchFairyIsland(won);
              },
          .unreported = "获取结果失败",
          .goHome =
              [] {
                pendingTransactions().fetch();
                game().setState(GameStates::STATE_TO_SNATCH_WORLD);
              }};
}

/// Reports the result. The start time distinguishes this fight from a later one for the same island.
bool QZSnatchWarManager::requestEndSnatchFairyIsland(bool isWin) {
  // `snatch_` isn't cleared here but when the answer arrives, so the same report can be sent
  // again.
  const auto& [island, isRevenge, began] = snatch_;
  if (!island) return ui::refuse("欲占领的仙岛信息错误");
  return sendRequest(TAG_SNATCH_END, {{"iswin", isWin},
                                      {"revenge", isRevenge},
                                      {"is_search_list", found_.empty() ? 0 : 1},
                                      {"island_id", island->getIslandNumber()},
                                      {"occupant_id", island->getOccupantID()},
                                      {"map_id", mapId_},
                                      {"time", Json::Int64(began)}});
}

/// Losing a fight for an island from a search leads to another search, for which the player pays again.
Outcome QZSnatchWarManager::snatchEnded(const Json::Value& reply, const Json::Value& asked) {
  const std::string refusal = getStringValueFromJson(reply["errorMsg"]);
  // A refusal may come without a list. If both are missing, the reply is useless and counts as
  // failed.
  if (refusal.empty() && !reply["islandlist"].isArray()) return kNoList;
  if (!refusal.empty()) ui::showTip(refusal);
  // After a fight from a search, a defeat or a refusal leads to another search. A victory there
  // gives false, so the reply is read as the main list, where the new island is found as the
  // player's own.
  const bool isSearch = asked["is_search_list"].asBool() && (!refusal.empty() || !asked["iswin"].asBool());
  const Ref<QZItem> cost = isSearch ? createItemByJson(reply["search_cost"]) : nullptr;
  // Taken from the request, because `snatch_` may already describe the next fight.
  const long began = getLongValueFromJson(asked["time"], 0);
  // If the player can't pay for the new search, its list isn't read and the current lists stay.
  if (cost && !bag().removeCurrency(cost))
    ui::showTip(cost->getName() + "不足！");
  else if (began >= lastEnded_)  // otherwise this list is older than the current one
    readList(reply, isSearch);
  // Never goes back. If fights began at 100 and 200 and the later one is answered first, this
  // stays 200, and the list that arrives for 100 is skipped.
  lastEnded_ = std::max(lastEnded_, began);
  if (began == snatch_.began) snatch_ = {}, avenged_ = nullptr;  // unless the next fight has begun
  login().handleMailListRefresh(reply);
  return true;
}

// --- The player's own island

bool QZSnatchWarManager::requestDefenseLogList() { return sendRequest(TAG_DEFENSE_LOG); }

// A reply without a log leaves the previous entries in place.
void QZSnatchWarManager::logReceived(const Json::Value& reply) {
  if (reply["log"].isArray()) log_ = readEach<QZFairyIslandDefenseInfo>(reply["log"]);
}

bool QZSnatchWarManager::requestReceiveRewardAndQuitIsland() {
  constexpr int kIsland = 42;
  if (!own_) return ui::refuse("当前占领的仙岛信息错误");
  return sendRequest(TAG_QUIT, {{"island_id", own_->getIslandNumber()}, {"type", kIsland}});
}

/// Handles the reply after the player has left the island. The island's products arrive by mail.
void QZSnatchWarManager::quit(const Json::Value& reply) {
  // Runs before the refusal is checked, so the island is brought up to date even if the player
  // couldn't leave it.
  updateIsland(reply["island_info"]);
  const std::string refusal = getStringValueFromJson(reply["errorMsg"]), message = getStringValueFromJson(reply["msg"]);
  if (!refusal.empty()) return ui::showTip(refusal);
  // Reached only without a refusal. After one, `own_` stays unless the update above has shown
  // another holder.
  own_ = nullptr;
  login().handleMailListRefresh(reply);
  ui::showTip(message.empty() ? "放弃成功！奖励请前往邮箱查收！" : message);
}
