#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// The map of all guilds. Their wars: wars.cpp.

namespace server::guilds {
namespace {

void showMap(RequestContext& context) {
  constexpr int kAll = 1000;
  tellOwn(context);
  context.reply["list"] = listOf(context, 0, kAll);
}

/// Copies the description of a guild into the reply.
void showGuild(RequestContext& context) {
  Json::Value* guild = find(context, context.number("gid"));
  if (!guild) return context.refuse(refused, "该仙盟已经不在了");
  context.say(describe(context, *guild));
  context.reply["my_warid"] = own(context) ? warOf(context, *own(context)) : 0;
}

/// Declares war on a guild, which agrees at once. If the player's guild ranks higher, it pays declaration tokens.
void challenge(RequestContext& context, Json::Value& guild) {
  constexpr int kService = 20104;
  if (!declareWar(context, guild, context.number("target_gid"))) return;
  if (context.request["need_cost"].asBool()) context.reply["price"] = thing(ID_GUILD_DECLARE_, kPrices.at(kService));
}

const Actions registration = {
    {"gdomain", "{}", showMap}, {"gdomaindetail", "{}", showGuild}, {"gdeclarewar", "{}", forMembers<challenge>}};

}  // namespace
}  // namespace server::guilds
