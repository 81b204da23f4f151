/*
 * Keeps the player's items in two lists, those in the bag and those worn, and lets other code
 * find, add, pay with, sell and expire them. An added item passes through several cases in order:
 * currency, reward, replacement of an item with the same id, an existing stack, and at last a cell
 * of its own. Removing goes through removeFrom, whichever list holds the item. Changes to the
 * lists are followed by listsChanged and an event, so that views can update. Item ids are unique
 * across both lists, and new ones are drawn from a counter.
 */
#include "Classes/items/bag/bag.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/reward.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"

namespace {

const Provider<Purse> provided([]() -> Purse* { return &bag(); });

constexpr struct {
  std::string_view attribute;
  int first;  ///< the id of a fragment of level 1 is this plus one
} kChips[] = {{HP, 508500}, {MP, 508700}, {STR, 508800}, {DEF, 508600}, {THOUGHT, 508900}};

Bag::Items where(const Bag::Items& items, auto condition) {
  Bag::Items found;
  std::copy_if(items.begin(), items.end(), std::back_inserter(found), condition);
  return found;
}

QZItem* first(const Bag::Items& items, auto condition) {
  const auto at = std::find_if(items.begin(), items.end(), condition);
  return at == items.end() ? nullptr : at->get();
}
// The order of the lists matters: an item in the first one wins.
QZItem* first(const Bag::Items& items, const Bag::Items& others, auto condition) {
  QZItem* item = first(items, condition);
  return item ? item : first(others, condition);
}

bool holds(const Bag::Items& items, const QZItem* item) {
  return std::find(items.begin(), items.end(), item) != items.end();
}

}  // namespace

// --- Finding items

Bag::Items Bag::getOwnedItems() const {
  Items all = items_;
  all.insert(all.end(), worn_.begin(), worn_.end());
  return all;
}

bool Bag::containsItem(const QZItem* item) const { return holds(items_, item) || holds(worn_, item); }
bool Bag::containsItem(int id) const {
  return first(items_, worn_, [&](const auto& item) { return item->getDataID() == id; });
}

// Looks only in the bag, not among worn items. Expired items are returned only if no other fits,
// and a state of -1 accepts any state.
QZItem* Bag::anyItemByDataID(unsigned id, int state) const {
  const auto fits = [&](const auto& item) {
    return item->getIdentify() == static_cast<int>(id) && (state == -1 || item->getState() == state);
  };
  QZItem* good = first(items_, [&](const auto& item) { return fits(item) && !item->getIsExpired(); });
  return good ? good : first(items_, fits);
}
Bag::Items Bag::allItemsByDataID(unsigned id, int state) const {
  return where(items_, [&](const auto& item) {
    return item->getDataID() == static_cast<int>(id) && (state == -1 || item->getState() == state);
  });
}
QZItem* Bag::getItemByGlobalID(unsigned itemId) const {
  return first(items_, worn_, [&](const auto& item) { return item->getItemID() == itemId; });
}
Bag::Items Bag::getItemsByType(DATA_TYPE type) const {
  return where(getOwnedItems(), [&](const auto& item) { return item->getData()->type == type; });
}

int Bag::getArtifactChipID(std::string_view attribute, int level) {
  const auto* chip =
      std::find_if(std::begin(kChips), std::end(kChips), [&](auto& one) { return one.attribute == attribute; });
  // The third HP fragment has the id 508500 + 3 = 508503. An unknown attribute gives 0.
  return chip == std::end(kChips) ? 0 : chip->first + level;
}
QZItem* Bag::getArtifactChipItem(std::string_view attribute, int level) const {
  return anyItemByDataID(getArtifactChipID(attribute, level));
}

// --- Prices

static int idOf(const Cost& cost) { return cost.item ? cost.item : ID_POINT_; }

bool Bag::has(const Cost& cost) const {
  const int id = idOf(cost);
  if (id == ID_POINT_ && player().getIsPointOverdue()) return true;  // the server checks the price then
  return isCurrency(id) ? hasEnoughCurrency(id, cost.amount) : getAmountInBag(id) >= cost.amount;
}

