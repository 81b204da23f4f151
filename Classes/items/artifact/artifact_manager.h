#pragma once
#include <map>
#include <string>

#include "Classes/items/artifact/artifact_obj.h"

/// Improves artifacts with fragments from the player's bag. Functions with a text as result return an empty text, or
/// the reason why nothing has happened. The next upload tells the server. None of this works during a level.
class QZArtifactManager {
 public:
  static constexpr int SPLITS_FOR_ONE = 3;
  using Splits = std::map<int, unsigned>;  ///< the number of each kind, by the ids of their records

  /// Returns how many fragments of this kind and level can be made of lower ones.
  static int preCalCompoundNum(std::string_view key, int level);
  /// Makes fragments from the highest available ones. `used` gets what was taken.
  static std::string compoundSplitEx(std::string_view key, int level, int count, Splits* used = nullptr);

  /// Feeds fragments of the artifact's own level, as many as fit into its balls.
  static std::string swallowSplit(QZArtifactObj& artifact);

  static bool canBreakOut(const QZArtifactObj& artifact);  ///< true if all balls are full
  static std::string breakOut(QZArtifactObj& artifact);
};
