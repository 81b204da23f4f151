#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/way_back.h"

/// A rival whom the player can challenge today.
struct QZPKRivalInfo {
  static const Fields<QZPKRivalInfo>& fields();

  QZCookedNum<int> rid, roleId = 1, power, taoismType;
  int roundScore = 0;  ///< points for a victory
  std::string name;
};

/// An entry in the log of challenges by the player and by others.
struct QZPKLogInfo {
  static const Fields<QZPKLogInfo>& fields();
  bool canBeAvenged() const { return state == 1; }

  QZCookedNum<int> attackerRid;
  std::string content;
  int state = 0;
};

/// Duels against copies of other players' heroes. All of them start with `fight`: challenges, revenge, duels between
/// friends, and any other reply that describes a hero:
///   Outcome GuildWars::fightBegins(const Json::Value& reply) {
///     return pks().fight(reply, {.report = [this](bool won) { return reportWar(won); }});
///   }
class QZPKManager final : public Feature<QZPKManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Starts the fight. Afterwards the player returns to the current town or guilds' map, unless `bout` says otherwise.
  Outcome fight(const Json::Value& reply, DuelSetup bout = {});
  const DuelSetup& getDuelSetup() const { return bout_; }
  void returnToSceneWhereFrom() { wayBack_.go(); }

  // --- These return false if it isn't possible; the player is told why.
  bool fetchPKInformationFromServer(bool refresh);  ///< `refresh`: a new list of rivals, which costs points
  bool startPKGameWithRival(int rid, bool revenge);
  bool requestToPKFriend(int rid);

  const std::vector<QZPKRivalInfo>& getPKRivalList() const { return rivals_; }
  const std::vector<QZPKLogInfo>& getPKLogList() const { return log_; }  ///< oldest first
  // -1: not known yet
  int getAvailablePKTimes() const { return times_; }
  int getPlayerPKRank() const { return rank_; }
  int getPlayerPower() const { return power_; }
  int getPlayerPoint() const { return point_; }  ///< points won this week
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
