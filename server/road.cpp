#include "server/road.h"

#include <algorithm>

#include "server/people.h"
#include "server/tables.h"

namespace server {

int levelOf(const Visit& visit) { return std::max(1, sayOf(visit.role, "rolelv").asInt()); }

std::vector<int> wonOnRoad(const Visit& visit) {
  constexpr int kFirst = 700001, kBeforeFirst = 700000;
  const Json::Value& role = visit.role;  // asked as a constant, it gets no new members
  const Json::Value won = role["savedata"]["level"]["psl"];
  std::vector<int> road;
  for (int level = kFirst; level; level = number(rowOf("sublevel", level)["nextlevelid"])) {
    const bool isWon = std::ranges::any_of(won, [&](const auto& one) { return one["id"] == level - kBeforeFirst; });
    if (!isWon || std::ranges::find(road, level) != road.end()) break;
    road.push_back(level);
  }
  return road;
}

}  // namespace server
