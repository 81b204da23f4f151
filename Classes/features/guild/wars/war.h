#pragma once
#include <map>

#include "Classes/features/guild/wars/war_member.h"
#include "Classes/lib/fields.h"

/// The state of a war between two guilds: the result of each team, and the members of the teams.
class QZGuildDeclareWar final : public Object {
 public:
  struct QZGuildDeclareWinInfo {
    static const Fields<QZGuildDeclareWinInfo>& fields();
    QZCookedNum<int> winGID, attackWinCount, defenseWinCount;
    QZCookedNum<bool> isMeIn, winType;
  };
  struct QZGuildDeclareWarTeam {
    QZCookedNum<int> winSum;
    QZGuildSnatchWarMemberInfo::List attack, defense;  ///< the player comes first
  };

  void deserializeFromJsonValue(const Json::Value& json);
  void readTeam(const Json::Value& json, int team);

  QZCookedNum<int> type = 1;
  std::vector<QZGuildDeclareWinInfo> winInfos;
  std::map<int, QZGuildDeclareWarTeam> teams;
};

/// A letter between guilds about a war.
struct QZGuildLetterInfo {
  static const Fields<QZGuildLetterInfo>& fields();
  enum State : int { TO_ANSWER, REFUSED, WAITING, CAN_BE_FORCED };
  QZCookedNum<int> letterState, GID;
  std::string message;
};
/// A guild's letters about wars, and its war if there is one.
class QZGuildLetter final : public Object {
 public:
  void deserializeFromJsonValue(const Json::Value& json);
  bool isWarSet() const { return warState == 1; }

  QZCookedNum<int> warState;
  std::string message;
  time_t startTime = 0, endTime = 0;
  std::vector<QZGuildLetterInfo> letters;
};

/// The result of a war.
struct QZGuildDeclareWarResultInfo {
  static const Fields<QZGuildDeclareWarResultInfo>& fields();
  QZCookedNum<int> warState = 1, attackGID, attackWinCount, defenseGID, defenseWinCount;
};
/// The results of all wars in a certain period.
struct QZGuildDeclareWarNews {
  static const Fields<QZGuildDeclareWarNews>& fields();
  void finish(const Json::Value& json, Problems&);
  long startTime = 0, endTime = 0;
  std::vector<QZGuildDeclareWarResultInfo> results;
};
