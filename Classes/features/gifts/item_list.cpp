/*
 * Brings the server's item lists into one format and creates preview items from them.
 */
#include "Classes/features/gifts/item_list.h"

#include "Classes/lib/attributes.h"

static Json::Value itemsOfPairs(const Json::Value& pairs) {
  // An id without an amount makes the whole list invalid. [101, 5, 102, 1] gives two items, [101,
  // 5, 102] gives null.
  if (pairs.size() % 2) return {};
  Json::Value items(Json::arrayValue);
  for (Json::ArrayIndex i = 0; i < pairs.size(); i += 2) {
    Json::Value& item = items.append({});
    item[DATA_ID] = pairs[i], item[ITEM_AMOUNT] = pairs[i + 1];
  }
  return items;
}

Json::Value itemsOf(const Json::Value& list) {
  // A single object is treated as a list of one, so a wrapped item is unwrapped below as well.
  if (list.isObject()) {
    Json::Value one(Json::arrayValue);
    one.append(list);
    return itemsOf(one);
  }
  if (!list.isArray()) return {};
  // The first element decides the format of the whole list.
  if (!list.empty() && list[0].isNumeric()) return itemsOfPairs(list);
  Json::Value items(Json::arrayValue);
  for (const Json::Value& thing : list) {
    const bool isWrapped = thing.isObject() && thing["attr"].isObject();
    Json::Value& item = items.append(isWrapped ? thing["attr"] : thing);
    // `num` replaces an amount inside `attr`, and counts as 1 if it is missing.
    if (isWrapped) item[ITEM_AMOUNT] = thing.get("num", 1);
  }
  return items;
}

std::vector<Ref<QZItem>> previewsOf(const Json::Value& items) {
  std::vector<Ref<QZItem>> previews;
  if (!items.isArray()) return previews;
  // The result can be shorter than `items`, so positions in the two needn't match.
  for (const Json::Value& thing : items)
    if (QZItem* item = createPreviewItemByJson(thing)) previews.emplace_back(item);
  return previews;
}
