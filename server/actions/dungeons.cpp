#include <algorithm>

#include "server/action.h"

// The river and the gate: once a day they give something to who has won one of their levels.

namespace server {
namespace {

/// Claims are numbered by level, each dungeon's from here on.
struct Claims {
  int first, firstLevel;
};
constexpr Claims kRiver{60001, 700049}, kGate{51001, 700074};

template <const Claims& claims>
void giveOnceADay(Visit& visit) {
  const int level = claims.firstLevel + visit.number("eid") - claims.first;
  const Json::Value& won = visit.wonToday();
  if (std::find(won.begin(), won.end(), level) == won.end()) return visit.refuse(refused, "今天还没有通关");
  Json::Value& given = visit.role["given"][std::to_string(level)];
  if (given == visit.role["day"]) return visit.refuse(refused, "今天的奖励已经领取");
  given = visit.role["day"];
}

const Actions dungeons = {{"receivereward 17", R"({"reward": 503020})", giveOnceADay<kRiver>},
                          {"receivereward 23", R"({"reward": [{"A2": 502122, "A4": 1}]})", giveOnceADay<kGate>}};

}  // namespace
}  // namespace server
