#pragma once
#include "Classes/items/bag/bag.h"

/// Returns the piece in the bag that makes the hero stronger than the current one of this type. Null if there is none.
QZItem* findBetterGear(int type);
/// Returns a better weapon, armour and accessory, as far as there are any.
Bag::Items findBetterGear();
