#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/islands/fairy_island.h"

/// The islands among the stars: their lists, their holders, and the fights for them. A player can hold one island at a
/// time.
class QZSnatchWarManager final : public Feature<QZSnatchWarManager> {
 public:
  using Islands = std::vector<Ref<QZFairyIslandInfo>>;
  static const std::vector<RequestType> kRequests;
  static constexpr int kMonsterLevel = 700116;  ///< level in which a monster defends its island

  // --- Requests. They return false if it isn't possible; the player is told why.
  bool transferToSnatchWarMap();               ///< from a town: loads the islands, and goes there
  bool requestFairyIslandList(bool isSearch);  ///< a search costs something, and finds other islands
  bool requestFairyIslandInfoByIslandNumber(int number);
  bool requestFairyIslandInfoByOccupantID(int rid);               ///< requests the island that this attacker holds now
  bool requestStartSnatchFairyIsland(QZFairyIslandInfo* island);  ///< starts the fight after the server has agreed
  bool requestEndSnatchFairyIsland(bool isWin);
  bool requestDefenseLogList();
  bool requestReceiveRewardAndQuitIsland();

  const Islands& getMainFairyIslandList() const { return main_; }
  const Islands& getSearchFairyIslandList() const { return found_; }  ///< empty before a search
  /// Returns the search results, or the main islands if there was no search.
  const Islands& getShownList() const { return found_.empty() ? main_ : found_; }
  const std::vector<QZFairyIslandDefenseInfo>& getFairyIslandDefenseLog() const { return log_; }
  QZFairyIslandInfo* getSelfOccupiedIsland() const { return own_; }
  QZFairyIslandInfo* getRidSearchedIsland() const { return avenged_; }
  QZItem* getSearchCost() const { return searchCost_; }  ///< null: not known yet
  int getLeftSnatchCount() const { return left_; }       ///< today

  DuelSetup getDuelSetup() const;  ///< settings of the fight for an island
  /// the island that is being fought for
  const QZFairyIslandInfo* getSnatchingIsland() const { return snatch_.island; }

 private:
  bool listReceived(const Json::Value& reply, Box<bool>* goesThere);
  bool searched(const Json::Value& reply) { return readList(reply, true); }
  bool readList(const Json::Value& reply, bool isSearch);
  bool infoReceived(const Json::Value& reply, const Json::Value& asked);
  Outcome snatchAnswered(const Json::Value& reply, QZFairyIslandInfo* island);
  Outcome snatchEnded(const Json::Value& reply, const Json::Value& asked);
  void logReceived(const Json::Value& reply);
  void quit(const Json::Value& reply);
  void updateIsland(const Json::Value& json);

  Islands main_, found_;
  Ref<QZFairyIslandInfo> own_, avenged_;
  std::vector<QZFairyIslandDefenseInfo> log_;
  Ref<QZItem> searchCost_;
  QZCookedNum<int> left_;
  int mapId_ = 0;
  /// The current fight.
  struct Snatch {
    Ref<QZFairyIslandInfo> island;
    bool isRevenge = false;
    long began = 0;
  } snatch_;
  long lastEnded_ = 0;  // start time of the latest fight whose report was answered
};

inline QZSnatchWarManager& snatchWars() { return *QZSnatchWarManager::sharedManager(); }
