#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/tower/endless_spot_info.h"

class QZItem;

/// Entering the endless tower: the runs on the server, this week's ranking, and the price of starting on a higher
/// floor.
class TowerManager final : public Feature<TowerManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Requests the checkpoints of the tower and the hall of the guards, and the ranking.
  bool requestEndlessLevelData();
  /// Returns the floor on which the player continues; 1 without a run.
  static int getLastFightingFloorInEndlessLevel();

  // --- Jumps to the first floor of a block
  /// Returns the highest possible floor: about half of the highest one that the player has ever reached.
  static int getJumpableFloor();
  /// Returns the price of a jump; null: unknown, so jumping isn't possible. `reset`: today's run was used already.
  static Ref<QZItem> getJumpFloorCost(int floor, bool reset);

  // --- Ranking of this week. Skipped floors don't count.
  struct Climber {
    static const Fields<Climber>& fields();
    std::string name;
    int floors = 0;
  };
  const std::vector<Climber>& getEndlessLevelRankInfo() const { return ranks_; }
  int getMyEndelssRank() const { return ownFloors_; }  ///< the player's own result: a number of floors, too

  /// Call this when the server has reset the tower, and with it the hall. A player who is inside is told, and has to
  /// leave.
  static void handleEndlessLevelResetByServer(const QZError* error);

 private:
  void dataReceived(const Json::Value& reply, const Json::Value& asked);

  std::vector<Climber> ranks_;
  int ownFloors_ = 0;
};

inline TowerManager& tower() { return *TowerManager::sharedManager(); }