void Bag::pay(const Cost& cost) {
  // Costs are 64 bits wide but amounts in the bag are 32, so larger costs are cut instead of
  // wrapping around to a small number. Zero and negative costs take nothing.
  if (cost.amount > 0) removeItemFromBag(idOf(cost), static_cast<unsigned>(std::min<long long>(cost.amount, UINT_MAX)));
}

std::string Bag::shortageOf(const Cost& cost) {
  const int id = idOf(cost);
  // The item is created only to read its name. Points skip this and use the fixed word below.
  const Ref<QZItem> thing = id == ID_POINT_ ? nullptr : createItemByID(id);
  return (thing ? thing->getName() : "点券") + "不足";
}
void Bag::tellShortage(const Cost& cost) {
  idOf(cost) == ID_POINT_ ? offerPoints() : ui::showTip(shortageOf(cost) + "!");
}

// --- Room

void Bag::setBagSize(unsigned cells) {
  if (cells == getBagSize()) return;
  size_ = cells;
  QZItemDataSourceCache::sharedCache()->markDataSourceAsDirty(0);
  post(QZ_EVENT_ITEM_LIST_CHANGED);
}

bool Bag::isItemAddable(int id, unsigned* room) const {
  const auto* data = gameData().findData<QZObjData>(id);
  return fits(data, id, 0, room);
}
bool Bag::isItemAddable(const QZItem* item, unsigned* room) const {
  return item && fits(item->getData(), item->getIdentify(), item->getExpireTime(), room);
}

bool Bag::fits(const QZObjData* data, int identity, long expireTime, unsigned* room) const {
  // Neither currencies nor additions to a stack need a cell, so they fit even into a full bag.
  if (isCurrency(identity) || findStack(identity, expireTime)) return true;
  // Rewards don't go into a cell either. Their entry decides, and one without a check accepts.
  if (const Reward::Entry* reward = data ? Reward::find(*data) : nullptr) return !reward->fits || reward->fits(1);
  // Without a counter this asks only about one item. With a counter, each item that needs a cell
  // uses one up, so a caller can test several in a row.
  if (!room) return !isFull();
  *room = std::min(*room, bagFreeVolume());
  return *room && (*room)--;
}

bool Bag::areItemsAddable(const std::vector<int>& ids) const {
  // Shared by the checks below: with 2 free cells, the third id that needs a cell of its own
  // fails.
  unsigned room = bagFreeVolume();
  return std::all_of(ids.begin(), ids.end(), [&](int id) { return isItemAddable(id, &room); });
}

/// Items only stack if they expire at the same time.
QZItem* Bag::findStack(int identity, long expireTime) const {
  return first(items_, [=](const auto& item) {
    return item->isStackable() && item->getIdentify() == identity && item->getExpireTime() == expireTime;
  });
}

// --- Adding

bool Bag::addItemToBag(QZItem* item, bool toFront, bool evenIfFull) {
  if (!item) return false;
  // An item that is already here would otherwise find itself as the stack and double its amount.
  if (!item->getAmount() || containsItem(item)) return true;  // nothing to add
  constexpr unsigned kPrecious = 6;
  const QZItemData* data = item->getItemData();
  if (item->getData()->type == PET_EQUIP_DATA || (data && data->grade >= kPrecious)) importantAdded_ = true;

  if (isCurrency(item->getDataID())) return addCurrency(item->getDataID(), item->getAmount());
  if (const Reward::Entry* reward = Reward::find(*item->getData())) return reward->take(*item);
  // Has to come before stacking and the check for room: an item with a known id is a newer state
  // of the old one, not an addition.
  if (replaceItemInBag(item)) return true;
  if (QZItem* stack = findStack(item->getIdentify(), item->getExpireTime())) {
    // Keeps the stack alive until the event is over, even if a listener takes it out of the bag.
    const Ref<QZItem> held = stack;
    // Adds in 64 bits and stops at the largest unsigned value, where a 32-bit sum would wrap
    // around to a small amount.
    stack->setAmount(static_cast<unsigned>(std::min(1ull * stack->getAmount() + item->getAmount(), 0xffffffffull)));
    if (toFront) {
      const auto at = std::find(items_.begin(), items_.end(), stack);
      // Moves the stack to the front and keeps the order of the others: a, b, stack, c becomes
      // stack, a, b, c.
      std::rotate(items_.begin(), at, at + 1);
    }
    post(QZ_EVENT_ITEM_ADDED, stack);
    return true;
  }
  if (isFull() && !evenIfFull) return false;
  // Ids in the server's range are kept only by items with a time limit. Others lose theirs here,
  // before the next line generates one.
  if (!isIdFree(*item)) item->setItemID(0);
  item->generateItemIDIfNecessary();
  items_.insert(toFront ? items_.begin() : items_.end(), item);
  listsChanged();
  post(QZ_EVENT_ITEM_ADDED, item);
  return true;
}

