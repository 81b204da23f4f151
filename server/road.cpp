#include "server/road.h"

#include <algorithm>

#include "server/people.h"
#include "server/tables.h"

namespace server {

int levelOf(const RequestContext& context) { return std::max(1, profileValue(context.role, "rolelv").asInt()); }

std::vector<int> wonOnRoad(const RequestContext& context) {
  constexpr int kFirst = 700001, kBeforeFirst = 700000;
  const Json::Value& role = context.role;  // const, so that reading adds no empty members
  const Json::Value wins = role["savedata"]["level"]["psl"];
  std::vector<int> road, won;
  int level = kFirst;
  while (level && std::ranges::find(road, level) == road.end()) {  // ends even if the table has a loop
    road.push_back(level);
    if (std::ranges::any_of(wins, [&](const auto& one) { return one["id"] == level - kBeforeFirst; }))
      won.push_back(level);
    level = number(rowOf("sublevel", level)["nextlevelid"]);
  }
  return won;
}

}  // namespace server
