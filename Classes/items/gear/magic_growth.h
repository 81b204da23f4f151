#pragma once

class QZEquipItem;

// The price of a magic weapon's next level, and random changes of its growth rate. The bonuses of levels are in
// bonuses.h.

inline constexpr int ID_DRAGON_GIRL_TEARS_ = 503012;

// The price of the next level: spirit up to the tenth level, then tears. 0 = not needed.
int _COMPUTE_UPGRADE_SPIRIT_COST_(const QZEquipItem* weapon);
int _COMPUTE_UPGRADE_TEAR_COST_(const QZEquipItem* weapon);

/// Returns a new growth rate for the weapon: the current one, changed at random, usually upwards.
float rollMagicGrowth(QZEquipItem* weapon);
