#pragma once
#include <map>
#include <set>

#include "Classes/app/requests/feature.h"
#include "Classes/levels/eggs/level_easter_egg.h"

/// The singleton that knows which eggs are hidden in the levels: the server says so when the player enters one. Broken
/// ones are told to it with the next save.
class QZLevelEasterEggHelper final : public Feature<QZLevelEasterEggHelper> {
 public:
  static const std::vector<RequestType> kRequests;

  using Eggs = std::map<int, Ref<QZLevelEasterEgg>>;  // by their ids
  /// An answer may name those again that are known; one that is broken stays so.
  void analyseLevelEasterEggs(const Json::Value& byLevel);
  /// Those that can still be found.
  const Eggs& getLevelEasterEggs(int level) { return levelEggs_[level]; }
  void clearLevelEasterEggs() { levelEggs_.clear(); }

  void markCurLevelEggBroken(int egg);
  void markLevelEasterEggBroken(int level, int egg);
  Json::Value getLastBrokenEggsJson() const;  ///< null when there are none
  void clearLastBrokenEggs() { brokenEggs_.clear(); }

 private:
  std::map<int, Eggs> levelEggs_;
  std::map<int, std::set<int>> brokenEggs_;  // that the server hasn't heard of
};

inline QZLevelEasterEggHelper& easterEggs() { return *QZLevelEasterEggHelper::sharedManager(); }
