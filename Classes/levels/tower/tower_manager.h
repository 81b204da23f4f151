#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/tower/endless_spot_info.h"

class QZItem;

/// The way into the endless tower: what the server knows of the player's runs, who has climbed highest this week, and
/// what it costs to begin further up.
class TowerManager final : public Feature<TowerManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Where he can go on, in the tower and in the hall of the guards, and the ranks.
  bool requestEndlessLevelData();
  /// Where he goes on; 1 without a run.
  static int getLastFightingFloorInEndlessLevel();

  // --- Jumps: he begins on the first floor of a block
  /// The highest one: half as high as he has ever come.
  static int getJumpableFloor();
  /// In a currency. Null: no price is known, so nobody jumps. `reset`: he has had his run of today.
  static Ref<QZItem> getJumpFloorCost(int floor, bool reset);

  // --- Of this week. Floors that were jumped over don't count.
  struct Climber {
    static const Fields<Climber>& fields();
    std::string name;
    int floors = 0;
  };
  const std::vector<Climber>& getEndlessLevelRankInfo() const { return ranks_; }
  int getMyEndelssRank() const { return ownFloors_; }  ///< floors, too

  /// The server has reset the tower, and the hall with it. Whoever is there reads why, and has to leave.
  static void handleEndlessLevelResetByServer(const QZError* error);

 private:
  void dataReceived(const Json::Value& reply, const Json::Value& asked);

  std::vector<Climber> ranks_;
  int ownFloors_ = 0;
};

inline TowerManager& tower() { return *TowerManager::sharedManager(); }
