#pragma once
#include <json/value.h>

/// Servers list things in three ways: as items, as {"attr": item, "num": amount}, and flat, [item id, amount, item id,
/// amount, …]. This is the first; null where one half of a pair is missing, or there is no list.
Json::Value itemsOf(const Json::Value& list);
