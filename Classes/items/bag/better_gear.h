#pragma once
#include "Classes/items/bag/bag.h"

/// What he may wear of his bag, and would be stronger with than with what he wears there. Null when there is none.
QZItem* findBetterGear(int type);
/// A weapon, armour and an accessory, as far as there are better ones.
Bag::Items findBetterGear();
