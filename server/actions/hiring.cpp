#include <algorithm>

#include "Classes/lib/json.h"
#include "server/entries.h"
#include "server/hired.h"
#include "server/people.h"
#include "server/prices.h"

// Other players' heroes for hire. A role keeps "hirings" for a day: {"times", "lists"}; and for good "hire": {"rid",
// "log"}.

namespace server {
namespace {

constexpr int kTimes = 3, kOffered = 4;  // a day, and in a list
constexpr const char* kShown = R"({"rid": "$rid", "roleid": "$roleid", "username": "$username", "power": "$power",
    "rolelv": "$rolelv", "equips": "$equips", "suitid": "$suitid", "weaponid": "$weaponid"})";

int priceOf(const Json::Value& person) { return 20 + sayOf(person, "rolelv").asInt(); }

Json::Value show(const Visit& visit, const Json::Value& person) {
  Json::Value shown = visit.show(person, *parseJson(kShown));
  shown["price"] = priceOf(person);
  return shown;
}

/// Each list begins with another one.
void tellWhoIsThere(Visit& visit) {
  const Json::Value& day = visit.today("hirings");
  const Json::ArrayIndex first = static_cast<Json::ArrayIndex>(day["lists"].asInt() + day["day"].asInt()) * kOffered;
  Json::Value& list = visit.reply["list"] = Json::arrayValue;
  for (Json::ArrayIndex i = 0; i < kOffered; ++i) list.append(show(visit, people()[(first + i) % people().size()]));
  visit.reply["refreshtimes"] = day["lists"];
}

void list(Visit& visit) {
  tellWhoIsThere(visit);
  visit.reply["remainhiretimes"] = kTimes - visit.today("hirings")["times"].asInt();
  if (const Json::Value& rid = visit.role["hire"]["rid"])
    visit.reply["hirerole"] = show(visit, findPerson(visit.world, rid));
}

void refresh(Visit& visit) {
  constexpr int kOtherHeroes = 20062;
  Json::Value& lists = visit.today("hirings")["lists"];
  if (lists.asInt() > 0 && !visit.pay(kPrices.at(kOtherHeroes))) return;
  lists = lists.asInt() + 1;
  tellWhoIsThere(visit);
  visit.reply["point"] = visit.role["point"];
}

void hire(Visit& visit) {
  Json::Value &hire = visit.role["hire"], &times = visit.today("hirings")["times"];
  const Json::Value& person = findPerson(visit.world, visit.request["hirerid"]);
  if (hire["rid"] || times.asInt() >= kTimes || !person) return visit.refuse(refused, "今日雇佣次数已用完");
  if (!visit.pay(priceOf(person))) return;
  times = times.asInt() + 1;
  hire["rid"] = person["rid"];
  Json::Value& log = hire["log"].append({});
  log["hire_username"] = person["rolename"], log["hire_power"] = sayOf(person, "power");
  log["point"] = priceOf(person), log["hire_dateline"] = Json::Int64(visit.now), log["use_dateline"] = 0;
  visit.reply["point"] = visit.role["point"];
}

/// The latest first.
void tellLog(Visit& visit) {
  constexpr Json::ArrayIndex kMost = 20;
  const Json::Value& log = visit.role["hire"]["log"];
  Json::Value& told = visit.reply["log_list"] = Json::arrayValue;
  for (Json::ArrayIndex i = log.size(); i > 0 && told.size() < kMost; --i) told.append(log[i - 1]);
}

const Greeting whoWaits([](Visit& visit) { visit.reply["hiremark"] = visit.role["hire"]["rid"] ? 1 : 0; });

const Actions hiring = {{"hire", R"({"mypower": "$power"})", list},
                        {"hirerefresh", "{}", refresh},
                        {"hireconfirm", "{}", hire},
                        {"hirelog", "{}", tellLog}};

}  // namespace

void sendHired(Visit& visit) {
  const Json::Value& rid = visit.role["hire"]["rid"];
  const bool isIn =
      visit.reply["code"] == agreed && !visit.reply.isMember("errorMsg") && visit.reply.get("state", 0) == 0;
  if (!isIn) return;
  const bool comesAlong = visit.number("isusehire") && rid;
  entryInto(visit, visit.number("levelid"))["hired"] = comesAlong ? rid : Json::Value(0);
  if (!comesAlong) return;
  const Json::Value& person = findPerson(visit.world, rid);
  Json::Value& hero = visit.reply["hirerole"];
  hero = sayOf(person, "rival");
  hero["equipments"] = hero["eqlist"], hero["skill"] = hero["roleskill"];
}

void dismissHired(const Visit& visit, int rid) {
  Json::Value& hire = visit.role["hire"];
  if (!rid || number(hire["rid"]) != rid) return;
  hire.removeMember("rid");
  if (!hire["log"].empty()) hire["log"][hire["log"].size() - 1]["use_dateline"] = Json::Int64(visit.now);
}

}  // namespace server
