#pragma once
#include <map>
#include <optional>
#include <string>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"

class QZSubLevelData;

/// The result of a player in one of the ghost town's levels.
struct GhostTownRank {
  int rid = 0, rank = 0, round = 0;
  float bossHP = 0;  ///< remaining HP of the last boss, in percent
  std::string roleName;
  Bag::Items reward;

  static const Fields<GhostTownRank>& fields();
};

/// Yesterday's results, the best first.
struct GhostTownRankList {
  std::vector<GhostTownRank> all;
  std::optional<GhostTownRank> mine;
};

/// The ghost town: its levels, which have a limited number of entries a day, and their ranking. Replies also contain
/// the shop's goods (ghost_shop.h).
class GhostTown final : public Feature<GhostTown> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Requests everything that the board shows. Returns false if none of its levels is open.
  bool requestLevelGhostTownData();
  struct Level {
    Ref<const QZSubLevelData> data;
    int remainTimes = 0;
  };
  const std::vector<Level>& getLevels() const { return levels_; }

  bool requestLevelGhostTownRankList(int level);
  /// Returns null before the server's reply.
  const GhostTownRankList* getLevelGhostTownRankList(int level) const;

 private:
  void townReceived(const Json::Value& reply, const Json::Value& asked);
  void ranksReceived(const Json::Value& reply, const Json::Value& asked);

  std::vector<Level> levels_;
  std::map<int, GhostTownRankList> ranks_;  // by level
};

inline GhostTown& ghostTown() { return *GhostTown::sharedManager(); }