bool Bag::addNew(QZItem* item, unsigned amount, bool toFront, bool evenIfFull) {
  // An amount of 0 adds nothing but still succeeds if the item could be created.
  if (!item || !amount) return item;
  item->setAmount(amount);
  return addItemToBag(item, toFront, evenIfFull);
}
bool Bag::addItemToBag(unsigned id, unsigned amount, bool toFront, bool evenIfFull) {
  return addNew(createItemByID(static_cast<int>(id)), amount, toFront, evenIfFull);
}
bool Bag::addItemToBagWithMinAttr(unsigned id, unsigned amount, bool toFront, bool evenIfFull) {
  const auto* data = gameData().findData<QZObjData>(id);
  return addNew(createMinAttrItemByData(data), amount, toFront, evenIfFull);
}

bool Bag::replaceItemInBag(QZItem* item) {
  // An id of 0 means that the item has none yet, so it can't match another.
  if (!item || !item->getItemID()) return false;
  for (Items* list : {&items_, &worn_})
    for (Ref<QZItem>& old : *list) {
      if (old->getItemID() != item->getItemID()) continue;
      // The new item takes the old one's place in its list, so the order stays and a worn item
      // stays worn.
      old = item;
      listsChanged();
      post(QZ_EVENT_ITEM_INFO_CHANGED);
      return true;
    }
  return false;
}

// --- Removing

bool Bag::removeItemFromBag(QZItem* item, unsigned amount) {
  // The worn items are tried only if the bag didn't supply the amount.
  return amount && (removeFrom(items_, item, amount) || removeFrom(worn_, item, amount));
}

bool Bag::removeFrom(Items& list, QZItem* item, unsigned amount) {
  constexpr unsigned kLegend = 7;
  const auto at = std::find(list.begin(), list.end(), item);
  if (at == list.end()) return false;
  // Erasing could drop the last reference, but the item is still needed for the event.
  const Ref<QZItem> held = item;
  const bool enough = item->getAmount() >= amount;
  if (enough) item->setAmount(item->getAmount() - amount);
  // A stack that is too small is taken out whole, and the result is false.
  if (!enough || !item->getAmount()) {
    // Remembers the ids of valuable equipment that has left the lists; putBack deletes them again.
    if (item->getData()->type == EQUIP_DATA && item->getItemData()->grade >= kLegend)
      removedCritical_.insert(item->getItemID());
    list.erase(at);
  }
  listsChanged();
  post(QZ_EVENT_ITEM_REMOVED, item);
  return enough;
}

bool Bag::removeItemFromBag(int id, unsigned amount) {
  if (isCurrency(id)) {
    removeCurrencyForcely(id, amount);
    return true;
  }
  // False for an amount of 0, since the loop doesn't run then.
  bool enough = amount;
  while (amount && enough) {
    QZItem* item = anyItemByDataID(id);  // takes from several stacks
    // For 5 pieces from stacks of 3 and 4, the first round takes 3 and the second 2. At least 1 is
    // asked of an empty stack, which removes that stack and ends the loop with false. Without an
    // item, the 0 makes the removal fail.
    const unsigned some = item ? std::clamp(item->getAmount(), 1u, amount) : 0;
    enough = removeItemFromBag(item, some);
    amount -= some;
  }
  return enough;
}

