#pragma once
#include "Classes/features/guild/wars/war_member.h"
#include "Classes/features/islands/fairy_island.h"

/// A guild that has applied for an island.
struct QZGuildSnatchApplyInfo {
  static const Fields<QZGuildSnatchApplyInfo>& fields();
  QZCookedNum<int> GID, prosperity;
  std::string gName;
};

/// A fight in a battle: the two players, and how many fights each has won in that battle.
struct QZGuildSnatchRecordVideoInfo {
  static const Fields<QZGuildSnatchRecordVideoInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  bool hasVideos() const { return players[0] && players[1]; }
  bool isWinner(int rid) const { return rid == winnerRid; }

  QZCookedNum<int> recordingID, winnerRid;
  Ref<QZGuildSnatchWarMemberInfo> players[2];
  int winTimes[2] = {};
};

/// A battle between two guilds. Its fights are loaded on request.
class QZGuildSnatchRecordInfo final : public Object {
 public:
  struct Side {
    int gid = 0, level = 0;
    std::string name;
  };
  /// Returns null if the JSON doesn't contain both guilds.
  static QZGuildSnatchRecordInfo* create(const Json::Value& json);
  void refreshVideoList(const Json::Value& list);
  /// Returns the players of one side without duplicates, in the order of their fights.
  QZGuildSnatchWarMemberInfo::List getPlayerList(size_t side) const;

  int battleID = 0;
  Side sides[2];
  std::vector<QZGuildSnatchRecordVideoInfo> videos;
  int lastWatched = 0;  ///< number of the recording that the player watched last; 0: none
};

/// A battle for an island this week, past or future. The guild is the challenger.
struct QZGuildSnatchBattleInfo {
  static const Fields<QZGuildSnatchBattleInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  QZCookedNum<int> GID;
  QZCookedNum<bool> isWin;  ///< the holder of the island has won
  std::string gName, startTime;
  Ref<QZGuildSnatchRecordInfo> record;  ///< null until it was fought
};

/// An island that guilds fight for.
class QZGuildFairyIslandInfo final : public QZFairyIslandInfo {
 public:
  static const Fields<QZGuildFairyIslandInfo>& fields();
  static QZGuildFairyIslandInfo* create(const Json::Value& json);  ///< null without an id
  /// Updates the values that the JSON contains.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<bool>, getIsGuildApplied, setIsGuildApplied);  ///< the player's guild has applied for it
  QZ_PROPERTY(QZCookedNum<int>, getHostGID, setHostGID);
  QZ_PROPERTY(std::string, getHostGName, setHostGName);
  QZ_PROPERTY(int, getJoinStatus, setJoinStatus);
  QZ_PROPERTY(QZCookedNum<int>, getRewardID, setRewardID);
  QZ_PROPERTY(QZCookedNum<bool>, getIsJoinStopped, setIsJoinStopped);

  /// The rewards for members: by rank, and for others by whether they have fought.
  Ref<QZItem> presidentReward, vicepresidentReward, participantorReward, othersReward;
  std::vector<QZGuildSnatchApplyInfo> competitors;
  std::vector<Ref<QZGuildSnatchRecordInfo>> records;
  std::vector<QZGuildSnatchBattleInfo> battles;
};
