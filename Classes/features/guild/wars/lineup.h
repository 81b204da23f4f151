#pragma once
#include <array>

#include "Classes/features/guild/wars/war_member.h"

/// Who fights for a guild's islands: two squads, each with its island, and those who wait. Officers change it in place;
/// it is the guild's once it is saved.
class QZGuildSnatchWarLineupInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  enum Squad { SUBSTITUTES, TIANGANG, DISHA, kSquads };

  void deserializeFromJsonValue(const Json::Value& json);
  Json::Value serializedJsonValue() const;

  std::array<Members, kSquads> squads;
  std::array<int, kSquads> targets{};  ///< the squads' islands
  int updateKey = 0;                   ///< the server's number for this version
};

/// Who fights in which of the five teams of a war against another guild. Changed and saved like the one above.
class QZGuildDeclareDeployInfo final : public Object {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  static constexpr size_t kTeams = 5;

  /// What isn't there stays.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);
  Json::Value serializedJsonValue() const;
  /// Members who are in no team yet, the strongest first.
  Members getChooseable() const;

  Members members;
  std::array<Members, kTeams> teams;
  int memberVer = 0, teamVer = 0;
};
