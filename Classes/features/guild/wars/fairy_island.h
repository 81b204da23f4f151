#pragma once
#include "Classes/features/guild/wars/war_member.h"
#include "Classes/features/islands/fairy_island.h"

/// A guild that wants an island.
struct QZGuildSnatchApplyInfo {
  static const Fields<QZGuildSnatchApplyInfo>& fields();
  QZCookedNum<int> GID, prosperity;
  std::string gName;
};

/// One fight of a battle: who took part, and how often each of them has won in that battle.
struct QZGuildSnatchRecordVideoInfo {
  static const Fields<QZGuildSnatchRecordVideoInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  bool hasVideos() const { return players[0] && players[1]; }
  bool isWinner(int rid) const { return rid == winnerRid; }

  QZCookedNum<int> recordingID, winnerRid;
  Ref<QZGuildSnatchWarMemberInfo> players[2];
  int winTimes[2] = {};
};

/// A battle between two guilds, with its fights once they were asked for.
class QZGuildSnatchRecordInfo final : public Object {
 public:
  struct Side {
    int gid = 0, level = 0;
    std::string name;
  };
  /// Null when it doesn't say who fought.
  static QZGuildSnatchRecordInfo* create(const Json::Value& json);
  void refreshVideoList(const Json::Value& list);
  /// Who has fought for that guild, each once, in the order of the fights.
  QZGuildSnatchWarMemberInfo::List getPlayerList(size_t side) const;

  int battleID = 0;
  Side sides[2];
  std::vector<QZGuildSnatchRecordVideoInfo> videos;
  int lastWatched = 0;  ///< a recording
};

/// A battle of one's own guild, fought or still to come.
struct QZGuildSnatchBattleInfo {
  static const Fields<QZGuildSnatchBattleInfo>& fields();
  void finish(const Json::Value& json, Problems&);
  QZCookedNum<int> GID;
  QZCookedNum<bool> isWin;
  std::string gName, startTime;
  Ref<QZGuildSnatchRecordInfo> record;  ///< null until it is fought
};

/// An island for which guilds fight.
class QZGuildFairyIslandInfo final : public QZFairyIslandInfo {
 public:
  static const Fields<QZGuildFairyIslandInfo>& fields();
  static QZGuildFairyIslandInfo* create(const Json::Value& json);  ///< null without a number
  /// Only what it says changes.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<bool>, getIsGuildApplied, setIsGuildApplied);  ///< one's own guild wants it
  QZ_PROPERTY(QZCookedNum<int>, getHostGID, setHostGID);
  QZ_PROPERTY(std::string, getHostGName, setHostGName);
  QZ_PROPERTY(int, getJoinStatus, setJoinStatus);
  QZ_PROPERTY(QZCookedNum<int>, getRewardID, setRewardID);
  QZ_PROPERTY(QZCookedNum<bool>, getIsJoinStopped, setIsJoinStopped);

  /// Who gets how much of it.
  Ref<QZItem> presidentReward, vicepresidentReward, participantorReward, othersReward;
  std::vector<QZGuildSnatchApplyInfo> competitors;
  std::vector<Ref<QZGuildSnatchRecordInfo>> records;
  std::vector<QZGuildSnatchBattleInfo> battles;
};
