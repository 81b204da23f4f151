#include <algorithm>

#include "server/action.h"

// The river and the gate: once a day they give something to who has won one of their levels.

namespace server {
namespace {

/// Claims are numbered by level, each dungeon's from here on. Each level gives always the same.
struct Claims {
  const char* name;
  int first, firstLevel;
  int prizes[4];
};
constexpr Claims kRiver{"river", 60001, 700049, {503020, 503021, 503022, 503027}},
    kGate{"gate", 51001, 700074, {502122, 502123, 502123}};

template <const Claims& claims>
void giveOnceADay(Visit& visit) {
  const int which = std::clamp(visit.number("eid") - claims.first, 0, 3), level = claims.firstLevel + which;
  const Json::Value& won = visit.wonToday();
  // The report of his victory may still be on its way.
  if (std::find(won.begin(), won.end(), level) == won.end()) return visit.refuse(busy, "今天还没有通关");
  Json::Value& given = visit.role["given"][claims.name][std::to_string(level)];
  if (given == visit.day()) return visit.refuse(refused, "今天的奖励已经领取");
  given = visit.day();
  Json::Value& prize = visit.reply["reward"];
  (prize.isArray() ? prize[0]["A2"] : prize) = claims.prizes[which];
}

const Actions dungeons = {{"receivereward 17", R"({"reward": 503020})", giveOnceADay<kRiver>},
                          {"receivereward 23", R"({"reward": [{"A2": 502122, "A4": 1}]})", giveOnceADay<kGate>}};

}  // namespace
}  // namespace server
