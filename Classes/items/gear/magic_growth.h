#pragma once

class QZEquipItem;

// How a magic weapon gets better: what its next level costs, and what may become of its growth. What a level is worth
// says bonuses.h.

inline constexpr int ID_DRAGON_GIRL_TEARS_ = 503012;

// Of the next level: spirit up to the tenth, tears from there on. 0 = none of it.
int _COMPUTE_UPGRADE_SPIRIT_COST_(const QZEquipItem* weapon);
int _COMPUTE_UPGRADE_TEAR_COST_(const QZEquipItem* weapon);

/// A step up, mostly, within what is possible for it.
float rollMagicGrowth(QZEquipItem* weapon);