bool Bag::sellItemFromBag(QZItem* item) {
  // Worn items can't be sold, although removeItemFromBag would accept them.
  if (!holds(items_, item)) return false;
  const Ref<QZItem> held = item;
  // Has to be read before the removal, which reduces the item's amount to 0.
  const auto price = static_cast<long long>(item->getTotalSpiritSellingPrice());
  if (!removeItemFromBag(item, item->getAmount())) return false;
  refund(ID_REWARD_SPIRIT_, price);  // `addSpirit` would refuse some sums
  for (const auto& [ball, aura] : freedBalls(*item)) addItemToBagForcely(ball), refund(ID_REWARD_AURA_, aura);
  return true;
}

void Bag::putBack(QZItem* item, unsigned amount, size_t place) {
  // Undoes a removal. If only a part was taken, the item is still here and gets the amount back;
  // otherwise an equal stack takes it, or the item returns to its old place.
  QZItem* stack = containsItem(item) ? item : findStack(item->getIdentify(), item->getExpireTime());
  if (!stack) {
    // The item may still carry an amount, so it starts from 0 and ends up with exactly what is
    // added below.
    item->setAmount(0);
    // The list may have become shorter since the removal, so the place is limited to its end.
    items_.insert(items_.begin() + static_cast<long>(std::min(place, items_.size())), item);
    stack = item;
  }
  stack->setAmount(stack->getAmount() + amount);
  removedCritical_.erase(item->getItemID());
  itemImproved(stack);
}

void Bag::itemImproved(QZItem* item) {
  listsChanged();
  post(QZ_EVENT_ITEM_INFO_CHANGED, item);
}

// --- Time limits

/// Marks the items with a time limit that have expired, or those that haven't.
void Bag::setExpired(bool expired) {
  const long now = qzGetServerNow();
  // Picks items whose mark disagrees with the clock. At time 1000, an unmarked item that expired
  // at 900 is found with true, and a marked one that lasts until 1100 with false. Items without an
  // expiry time are skipped.
  const Items changed = where(getOwnedItems(), [&](const auto& item) {
    return item->getExpireTime() && item->getIsExpired() != expired && (item->getExpireTime() < now) == expired;
  });
  for (const auto& item : changed) {
    item->setIsExpired(expired);
    item->setState(QZItem::InBag);
  }
  // Without a change there is no event, so frequent checks don't refresh the views for nothing.
  if (changed.empty()) return;
  listsChanged();
  post(QZ_EVENT_ITEM_INFO_CHANGED);
}
void Bag::checkTimeLimitedItems() { setExpired(true); }
void Bag::verifyExpiredItems() { setExpired(false); }

// --- Ids

namespace {
/// The server uses ids above this for items with a time limit.
constexpr unsigned kCeiling = 1'000'000'000;
}  // namespace

unsigned Bag::getNextGlobalItemID() const {
  // Starts from the counter and goes past every id below the ceiling: with the counter at 5000 and
  // an item 7000, the result is 7001, provided that the first allowed id isn't higher. Ids from
  // the server's range are ignored, or one of them would push the result over the ceiling.
  unsigned next = std::max<unsigned>(nextItemId_, FIRST_GLOBAL_ITEM_ID);
  for (const Items* list : {&items_, &worn_})
    for (const auto& item : *list)
      if (item->getItemID() < kCeiling) next = std::max(next, item->getItemID() + 1);
  if (next < kCeiling) return next;
  // A damaged save had an id just below this limit: looks for a free id from the start.
  for (next = FIRST_GLOBAL_ITEM_ID; getItemByGlobalID(next);) ++next;
  return next;
}

unsigned Bag::takeGlobalItemID() {
  const unsigned id = getNextGlobalItemID();
  // Moves the counter on at once, so two calls in a row give different ids even if no item has
  // been added in between.
  nextItemId_ = id + 1;
  return id;
}

bool Bag::isIdFree(const QZItem& item) const {
  // Both lists are searched, so a worn item also blocks its id.
  return !getItemByGlobalID(item.getItemID()) && (item.getItemID() < kCeiling || item.getExpireTime());
}
