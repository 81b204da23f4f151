#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/items/item.h"

/// Karma: six additional pieces of gear. If all belong to the same path (taoism), the hero follows that path. Its
/// strength depends on the lowest grade among them. Pouring spirit raises the bonuses of karma.
class QZKarmaManager {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- Paths. 1 to 6 form a circle, 7 and 8 are outside of it, 0 is none
  enum Path : int { NONE, FIRST = 1, LAST_OF_CIRCLE = 6, GODS = 7, ETHEREAL = 8 };
  static std::string_view getTaoismName(int path);
  static const std::vector<int>& getUnlockTaoism();  ///< in the order of the boards
  static bool isTaoismUnlocked(int path);
  static int weakerThan(int path);  ///< the path of the circle that takes more damage from this one
  static int harmlessTo(int path);  ///< the path of the circle that does less damage to this one

  // --- Six matching pieces
  static std::string_view getGradeName(int grade);
  static int calculateTaoismType(const Items& worn);
  static int calculateTaoismEquipsMinGrade(const Items& worn);  ///< returns 0 if no karma is worn
  static int calculateTaoismGrade(const Items& worn, int path);
  static float calculateTaoismExtraPlus(int grade, int path);   ///< additional damage to the weaker path
  static float calculateTaoismExtraMinus(int grade, int path);  ///< reduction of the damage from the harmless path

  // --- Extracting: other pieces are used up to raise the grade of one
  static int calculateNextGradeExp(int grade);
  static int calculateNextGradeExp(const QZItem* piece);
  static int calculateUpgradeLevel(int grade, int exp, int more);
  static int calculateSpiritCostForExtract(const Items& materials);
  static int calculateOfferedExpForExtract(QZItem* piece, QZItem* material);
  /// Returns an empty text, or the reason why nothing has happened.
  static std::string extractItem(QZItem* piece, const Items& materials);

  // --- Pouring spirit: each level raises the bonuses of karma
  static constexpr int kHighestPour = 70, kStage = 10;
  /// Returns the stage of a level. It has the name of the grade with that number.
  static int stageOf(int level) { return level > 1 ? (level - 1) / kStage + 1 : 1; }
  static int stepOf(int level) { return level ? (level - 1) % kStage + 1 : 0; }  ///< the level within the stage
  static int calculatePoulSpiritCost(int level);
  /// Pours the next level. Returns an empty text, or the reason why nothing has happened.
  static std::string poulSpirit();
  static float getKarmaSuitRate(int level);
  /// Returns how many poured levels have an effect: up to ten for each grade of the path.
  static int getKarmaSuitEffectGrade(int level, int pathGrade);
  static float getKarmaSuitEffectRate(int level, int pathGrade);
  static float getKarmaSuitExtractEffect(int countingLevel, std::string_view attribute);
  /// Returns the bonus to an attribute from pouring, for a hero with this karma.
  static float getKarmaSuitEffect(const Items& worn, int level, std::string_view attribute);
};
