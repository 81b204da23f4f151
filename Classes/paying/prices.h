#pragma once
#include "Classes/lib/event.h"

inline constexpr Event<> QZ_EVENT_PURCHASE_FAILED{"PURCHASE_FAILED"};

// What goods cost, in points. The server tells it with the role, and again when it refuses somebody who knew old
// prices.

int priceOf(int goods);       ///< 0 = it has none
int usualPriceOf(int goods);  ///< when it is no bargain
/// Goes along with each purchase, so that nobody pays more than he has read.
int getPriceVersion();
