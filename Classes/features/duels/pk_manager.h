#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/way_back.h"

/// Whom the player may challenge today.
struct QZPKRivalInfo {
  static const Fields<QZPKRivalInfo>& fields();

  QZCookedNum<int> rid, roleId = 1, power, taoismType;
  int roundScore = 0;  ///< what a victory over him counts
  std::string name;
};

/// What has happened to him in other people's challenges.
struct QZPKLogInfo {
  static const Fields<QZPKLogInfo>& fields();
  bool canBeAvenged() const { return state == 1; }

  QZCookedNum<int> attackerRid;
  std::string content;
  int state = 0;
};

/// Duels against copies of other players' heroes. All of them begin with `fight`: challenges, revenge, friends, and
/// whoever else has a reply that describes somebody:
///   Outcome QZGuildManager::warBegins(const Json::Value& reply) {
///     return pks().fight(reply, {.report = [this](bool won) { return reportWar(won); }});
///   }
class QZPKManager final : public Feature<QZPKManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Into the fight. From there he comes back to where he is now, unless the bout says something else.
  Outcome fight(const Json::Value& reply, DuelSetup bout = {});
  const DuelSetup& getDuelSetup() const { return bout_; }
  void returnToSceneWhereFrom() { wayBack_.go(); }

  // --- False when he can't, then he reads why.
  bool fetchPKInformationFromServer(bool refresh);  ///< another list of rivals costs points
  bool startPKGameWithRival(int rid, bool revenge);
  bool requestToPKFriend(int rid);

  const std::vector<QZPKRivalInfo>& getPKRivalList() const { return rivals_; }
  const std::vector<QZPKLogInfo>& getPKLogList() const { return log_; }  ///< the oldest first
  // Of the player. -1: the server hasn't said.
  int getAvailablePKTimes() const { return times_; }
  int getPlayerPKRank() const { return rank_; }
  int getPlayerPower() const { return power_; }
  int getPlayerPoint() const { return point_; }  ///< of this week
  int getPlayerPointRank() const { return pointRank_; }
  const std::string& getMessageString() const { return message_; }

 private:
  void addTo(Json::Value& body) override;
  void listReceived(const Json::Value& reply);
  void refreshed(const Json::Value& reply);
  Outcome challenged(const Json::Value& reply, const Json::Value& asked);
  Outcome friendChallenged(const Json::Value& reply);
  bool reported(const Json::Value& reply, const Json::Value& asked);

  std::vector<QZPKRivalInfo> rivals_;
  std::vector<QZPKLogInfo> log_;
  QZCookedNum<int> times_ = -1, rank_ = -1, power_ = -1, point_ = -1, pointRank_ = -1;
  std::string message_;
  DuelSetup bout_;
  WayBack wayBack_;
};

inline QZPKManager& pks() { return *QZPKManager::sharedManager(); }
