#pragma once
#include "Classes/items/gear/equip_item.h"

// What the balls in a piece of equipment cost and give.

/// Aura that it takes to raise a ball to that level from the one before; INT_MAX for what is no ball.
long long getUpgradeAuraNeeded(int level, int ball);

/// What a ball leaves behind when it comes out: itself, at its first level again, and half of the aura spent on it.
struct FreedBall {
  Ref<QZItem> ball;
  long long aura;
};
std::optional<FreedBall> freedBall(const QZEquipItem::AuraBallInfo& slot);  ///< nothing where there is no ball
