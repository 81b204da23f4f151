/*
 * Maps the JSON of relay levels and open relays to their structs through tables of fields. Plain
 * values are read by the table itself, while items and rewards go through the two readers here,
 * which turn them into preview items. Both structs share the rewards reader.
 */
#include "Classes/levels/relay/relay_info.h"

#include "Classes/levels/reward_cards.h"

namespace {

void readThings(const Json::Value& from, std::vector<Ref<QZItem>>& things, Problems&) {
  things = readItems(from, createPreviewItemByJson);
}

/// Reads the rewards by kind. Those of one kind are a list, or a separate list for each boss.
void readRewards(const Json::Value& from, RelayRewards& rewards, Problems&) {
  if (!from.isObject()) return;
  for (const std::string& kind : from.getMemberNames()) {
    // The kind gets an entry even if it has no rewards. A reference to a map element stays valid,
    // so the lists below can be appended to it.
    auto& all = rewards[kind] = readItems(from[kind], createPreviewItemByJson);
    if (!all.empty() || !from[kind].isObject()) continue;
    // Joins the lists of the bosses into one: with two things for one boss and one for another,
    // the kind holds three, and no longer tells whose they are.
    for (const Json::Value& ofOne : from[kind])
      for (const auto& thing : readItems(ofOne, createPreviewItemByJson)) all.push_back(thing);
  }
}

}  // namespace

const Fields<QZGameCopyInfo>& QZGameCopyInfo::fields() {
  using C = QZGameCopyInfo;
  // The upper limit is the only field here that a reply may omit.
  static const Fields<C> rows{{"level_name", &C::levelName, Required},
                              {"levelid", &C::levelID, Required},
                              {"level_desc", &C::levelDesc, Required},
                              {"remain_times", &C::remainTimes, Required},
                              {"progress_upper_limit", &C::progressUpperLimit},
                              {"free_times", &C::freeTimes, Required},
                              {"rewards", &C::rewardsMap, readRewards, Required},
                              {"consume", &C::consumeItems, readThings, Required}};
  return rows;
}

const Fields<QZSubCopyProgressInfo>& QZSubCopyProgressInfo::fields() {
  using P = QZSubCopyProgressInfo;
  static const Fields<P> rows{{"creator", &P::creatorName, Required},
                              {"progress_id", &P::progressID, Required},
                              {"progress_expire_time", &P::progressExpireTime, Required},
                              {"progress_per", &P::progressPercentage, Required},
                              {"progress_rewards", &P::rewardsMap, readRewards, Required}};
  return rows;
}
