#include <algorithm>

#include "Classes/lib/day_prizes.h"
#include "server/action.h"

// The quicksand river and the chaos gate: each of their levels gives a prize once a day, after a victory. Players can
// pay for another claim in the river (stores.cpp).

namespace server {
namespace {

/// The claims of one dungeon. `first` is the "eid" of the claim for its first level. Further levels follow.
struct Claims {
  const char* name;
  int first, firstLevel, levels;
  const DayPrize (*prizes)[kDayPrizes];
};
constexpr Claims kRiver{"river", 60001, 700049, std::size(kRiverPrizes), kRiverPrizes},
    kGate{"gate", 51001, 700074, std::size(kGatePrizes), kGatePrizes};

template <const Claims& claims>
void giveOnceADay(RequestContext& context) {
  const int which = std::clamp(context.number("eid") - claims.first, 0, claims.levels - 1),
            level = claims.firstLevel + which;
  const Json::Value& won = context.wonToday();
  Json::Value& given = context.role["given"][claims.name][std::to_string(level)];
  if (!context.isLate()) {
    // The report of the victory may arrive later: after `busy` the client tries again.
    if (std::find(won.begin(), won.end(), level) == won.end()) return context.refuse(busy, "今天还没有通关");
    if (Json::Value paid;
        given == context.day() && !context.role["paidclaims"].removeMember(std::to_string(level), &paid))
      return context.refuse(refused, "今天的奖励已经领取");
    given = context.day();
  }
  const auto& [id, amount] = claims.prizes[which][context.now % kDayPrizes];
  Json::Value& prize = context.reply["reward"];
  if (prize.isArray())
    prize[0] = thing(id, static_cast<int>(amount));
  else
    prize = id;
}

const Actions dungeons = {{"receivereward 17", R"({"reward": 503020})", giveOnceADay<kRiver>},
                          {"receivereward 23", R"({"reward": [{"A2": 502122, "A4": 1}]})", giveOnceADay<kGate>}};

}  // namespace
}  // namespace server
