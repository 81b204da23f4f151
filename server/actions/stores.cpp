#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/prices.h"

namespace server {
namespace {

/// Most services are the phone's business. The river's prizes are the server's: they can be had again once a day.
void buyPurview(Visit& visit) {
  constexpr int kRiverAgain = 20006;
  const int goods = visit.number("goodsid");
  const auto price = kPrices.find(goods);
  if (price == kPrices.end()) return visit.refuse(refused, "没有该商品");
  visit.wonToday();  // whatever belongs to yesterday has gone
  if (goods == kRiverAgain && visit.role["riveragain"] == visit.role["day"])
    return visit.refuse(refused, "今天已经重置过了");
  if (!visit.pay(price->second)) return;
  visit.reply["point"] = visit.role["point"];
  if (goods == kRiverAgain) visit.role["riveragain"] = visit.role["day"], visit.role["given"].removeMember("river");
}

void order(Visit& visit) { visit.role["ordered"] = visit.request["point"]; }

void settleOrder(Visit& visit) {
  visit.role["point"] = getIntValueFromJson(visit.role["point"], 0) + getIntValueFromJson(visit.role["ordered"], 0);
  visit.role.removeMember("ordered");
}

const Actions stores = {
    {"shop", R"({"point": "$point", "kinds": {"1": "道具"}, "stone": [{"id": 502000, "price": 20, "num": 1, "kind": 1}],
        "item": [{"id": 503002, "price": 10, "num": 1, "kind": 1}], "petitem": [], "fashion": [], "hotsale": []})"},
    {"order", R"({"orderId": 1})", order},
    {"orderpolling", R"({"state": 1})", settleOrder},
    {"mysteryshop2", R"({"goods_ver": 1, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502000, "price": 15, "num": 1}], "goods_list": []})"},
    {"refreshmysteryshop", R"({"goods_ver": 2, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502001, "price": 15, "num": 1}], "goods_list": []})"},
    {"point", R"({"point": "$point"})"},
    {"timelimitshop",
     R"({"point": "$point", "eventinfo": {"start": "$now-3600", "end": "$now+86400", "desc": "限时商店",
        "goods": [{"attr": {"A2": 502000, "A4": 1}, "price": {"A2": 503037, "A4": 10}, "amount": 5, "desc": ""}]}})"},
    {"buygoodsprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"rechargeinfo", R"({"monthcardstate": 1, "monthcardwelfarestate": 0, "monthcardlefttime": 0})"},
    {"buypurview", "{}", buyPurview},
};

}  // namespace
}  // namespace server
