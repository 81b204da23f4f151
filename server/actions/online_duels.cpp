#include <algorithm>

#include "server/action.h"
#include "server/fights/duel_records.h"
#include "server/people.h"

// Duels from device to device. A role keeps "online": {"win", "fail", "draw", "point"}. Who has won says the server,
// which has heard the fight, whatever the games say.

namespace server {
namespace {

const Json::Value& countNews(Visit& visit) {
  static constexpr struct {
    DuelRecords::Result result;
    const char* counter;
    int points;
  } kWorth[] = {{DuelRecords::WON, "win", 3}, {DuelRecords::LOST, "fail", 0}, {DuelRecords::DRAWN, "draw", 1}};
  Json::Value& own = visit.role["online"];
  for (const DuelRecords::Result result : DuelRecords::takeNews(number(visit.role["rid"]))) {
    const auto* worth = std::ranges::find(kWorth, result, [](const auto& row) { return row.result; });
    own[worth->counter] = number(own[worth->counter]) + 1;
    own["point"] = number(own["point"]) + worth->points;
  }
  return own;
}

int rankOf(const Json::Value& own) { return std::max(1, 100 - number(own["point"])); }

void tellResult(Visit& visit) {
  const Json::Value& own = countNews(visit);
  visit.reply["score"] = number(own["point"]);
  visit.reply["rank"] = rankOf(own);
}

void tellFigures(Visit& visit) {
  const Json::Value& own = countNews(visit);
  Json::Value& role = visit.reply["role"];
  for (const char* key : {"win", "fail", "draw", "point"}) role[key] = number(own[key]);
  role["rank"] = rankOf(own);
  role["power"] = sayOf(visit.role, "power");
}

const Actions online = {{"olpkresult", "{}", tellResult}, {"olpkinfo", "{}", tellFigures}};

}  // namespace
}  // namespace server
