#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/islands/fairy_island.h"

/// The fight for islands among the stars: which there are, who holds them, and how the player takes one. He holds one
/// at most.
class QZSnatchWarManager final : public Feature<QZSnatchWarManager> {
 public:
  using Islands = std::vector<Ref<QZFairyIslandInfo>>;
  static const std::vector<RequestType> kRequests;
  static constexpr int kMonsterLevel = 700116;  ///< where a monster defends its island

  // --- Requests. False when he can't; then he reads why.
  bool transferToSnatchWarMap();               ///< from a town: asks for the islands, and goes there
  bool requestFairyIslandList(bool isSearch);  ///< the search costs something, and finds others
  bool requestFairyIslandInfoByIslandNumber(int number);
  bool requestFairyIslandInfoByOccupantID(int rid);               ///< where he who has attacked him is now
  bool requestStartSnatchFairyIsland(QZFairyIslandInfo* island);  ///< once it is granted, the fight loads
  bool requestEndSnatchFairyIsland(bool isWin);
  bool requestDefenseLogList();
  bool requestReceiveRewardAndQuitIsland();

  const Islands& getMainFairyIslandList() const { return main_; }
  const Islands& getSearchFairyIslandList() const { return found_; }  ///< empty until he has searched
  /// Which of them he sees.
  const Islands& getShownList() const { return found_.empty() ? main_ : found_; }
  const std::vector<QZFairyIslandDefenseInfo>& getFairyIslandDefenseLog() const { return log_; }
  QZFairyIslandInfo* getSelfOccupiedIsland() const { return own_; }
  QZFairyIslandInfo* getRidSearchedIsland() const { return avenged_; }
  QZItem* getSearchCost() const { return searchCost_; }  ///< null: the server hasn't said
  int getLeftSnatchCount() const { return left_; }       ///< today

  DuelSetup getDuelSetup() const;  ///< what follows a fight for an island
  const QZFairyIslandInfo* getSnatchingIsland() const { return snatch_.island; }  ///< for which he fights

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
  /// The fight that he has begun.
  struct Snatch {
    Ref<QZFairyIslandInfo> island;
    bool isRevenge = false;
    long began = 0;
  } snatch_;
  long lastEnded_ = 0;  // when the latest fight began whose end the server has answered
};

inline QZSnatchWarManager& snatchWars() { return *QZSnatchWarManager::sharedManager(); }
