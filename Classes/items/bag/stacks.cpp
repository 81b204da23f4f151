/*
 * Filters a fresh list of the bag's stacks on each call, and sums the total from that same list,
 * so both functions agree on what has expired.
 */
#include "Classes/items/bag/stacks.h"

#include "Classes/items/item.h"

Bag::Items stacksOf(int id) {
  auto stacks = bag().allItemsByDataID(static_cast<unsigned>(id), QZItem::InBag);
  std::erase_if(stacks, [](const auto& item) { return item->getIsExpired(); });
  return stacks;
}

unsigned getAmountInBag(int id) {
  unsigned amount = 0;
  for (const auto& stack : stacksOf(id)) amount += stack->getAmount();
  return amount;
}
