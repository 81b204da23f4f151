#pragma once
#include <array>

#include "Classes/features/guild/wars/war_member.h"

/// A guild's line-up for the fights for islands: two squads, each with its island, and reserves.
class QZGuildSnatchWarLineupInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  enum Squad { SUBSTITUTES, TIANGANG, DISHA, kSquads };

  void deserializeFromJsonValue(const Json::Value& json);
  Json::Value serializedJsonValue() const;

  using Squads = std::array<Members, kSquads>;
  using Targets = std::array<int, kSquads>;
  Squads squads;
  Targets targets{};  ///< islands of the squads
  int updateKey = 0;  ///< version number of the server
};

/// The members of the five teams in a war against another guild.
class QZGuildDeclareDeployInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  static constexpr size_t kTeams = 5;
  using Teams = std::array<Members, kTeams>;

  /// Missing values stay unchanged.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);
  /// Returns the JSON for saving other teams.
  Json::Value serializedJsonValue(const Teams& wanted) const;
  /// Returns members without a team, the strongest first.
  Members getChooseable() const;

  Members members;
  Teams teams;
  int memberVer = 0, teamVer = 0;
};
