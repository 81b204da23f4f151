#pragma once

class QZItem;

// What a piece of equipment is worth to whom takes it apart. 0 for what can't be.

int getDecomposeDemandSpirit(const QZItem* piece);  ///< what it costs
int getAuraAfterDecompose(const QZItem* piece);     ///< what it gives
