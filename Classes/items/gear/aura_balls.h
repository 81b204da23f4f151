#pragma once
#include "Classes/items/gear/equip_item.h"

class QZAuraBallData;

// Prices and bonuses of the aura balls in gear. Their maximum levels are in bonuses.h.

const QZAuraBallData* ballData(int ball);  ///< null for other items

// --- The price of raising a ball to this level; INT_MAX for other items
long long getUpgradeAuraNeeded(int level, int ball);
long long getUpgradeSpiritNeeded(int level, int ball);
/// Returns the maximum level of balls in this piece, without broken limits. It depends on the piece's enhancement
/// level.
int getAuraBallMaxLevelLimitByEnhance(const Gear* piece);

// --- The material for raising a ball's maximum level by one. The store has the price in points
constexpr int getLimitBreakNeedItemID() { return 503062; }
int getLimitBreakItemNeeded(int times, int ball);

/// Returns the bonuses of a ball at this level, or none for other items.
QZItemAttributes getAuraBoostValue(int ball, int level);
/// Calculates the piece's bonuses from its balls again.
void refreshAuraBoostValueToEquip(QZEquipItem* piece);

/// The refund for a removed ball: the ball at level 1, and half of the aura that was spent on the ball.
struct FreedBall {
  Ref<QZItem> ball;
  long long aura;
};
std::optional<FreedBall> freedBall(const QZEquipItem::AuraBallInfo& slot);  ///< `nullopt` for an empty hole
std::vector<FreedBall> freedBalls(const QZItem& thing);                     ///< the result for each ball in the item
