#include "Classes/items/bag/take_rewards.h"

#include <map>

#include "Classes/app/notices.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/reward.h"
#include "Classes/items/stores/store_item.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/json.h"
#include "Classes/ui/layout/ask.h"

bool hasRoomFor(const Bag::Items& gifts) {
  std::vector<int> ids;
  for (const auto& gift : gifts) ids.push_back(gift->getIdentify());
  return bag().areItemsAddable(ids);
}

bool hasRoomFor(const QZStoreItem& goods, int count, const char* full) {
  const QZItem& item = *goods.getItem();
  const unsigned pieces = item.isStackable() ? 1 : static_cast<unsigned>(count) * goods.getAmount();
  if (const Reward::Entry* pet = Reward::find(*item.getData()))
    return !pet->fits || pet->fits(pieces) || ui::refuse(pet->full);
  return bag().areItemsAddable(std::vector<int>(pieces, item.getIdentify())) || ui::refuse(full);
}

/// Returns null if there is room for all gifts, otherwise the message for the player.
static const char* lackOfRoom(const Bag::Items& gifts) {
  std::map<const Reward::Entry*, unsigned> counts;
  for (const auto& gift : gifts)
    if (const Reward::Entry* kind = Reward::find(*gift->getData())) counts[kind] += gift->getAmount();
  for (const auto& [kind, count] : counts)
    if (kind->fits && !kind->fits(count)) return kind->full;
  return nullptr;
}

/// Adds the pieces of a gift: items that don't stack become several objects.
static bool addPieces(const Json::Value& gift, Bag::Items& gifts) {
  constexpr int kMax = 100;
  QZItem* item = createItemByJson(gift);
  if (!item) return false;
  gifts.emplace_back(item);
  if (item->isStackable() || Bag::isCurrency(item->getIdentify())) return true;
  for (int more = std::min(getIntValueFromJson(gift[ITEM_AMOUNT], 1), kMax); more > 1; --more)
    gifts.emplace_back(createItemByJson(gift))->setItemID(0);
  return true;
}

/// Extends the time of an item that the player was lent. Returns false if the gift is a new item.
static bool prolongs(const QZItem& gift) {
  QZItem* own = gift.getExpireTime() && gift.getItemID() ? bag().getItemByGlobalID(gift.getItemID()) : nullptr;
  if (!own || own->getData() != gift.getData() || !own->getExpireTime()) return false;
  if (own->getExpireTime() < gift.getExpireTime()) own->setExpireTime(gift.getExpireTime());
  bag().verifyExpiredItems();
  savedGame().setSaveFlag(SavedGame::SAVE_BAG);
  post(QZ_EVENT_ITEM_INFO_CHANGED);
  return true;
}

Outcome takeRewards(const Json::Value& list, Exchange exchange, Bag::Items* shown) {
  if (!list.isArray() && !list.isObject()) return false;
  Bag::Items gifts;
  const auto add = [&](const Json::Value& gift) { return addPieces(gift, gifts); };
  if (!(list.isObject() ? add(list) : std::all_of(list.begin(), list.end(), add))) return false;
  if (const char* why = lackOfRoom(gifts)) return why;

  Bag::Items copies;  // a copy, since the bag changes the amount of an item that it gets
  for (const auto& gift : gifts) {
    const bool isNew = !prolongs(*gift);
    // a new piece must not replace one with the same id
    if (bag().getItemByGlobalID(gift->getItemID())) gift->setItemID(0);
    if (QZItem* copy = createItemByJson(gift->serializedJsonValue())) copies.emplace_back(copy);
    if (isNew) exchange.brings(gift);
  }
  exchange.takeWhatIsThere();
  if (shown)
    *shown = std::move(copies);
  else if (!copies.empty())
    notices().showGameTip({copies.begin(), copies.end()}, 1.5f);
  return true;
}
