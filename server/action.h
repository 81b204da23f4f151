#pragma once
#include <json/value.h>

#include <ctime>
#include <initializer_list>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/lib/reply_codes.h"
#include "server/world.h"

namespace server {

using codes::Code;
using enum codes::Code;

/// The context of one request: its fields, the time, the sender's role and the reply.
struct RequestContext {
  const Json::Value& request;
  const long now;
  World& world;
  Json::Value& role;  // the sender's role; a temporary empty one if the sender has none
  Json::Value& reply;

  std::string text(const char* key) const;
  int number(const char* key) const;
  /// Runs the action's general handler, from a handler that is registered for one type or level.
  void runGeneralHandler();
  /// Returns `shape` filled with the values of another role.
  Json::Value show(Json::Value person, Json::Value shape) const;
  /// Copies the members of `object` into the reply.
  void say(const Json::Value& object);
  void refuse(Code code, const char* text);
  bool pay(int points);  ///< false, with an error in the reply, if the player has too few
  /// Copies rewards into the reply, under `key`. Adds points among them to the role. The client adds everything else,
  /// except for contribution: call `guilds::credit` for it.
  void give(const char* key, const Json::Value& rewards);
  /// Marks a one-time reward as claimed. Returns false, with an error in the reply, if it was claimed before.
  bool claim(const std::string& what);
  tm date() const { return dateOf(now); }         ///< date of the game day; its hours count from 5:00
  Json::Int64 day() const { return dayOf(now); }  ///< number of the game day, which begins at 5:00
  static tm dateOf(long time);
  static Json::Int64 dayOf(long time);
  /// Returns the number of the week, which begins on Monday at 5:00.
  Json::Int64 week() const { return weekOf(day()); }
  static Json::Int64 weekOf(Json::Int64 day);
  /// Returns whether the request names an earlier game day in "day". Then its first attempt was lost on that day.
  bool isLate() const;
  /// Returns the request's "day" if it is an earlier one, else the current time. Use it for daily rewards.
  long claimedTime() const;
  Json::Int64 claimedDay() const { return dayOf(claimedTime()); }
  /// Returns the game day of a time in the request, such as "entrytime", or today if the request has none.
  Json::Int64 dayIn(const char* key) const;
  Json::Value& wonToday();  ///< ids of the levels that the player has won today
  /// Returns `kept`, cleared if it is from an earlier day. Its "day" is the current one.
  Json::Value& today(Json::Value& kept) const;
  Json::Value& today(const char* name) const { return today(role[name]); }
  /// Returns the player's checkpoint in a level, or null.
  Json::Value spotLeftIn(const std::string& level);
};

/// Returns a JSON value as a number, even if it is a string. Returns 0 if it is missing.
int number(const Json::Value& value);
long timeIn(const Json::Value& value);
/// Returns the id of the role that has sent the request.
inline int ridOf(const RequestContext& context) { return number(context.role["rid"]); }
/// Returns an item as JSON: its id in "A2", its amount in "A4". Prices and rewards have this form, too.
Json::Value thing(int id, int amount);
Json::Value things(std::initializer_list<std::pair<int, int>> all);
/// Returns the start of a daily event: of the one that is on at `after`, else of the next one. `lasts` is in seconds.
Json::Int64 nextEvening(long after, int hour, long lasts);

/// An action that clients can request, and the server's reply to it.
struct Action {
  /// The request's "action". A type or level may follow, to handle only such requests: "levelenter 700114".
  std::string name;
  /// The reply, without "code" and "servicetime", as JSON. "$now" and "$now+60" stand for a time, "$point" for a value
  /// of the sender's role, "$.levelid" for a field of the request. {"$people": ["$rid", "$power"]} becomes a list of
  /// all built-in characters (people.h), each in that shape. {"$person.frid": {"name": "$username"}} becomes values of
  /// the role whose id is the request's "frid".
  const char* answer = "{}";
  void (*act)(RequestContext&) = nullptr;  ///< changes the world, and adds to the reply; may be null
};

/// Registers the actions of a file in actions/:
///   const Actions mail{{"mail", R"({"mails": []})"}, {"maildelete", "{}", deleteMail}};
struct Actions {
  Actions(std::initializer_list<Action> own);
  static const std::map<std::string, Action>& all();
};

/// Registers a function that adds to the reply when a player enters the game with a role, such as whether there are
/// letters:
///   const Greeting mark([](RequestContext& context) { context.reply["mailmark"] = !context.role["mails"].empty(); });
struct Greeting {
  enum Kind { says, sendsLetters };  ///< functions that send letters run before all others
  explicit Greeting(void (*say)(RequestContext&), Kind kind = says) {
    all().insert(kind == sendsLetters ? all().begin() : all().end(), say);
  }
  static std::vector<void (*)(RequestContext&)>& all();
};

/// Registers a currency whose balance the server keeps. A repeated reply gets the current balance.
///   const Balance points("point", [](const RequestContext& context) { return context.role["point"]; });
struct Balance {
  Balance(const char* key, Json::Value (*of)(const RequestContext&)) { all().emplace_back(key, of); }
  static std::vector<std::pair<const char*, Json::Value (*)(const RequestContext&)>>& all();
};

/// Handles a request: changes the world, and returns the reply. The reply to an unknown action only has "code" and
/// "servicetime", which ends the client's wait.
Json::Value answerTo(const Json::Value& request, long now, World& world);

}  // namespace server
