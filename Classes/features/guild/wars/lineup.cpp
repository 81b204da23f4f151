/*
 * Converts line-ups between JSON and fixed arrays of members, and finds the members who are still
 * free. Reading an island line-up replaces all of it, while a war deployment takes over only what
 * the reply contains. Both write their version numbers back together with the members.
 */
#include "Classes/features/guild/wars/lineup.h"

#include <algorithm>

#include "Classes/lib/json.h"

using Member = QZGuildSnatchWarMemberInfo;

// --- For islands

void QZGuildSnatchWarLineupInfo::deserializeFromJsonValue(const Json::Value& json) {
  updateKey = getIntValueFromJson(json["updatekey"], 0);
  for (size_t squad = 0; squad < kSquads; ++squad) {  // squads are numbered from 1
    const std::string key = std::to_string(squad + 1);
    // SUBSTITUTES, TIANGANG and DISHA use the keys 1, 2 and 3. A missing target becomes 0 and a
    // missing squad empty, so nothing from an earlier reading remains.
    targets[squad] = json["target"].isObject() ? getIntValueFromJson(json["target"][key], 0) : 0;
    squads[squad] = json["lineup"].isObject() ? Member::readAll(json["lineup"][key]) : Members();
  }
}

Json::Value QZGuildSnatchWarLineupInfo::serializedJsonValue() const {
  Json::Value json;
  json["updatekey"] = updateKey;
  for (size_t squad = 0; squad < kSquads; ++squad) {
    const std::string key = std::to_string(squad + 1);
    // Reserves have no island, so key 1 never appears under "target".
    if (squad != SUBSTITUTES) json["target"][key] = targets[squad];
    if (!squads[squad].empty()) json["lineup"][key] = Member::write(squads[squad]);
  }
  return json;
}

// --- Against another guild

void QZGuildDeclareDeployInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  if (json["member"].isArray()) members = Member::readAll(json["member"]);
  if (json["teams"].isArray())
    for (size_t team = 0; team < kTeams; ++team)
      teams[team] = Member::readAll(json["teams"].get(static_cast<Json::ArrayIndex>(team), Json::Value()));
  memberVer = getIntValueFromJson(json["member_ver"], memberVer);
  teamVer = getIntValueFromJson(json["team_ver"], teamVer);
}

Json::Value QZGuildDeclareDeployInfo::serializedJsonValue(const Teams& wanted) const {
  Json::Value json;
  json["member_ver"] = memberVer;
  json["team_ver"] = teamVer;
  // An empty team is written as an empty array, which keeps the later teams in their positions.
  for (const Members& team : wanted) json["teams"].append(Member::write(team));
  return json;
}

QZGuildDeclareDeployInfo::Members QZGuildDeclareDeployInfo::getChooseable() const {
  Members free = members;
  // Compares by rid, because the members and the teams are read into separate objects.
  std::erase_if(free, [&](const auto& one) {
    return std::ranges::any_of(teams, [&](const Members& team) {
      return std::ranges::any_of(team, [&](const auto& other) { return other->getRid() == one->getRid(); });
    });
  });
  std::ranges::stable_sort(free, std::greater(), [](const auto& one) { return one->getPower(); });
  return free;
}
