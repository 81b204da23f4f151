#pragma once
#include <vector>

#include "Classes/items/item.h"

/// Converts a list of items. The server uses three formats: items, {"attr": item, "num": amount}, and a flat list [item
/// id, amount, item id, amount, …]. The result has the first one. Returns null if there is no list or it is incomplete.
Json::Value itemsOf(const Json::Value& list);

/// Returns preview items. Ids that this version doesn't know are left out.
std::vector<Ref<QZItem>> previewsOf(const Json::Value& items);
