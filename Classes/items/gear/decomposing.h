#pragma once

class QZItem;

// Price and result of decomposing a piece of gear. 0 if it can't be decomposed.

int getDecomposeDemandSpirit(const QZItem* piece);  ///< the price in spirit
int getAuraAfterDecompose(const QZItem* piece);     ///< the aura that the player gets
