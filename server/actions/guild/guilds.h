#pragma once
#include "Classes/lib/server_time.h"
#include "server/action.h"

// Guilds belong to no role. They lie in `World::shared`, by their numbers:
//   {"7": {"gid", "gname", "prosperity", "exp": towards its next level, "minpower", "verify": whom it takes,
//          "members": {rid: {"position", "contribution", …}}, "applicants": {rid: since when}, "timeline": […],
//          "buildings": {id: {"level", "until": when it has one more, "shields"}}, "stock": {item: amount},
//          "invasion": {"begin", "end", "building"},
//          "war": {"against": a guild, "begin", "until", "fought": {rid: how that ended}, "winner" and each team's
//          "winners": once it is decided}: for who has declared it, "formerWar": the one before}}
// A role has its "gid". What it has learnt at an altar is its own, too, but helps it only while it is in a guild.
//
// Scripts change the guild of a role with `role {"guild": {…}}`: "levels" of buildings and "stock" by their ids, an
// "invasion" in so many seconds, who has "joined" it ([900001, …]), his "position" and "contribution", and all else
// as it stands above. {"war": {"against": 3}} is a war with the third guild; with "in": 60, "for": 30 it begins in a
// minute and is soon over. "battles": 60 are those for islands, in a minute. With a "gname" he founds one if he has
// none.

