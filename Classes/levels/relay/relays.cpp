/*
 * Requests two lists from the server, the relays and the progress of those in one level, and keeps
 * the latest reply to each for the getters. Each request is a row of kRequests, which joins a tag
 * with the method that reads the reply. Entering checks the attempts and the bag, then hands over
 * to the level manager; nothing is deducted here.
 */
#include "Classes/levels/relay/relays.h"

#include <algorithm>

#include "Classes/items/bag/stacks.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_RECEIVE_GAME_COPYS_LIST = "REQUEST_RECEIVE_GAME_COPYS_LIST",
                           TAG_REQUEST_RECEIVE_SUB_COPYS_LIST = "REQUEST_RECEIVE_SUB_COPYS_LIST";

// Returns the refusal to show, or an empty text if the player may enter. The attempts come first,
// so a free entry doesn't help once remainTimes is 0. A free entry skips the check of the items.
std::string whyNot(const QZGameCopyInfo& relay) {
  if (relay.remainTimes < 1) return "今天的挑战次数已用完";
  if (relay.freeTimes > 0) return {};
  const auto isLacking = [](const Ref<QZItem>& thing) {
    return getAmountInBag(thing->getIdentify()) < thing->getAmount();
  };
  const auto lacking = std::ranges::find_if(relay.consumeItems, isLacking);
  return lacking == relay.consumeItems.end() ? "" : "进入关卡所需的\"" + (*lacking)->getName() + "\"数量不足！";
}

}  // namespace

/// The first request also saves the bag, so that the server knows whether a key was used for a fight whose reply was
/// lost.
const std::vector<RequestType> Relays::kRequests = {
    {53, "relaylevellist", TAG_REQUEST_RECEIVE_GAME_COPYS_LIST, UserData | Saves, &Relays::relaysReceived,
     "副本列表获取失败"},
    {54, "relayprogresslist", TAG_REQUEST_RECEIVE_SUB_COPYS_LIST, 0, &Relays::progressesReceived, "副本进度获取失败"}};

bool Relays::requestReceiveGameCopylist() { return sendRequest(TAG_REQUEST_RECEIVE_GAME_COPYS_LIST); }

bool Relays::relaysReceived(const Json::Value& reply) {
  // The list is replaced before the check, so a failed reply doesn't leave the old one in place.
  relays_ = readEach<QZGameCopyInfo>(reply["level_list"]);
  return reply["level_list"].isArray();
}

bool Relays::requestReceiveSubCopylist(int levelID) {
  progresses_.clear();  // the relays may belong to another level
  return sendRequest(TAG_REQUEST_RECEIVE_SUB_COPYS_LIST, {{"levelid", levelID}});
}

bool Relays::progressesReceived(const Json::Value& reply) {
  progresses_ = readEach<QZSubCopyProgressInfo>(reply["progress_list"]);
  return reply["progress_list"].isArray();
}

bool Relays::enter(const QZGameCopyInfo& relay, int progressID) {
  if (ui::showRefusal(whyNot(relay))) return false;
  levels().enterLevel(relay.levelID, 1, levels().getPreferredLevelEnterMode(relay.levelID), progressID);
  return true;
}
