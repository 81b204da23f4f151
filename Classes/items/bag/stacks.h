#pragma once
#include "Classes/items/bag/bag.h"

// A thing may lie in several stacks: what lasts only for a time never joins the rest.

/// Those that lie in the bag and haven't run out: what an exchange may take.
Bag::Items stacksOf(int id);
/// Of all of them together.
unsigned getAmountInBag(int id);
