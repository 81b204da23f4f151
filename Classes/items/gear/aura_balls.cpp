/*
 * Calculates what aura balls cost, which bonuses they give and what is refunded when they leave a
 * piece. The ball's data record is looked up by ID, and its type and grade select the formula.
 * Spirit prices and refunds both build on the aura prices. A piece stores the sum of its balls'
 * bonuses, so refreshAuraBoostValueToEquip has to run after its slots have changed.
 */
#include "Classes/items/gear/aura_balls.h"

#include <climits>
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"

namespace {

enum BallType : int { LIFE, MANA, ATTACK, DEFENCE, LUCKY_BLOWS, EVASION, AGAINST_MAGIC, RAGE };

/// The attribute that each type of ball raises, except for rage.
constexpr const char* kRaises[] = {HP, MP, STR, DEF, CRITICAL, DODGE, MAG_DEF};

/// The price of each level from 1 to 10. Levels 11 to 20 cost twice as much, levels 21 to 30 three times as much.
constexpr long long kStep = 50;

// Adds up a share for each ten levels begun: level 25 costs 10 * 50 + 10 * 100 + 5 * 150 = 2250.
// Levels of 0 or less cost nothing.
long long getCommonUpgradeAuraNeeded(int level) {
  long long cost = 0;
  for (int tens = 0; level > 0; ++tens, level -= 10) cost += kStep * (tens + 1) * std::min(level, 10);
  return cost;
}

/// Returns the bonus of a ball. Levels above the normal maximum come from breaking the limit. Each of them adds as much
/// as the last normal one.
float boostOf(const QZAuraBallData& ball, int level) {
  const int highest = getAuraBallMaxLevel(static_cast<int>(ball.id)), counted = std::clamp(level, 0, highest);
  const int over = std::max(level - highest, 0), grade = static_cast<int>(ball.grade);
  // Counting from level - 1 keeps levels 10 and 20 in the block that they complete. Level 25 gives
  // tens 2 and rest 5, so a life ball adds 3 * (100 + 200) = 900. At level 0, the division rounds
  // toward zero and rest becomes 0, so the bonus is 0.
  const int tens = (counted - 1) / 10, rest = (counted - 1) % 10 + 1;
  const int twenties = (counted - 1) / 20, restOfTwenty = (counted - 1) % 20 + 1;
  // `each` has to match the gain of the last normal level. For a life ball with a maximum of 50,
  // that is 5 * 20 = 100, hence 2 * highest.
  const auto whole = [over](int base, int each) { return static_cast<float>(base + over * each); };
  switch (ball.ball_type) {
    case LIFE:
      return whole((tens + 1) * (20 * rest + 100 * tens), 2 * highest);
    case MANA:
      return whole((tens + 1) * (10 * rest + 50 * tens), highest);
    case ATTACK:
      return whole((tens + 1) * (2 * rest + 10 * tens), highest / 10 * 2);
    case DEFENCE:
      return whole(20 * twenties * twenties + restOfTwenty * (2 * twenties + 1), (highest + 19) / 20 * 2 - 1);
    case LUCKY_BLOWS:
    case EVASION:
      return .0025f * static_cast<float>(tens * (tens + 3)) + .0005f * static_cast<float>((tens + 2) * rest) +
             .0015f * static_cast<float>(over * (grade - 1));
    case AGAINST_MAGIC:
      // Level 60 gives .1 + .025 = .125. Levels above the normal maximum add nothing for this
      // type.
      return .002f * static_cast<float>(std::min(counted, 50)) + .0025f * static_cast<float>(std::max(counted - 50, 0));
    default:
      return 0;
  }
}

/// Returns the bonus of a rage ball. The critical rate rises at certain levels, the additional damage at every level.
float rageOf(std::string_view key, int level) {
  if (key == CRITICAL) return level < 20 ? 0 : level < 50 ? .01f : level < 80 ? .03f : level < 120 ? .04f : .06f;
  if (key != CRITICAL_EXTRA_DAMAGE) return 0;
  // A higher bracket raises the factor for all levels at once: level 20 gives 20 * 100 = 2000,
  // level 21 about 21 * 158.5 = 3328.
  return static_cast<float>(level * std::pow(100., level <= 20 ? 1 : level <= 50 ? 1.1 : level <= 80 ? 1.15 : 1.2));
}

}  // namespace

