/*
 * Reserves amounts of items in numbered slots while the items themselves stay where they are.
 * Before slots or remaining amounts are read, `look` adapts the reservations to what the player
 * still has. The bench and the lists made by `left` share one Reserved object, so a list takes in
 * later reservations when its `current` is called.
 */
#include "Classes/items/bag/bench.h"

#include <algorithm>

#include "Classes/items/bag/bag.h"
#include "Classes/lib/find.h"

struct Bench::Reserved : Object {
  std::vector<Slot> slots;

  /// Removes items that are no longer in the bag, or reduces their amount.
  void look() {
    // Amounts claimed by earlier slots, per item. If slots hold 3 and 2 of a stack that shrinks to
    // 4, they become 3 and 1. The sum never exceeds the stack, so the subtraction can't wrap below
    // 0.
    std::map<const QZItem*, unsigned> taken;
    for (Slot& slot : slots) {
      slot.item = current(slot.item);
      if (!slot.item) continue;
      unsigned& others = taken[slot.item];
      slot.amount = std::min(slot.amount, slot.item->getAmount() - others);
      others += slot.amount;
    }
    std::erase_if(slots, [](const Slot& slot) { return !slot.item || !slot.amount; });
  }
  /// Returns the current object with the item's id, since the server may have renewed the item.
  static QZItem* current(QZItem* item) {
    // Gear on other wearers counts as present. An item that is gone and has no id can't be found
    // again, so its slot is dropped.
    if (!bag().containsItem(item) && !Provider<OtherWearers>::getOrNobody().wear(item))
      item = item->getItemID() ? bag().getItemByGlobalID(item->getItemID()) : nullptr;
    return item && !item->getIsExpired() ? item : nullptr;
  }

  // Relies on `look` having limited the reserved sum to the stack's amount.
  unsigned left(const QZItem* item) const {
    unsigned amount = item->getAmount();
    for (const Slot& slot : slots)
      if (slot.item == item) amount -= slot.amount;
    return amount;
  }
};

Bench::Bench() : reserved_(fresh<Reserved>()) {}

bool Bench::reserve(QZItem* item, unsigned amount, int slot) {
  // The slot's own amount counts as available, since it gets replaced: with 3 of 5 in slot 1,
  // reserving 5 there works, but 3 in slot 2 fails.
  if (!item || !amount || Reserved::current(item) != item ||
      left(item) + (itemAt(slot) == item ? amountAt(slot) : 0) < amount)
    return false;
  auto& slots = reserved_->slots;
  // The slots are sorted, so the last has the highest number: after 0 and 3 comes 4.
  if (slot == kNextSlot) slot = slots.empty() ? 0 : slots.back().number + 1;
  // Must precede the search below, because erasing invalidates iterators. It also keeps the
  // numbers unique.
  clear(slot);
  const auto behind = std::find_if(slots.begin(), slots.end(), [=](const Slot& one) { return one.number > slot; });
  slots.insert(behind, {slot, item, amount});
  return true;
}

void Bench::clear(int slot) {
  std::erase_if(reserved_->slots, [=](const Slot& one) { return one.number == slot; });
}
void Bench::clear() { reserved_->slots.clear(); }

// Refers to the live list, which later calls may change.
const std::vector<Bench::Slot>& Bench::getSlots() const {
  reserved_->look();
  return reserved_->slots;
}

static const Bench::Slot* find(const std::vector<Bench::Slot>& slots, int number) {
  return findIf(slots, [=](const auto& slot) { return slot.number == number; });
}

QZItem* Bench::itemAt(int number) const {
  const Slot* slot = find(getSlots(), number);
  return slot ? slot->item.get() : nullptr;
}
unsigned Bench::amountAt(int number) const {
  const Slot* slot = find(getSlots(), number);
  return slot ? slot->amount : 0;
}

// --- Unreserved items

unsigned Bench::left(const QZItem* item) const {
  reserved_->look();
  return reserved_->left(item);
}

QZItemDataSource* Bench::left(QZItemDataSource* list) const {
  struct Left : QZItemDataSource {
    Left(Reserved* reserved, QZItemDataSource* whole) : reserved(reserved), whole(whole) { current(); }
    QZItemDataSource* current() override {
      whole = whole->current();
      reserved->look();
      Items items = whole->getItems();
      // Drops items that are fully reserved, but keeps entries whose own amount is 0.
      std::erase_if(items, [this](const auto& item) { return item->getAmount() && !getAmountOf(*item); });
      setItems(std::move(items), whole->getGrid());
      return this;
    }
    unsigned getAmountOf(const QZItem& item) const override { return reserved->left(&item); }
    Ref<Reserved> reserved;
    Ref<QZItemDataSource> whole;
  };
  return list ? fresh<Left>(reserved_, list) : nullptr;
}
