#include "Classes/account/prices.h"

#include <map>
#include <string>

#include "Classes/app/global_manager.h"
#include "Classes/lib/json.h"
#include "Classes/net/common_fields.h"

namespace {

std::map<int, int> prices;
int version = 0;

const ReplyField entered([](const Json::Value& reply) {
  const Json::Value& all = reply["prices"];
  if (!all.isObject() || !reply.isMember("priceversion")) return;  // who has read the old prices pays these, or asks
  version = getIntValueFromJson(reply["priceversion"], version);
  prices.clear();
  for (const std::string& goods : all.getMemberNames())
    if (const Json::Value& one = all[goods]; one.isObject())
      prices[getIntValueFromJson(goods, 0)] =
          getIntValueFromJson(one["currentprice"], getIntValueFromJson(one["orignprice"], 0));
});

/// The player has too few points: whatever he asked for, that is what he should read.
constexpr int kTooFewPoints = 1104;
const ReplyCode tooFewPoints(kTooFewPoints, [](QZError* error) {
  QZGlobalManager::sharedManager()->showGameTip(error->getDesc());
  events().post(QZ_EVENT_PURCHASE_FAILED, error);
  events().post(QZ_EVENT_GO_ON, error);
  return true;
});

}  // namespace

int priceOf(int goods) {
  const auto found = prices.find(goods);
  return found == prices.end() ? 0 : found->second;
}

int getPriceVersion() { return version; }
