#pragma once
#include "Classes/items/gear/equip_item.h"

class QZAuraBallData;

// What the balls in a piece of equipment cost and give. How far they can be raised stands in bonuses.h.

const QZAuraBallData* ballData(int ball);  ///< null for what is no ball

// --- To raise a ball to that level from the one before; INT_MAX for what is no ball
long long getUpgradeAuraNeeded(int level, int ball);
long long getUpgradeSpiritNeeded(int level, int ball);
/// Before it needs its limit broken: no ball gets far ahead of its piece's own level.
int getAuraBallMaxLevelLimitByEnhance(const Gear* piece);

// --- To break its limit once more. What that costs in points says the store.
constexpr int getLimitBreakNeedItemID() { return 503062; }
int getLimitBreakItemNeeded(int times, int ball);

/// What a ball of that level adds to its piece; nothing for what is no ball.
QZItemAttributes getAuraBoostValue(int ball, int level);
/// Works out anew what a piece has from its balls.
void refreshAuraBoostValueToEquip(QZEquipItem* piece);

/// What a ball leaves behind when it comes out: itself, at its first level again, and half of the aura spent on it.
struct FreedBall {
  Ref<QZItem> ball;
  long long aura;
};
std::optional<FreedBall> freedBall(const QZEquipItem::AuraBallInfo& slot);  ///< nothing where there is no ball
std::vector<FreedBall> freedBalls(const QZItem& thing);  ///< all of them; none in what is no equipment
