#pragma once
#include <array>

#include "Classes/features/guild/wars/war_member.h"

/// Who fights for a guild's islands: two squads, each with its island, and those who wait.
class QZGuildSnatchWarLineupInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  enum Squad { SUBSTITUTES, TIANGANG, DISHA, kSquads };

  void deserializeFromJsonValue(const Json::Value& json);
  Json::Value serializedJsonValue() const;

  using Squads = std::array<Members, kSquads>;
  using Targets = std::array<int, kSquads>;
  Squads squads;
  Targets targets{};  ///< the squads' islands
  int updateKey = 0;  ///< the server's number for this version
};

/// Who fights in which of the five teams of a war against another guild.
class QZGuildDeclareDeployInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  static constexpr size_t kTeams = 5;
  using Teams = std::array<Members, kTeams>;

  /// What isn't there stays.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);
  /// For the server: other teams in place of these.
  Json::Value serializedJsonValue(const Teams& wanted) const;
  /// Members who are in no team yet, the strongest first.
  Members getChooseable() const;

  Members members;
  Teams teams;
  int memberVer = 0, teamVer = 0;
};
