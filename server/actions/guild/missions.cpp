/*
 * Lets members claim the rewards of guild missions, normally or at once for a price, and adds the
 * missions to the board of the guild's missions building.
 */
#include "server/missions.h"

#include <algorithm>

#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// Missions for the guild. They work like all others, but their rewards include contribution, which the server counts.

namespace server::guilds {
namespace {

template <bool atOnce>
void claim(RequestContext& context, Json::Value& guild) {
  constexpr int kService = 20083;
  claimMission(context, atOnce ? kPrices.at(kService) : 0);
  // claimMission has to run first, since it leaves the result and the rewards in the reply. A
  // refused claim earns no contribution.
  if (context.reply["code"] == agreed) credit(context, guild, context.reply["rewards"]);
}

const Offers atMissions({missions, 0, [](RequestContext& context, Json::Value&, Json::Value& board) {
                           board["tasklist"] = guildMissions(context);
                         }});
const Actions registration = {{"receivereward 38", "{}", forMembers<claim<false>>},
                              {"receivereward 39", "{}", forMembers<claim<false>>},
                              {"receivereward 40", "{}", forMembers<claim<true>>}};

}  // namespace
}  // namespace server::guilds

int server::levelOfMissionsHouse(const RequestContext& context) {
  const Json::Value* guild = guilds::own(context);
  // The level is at least 1, even without a guild or with a building at level 0.
  return guild ? std::max(guilds::levelOf(*guild, guilds::missions), 1) : 1;
}

void server::claimLimitedAtOnce(RequestContext& context) { guilds::forMembers<guilds::claim<true>>(context); }
