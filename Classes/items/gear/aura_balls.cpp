#include "Classes/items/gear/aura_balls.h"

#include <climits>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"

namespace {

/// Each ten levels cost more by so much.
constexpr long long kStep = 50;

long long getCommonUpgradeAuraNeeded(int level) {
  long long cost = 0;
  for (int tens = 0; level > 0; ++tens, level -= 10) cost += kStep * (tens + 1) * std::min(level, 10);
  return cost;
}

}  // namespace

long long getUpgradeAuraNeeded(int level, int ball) {
  constexpr int kAgainstMagic = 6, kRage = 7;
  const auto* data = QZDataManager::sharedManager()->getData<QZAuraBallData>(ball);
  if (!data) return INT_MAX;
  const long long common = getCommonUpgradeAuraNeeded(level);
  return data->ball_type == kAgainstMagic ? common * 313 / 100 : data->ball_type == kRage ? common * 4 : common;
}

std::optional<FreedBall> freedBall(const QZEquipItem::AuraBallInfo& slot) {
  const bool isFilled = slot.state > QZEquipItem::AuraBallInfo::Open;
  QZItem* ball = isFilled ? createItemByID(slot.getAuraBallIDAfterUnloaded()) : nullptr;
  if (!ball) return std::nullopt;
  long long spent = 0;
  for (int level = 2; level <= slot.level; ++level) spent += getUpgradeAuraNeeded(level, slot.state);
  if (slot.limitBroken) ball->setAttribute(AURA_BALL_LIMIT_BREAK_LEVEL, static_cast<float>(slot.limitBroken));
  return FreedBall{ball, spent / 2};
}
