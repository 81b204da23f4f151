#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// The map of all guilds. Their wars: wars.cpp.

namespace server::guilds {
namespace {

void showMap(Visit& visit) {
  constexpr int kAll = 1000;
  tellOwn(visit);
  visit.reply["list"] = listOf(visit, 0, kAll);
}

/// The reply itself is that guild.
void showGuild(Visit& visit) {
  Json::Value* guild = find(visit, visit.number("gid"));
  if (!guild) return visit.refuse(refused, "该仙盟已经不在了");
  visit.say(describe(visit, *guild));
  visit.reply["my_warid"] = own(visit) ? warOf(visit, *own(visit)) : 0;
}

/// A guild that stands above, or isn't on the map, pays. The other one agrees at once.
void challenge(Visit& visit, Json::Value& guild) {
  constexpr int kService = 20104;
  if (!declareWar(visit, guild, visit.number("target_gid"))) return;
  if (visit.request["need_cost"].asBool()) visit.reply["price"] = thing(ID_GUILD_DECLARE_, kPrices.at(kService));
}

const Actions entered = {
    {"gdomain", "{}", showMap}, {"gdomaindetail", "{}", showGuild}, {"gdeclarewar", "{}", forMembers<challenge>}};

}  // namespace
}  // namespace server::guilds
