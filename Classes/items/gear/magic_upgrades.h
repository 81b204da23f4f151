#pragma once

class QZEquipItem;

// How a magic weapon gets better: what its next level costs, and what may become of its growth. What a level is worth
// says bonuses.h.

inline constexpr int ID_DRAGON_GIRL_TEARS_ = 503012;

/// Spirit for the first levels, tears for the later ones; the amount is 0 on the highest.
struct UpgradePrice {
  int thing, amount;
};
UpgradePrice getMagicUpgradePrice(const QZEquipItem* weapon);

/// A step up, mostly, within what is possible for it.
float rollMagicGrowth(QZEquipItem* weapon);
