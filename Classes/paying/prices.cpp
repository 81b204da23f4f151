/*
 * Keeps the server's latest price list in memory and looks up prices by goods id. A reply that
 * carries both a list and its version replaces the old list as a whole, so goods missing from the
 * new one drop back to 0. A second handler reacts to a lack of points by offering some and then
 * posting the failure of the purchase.
 */
#include "Classes/paying/prices.h"

#include <map>
#include <string>

#include "Classes/lib/game_events.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/common_fields.h"
#include "Classes/paying/pay.h"

namespace {

struct Price {
  int usual, now;
};
std::map<int, Price> prices;
int version = 0;

const ReplyField registration([](const Json::Value& reply) {
  const Json::Value& all = reply["prices"];
  if (!all.isObject() || !reply.isMember("priceversion")) return;  // a reply without new prices changes nothing
  version = getIntValueFromJson(reply["priceversion"], version);
  prices.clear();
  for (const std::string& goods : all.getMemberNames())
    if (const Json::Value& one = all[goods]; one.isObject()) {
      // The original price is also the fallback for the current one: goods with just an original
      // price of 300 cost 300.
      const int usual = getIntValueFromJson(one["orignprice"], 0);
      prices[getIntValueFromJson(goods, 0)] = {usual, getIntValueFromJson(one["currentprice"], usual)};
    }
});

/// Handles the reply "too few points" to any request.
const ReplyCode tooFewPoints(codes::tooFewPoints, [](QZError* error) {
  offerPoints();
  post(QZ_EVENT_PURCHASE_FAILED, error);
  events().post(QZ_EVENT_GO_ON, error);
  return true;
});

}  // namespace

int priceOf(int goods) {
  const auto found = prices.find(goods);
  return found == prices.end() ? 0 : found->second.now;
}
int usualPriceOf(int goods) {
  const auto found = prices.find(goods);
  return found == prices.end() ? 0 : found->second.usual;
}

int getPriceVersion() { return version; }