const QZAuraBallData* ballData(int ball) { return gameData().getData<QZAuraBallData>(ball); }

// --- Prices

long long getUpgradeAuraNeeded(int level, int ball) {
  const auto* data = ballData(ball);
  if (!data) return INT_MAX;
  const long long common = getCommonUpgradeAuraNeeded(level);
  // Multiplies before dividing, so that only the final fraction is lost: 50 becomes 156.
  return data->ball_type == AGAINST_MAGIC ? common * 313 / 100 : data->ball_type == RAGE ? common * 4 : common;
}

long long getUpgradeSpiritNeeded(int level, int ball) {
  const auto* data = ballData(ball);
  if (!data) return INT_MAX;
  const long long aura = getUpgradeAuraNeeded(level, ball);
  return data->ball_type == AGAINST_MAGIC ? aura * 3 / 2 : data->ball_type == RAGE ? aura * 3 : aura;
}

int getAuraBallMaxLevelLimitByEnhance(const Gear* piece) { return 10 * (getItemEnhanceLevel(piece) + 1); }

int getLimitBreakItemNeeded(int times, int ball) {
  const auto* data = ballData(ball);
  const int grade = data ? static_cast<int>(data->grade) : 0;
  // With grade 3 and times = 2, this is (2 + 3) * 3 = 15. An unknown ball gives 0.
  return (times + grade) * grade;
}

// --- Bonuses

QZItemAttributes getAuraBoostValue(int ball, int level) {
  QZItemAttributes boost;
  const auto* data = ballData(ball);
  // The range check protects the index into kRaises. That array has no entry for RAGE, so rage
  // must be tested first below.
  if (!data || data->ball_type < LIFE || data->ball_type > RAGE) return boost;
  for (const std::string& key : data->active_attrs)
    boost.setAttribute(key, data->ball_type == RAGE           ? rageOf(key, level)
                            : key == kRaises[data->ball_type] ? boostOf(*data, level)
                                                              : 0);
  return boost;
}

void refreshAuraBoostValueToEquip(QZEquipItem* piece) {
  piece->getAuraPlus()->clear();
  for (const auto& slot : piece->getAuraSlots())
    if (slot.isFilled()) piece->getAuraPlus()->addAttributes(getAuraBoostValue(slot.state, slot.level));
}

std::optional<FreedBall> freedBall(const QZEquipItem::AuraBallInfo& slot) {
  QZItem* ball = slot.isFilled() ? createItemByID(slot.getAuraBallIDAfterUnloaded()) : nullptr;
  if (!ball) return std::nullopt;
  long long spent = 0;
  // Starts at 2, because level 1 isn't refunded. A ball with the common price has cost 100 + 150 =
  // 250 at level 3 and gives back 125.
  for (int level = 2; level <= slot.level; ++level) spent += getUpgradeAuraNeeded(level, slot.state);
  if (slot.limitBroken) ball->setAttribute(AURA_BALL_LIMIT_BREAK_LEVEL, static_cast<float>(slot.limitBroken));
  return FreedBall{ball, spent / 2};
}

std::vector<FreedBall> freedBalls(const QZItem& thing) {
  std::vector<FreedBall> all;
  if (const auto* piece = dynamic_cast<const QZEquipItem*>(&thing))
    for (const auto& slot : piece->getAuraSlots())
      if (auto freed = freedBall(slot)) all.push_back(std::move(*freed));
  return all;
}
