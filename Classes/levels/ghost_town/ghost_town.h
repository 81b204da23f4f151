#pragma once
#include <map>
#include <optional>
#include <string>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"

class QZSubLevelData;

/// How far somebody has come in one of the ghost town's levels.
struct GhostTownRank {
  int rid = 0, rank = 0, round = 0;
  float bossHP = 0;  ///< what the last one had left, in percent
  std::string roleName;
  Bag::Items reward;

  static const Fields<GhostTownRank>& fields();
};

/// Yesterday's, the best first.
struct GhostTownRankList {
  std::vector<GhostTownRank> all;
  std::optional<GhostTownRank> mine;
};

/// The ghost town: its levels, which can be entered so many times a day, and who has done best in them. What its shop
/// has comes with them (ghost_shop.h).
class GhostTown final : public Feature<GhostTown> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Asks for all that its board shows. False when none of its levels is open.
  bool requestLevelGhostTownData();
  struct Level {
    Ref<const QZSubLevelData> data;
    int remainTimes = 0;
  };
  const std::vector<Level>& getLevels() const { return levels_; }

  bool requestLevelGhostTownRankList(int level);
  /// Null before the server has told of it.
  const GhostTownRankList* getLevelGhostTownRankList(int level) const;

 private:
  void townReceived(const Json::Value& reply, const Json::Value& asked);
  void ranksReceived(const Json::Value& reply, const Json::Value& asked);

  std::vector<Level> levels_;
  std::map<int, GhostTownRankList> ranks_;  // by level
};

inline GhostTown& ghostTown() { return *GhostTown::sharedManager(); }
