#pragma once
#include "Classes/items/bag/bag.h"

// The items with an id may form several stacks: those with a time limit don't join the others.

/// Returns the stacks in the bag that haven't expired, which exchanges may take.
Bag::Items stacksOf(int id);
/// Returns the sum of these stacks.
unsigned getAmountInBag(int id);
