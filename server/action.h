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

/// A request, while the server thinks about it.
struct RequestContext {
  const Json::Value& request;
  const long now;
  World& world;
  Json::Value& role;  // who asks; an empty one that nobody keeps when he has none
  Json::Value& reply;

  std::string text(const char* key) const;
  int number(const char* key) const;
  /// For an action that counts for one level: what happens in all others.
  void actAsUsual();
  /// What an answer of that shape says of somebody else's role.
  Json::Value show(Json::Value person, Json::Value shape) const;
  /// The reply itself is that, beside what it says already.
  void say(const Json::Value& object);
  void refuse(Code code, const char* text);
  bool pay(int points);  ///< false when he hasn't got them
  /// Rewards the player: the reply lists that under `key`. The server counts points, the game counts everything else.
  void give(const char* key, const Json::Value& rewards);
  /// He gets that only once: false, and he reads so, when he has had it.
  bool claim(const std::string& what);
  tm date() const { return dateOf(now); }         ///< today's; a day begins at five
  Json::Int64 day() const { return dayOf(now); }  ///< its number
  static tm dateOf(long time);
  static Json::Int64 dayOf(long time);
  /// Returns the number of the week, which begins on Monday at five.
  Json::Int64 week() const;
  /// Whether the player claims a reward of a day that is over: the request has been lost.
  bool isLate() const;
  /// Returns a time on the day that the request names in "day", or now. Use it for what can be claimed once a day.
  long claimedTime() const;
  Json::Int64 claimedDay() const { return dayOf(claimedTime()); }
  Json::Value& wonToday();  ///< levels
  /// What is kept there for a day: beside "day" it is empty when the next one begins.
  Json::Value& today(Json::Value& kept) const;
  Json::Value& today(const char* name) const { return today(role[name]); }
  /// Where he has left a level in which he can go on; null when there is none.
  Json::Value spotLeftIn(const std::string& level);
};

/// What a reply or a save says there; 0 where it says none.
int number(const Json::Value& value);
long timeIn(const Json::Value& value);
/// Whoever asks.
inline int ridOf(const RequestContext& context) { return number(context.role["rid"]); }
/// An item and its amount, as players have them: goods, prices, gifts.
Json::Value thing(int id, int amount);
Json::Value things(std::initializer_list<std::pair<int, int>> all);
/// What begins at that hour and lasts so many seconds: the next one that isn't over by then.
Json::Int64 nextEvening(long after, int hour, long lasts);

/// What the server can be asked for.
struct Action {
  std::string name;  ///< with the request's "type" or level it counts for that alone: "levelenter 700114"
  /// What it says beside "code" and "servicetime", as JSON. "$now" and "$now+60" stand for a time, "$point" for what
  /// the role has, "$.levelid" for what the request says. {"$people": ["$rid", "$power"]} is a list of all who live
  /// here (people.h), each in that shape; {"$person.frid": {"name": "$username"}} speaks of him whom the request names
  /// there.
  const char* answer = "{}";
  void (*act)(RequestContext&) = nullptr;  ///< what it changes, and says of that
};

/// Each file in actions/ enters its own:
///   const Actions mail{{"mail", R"({"mails": []})"}, {"maildelete", "{}", deleteMail}};
struct Actions {
  Actions(std::initializer_list<Action> own);
  static const std::map<std::string, Action>& all();
};

/// What it says besides when a player comes in, together with his role: whether there are letters, what goes on today.
///   const Greeting mark([](RequestContext& context) { context.reply["mailmark"] = !context.role["mails"].empty(); });
struct Greeting {
  enum Kind { says, sendsLetters };  ///< letters are sent before anything is said
  explicit Greeting(void (*say)(RequestContext&), Kind kind = says) {
    all().insert(kind == sendsLetters ? all().begin() : all().end(), say);
  }
  static std::vector<void (*)(RequestContext&)>& all();
};

/// What he has left of a currency that is counted here. An answer that is said again, since it got lost, says that
/// anew.
///   const Balance points("point", [](const RequestContext& context) { return context.role["point"]; });
struct Balance {
  Balance(const char* key, Json::Value (*of)(const RequestContext&)) { all().emplace_back(key, of); }
  static std::vector<std::pair<const char*, Json::Value (*)(const RequestContext&)>>& all();
};

/// What the server says to a request at that time, and what that changes in the world. An action that it doesn't know
/// gets no more than "code" and "servicetime", which ends the client's wait.
Json::Value answerTo(const Json::Value& request, long now, World& world);

}  // namespace server
