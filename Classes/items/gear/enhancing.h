#pragma once
#include <string_view>

class Gear;
class QZItem;

// What raises a piece of equipment by one level, and what that costs. Chances are in percent.

int getItemEnhanceLevel(const Gear* piece);
/// By enhancing, or by a higher degree. All of that goes with the piece.
bool isImproved(const Gear* piece);
/// From this grade on, a piece takes other stones, and needs more luck.
inline constexpr int kLegendGrade = 7;
bool isLegend(const Gear* piece);

/// What one stone of that grade adds to the chance of a piece on that level.
float getEnhanceStoneProbability(int stoneGrade, int level);
float getColoredGlazeProbability(int stoneGrade, int level);  ///< legends' stones
float getStoneProbability(const QZItem* stone, int level);    ///< of either kind; 0 for anything else

/// A chance up to here never comes true: cheap stones alone don't make it.
float getHopelessPercent(const Gear* piece);

/// For the next level.
long long getItemEnhanceSpiritCost(const Gear* piece);

/// A copy so many levels higher; the piece stays as it is.
Gear* enhanceToNew(const Gear* piece, int levels);
/// Enhancing adds no more to this value.
bool isEnhanceValueCapTheThreshold(Gear* piece, std::string_view key);
