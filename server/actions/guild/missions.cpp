#include "server/missions.h"

#include <algorithm>

#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// Missions for the guild: they are like all others, but what they are worth is counted here.

namespace server::guilds {
namespace {

template <bool atOnce>
void claim(Visit& visit, Json::Value& guild) {
  constexpr int kService = 20083;
  claimMission(visit, atOnce ? kPrices.at(kService) : 0);
  if (visit.reply["code"] == agreed) credit(visit, guild, visit.reply["rewards"]);
}

const Offers atMissions({missions, 0, [](Visit& visit, Json::Value&, Json::Value& board) {
                           board["tasklist"] = guildMissions(visit);
                         }});
const Actions entered = {{"receivereward 38", "{}", forMembers<claim<false>>},
                         {"receivereward 39", "{}", forMembers<claim<false>>},
                         {"receivereward 40", "{}", forMembers<claim<true>>}};

}  // namespace
}  // namespace server::guilds

int server::levelOfMissionsHouse(const Visit& visit) {
  const Json::Value* guild = guilds::own(visit);
  return guild ? std::max(guilds::levelOf(*guild, guilds::missions), 1) : 1;
}

void server::claimLimitedAtOnce(Visit& visit) { guilds::forMembers<guilds::claim<true>>(visit); }
