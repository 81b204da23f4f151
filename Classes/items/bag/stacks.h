#pragma once
#include "Classes/items/bag/bag.h"

// Items with the same id may form several stacks, since those with a time limit don't join the others.

/// Returns the stacks in the bag that haven't expired, which exchanges may take.
Bag::Items stacksOf(int id);
/// Returns the total amount in the stacks that haven't expired.
unsigned getAmountInBag(int id);
