#pragma once
#include <string_view>

class Gear;
class QZItem;

// Rules for enhancing gear by one level. Chances are in percent.

int getItemEnhanceLevel(const Gear* piece);
/// Returns whether the piece was enhanced or has a higher degree, which would be lost with it. Always true for magic
/// weapons, since they begin at level 1.
bool isImproved(const Gear* piece);
/// From this grade on, a piece needs other stones, and the chance is lower.
inline constexpr int kLegendGrade = 7;
bool isLegend(const Gear* piece);

/// Returns the success chance that a stone of this grade adds, if the piece has this level.
float getEnhanceStoneProbability(int stoneGrade, int level);
float getColoredGlazeProbability(int stoneGrade, int level);  ///< for the stones of legends
float getStoneProbability(const QZItem* stone, int level);    ///< for both kinds of stones; 0 for other items

/// Chances up to this value always fail, so that cheap stones alone aren't enough.
float getHopelessPercent(const Gear* piece);

/// Returns the price of the next level.
long long getItemEnhanceSpiritCost(const Gear* piece);

/// Returns a copy with this many more levels.
Gear* enhanceToNew(const Gear* piece, int levels);
/// Returns whether enhancing can't raise this value any more.
bool isEnhanceValueCapTheThreshold(Gear* piece, std::string_view key);
