#pragma once
#include "Classes/lib/server_time.h"
#include "server/action.h"

// Guilds are in `World::shared`, by number:
//   {"7": {"gid", "gname", "prosperity", "exp": towards the next level, "minpower" and "verify": for applicants,
//          "members": {rid: {"position", "contribution", …}}, "applicants": {rid: time}, "timeline": […],
//          "buildings": {id: {"level", "until": end of the works, "shields"}}, "stock": {item: amount},
//          "invasion": {"begin", "end", "building"},
//          "war": {"against": a guild, "begin", "until", "fought": {rid: result}, "winner", "winners": of each team},
//          "formerWar": the war before}}
// Only the guild that has declared a war has its "war". A role has its "gid". It keeps the skills that it has improved
// at an altar, but they only count while it is in a guild.
//
// Scripts change the guild of a role with `role {"guild": {…}}`. Besides the members above, it can have:
//   "gname": founds a guild if the role has none
//   "levels", "stock": {id: level of a building, or amount of an item}
//   "invasion", "battles": seconds until an invasion, or the battles for islands
//   "joined": new members, such as [900001, …]
//   "position", "contribution": of the role in the guild
//   "war": {"against": 3}; with "in": 60, "for": 30 it begins in a minute, and ends half a minute later

namespace server::guilds {

/// Ids of buildings with a function of their own. `buildings()` returns all.
enum Building : int { hall = 601000, bless, missions, store, warehouse, dungeon, altar };
enum Position : int { president = 1, elder, ordinary, vicePresident = 7, builder };

// --- Dates of wars

constexpr long kHalfDay = kSecondsPerDay / 2;
enum Weekday : int { sunday, saturday = 6 };
/// Returns the next noon on a day of the week.
long noonOf(Weekday day, long after);

// --- Finding a guild

/// Returns a guild in its current state, or null if there is none with this number.
Json::Value* find(const RequestContext& context, int gid);
/// Returns the guild of the player who sent the request, or null.
Json::Value* own(const RequestContext& context);
bool isOwn(const RequestContext& context, const Json::Value& guild);
/// Makes a handler for an action that only members can request:
///   {"gtimeline", "{}", forMembers<tellNews>}
template <void (*act)(RequestContext&, Json::Value& guild)>
void forMembers(RequestContext& context) {
  Json::Value* guild = own(context);
  guild ? act(context, *guild) : context.refuse(refused, "您不在仙盟中");
}
/// Returns all guilds, the most prosperous first.
std::vector<Json::Value*> byRank(const RequestContext& context);

// --- Founding, joining and leaving: founding.cpp

Json::Value& all(const RequestContext& context);  ///< by number
/// Founds a guild. The player who sent the request is its president.
Json::Value& found(const RequestContext& context, const std::string& name);
void join(const RequestContext& context, Json::Value& guild, int rid, Position position = ordinary);
/// Removes a member. A guild without members is deleted.
void leave(const RequestContext& context, Json::Value& guild, int rid);
void note(const RequestContext& context, Json::Value& guild, int rid, const char* deed);

// --- Descriptions for replies: telling.cpp

Json::Value describe(const RequestContext& context, Json::Value& guild);
Json::Value describeTown(const RequestContext& context, Json::Value& guild);
Json::Value describeForMembers(const RequestContext& context, Json::Value& guild);
/// Replies with the player's guild and permissions, or with a list of guilds if the player has none.
void tellOwn(RequestContext& context);
/// Replies with a guild's town and the characters in it.
void tellTown(RequestContext& context, Json::Value& guild);
/// Copies the description of a guild into the reply itself. `type` is `changed` if the client's data was out of date.
void tellAll(RequestContext& context, Json::Value& guild, int type);
enum Type : int { done = 1, changed, asksBack };
int presidentOf(const Json::Value& guild);
Json::Value membersOf(const RequestContext& context, const Json::Value& guild);
Json::Value applicantsOf(const RequestContext& context, const Json::Value& guild);
Json::Value listOf(const RequestContext& context, int from = 0, int count = 10);  ///< by rank

// --- The player as a member

Json::Value& self(const RequestContext& context, Json::Value& guild);
/// Returns data of a guild or member that is cleared when a new game day begins.
inline Json::Value& today(const RequestContext& context, Json::Value& keeper) { return context.today(keeper["today"]); }
/// Takes a price in points or contribution. Returns false, with an error in the reply, if the player has too little.
/// The client subtracts all other currencies.
bool take(RequestContext& context, Json::Value& guild, const Json::Value& price);
/// Adds contribution to a member.
void earn(Json::Value& member, int contribution);
/// Adds the contribution among `things` to the player's balance. `things` is an item or a list of items.
void credit(RequestContext& context, Json::Value& guild, const Json::Value& things);
/// Rewards the player, and raises the guild's prosperity.
void give(RequestContext& context, Json::Value& guild, const Json::Value& things, int prosperity = 0);

// --- Buildings: works.cpp

/// Registers what a building's board shows, and how often a day all members together can use the building:
///   const Offers atStore({store, 20, [](RequestContext& context, Json::Value& guild, Json::Value& board) { … }});
struct Offers {
  struct Entry {
    int building;
    int timesADay;  ///< 0: unlimited
    void (*show)(RequestContext& context, Json::Value& guild, Json::Value& board);
    int service = 0;  ///< number of the service that sells more uses today
  };
  explicit Offers(Entry entry) { all().emplace(entry.building, entry); }
  static std::map<int, Entry>& all() {
    static std::map<int, Entry> registered;
    return registered;
  }
};
std::vector<int> buildings();                         ///< ids of all buildings with a function
int levelOf(const Json::Value& guild, int building);  ///< 0 before it is built
int expFor(int level);                                ///< experience that the hall needs for the next level
/// Returns whether a building exists. If not, the reply contains an error.
bool isBuilt(RequestContext& context, const Json::Value& guild, int building);
/// Returns whether members can use a building again today. If not, the reply contains an error.
bool isLeft(RequestContext& context, Json::Value& guild, int building);
void useOnce(const RequestContext& context, Json::Value& guild, int building);
/// Updates a guild to the current time: ends works, begins and ends invasions.
void goOn(const RequestContext& context, Json::Value& guild);
Json::Value describeBuilding(const RequestContext& context, Json::Value& guild, int building);
Json::Value describeBoard(RequestContext& context, Json::Value& guild, int building);
Json::Value describeBuildings(const RequestContext& context, Json::Value& guild);

// --- Invasions: defence.cpp

enum Attack : int { atPeace, attacked, shielded = 3 };
Attack attackOn(const RequestContext& context, const Json::Value& guild, int building);
/// Ends an invasion whose time is over, and plans the next one. Returns the end of the one that is over, or now.
long invade(const RequestContext& context, Json::Value& guild);

// --- Wars: wars.cpp

/// Returns the number of the guild's war, which is the "gid" of the guild that has declared it. A war keeps its number
/// for half a day after its end. Returns 0 at peace.
int warOf(const RequestContext& context, const Json::Value& guild);
/// Returns the begin and the end of the guild's war, or zeros at peace.
std::pair<long, long> timesOfWar(const RequestContext& context, const Json::Value& guild);
void setWar(Json::Value& guild, int against, long begin, long seconds = kSecondsPerDay);
/// Declares a war for this week's Saturday. Returns false, with an error in the reply, if it is too late, or if one of
/// the guilds is at war. But a built-in guild can be in several wars.
bool declareWar(RequestContext& context, Json::Value& guild, int against);

// --- Teams and squads: lineups.cpp

/// Replies with the guild's five teams for a war, and with all members.
void showDeployment(RequestContext& context, Json::Value& guild);
/// Returns the description of a character for line-ups.
Json::Value describeFighter(const RequestContext& context, const Json::Value& role);
/// Returns the squad for an island; all ready members if none was chosen.
Json::Value squadFor(const RequestContext& context, const Json::Value& guild, int island);

// --- Islands that guilds hold: islands.cpp

/// Returns the state of the islands, after all battles that are due:
///   {"begin": of this week's battles, "fought": number of all battles so far,
///    "islands": [{"host": the guild that holds it, "applied": guilds that want it, "battles": this week's, after the
///                 fights, "former": last week's}]}
Json::Value& islands(const RequestContext& context);
/// Decides a battle for an island, and returns it without its "battleid": recordings.cpp.
Json::Value fight(const RequestContext& context, int island, const Json::Value& host, const Json::Value& challenger);

// --- Altar and letters

/// Returns how much the altar has improved the skills of the player's hero: altar.cpp.
Json::Value skillsPlus(const RequestContext& context);
/// Returns the number of unanswered letters from other guilds: letters.cpp.
int lettersWaiting(const Json::Value& guild);

}  // namespace server::guilds