namespace server::guilds {

/// Those that this server knows more of; `buildings()` are all there are.
enum Building : int { hall = 601000, bless, missions, store, warehouse, dungeon, altar };
enum Position : int { president = 1, elder, ordinary, vicePresident = 7, builder };

// --- When they fight

constexpr long kHalfDay = kSecondsPerDay / 2;
enum Weekday : int { sunday, saturday = 6 };
/// The next noon of such a day.
long noonOf(Weekday day, long after);

// --- Which guild

/// As it is now; null when there is none of that number.
Json::Value* find(const RequestContext& context, int gid);
/// Of whoever asks; null when he has none.
Json::Value* own(const RequestContext& context);
bool isOwn(const RequestContext& context, const Json::Value& guild);
/// For an action that only members can ask for:
///   {"gtimeline", "{}", forMembers<tellNews>}
template <void (*act)(RequestContext&, Json::Value& guild)>
void forMembers(RequestContext& context) {
  Json::Value* guild = own(context);
  guild ? act(context, *guild) : context.refuse(refused, "您不在仙盟中");
}
/// The most prosperous first.
std::vector<Json::Value*> byRank(const RequestContext& context);

// --- Who comes and goes: founding.cpp

Json::Value& all(const RequestContext& context);  ///< by number
/// By whoever asks.
Json::Value& found(const RequestContext& context, const std::string& name);
void join(const RequestContext& context, Json::Value& guild, int rid, Position position = ordinary);
/// With the last one the guild goes, too.
void leave(const RequestContext& context, Json::Value& guild, int rid);
void note(const RequestContext& context, Json::Value& guild, int rid, const char* deed);

// --- What is said of it: telling.cpp

Json::Value describe(const RequestContext& context, Json::Value& guild);
Json::Value describeTown(const RequestContext& context, Json::Value& guild);
Json::Value describeForMembers(const RequestContext& context, Json::Value& guild);
/// "ginfo" and what stands beside it; the list of guilds for somebody who has none.
void tellOwn(RequestContext& context);
/// Whom and what he meets there.
void tellTown(RequestContext& context, Json::Value& guild);
/// The reply itself is the guild: it has changed since he looked ("type" 2), or by what he has done.
void tellAll(RequestContext& context, Json::Value& guild, int type);
enum Type : int { done = 1, changed, asksBack };
int presidentOf(const Json::Value& guild);
Json::Value membersOf(const RequestContext& context, const Json::Value& guild);
Json::Value applicantsOf(const RequestContext& context, const Json::Value& guild);
Json::Value listOf(const RequestContext& context, int from = 0, int count = 10);  ///< by rank

// --- Whoever asks, as its member

Json::Value& self(const RequestContext& context, Json::Value& guild);
/// What is counted there until the next day begins.
inline Json::Value& today(const RequestContext& context, Json::Value& keeper) { return context.today(keeper["today"]); }
/// In whichever currency; he reads it when he has too little. Spirit and things are his phone's business.
bool take(RequestContext& context, Json::Value& guild, const Json::Value& price);
/// For what he has done for his guild.
void earn(Json::Value& member, int contribution);
/// What he is given, a thing or a list of them, may be contribution.
void credit(RequestContext& context, Json::Value& guild, const Json::Value& things);
/// The same as his "reward"; and what the guild gains by that.
void give(RequestContext& context, Json::Value& guild, const Json::Value& things, int prosperity = 0);

// --- Buildings: works.cpp

/// What its board shows besides, and how often a day all together may have something there. Each file enters its own:
///   const Offers atStore({store, 20, [](RequestContext& context, Json::Value& guild, Json::Value& board) { … }});
struct Offers {
  struct Entry {
    int building;
    int timesADay;  ///< 0: that isn't counted
    void (*show)(RequestContext& context, Json::Value& guild, Json::Value& board);
    int service = 0;  ///< lets all go on today
  };
  explicit Offers(Entry entry) { all().emplace(entry.building, entry); }
  static std::map<int, Entry>& all() {
    static std::map<int, Entry> entered;
    return entered;
  }
};
std::vector<int> buildings();                         ///< that a guild can have
int levelOf(const Json::Value& guild, int building);  ///< 0: not built yet
int expFor(int level);                                ///< what the hall needs to leave it
/// Else he reads that it isn't.
bool isBuilt(RequestContext& context, const Json::Value& guild, int building);
/// Whether all together may have more there today; else he reads that they can't.
bool isLeft(RequestContext& context, Json::Value& guild, int building);
void useOnce(const RequestContext& context, Json::Value& guild, int building);
/// Works end, monsters come and go.
void goOn(const RequestContext& context, Json::Value& guild);
Json::Value describeBuilding(const RequestContext& context, Json::Value& guild, int building);
Json::Value describeBoard(RequestContext& context, Json::Value& guild, int building);
Json::Value describeBuildings(const RequestContext& context, Json::Value& guild);

// --- Invasions: defence.cpp

enum Attack : int { atPeace, attacked, shielded = 3 };
Attack attackOn(const RequestContext& context, const Json::Value& guild, int building);
/// Each evening, unless a script wants them earlier. Since when they have gone again, or now.
long invade(const RequestContext& context, Json::Value& guild);

// --- Wars: wars.cpp

/// The number of the one that it is in; 0: none.
int warOf(const RequestContext& context, const Json::Value& guild);
/// From when to when it goes; 0 at peace.
std::pair<long, long> timesOfWar(const RequestContext& context, const Json::Value& guild);
void setWar(Json::Value& guild, int against, long begin, long seconds = kSecondsPerDay);
/// For this week's Saturday. False, and he reads why, when it's too late for that, or a player's guild has a war.
bool declareWar(RequestContext& context, Json::Value& guild, int against);

// --- Who fights: lineups.cpp

/// Its five teams, and who may be in them.
void showDeployment(RequestContext& context, Json::Value& guild);
/// As line-ups show him.
Json::Value describeFighter(const RequestContext& context, const Json::Value& role);
/// Whom it sends there; all who are ready if it hasn't chosen anybody.
Json::Value squadFor(const RequestContext& context, const Json::Value& guild, int island);

// --- Islands, for which they fight: islands.cpp

/// As they are now:
///   {"begin": this week's battles, "fought": how many there have ever been,
///    "islands": [{"host": who has it, "applied": guilds that want it, "battles": this week's, once they are fought,
///                 "former": last week's}]}
Json::Value& islands(const RequestContext& context);
/// One of those battles, but for its "battleid": recordings.cpp.
Json::Value fight(const RequestContext& context, int island, const Json::Value& host, const Json::Value& challenger);

// --- What only some know

/// How much harder his skills hit: altar.cpp.
Json::Value skillsPlus(const RequestContext& context);
/// Of other guilds, without an answer: letters.cpp.
int lettersWaiting(const Json::Value& guild);

}  // namespace server::guilds
