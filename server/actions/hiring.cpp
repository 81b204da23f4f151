/*
 * Offers other characters' heroes for a price, keeps the one a player has hired, and lends it for
 * a level. hire() stores its rid in the role. sendHired() then notes in the level's entry whether
 * it comes along, and adds its profile to the reply. When the fight is over, dismissHired() gets
 * the noted rid and makes room for the next hire.
 */
#include "Classes/lib/json.h"
#include "server/entries.h"
#include "server/hired.h"
#include "server/people.h"
#include "server/prices.h"

// Hiring the heroes of other characters. A role stores "hirings" for a day: {"times", "lists"}; and "hire" for good:
// {"rid", "log"}.

namespace server {
namespace {

constexpr int kTimes = 3, kOffered = 4;  // hires a day, and heroes in a list
constexpr const char* kShown = R"({"rid": "$rid", "roleid": "$roleid", "username": "$username", "power": "$power",
    "rolelv": "$rolelv", "equips": "$equips", "suitid": "$suitid", "weaponid": "$weaponid"})";

// A hero of level 35 costs 20 + 35 = 55.
int priceOf(const Json::Value& person) { return 20 + profileValue(person, "rolelv").asInt(); }

Json::Value show(const RequestContext& context, const Json::Value& person) {
  Json::Value shown = context.show(person, *parseJson(kShown));
  shown["price"] = priceOf(person);
  return shown;
}

/// Replies with the heroes for hire. They depend on the day and on the number of refreshes.
void tellHeroes(RequestContext& context) {
  const Json::Value& day = context.today("hirings");
  // Each refresh moves on by a block of four, and the index wraps around at the end of people().
  // On day 10 with one refresh, the list starts at (1 + 10) * 4 = 44 and has the heroes 44 to 47.
  const Json::ArrayIndex first = static_cast<Json::ArrayIndex>(day["lists"].asInt() + day["day"].asInt()) * kOffered;
  Json::Value& list = context.reply["list"] = Json::arrayValue;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i) list.append(show(context, people()[(first + i) % people().size()]));
  context.reply["refreshtimes"] = day["lists"];
}

void list(RequestContext& context) {
  tellHeroes(context);
  context.reply["remainhiretimes"] = kTimes - context.today("hirings")["times"].asInt();
  if (const Json::Value& rid = context.role["hire"]["rid"])
    context.reply["hirerole"] = show(context, findPerson(context.world, rid));
}

void refresh(RequestContext& context) {
  constexpr int kOtherHeroes = 20062;
  Json::Value& lists = context.today("hirings")["lists"];
  // The first refresh of a day is free. If a later one can't be paid, the count stays, and so does
  // the list.
  if (lists.asInt() > 0 && !context.pay(kPrices.at(kOtherHeroes))) return;
  lists = lists.asInt() + 1;
  tellHeroes(context);
  context.reply["point"] = context.role["point"];
}

void hire(RequestContext& context) {
  Json::Value &hire = context.role["hire"], &times = context.today("hirings")["times"];
  const Json::Value& person = findPerson(context.world, context.request["hirerid"]);
  // One refusal covers three cases: a hero is still hired, the day's hires are used up, or the
  // person is unknown. Since there is one hire at a time, the last log entry belongs to the
  // current one.
  if (hire["rid"] || times.asInt() >= kTimes || !person) return context.refuse(refused, "今日雇佣次数已用完");
  if (!context.pay(priceOf(person))) return;
  times = times.asInt() + 1;
  hire["rid"] = person["rid"];
  Json::Value& log = hire["log"].append({});
  log["hire_username"] = person["rolename"], log["hire_power"] = profileValue(person, "power");
  // A "use_dateline" of 0 marks a hero that hasn't been used yet. dismissHired() puts the time
  // there.
  log["point"] = priceOf(person), log["hire_dateline"] = Json::Int64(context.now), log["use_dateline"] = 0;
  context.reply["point"] = context.role["point"];
}

/// Replies with the log of hires, the latest first.
void tellLog(RequestContext& context) {
  constexpr Json::ArrayIndex kMax = 20;
  const Json::Value& log = context.role["hire"]["log"];
  Json::Value& told = context.reply["log_list"] = Json::arrayValue;
  for (Json::ArrayIndex i = log.size(); i > 0 && told.size() < kMax; --i) told.append(log[i - 1]);
}

const Greeting whoWaits([](RequestContext& context) {
  context.reply["hiremark"] = context.role["hire"]["rid"] ? 1 : 0;
});

// "hire" only shows the list; the player pays with "hireconfirm".
const Actions hiring = {{"hire", R"({"mypower": "$power"})", list},
                        {"hirerefresh", "{}", refresh},
                        {"hireconfirm", "{}", hire},
                        {"hirelog", "{}", tellLog}};

}  // namespace

// Must run after the handler that lets the player in, because it reads the result from the reply.
// A state other than 0, such as a demand for a price, means that the player isn't inside yet.
void sendHired(RequestContext& context) {
  const Json::Value& rid = context.role["hire"]["rid"];
  const bool isIn =
      context.reply["code"] == agreed && !context.reply.isMember("errorMsg") && context.reply.get("state", 0) == 0;
  if (!isIn) return;
  const bool comesAlong = context.number("isusehire") && rid;
  // Without the hero, the entry gets 0, so that dismissHired() keeps the hire when this fight
  // ends.
  entryInto(context, context.number("levelid"))["hired"] = comesAlong ? rid : Json::Value(0);
  if (!comesAlong) return;
  const Json::Value& person = findPerson(context.world, rid);
  Json::Value& hero = context.reply["hirerole"];
  hero = profileValue(person, "rival");
  hero["equipments"] = hero["eqlist"], hero["skill"] = hero["roleskill"];
}

void dismissHired(const RequestContext& context, int rid) {
  Json::Value& hire = context.role["hire"];
  // A rid that differs from the current one comes from an earlier hire, and must not end the new
  // one.
  if (!rid || number(hire["rid"]) != rid) return;
  hire.removeMember("rid");
  if (!hire["log"].empty()) hire["log"][hire["log"].size() - 1]["use_dateline"] = Json::Int64(context.now);
}

}  // namespace server
