#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/items/item.h"

/// Karma: six more pieces that a hero wears. When all are of one path (taoism), he follows it, as far as the poorest of
/// them allows; spirit that he pours into them raises what they give.
class QZKarmaManager {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- Paths: 1 to 6 go round in a circle, 7 and 8 stand beside it, 0 is none
  enum Path : int { NONE, FIRST = 1, LAST_OF_CIRCLE = 6, GODS = 7, ETHEREAL = 8 };
  static std::string_view getTaoismName(int path);
  static const std::vector<int>& getUnlockTaoism();  ///< in the order in which they are shown
  static bool isTaoismUnlocked(int path);
  static int weakerThan(int path);  ///< which one of the circle suffers more from it
  static int harmlessTo(int path);  ///< which one of the circle hurts it less

  // --- What six pieces make
  static std::string_view getGradeName(int grade);
  static int calculateTaoismType(const Items& worn);
  static int calculateTaoismEquipsMinGrade(const Items& worn);  ///< 0 without any
  static int calculateTaoismGrade(const Items& worn, int path);
  static float calculateTaoismExtraPlus(int grade, int path);   ///< how much harder he strikes weaker ones
  static float calculateTaoismExtraMinus(int grade, int path);  ///< how much less harmless ones hurt him

  // --- To extract: other pieces go into one, whose grade rises
  static int calculateNextGradeExp(int grade);
  static int calculateNextGradeExp(const QZItem* piece);
  static int calculateUpgradeLevel(int grade, int exp, int more);
  static int calculateSpiritCostForExtract(const Items& materials);
  static int calculateOfferedExpForExtract(QZItem* piece, QZItem* material);
  /// Empty, or why it hasn't happened.
  static std::string extractItem(QZItem* piece, const Items& materials);

  // --- To pour spirit: each level of it raises what karma gives
  static constexpr int kHighestPour = 70, kStage = 10;
  static int stageOf(int level) { return level > 1 ? (level - 1) / kStage + 1 : 1; }  ///< it is called like that grade
  static int stepOf(int level) { return level ? (level - 1) % kStage + 1 : 0; }       ///< within the stage
  static int calculatePoulSpiritCost(int level);
  /// The next level of it. Empty, or why it hasn't happened.
  static std::string poulSpirit();
  static float getKarmaSuitRate(int level);
  static int getKarmaSuitEffectGrade(int level, int pathGrade);  ///< what of it counts: ten levels a grade
  static float getKarmaSuitEffectRate(int level, int pathGrade);
  static float getKarmaSuitExtractEffect(int countingLevel, std::string_view attribute);
  /// What pouring adds to an attribute of who wears these.
  static float getKarmaSuitEffect(const Items& worn, int level, std::string_view attribute);
};
