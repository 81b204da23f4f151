#pragma once
#include "Classes/lib/event.h"

inline constexpr Event<> QZ_EVENT_PURCHASE_FAILED{"PURCHASE_FAILED"};

// The prices of services, most of them in points. The server sends them with the role, and again when it refuses a
// purchase with old prices.

int priceOf(int goods);       ///< 0: no price
int usualPriceOf(int goods);  ///< the price before discounts
/// Returns the version of the price list. Purchases contain it, so that the player only pays the displayed price.
int getPriceVersion();
