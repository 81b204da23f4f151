#pragma once
#include <map>
#include <string>

#include "Classes/items/artifact/artifact_obj.h"

/// Raises artifacts, with the fragments in the player's bag. Each call answers with nothing, or why it hasn't happened;
/// the next save tells the server. In the middle of a level there is no time for it.
class QZArtifactManager {
 public:
  static constexpr int SPLITS_FOR_ONE = 3;
  using Splits = std::map<int, unsigned>;  ///< so many of each, by their records

  /// How many fragments of that kind and level could be made of lower ones.
  static int preCalCompoundNum(std::string_view key, int level);
  /// Makes them, out of the highest that there are. `used` hears what it took.
  static std::string compoundSplitEx(std::string_view key, int level, int count, Splits* used = nullptr);

  /// The artifact takes in as many fragments of its own level as fit into its balls.
  static std::string swallowSplit(QZArtifactObj& artifact);

  static bool canBreakOut(const QZArtifactObj& artifact);  ///< its balls are full
  static std::string breakOut(QZArtifactObj& artifact);
};
