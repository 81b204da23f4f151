#include <algorithm>

#include "server/action.h"
#include "server/fights/duel_records.h"
#include "server/people.h"

// Duels between two devices. A role stores "online": {"win", "fail", "draw", "point"}. The server decides who has won,
// since it has forwarded the fight (fights/verdict.h).

namespace server {
namespace {

/// Updates the scores of both players for each duel that has ended since the last call. Returns the sender's score.
const Json::Value& countDuels(RequestContext& context) {
  static constexpr struct {
    DuelRecords::Result result;
    const char* counter;
    int points;
  } kWorth[] = {{DuelRecords::WON, "win", 3}, {DuelRecords::LOST, "fail", 0}, {DuelRecords::DRAWN, "draw", 1}};
  for (const auto& [uids, results] : DuelRecords::takeEnded())
    for (size_t seat = 0; seat < uids.size(); ++seat) {
      Json::Value* role = context.world.findRole(uids[seat]);
      if (!role) continue;
      const auto* worth = std::ranges::find(kWorth, results[seat], [](const auto& row) { return row.result; });
      Json::Value& own = (*role)["online"];
      own[worth->counter] = number(own[worth->counter]) + 1;
      own["point"] = number(own["point"]) + worth->points;
      own["day"] = context.day();  // for the campaign that rewards duels
    }
  return context.role["online"];
}

int rankOf(const Json::Value& own) { return std::max(1, 100 - number(own["point"])); }

void tellResult(RequestContext& context) {
  DuelRecords::reported(ridOf(context), static_cast<DuelRecords::Result>(context.number("result")));
  const Json::Value& own = countDuels(context);
  context.reply["score"] = number(own["point"]);
  context.reply["rank"] = rankOf(own);
}

void tellFigures(RequestContext& context) {
  const Json::Value& own = countDuels(context);
  Json::Value& role = context.reply["role"];
  for (const char* key : {"win", "fail", "draw", "point"}) role[key] = number(own[key]);
  role["rank"] = rankOf(own);
  role["power"] = profileValue(context.role, "power");
}

const Actions online = {{"olpkresult", "{}", tellResult}, {"olpkinfo", "{}", tellFigures}};

}  // namespace
}  // namespace server
