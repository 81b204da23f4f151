/*
 * Handles purchases of points, the month card and the invitation reward. `order` files a numbered
 * order in the shared "orders", payOrder marks it as paid and credits the role, and pollOrder
 * tells the client about it. A paid month card is first only counted in "newcards"; daysLeft turns
 * it into an end date later. boughtInClaimedWeek derives weekly purchases from the running total
 * "recharged", so its record must move to the new week before that total grows.
 */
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

constexpr int kMonthCard = 2000, kMonth = 30;  // price in fen, duration in days
constexpr int kPointsADay = 300;

void order(RequestContext& context) {
  // Called only to bring the weekly record up to date. Without it, points paid early in a new week
  // could be counted for the week before.
  boughtInClaimedWeek(context);
  Json::Value& orders = context.world.shared("orders");
  const int number = getIntValueFromJson(orders["last"], 0) + 1;
  orders["last"] = number;
  Json::Value& order = orders[std::to_string(number)];
  for (const char* key : {"rid", "amount", "point"}) order[key] = context.request[key];
  context.reply["orderId"] = number;
}

void pollOrder(RequestContext& context) {
  const Json::Value& order = context.world.shared("orders")[context.text("oid")];
  // An unknown number yields null and "last" yields a plain number, so the type is checked before
  // "paid" is read.
  context.reply["state"] = order.isObject() && order["paid"] == true ? 1 : 0;
}

/// Returns for how many days the month card is valid, from that day on. A second card begins when the first one ends.
int daysLeft(RequestContext& context, Json::Int64 day) {
  Json::Value& end = context.role["monthcard"];  // the first day without a card
  // Removing the member while reading it makes each card count once. On day 100, one new card
  // moves an end of 110 to 140, but an expired end of 90 to 130.
  if (Json::Value cards; context.role.removeMember("newcards", &cards))
    end = std::max(number(end), static_cast<int>(context.day())) + kMonth * number(cards);
  return std::max(number(end) - static_cast<int>(day), 0);
}

std::string welfareOn(Json::Int64 day) { return "month card on " + std::to_string(day); }

void sayMonthCard(RequestContext& context) {
  enum State { none = 1, active, renewable };
  constexpr int kRenewable = 3;
  const int days = daysLeft(context, context.day());
  // 0 days give state 1, 1 to 3 days give 3, and more give 2.
  context.reply["monthcardstate"] = days == 0 ? none : days > kRenewable ? active : renewable;
  context.reply["monthcardlefttime"] = days;
  context.reply["monthcardwelfarestate"] = context.role["claimed"].isMember(welfareOn(context.day())) ? 1 : 0;
}

void givePointsOfToday(RequestContext& context) {
  if (context.request.isMember("eid")) return claimLimitedAtOnce(context);  // the request is for a mission
  // Checked before the claim, so that a refusal does not use it up. Both use the claimed day,
  // which can differ from today.
  if (daysLeft(context, context.claimedDay()) == 0) return context.refuse(refused, "您还没有月卡");
  if (!context.claim(welfareOn(context.claimedDay()))) return;
  context.role["point"] = getIntValueFromJson(context.role["point"], 0) + kPointsADay;
  context.reply["point"] = context.role["point"];
}

const Greeting week([](RequestContext& context) { boughtInClaimedWeek(context); });
const Actions recharge = {{"order", "{}", order},
                          {"orderpolling", "{}", pollOrder},
                          {"point", R"({"point": "$point"})"},
                          {"rechargeinfo", "{}", sayMonthCard},
                          {"receivereward 41", "{}", givePointsOfToday}};

// --- Welfare

constexpr int kAdvertised = 503102;

/// Replies with the month card, an offer, and the invitation code, which is the player's role id.
void sayWelfare(RequestContext& context) {
  sayMonthCard(context);
  Json::Value& adverts = context.reply["advertise"];
  for (const char* id : {"1", "2", "3", "4"}) adverts[id] = Json::objectValue;
  Json::Value& goods = adverts["3"]["storeitem"];
  goods["price"] = priceInStore(kAdvertised), goods["attr"] = thing(kAdvertised, 1);
  Json::Value& invitation = context.reply["olduserbackinfo"];
  invitation["is_show_frame"] = context.role["claimed"]["thanks"] ? 0 : 1;
  invitation["user_invitation_code"] = context.role["rid"];
}

void thank(RequestContext& context) {
  const std::string code = context.text("user_invitation_code");
  const int friends = std::atoi(code.c_str());
  if (context.role["rid"] == friends || findPerson(context.world, friends).isNull())
    return context.refuse(refused, "邀请码不正确");
  // Claimed only after the code has proved valid, so a wrong code costs nothing. The key has no
  // date: a player can do this once. The reward goes to the owner of the code.
  if (!context.claim("thanks")) return;
  if (Json::Value* role = context.world.findRole(friends))  // built-in characters get no reward
    sendLetter(*role, "有人凭您的邀请码来到这里，谢谢您！", things({{503103, 5}, {503104, 2}}));
}

const Actions welfare = {{"welfareinfo", "{}", sayWelfare}, {"receiveinvitereward", "{}", thank}};

}  // namespace

int boughtInClaimedWeek(const RequestContext& context) {
  const int all = number(context.role["recharged"]);
  const Json::Int64 week = context.week();
  Json::Value& before = context.role["rechargedbefore"];  // {"week", "point": before it, "last": in the week before}
  // With 100 recorded for week 10 and a total of 150 now, week 11 starts with "last" 50 and
  // "point" 150. "last" must be set first, as it needs the old values. After a gap of more than a
  // week, it is 0.
  if (before["week"] != week) {
    before["last"] = before["week"] == week - 1 ? all - number(before["point"]) : 0;
    before["point"] = before.isMember("point") ? all : 0;  // in a role's first week, all points count
    before["week"] = week;
  }
  const Json::Int64 claimed = RequestContext::weekOf(context.claimedDay());
  return claimed == week ? all - number(before["point"]) : claimed == week - 1 ? number(before["last"]) : 0;
}

bool payOrder(World& world, const std::string& name) {
  Json::Value& orders = world.shared("orders");
  if (!orders.isObject() || !orders[name].isObject()) return false;
  Json::Value& order = orders[name];
  Json::Value* role = world.findRole(order["rid"]);
  // An order that is paid already gives true without crediting it again; an unknown role gives
  // false.
  if (!role || order["paid"] == true) return role;
  order["paid"] = true;
  const int points = getIntValueFromJson(order["point"], 0);
  // Must be read before "recharged" grows. A first purchase of 300 adds 600 to "point", but 300 to
  // "recharged".
  const bool isFirst = number((*role)["recharged"]) == 0;  // the first purchase gives twice its points
  (*role)["point"] = number((*role)["point"]) + (isFirst ? 2 : 1) * points;
  (*role)["recharged"] = number((*role)["recharged"]) + points;
  (*role)["largestrecharge"] = std::max(getIntValueFromJson((*role)["largestrecharge"], 0), points);
  // Only counted here, since the current day comes from a request context, which this function
  // lacks.
  if (order["amount"] == kMonthCard) (*role)["newcards"] = getIntValueFromJson((*role)["newcards"], 0) + 1;
  world.store();
  return true;
}

}  // namespace server
