#pragma once
#include <map>
#include <set>

#include "Classes/app/requests/feature.h"
#include "Classes/levels/eggs/level_easter_egg.h"

/// The eggs hidden in levels. The server sends them when the player enters a level; broken ones are reported with the
/// next save.
class QZLevelEasterEggHelper final : public Feature<QZLevelEasterEggHelper> {
 public:
  static const std::vector<RequestType> kRequests;

  using Eggs = std::map<int, Ref<QZLevelEasterEgg>>;  // by id
  /// A reply may contain known eggs again; broken ones stay broken.
  void analyseLevelEasterEggs(const Json::Value& byLevel);
  /// Returns the eggs that can still be found.
  const Eggs& getLevelEasterEggs(int level) { return levelEggs_[level]; }
  void clearLevelEasterEggs() { levelEggs_.clear(); }

  void markCurLevelEggBroken(int egg);
  void markLevelEasterEggBroken(int level, int egg);
  Json::Value getLastBrokenEggsJson() const;  ///< null if there are none
  void clearLastBrokenEggs() { brokenEggs_.clear(); }

 private:
  std::map<int, Eggs> levelEggs_;
  std::map<int, std::set<int>> brokenEggs_;  // by level; not yet reported to the server
};

inline QZLevelEasterEggHelper& easterEggs() { return *QZLevelEasterEggHelper::sharedManager(); }
