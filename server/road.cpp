#include "server/road.h"

#include <algorithm>

#include "server/people.h"
#include "server/tables.h"

namespace server {

int levelOf(const RequestContext& context) { return std::max(1, profileValue(context.role, "rolelv").asInt()); }

std::vector<int> wonOnRoad(const RequestContext& context) {
  constexpr int kFirst = 700001, kBeforeFirst = 700000;
  const Json::Value& role = context.role;  // const, so that reading adds no empty members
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
