/*
 * Answers the requests of the game's client. answerTo checks the sign-in, looks for a stored reply
 * to the same transaction, and otherwise lets carryOut run the handler and fill in the action's
 * JSON template. Handlers work through RequestContext, whose references lead to the request, the
 * player's role and the reply, so their changes take effect directly. Actions, greetings and
 * balances are kept in lists that grow as objects are constructed. Time is counted in game days,
 * which start kGameDayBegins seconds after midnight.
 */
#include "server/action.h"

#include <algorithm>
#include <stdexcept>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "server/people.h"

namespace server {
namespace {

// A static inside a function exists from its first use. A global one might not be constructed yet
// when another file registers its actions, since C++ leaves that order open.
std::map<std::string, Action>& registered() {
  static std::map<std::string, Action> actions;
  return actions;
}

Action find(const Json::Value& request) {
  const auto& all = registered();
  const std::string name = getStringValueFromJson(request["action"]);
  // A special entry goes before the general one: with the action "buy" and type 3, "buy 3" is
  // tried before "buy". An unknown name gives an Action without a handler.
  for (const Json::Value& which : {request["type"], request["levelid"], request["levelids"][0]})
    if (const auto action = all.find(name + " " + std::to_string(getIntValueFromJson(which, 0))); action != all.end())
      return action->second;
  const auto action = all.find(name);
  return action == all.end() ? Action{} : action->second;
}

/// Number of stored replies for each role. A client that missed a reply can ask for it again.
constexpr Json::ArrayIndex kRemembered = 50;

const Json::Value* findAnswer(const Json::Value& role, const Json::Value& transaction) {
  // A request without a transaction number matches nothing. The pointer leads into the role, so it
  // is valid only until the answers change.
  for (const auto& answer : role["answers"])
    if (!transaction.isNull() && answer["deed"] == transaction) return &answer["reply"];
  return nullptr;
}

/// Returns whether the client's last save still lists this transaction as unanswered.
bool isOpen(const Json::Value& role, const Json::Value& transaction) {
  const Json::Value& transactions = role["savedata"]["deeds"];
  // The save comes from the client and may have another form. jsoncpp doesn't allow access by key
  // to a value such as a number or an array.
  if (!transactions.isObject()) return false;
  const auto isIt = [&](const Json::Value& one) { return one.isObject() && one["deed"] == transaction; };
  return std::any_of(transactions["open"].begin(), transactions["open"].end(), isIt);
}

// The current points, which answerTo adds to a repeated reply.
const Balance points("point", [](const RequestContext& context) { return context.role["point"]; });

void remember(const RequestContext& context, const Json::Value& transaction, Json::Value reply) {
  for (const auto& [key, of] : Balance::all())
    // The balance may have changed by the time the reply is repeated.
    if (reply.get(key, {}) == of(context)) reply.removeMember(key);
  Json::Value& answers = context.role["answers"];
  if (answers.size() >= kRemembered) {
    // Looks for the oldest reply that the client no longer waits for. If all are still open, the
    // very first one goes, so the list never grows beyond the limit.
    Json::ArrayIndex oldest = 0;
    while (oldest < answers.size() && isOpen(context.role, answers[oldest]["deed"])) ++oldest;
    answers.removeIndex(oldest < answers.size() ? oldest : 0, nullptr);
  }
  Json::Value& answer = answers.append({});
  answer["deed"] = transaction;
  answer["reply"] = std::move(reply);
}

/// Returns the sum of points in a list of rewards, or in a single reward. Lists have three forms:
/// [{"A2": id, "A4": amount}, …], [{"attr": {"A2": id}, "num": amount}, …] and [id, amount, id, amount, …].
int pointsIn(const Json::Value& things) {
  if (things.isObject()) {
    // Decides which of the two object forms this is, and with it where the id and the amount are.
    const bool isWrapped = things.isMember("attr");
    const Json::Value& item = isWrapped ? things["attr"] : things;
    return number(item["A2"]) == ID_POINT_ ? number(things[isWrapped ? "num" : "A4"]) : 0;
  }
  // The first element decides the form of the whole list. In [ID_POINT_, 30, 5, 2] the amounts are
  // at the odd places, and only 30 follows the id of points, so the sum is 30.
  const bool isFlat = !things.empty() && things[0].isNumeric();
  int points = 0;
  for (Json::ArrayIndex i = 0; i < things.size(); ++i)
    if (!isFlat)
      points += pointsIn(things[i]);
    else if (i % 2 && number(things[i - 1]) == ID_POINT_)
      points += number(things[i]);
  return points;
}

// The two functions call each other, to any depth of the template.
void fillInMembers(Json::Value& object, const RequestContext& context);

void fillIn(Json::Value& value, const RequestContext& context) {
  if (value.isObject()) {
    fillInMembers(value, context);
  } else if (value.isArray()) {
    for (auto& member : value) fillIn(member, context);
  } else if (value.isString() && value.asString().starts_with("$")) {
    const std::string word = value.asString();
    // "$now+60" gives the time in a minute, as atoi reads "+60"; a plain "$now" adds 0. "$.x"
    // takes x from the request, and other words come from the role's profile. The inserted value
    // isn't searched for words again.
    if (word.starts_with("$now"))
      value = Json::Int64(context.now) + std::atoi(word.c_str() + 4);
    else if (word.starts_with("$."))
      value = context.request[word.substr(2)];
    else
      value = profileValue(context.role, word.substr(1));
  }
}

void fillInMembers(Json::Value& object, const RequestContext& context) {
  constexpr std::string_view kPerson = "$person.";
  // getMemberNames returns a copy, so members may be added and removed during the loop.
  for (const std::string& name : object.getMemberNames()) {
    if (name == "$people") {
      Json::Value list(Json::arrayValue);
      for (const Json::Value& role : people()) list.append(context.show(role, object[name]));
      // The whole object becomes a list with one entry for each person. Its other members are
      // dropped, and the loop must end because there are no members left.
      object = std::move(list);
      return;
    }
    if (name.starts_with(kPerson)) {
      // With "$person.id", the request's "id" tells whom to show. The filled-in members then take
      // the place of this one in the object.
      const Json::Value& role = findPerson(context.world, context.request[name.substr(kPerson.size())]);
      const Json::Value shown = context.show(role, object[name]);
      object.removeMember(name);
      for (const std::string& key : shown.getMemberNames()) object[key] = shown[key];
    } else {
      fillIn(object[name], context);
    }
  }
}

}  // namespace

std::string RequestContext::text(const char* key) const { return getStringValueFromJson(request[key]); }
int number(const Json::Value& value) { return getIntValueFromJson(value, 0); }
long timeIn(const Json::Value& value) { return getLongValueFromJson(value, 0); }

int RequestContext::number(const char* key) const { return getIntValueFromJson(request[key], 0); }
Json::Value RequestContext::show(Json::Value person, Json::Value shape) const {
  // Words about the role now mean the shown person, while "$.x" still reads the request of the
  // player who asks. Both parameters are copies, so the stored role and the template stay as they
  // are.
  fillIn(shape, {request, now, world, person, reply});
  return shape;
}
void RequestContext::say(const Json::Value& object) {
  for (const std::string& key : object.getMemberNames()) reply[key] = object[key];
}

// Only marks the reply. The handler has to return by itself.
void RequestContext::refuse(Code code, const char* text) { reply["code"] = code, reply["errorMsg"] = text; }

void RequestContext::runGeneralHandler() {
  // Lets the handler of "buy 3" do the work of "buy" as well. The general handler must not call
  // this, because it would find itself again without end.
  const auto usual = registered().find(text("action"));
  if (usual != registered().end() && usual->second.act) usual->second.act(*this);
}

bool RequestContext::pay(int points) {
  const int has = getIntValueFromJson(role["point"], 0);
  if (has < points) refuse(tooFewPoints, "点券不足");
  // With 100 points, a price of 30 leaves 70. If there are too few, the role isn't touched.
  if (has >= points) role["point"] = has - points;
  return has >= points;
}

void RequestContext::give(const char* key, const Json::Value& rewards) {
  reply[key] = rewards;
  // The reply shows all rewards, but only points are booked here. The prefix is needed because the
  // member function number hides the free one.
  if (const int points = pointsIn(rewards)) role["point"] = server::number(role["point"]) + points;
}

bool RequestContext::claim(const std::string& what) {
  // A jsoncpp value counts as true when it isn't null, so the mere presence of the entry means
  // claimed.
  if (role["claimed"][what]) return refuse(refused, "已领取"), false;
  return role["claimed"][what] = true, true;
}

// The request's "day" is a time in seconds. One from today or later isn't late, and claimedTime
// then uses the present.
bool RequestContext::isLate() const { return request.isMember("day") && dayOf(timeIn(request["day"])) < day(); }

long RequestContext::claimedTime() const { return isLate() ? timeIn(request["day"]) : now; }

Json::Int64 RequestContext::dayIn(const char* key) const {
  const long time = timeIn(request[key]);
  return time ? dayOf(time) : day();
}

tm RequestContext::dateOf(long time) {
  // Moves the clock back, so that the time between midnight and the start of the game day belongs
  // to the date before. The hour in the result is shifted as well.
  const time_t day = time - kGameDayBegins;
  tm date{};
  return *localtime_r(&day, &date);
}

Json::Int64 RequestContext::dayOf(long time) {
  tm local{};
  // Adds the offset from UTC, so that days change by local time, not at midnight in UTC.
  return (time + localtime_r(&time, &local)->tm_gmtoff - kGameDayBegins) / kSecondsPerDay;
}

Json::Int64 RequestContext::weekOf(Json::Int64 day) {
  constexpr Json::Int64 kDays = 7, kMonday = 4;  // day 0 was a Thursday
  // Weeks begin on Monday: days 4 to 10 give 1, and day 11 gives 2.
  return (day + kDays - kMonday) / kDays;
}

Json::Value& RequestContext::wonToday() {
  Json::Value& levels = role["savedata"]["firstpass"];
  // Compares with the stored day before the next line overwrites it. On a new day the list starts
  // empty.
  if (!levels.isArray() || role["day"] != day()) levels = Json::arrayValue;
  role["day"] = day();
  return levels;
}

Json::Value& RequestContext::today(Json::Value& kept) const {
  // An entry without a day counts as today's and keeps its content. One from another day is
  // emptied.
  if (kept.get("day", day()) != day()) kept = Json::objectValue;
  kept["day"] = day();
  return kept;
}

Json::Value RequestContext::spotLeftIn(const std::string& level) {
  const Json::Value& left = role["lvdata"][level];
  // Null unless the level may still be entered and has saved data.
  const bool canGoOn = left.isObject() && getIntValueFromJson(left["canenter"], 0) && left["spotdata"].isObject();
  return canGoOn ? left["spotdata"] : Json::Value();
}

Json::Value thing(int id, int amount) {
  Json::Value one;
  one["A2"] = id, one["A4"] = amount;
  return one;
}
Json::Value things(std::initializer_list<std::pair<int, int>> all) {
  Json::Value list(Json::arrayValue);
  for (const auto& [id, amount] : all)
    if (id) list.append(thing(id, amount));
  return list;
}

Json::Int64 nextEvening(long after, int hour, long lasts) {
  tm evening{};
  localtime_r(&after, &evening);
  evening.tm_hour = hour, evening.tm_min = evening.tm_sec = 0;
  // With hour 20 and lasts 3600, a call at 20:30 still gives today's 20:00, and from 21:00 on it
  // gives tomorrow's. mktime turns a 32nd into the next month, and -1 makes it work out summer
  // time for the new date.
  if (std::mktime(&evening) + lasts <= after) ++evening.tm_mday, evening.tm_isdst = -1;
  return std::mktime(&evening);
}

Actions::Actions(std::initializer_list<Action> own) {
  for (const Action& action : own)
    if (!registered().emplace(action.name, action).second)
      throw std::logic_error("two files in server/actions/ answer to " + action.name);
}

const std::map<std::string, Action>& Actions::all() { return registered(); }

std::vector<void (*)(RequestContext&)>& Greeting::all() {
  static std::vector<void (*)(RequestContext&)> greetings;
  return greetings;
}

std::vector<std::pair<const char*, Json::Value (*)(const RequestContext&)>>& Balance::all() {
  static std::vector<std::pair<const char*, Json::Value (*)(const RequestContext&)>> registered;
  return registered;
}

static Json::Value carryOut(RequestContext& context, const Action& action) {
  // Holds for any value that isn't null. The action itself isn't run.
  if (context.request["again"])
    context.refuse(refused, "没有这笔交易");  // the client only asks what has become of an earlier request
  else if (action.act)
    action.act(context);
  // Filled in after the handler has run, so the template shows the role as changed. What the
  // handler wrote into the reply wins over the template.
  Json::Value whole = *parseJson(action.answer);
  fillIn(whole, context);  // only the template: the rest may contain text from players
  for (const auto& key : context.reply.getMemberNames()) whole[key] = context.reply[key];
  return whole;
}

/// Carries out each transaction only once. A repeated request with the same number gets the stored reply.
Json::Value answerTo(const Json::Value& request, long now, World& world) {
  const std::string name = getStringValueFromJson(request["action"]);
  const Action action = find(request);
  // Takes the place of the role if the request's id is unknown, as it may be for "register".
  // Changes to it are lost.
  Json::Value reply, nobody;
  reply["code"] = agreed;
  reply["servicetime"] = Json::Int64(now);
  Json::Value* own = world.findRole(request["rid"]);
  RequestContext context{request, now, world, own ? *own : nobody, reply};
  if (name != "register" && !world.isSignedIn(request)) {
    context.refuse(thrownOut, "您的账号在别处登录");
    return reply;
  }
  World::storeUserData(request, context.role);
  const Json::Value& transaction = request["deed"];
  if (const Json::Value* said = findAnswer(context.role, transaction)) {
    // Current balances come first, so a value that was stored on purpose under the same key
    // replaces them. The time of the server stays the present one.
    for (const auto& [key, of] : Balance::all())
      if (const Json::Value left = of(context)) reply[key] = left;
    for (const auto& key : said->getMemberNames())
      if (key != "servicetime") reply[key] = (*said)[key];
  } else {
    reply = carryOut(context, action);
    // A refusal of a repeated request is stored, too. Otherwise the delayed first one could still be carried out after
    // the player was told that it failed.
    if (transaction && (reply["code"] == agreed || request["again"])) remember(context, transaction, reply);
  }
  world.store();
  return reply;
}

}  // namespace server
