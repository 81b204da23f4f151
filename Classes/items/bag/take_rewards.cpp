#include "Classes/items/bag/take_rewards.h"

#include "Classes/app/notices.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/item.h"

bool takeRewards(const Json::Value& list, Exchange deed, Bag::Items* shown) {
  if (!list.isArray() && !list.isObject()) return false;
  Bag::Items gifts;
  const auto add = [&](const Json::Value& gift) { return gifts.emplace_back(createItemByJson(gift)) != nullptr; };
  if (!(list.isObject() ? add(list) : std::all_of(list.begin(), list.end(), add))) return false;

  Bag::Items copies;  // the bag goes on counting those that it gets
  for (const auto& gift : gifts) {
    if (bag().getItemByGlobalID(gift->getItemID())) gift->setItemID(0);  // a piece that he has stays what it is
    if (QZItem* copy = createItemByJson(gift->serializedJsonValue())) copies.emplace_back(copy);
    deed.brings(gift);
  }
  deed.takeWhatIsThere();
  if (shown)
    *shown = std::move(copies);
  else if (!copies.empty())
    notices().showGameTip({copies.begin(), copies.end()}, 1.5f);
  return true;
}
