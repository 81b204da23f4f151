#pragma once
#include <vector>

#include "Classes/items/item.h"

/// Servers list things in three ways: as items, as {"attr": item, "num": amount}, and flat, [item id, amount, item id,
/// amount, …]. This is the first; null where one half of a pair is missing, or there is no list.
Json::Value itemsOf(const Json::Value& list);

/// Those of a list that this game knows, to be shown.
std::vector<Ref<QZItem>> previewsOf(const Json::Value& items);
