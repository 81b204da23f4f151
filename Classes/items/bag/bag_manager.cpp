/*
 * Sends the bag's requests for new cells, a new hero name and opened gift packs, and applies the
 * replies. kRequests ties each tag to its handler, which updates the bag or the hero before it
 * posts the event, so listeners see the new state. Handlers that depend on the request work from
 * `asked`, the fields that were sent, because the player may have acted in the meantime.
 */
#include "Classes/items/bag/bag_manager.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/net/common_fields.h"

namespace {

constexpr std::string_view TAG_REQUEST_BAG_OPEN_PRICE = "REQUEST_BAG_OPEN_PRICE",
                           TAG_REQUEST_BAG_OPEN = "REQUEST_BAG_OPEN", TAG_REQUEST_ROLE_RENAME = "REQUEST_ROLE_RENAME",
                           TAG_REQUEST_OPEN_GIFT_PACK = "REQUEST_OPEN_GIFT_PACK";

constexpr const char* kUnexpected = "发生不可预知的错误 ";
enum RewardType : int { oneGiftPack = 31, manyGiftPacks = 43 };

const ReplyField kVersion([](const Json::Value& reply) {
  if (!savedGame().getCurrentNumRid()) return;  // no role is loaded, so there is no bag
  if (reply.isMember("bag_version"))
    QZBagManager::sharedManager()->setBagVersion(getIntValueFromJson(reply["bag_version"], 0));
  // Outside the `if`: time limits are checked after a reply without a version, too.
  bag().checkTimeLimitedItems();
});

}  // namespace

Bag& bag() { return *QZBagManager::sharedManager(); }
// The bag is the manager itself, so a reference from an earlier call of `bag` must not be used
// after this.
void purgeBag() { QZBagManager::purgeSharedManager(); }

bool QZBagManager::init() {
  // Items may have expired while the game was paused.
  observe(this, QZ_EVENT_GAME_RESUMED, [this](Object*) { checkTimeLimitedItems(); });
  return true;
}

const std::vector<RequestType> QZBagManager::kRequests = {
    {46, "buybagprice", TAG_REQUEST_BAG_OPEN_PRICE, UserData | ErrorTip, &QZBagManager::priceReceived, kUnexpected},
    {47, "buybag", TAG_REQUEST_BAG_OPEN, ErrorTip | Spends | Grants, &QZBagManager::cellsOpened, kUnexpected},
    {153, "rolerename", TAG_REQUEST_ROLE_RENAME, ErrorTip | Spends | Grants, &QZBagManager::roleRenamed},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_OPEN_GIFT_PACK, Waits | ErrorTip | Spends | Grants,
     &QZBagManager::giftPacksOpened, "获取礼包内容出错! "},
};

// --- Opening cells

bool QZBagManager::queryOpenBagPrice(int index) { return sendRequest(TAG_REQUEST_BAG_OPEN_PRICE, {{"index", index}}); }

bool QZBagManager::priceReceived(const Json::Value& reply) {
  // A reply without a price still posts the event and leaves price_ as it was. An unreadable price
  // fails before the old one is replaced.
  if (reply.isMember("price")) {
    QZItem* price = createItemByJson(reply["price"]);
    if (!price) return false;
    price_ = price;
  }
  post(QZ_EVENT_OPEN_BAG_PRICE_GOTTEN);
  return true;
}

/// Ignores cells that are already open, since a board may show old data.
bool QZBagManager::requestToOpenBag(int index) {
  // With 96 cells open, index 24 gives 72 + 24 = 96 and nothing is sent, while 48 gives 120 and
  // is. The cast keeps the comparison signed.
  return DEF_BAG_SIZE_ + index > static_cast<int>(getBagSize()) &&
         sendRequest(TAG_REQUEST_BAG_OPEN, {{"index", index}});
}

/// The player may have opened more cells since the request.
bool QZBagManager::cellsOpened(const Json::Value& reply, const Json::Value& asked) {
  if (!reply.isMember("price")) return false;
  price_ = nullptr;
  // Never shrinks the bag: if it has 120 cells, a late reply for index 24 gives max(120, 96) =
  // 120.
  setBagSize(std::max(getBagSize(), DEF_BAG_SIZE_ + getUIntValueFromJson(asked["index"], 0)));
  post(QZ_EVENT_OPEN_BAG_FINISHED);
  return true;
}

// Null until a price has arrived, and again after cells were opened.
QZItem* QZBagManager::getLastQueryPrice() const { return price_; }

// --- Renaming the hero

bool QZBagManager::changeRoleName(const std::string& name) {
  // Includes the old name, so that taking an earlier name again is another transaction.
  return buy(TAG_REQUEST_ROLE_RENAME, {1, ID_ROLE_RENAME_ITEM_},
             {{"new_name", name}, {"old_name", player().getCurrentRoleName()}});
}

/// The card must be paid in any case. After a late reply, the name stays, since the player may have changed it again.
void QZBagManager::roleRenamed(const Json::Value&, const Json::Value& asked) {
  if (player().getCurrentRoleName() == asked["old_name"].asString())
    player().setCurrentRoleName(asked["new_name"].asString());
  // Posted even if the name was left alone, so it doesn't prove a change.
  post(QZ_EVENT_ROLE_RENAME);
}

// --- Gift packs

void QZBagManager::openGiftPacks(int id, int amount) {
  // A single pack has its own type and sends no `gift_num`, which giftPacksOpened then reads as 1.
  if (amount > 1)
    sendRequest(TAG_REQUEST_OPEN_GIFT_PACK, {{"type", manyGiftPacks}, {"giftpackid", id}, {"gift_num", amount}});
  else
    sendRequest(TAG_REQUEST_OPEN_GIFT_PACK, {{"type", oneGiftPack}, {"giftpackid", id}});
}

Outcome QZBagManager::giftPacksOpened(const Json::Value& reply, const Json::Value& asked) {
  if (reply["goods"].empty()) return false;
  // The packs are removed only after their contents were taken; if that fails, they stay in the
  // bag.
  if (const Outcome taken = takeRewards(reply["goods"]); !taken) return taken;
  const int count = std::max(getIntValueFromJson(asked["gift_num"], 1), 1);
  const auto left = numberFromJson(reply, "gift_num");
  // The reply's `gift_num` is the number of packs left unopened: of 10 asked, 3 left means 7 are
  // removed. The clamp to 0..9 makes sure that at least one pack goes and no more than were asked
  // for. Without the field, one is removed.
  const int opened = left ? count - std::clamp(*left, 0, count - 1) : 1;
  removeItemFromBag(getIntValueFromJson(asked["giftpackid"], 0), static_cast<unsigned>(opened));
  post(QZ_EVENT_OPEN_GIFT_PACK_SUCCESS);
  return true;
}
