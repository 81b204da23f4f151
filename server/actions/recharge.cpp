#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/letters.h"
#include "server/missions.h"
#include "server/orders.h"
#include "server/people.h"
#include "server/prices.h"

// Points for money, and the month card.

namespace server {
namespace {

constexpr int kMonthCard = 2000, kMonth = 30;  // its price in fen, its days
constexpr int kPointsADay = 300;

void order(Visit& visit) {
  boughtThisWeek(visit);
  Json::Value& orders = visit.world.shared("orders");
  const int number = getIntValueFromJson(orders["last"], 0) + 1;
  orders["last"] = number;
  Json::Value& order = orders[std::to_string(number)];
  for (const char* key : {"rid", "amount", "point"}) order[key] = visit.request[key];
  visit.reply["orderId"] = number;
}

void pollOrder(Visit& visit) {
  const Json::Value& order = visit.world.shared("orders")[visit.text("oid")];
  visit.reply["state"] = order.isObject() && order["paid"] == true ? 1 : 0;
}

/// A second card begins when the first one ends.
int daysLeft(Visit& visit) {
  const int today = static_cast<int>(visit.day());
  int last = std::max(getIntValueFromJson(visit.role["monthcard"], today), today);
  last += kMonth * getIntValueFromJson(visit.role["newcards"], 0);
  visit.role.removeMember("newcards");
  visit.role["monthcard"] = last;
  return last - today;
}

void sayMonthCard(Visit& visit) {
  enum State { none = 1, active, renewable };
  constexpr int kRenewable = 3;
  const int days = daysLeft(visit);
  visit.reply["monthcardstate"] = days == 0 ? none : days > kRenewable ? active : renewable;
  visit.reply["monthcardlefttime"] = days;
  visit.reply["monthcardwelfarestate"] = visit.role["cardday"] == visit.day() ? 1 : 0;
}

void givePointsOfToday(Visit& visit) {
  if (visit.request.isMember("eid")) return claimLimitedAtOnce(visit);  // that is a mission
  if (daysLeft(visit) == 0) return visit.refuse(refused, "您还没有月卡");
  if (visit.claimedDay() <= number(visit.role["cardday"])) return visit.refuse(refused, "今天已经领取过了");
  visit.role["cardday"] = visit.claimedDay();
  visit.role["point"] = getIntValueFromJson(visit.role["point"], 0) + kPointsADay;
  visit.reply["point"] = visit.role["point"];
}

const Greeting week([](Visit& visit) { boughtThisWeek(visit); });
const Actions recharge = {{"order", "{}", order},
                          {"orderpolling", "{}", pollOrder},
                          {"point", R"({"point": "$point"})"},
                          {"rechargeinfo", "{}", sayMonthCard},
                          {"receivereward 41", "{}", givePointsOfToday}};

// --- What there is for everybody

constexpr int kAdvertised = 503102;

/// Whoever has brought somebody here has a code: his own number.
void sayWelfare(Visit& visit) {
  sayMonthCard(visit);
  Json::Value& adverts = visit.reply["advertise"];
  for (const char* id : {"1", "2", "3", "4"}) adverts[id] = Json::objectValue;
  Json::Value& goods = adverts["3"]["storeitem"];
  goods["price"] = priceInStore(kAdvertised), goods["attr"] = thing(kAdvertised, 1);
  Json::Value& invitation = visit.reply["olduserbackinfo"];
  invitation["is_show_frame"] = visit.role["claimed"]["thanks"] ? 0 : 1;
  invitation["user_invitation_code"] = visit.role["rid"];
}

void thank(Visit& visit) {
  const std::string code = visit.text("user_invitation_code");
  const int friends = std::atoi(code.c_str());
  if (visit.role["rid"] == friends || findPerson(visit.world, friends).isNull())
    return visit.refuse(refused, "邀请码不正确");
  if (!visit.claim("thanks")) return;
  if (Json::Value* role = visit.world.findRole(friends))  // who lives here wants nothing for it
    sendLetter(*role, "有人凭您的邀请码来到这里，谢谢您！", things({{503103, 5}, {503104, 2}}));
}

const Actions welfare = {{"welfareinfo", "{}", sayWelfare}, {"receiveinvitereward", "{}", thank}};

}  // namespace

int boughtThisWeek(const Visit& visit) {
  const int all = number(visit.role["recharged"]);
  Json::Value& before = visit.role["rechargedbefore"];  // {"week", "point"}
  if (before["week"] != visit.week()) {
    before["point"] = before.isMember("point") ? all : 0;  // a role's first week counts from its beginning
    before["week"] = visit.week();
  }
  return all - number(before["point"]);
}

bool payOrder(World& world, const std::string& name) {
  Json::Value& orders = world.shared("orders");
  if (!orders.isObject() || !orders[name].isObject()) return false;
  Json::Value& order = orders[name];
  Json::Value* role = world.findRole(order["rid"]);
  if (!role || order["paid"] == true) return role;
  order["paid"] = true;
  const int points = getIntValueFromJson(order["point"], 0);
  const bool isFirst = number((*role)["recharged"]) == 0;  // then he gets twice as much
  (*role)["point"] = number((*role)["point"]) + (isFirst ? 2 : 1) * points;
  (*role)["recharged"] = number((*role)["recharged"]) + points;
  (*role)["largestrecharge"] = std::max(getIntValueFromJson((*role)["largestrecharge"], 0), points);
  if (order["amount"] == kMonthCard) (*role)["newcards"] = getIntValueFromJson((*role)["newcards"], 0) + 1;
  world.store();
  return true;
}

}  // namespace server
