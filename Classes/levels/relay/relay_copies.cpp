/*
 * Asks the server for the relay levels and for the open relays of one level, and keeps the latest
 * answer to each request. Each request names a tag, whose entry in the table leads to the method
 * that reads the reply. Entering checks the price and the remaining entries against the copy's
 * data before the level manager takes over.
 */
#include "Classes/levels/relay/relay_copies.h"

#include <algorithm>

#include "Classes/items/bag/stacks.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_RECEIVE_GAME_COPYS_LIST = "REQUEST_RECEIVE_GAME_COPYS_LIST",
                           TAG_REQUEST_RECEIVE_SUB_COPYS_LIST = "REQUEST_RECEIVE_SUB_COPYS_LIST";

// An empty result means that the player may enter. The order matters: the daily limit also applies
// to free entries, and a free entry skips the price. Without free entries, a price of 3 keys with
// 2 in the bag is refused, naming the first item that is lacking.
std::string whyNot(const QZGameCopyInfo& copy) {
  if (copy.remainTimes < 1) return "今天的挑战次数已用完";
  if (copy.freeTimes > 0) return {};
  const auto isLacking = [](const Ref<QZItem>& thing) {
    return getAmountInBag(thing->getIdentify()) < thing->getAmount();
  };
  const auto lacking = std::ranges::find_if(copy.consumeItems, isLacking);
  return lacking == copy.consumeItems.end() ? "" : "进入关卡所需的\"" + (*lacking)->getName() + "\"数量不足！";
}

}  // namespace

/// With the first one the server learns what he has in his bag: whether he has given a key for a fight of which it has
/// never heard again.
const std::vector<Ask> RelayCopies::kAsks = {{53, "relaylevellist", TAG_REQUEST_RECEIVE_GAME_COPYS_LIST,
                                              UserData | Saves, &RelayCopies::copiesGotten, "副本列表获取失败"},
                                             {54, "relayprogresslist", TAG_REQUEST_RECEIVE_SUB_COPYS_LIST, 0,
                                              &RelayCopies::progressesGotten, "副本进度获取失败"}};

bool RelayCopies::requestReceiveGameCopylist() { return ask(TAG_REQUEST_RECEIVE_GAME_COPYS_LIST); }

bool RelayCopies::copiesGotten(const Json::Value& reply) {
  copies_ = readEach<QZGameCopyInfo>(reply["level_list"]);
  // An empty array is a valid answer: there are no relay levels.
  return reply["level_list"].isArray();
}

bool RelayCopies::requestReceiveSubCopylist(int copyID) {
  progresses_.clear();  // perhaps of another level
  return ask(TAG_REQUEST_RECEIVE_SUB_COPYS_LIST, {{"levelid", copyID}});
}

bool RelayCopies::progressesGotten(const Json::Value& reply) {
  progresses_ = readEach<QZSubCopyProgressInfo>(reply["progress_list"]);
  return reply["progress_list"].isArray();
}

bool RelayCopies::enter(const QZGameCopyInfo& copy, int progressID) {
  // Checked before the level manager is called, so a refused attempt leaves its state alone.
  if (ui::readRefusal(whyNot(copy))) return false;
  levels().enterLevel(copy.levelID, 1, levels().getPreferredLevelEnterMode(copy.levelID), progressID);
  return true;
}
