/*
 * Loads the ghost town's state from the server and keeps it for the screens that show it. Two
 * requests feed it: one for the town's open levels and one for the ranking of a single level. The
 * town's reply is split up: checkpoints go to the level manager, goods to the shop, and the
 * remaining entries stay here. Both handlers also get the body that was sent, and take from it the
 * level ids that the reply belongs to. Getters show the state of the last reply.
 */
#include "Classes/levels/ghost_town/ghost_town.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/ghost_town/ghost_shop.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"

namespace {

constexpr std::string_view TAG_REQUEST_LEVEL_GHOST_TOWN_DATA = "REQUEST_LEVEL_GHOST_TOWN_DATA",
                           TAG_REQUEST_LEVEL_GHOST_TOWN_RANK_LIST = "REQUEST_LEVEL_GHOST_TOWN_RANK_LIST";

void readRewards(const Json::Value& list, Bag::Items& into, Problems&) {
  for (QZItem* item : readItems(list, createPreviewItemByJson)) into.emplace_back(item);
}

}  // namespace

const std::vector<RequestType> GhostTown::kRequests = {
    {49, "ghosttown", TAG_REQUEST_LEVEL_GHOST_TOWN_DATA, UserData | Saves, &GhostTown::townReceived},
    {50, "ghosttownrank", TAG_REQUEST_LEVEL_GHOST_TOWN_RANK_LIST, 0, &GhostTown::ranksReceived}};

const Fields<GhostTownRank>& GhostTownRank::fields() {
  using R = GhostTownRank;
  static const Fields<R> rows{{"rid", &R::rid},
                              {"rank", &R::rank},
                              {"round", &R::round},
                              {"bosshp", &R::bossHP},
                              {"rolename", &R::roleName, IfPresent},
                              {"reward", &R::reward, readRewards}};
  return rows;
}

// --- Levels

bool GhostTown::requestLevelGhostTownData() {
  // Starts as an array, so the ids are sent as a list. If no level is open it stays empty, and
  // nothing is sent.
  Json::Value ids = Json::arrayValue;
  for (const QZSubLevelData* level : ::levels().getOpenSubLevels(kGhostTown)) ids.append(level->id.raw());
  return !ids.empty() && sendRequest(TAG_REQUEST_LEVEL_GHOST_TOWN_DATA, {{"levelids", ids}});
}

void GhostTown::townReceived(const Json::Value& reply, const Json::Value& asked) {
  std::vector<int> ids;
  // Uses the ids that were asked for, since other levels may have opened while the reply was on
  // its way.
  for (const Json::Value& id : asked["levelids"]) ids.push_back(getIntValueFromJson(id, 0));
  ::levels().readLevelSpotInfos(reply["spotinfo"], ids);
  ghostShop().read(reply["ghostshop"]);
  // Cleared before the check below, so a reply without levels empties the list instead of keeping
  // old entries. The checkpoints and the shop have been read by then and don't depend on it.
  levels_.clear();
  if (!reply["sublevel"].isObject()) return;
  // The keys are level ids as text: {"12": {"remaintimes": 2}} becomes level 12 with 2 entries
  // left. Ids without table data are skipped.
  for (const std::string& id : reply["sublevel"].getMemberNames())
    if (const auto* level = gameData().findData<QZSubLevelData>(getIntValueFromJson(id, 0)))
      levels_.push_back({level, getIntValueFromJson(reply["sublevel"][id]["remaintimes"], 0)});
}

// --- Ranks

bool GhostTown::requestLevelGhostTownRankList(int level) {
  return sendRequest(TAG_REQUEST_LEVEL_GHOST_TOWN_RANK_LIST, {{"levelid", level}});
}

void GhostTown::ranksReceived(const Json::Value& reply, const Json::Value& asked) {
  GhostTownRankList list{.all = readEach<GhostTownRank>(reply["ranklist"])};
  // Without an own result, mine stays empty, which differs from a result full of zeros.
  if (reply["myrank"].isObject()) list.mine = readOne<GhostTownRank>(reply["myrank"]);
  ranks_[getIntValueFromJson(asked["levelid"], 0)] = std::move(list);
}

const GhostTownRankList* GhostTown::getLevelGhostTownRankList(int level) const { return findAt(ranks_, level); }
