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

/// What no shelf names costs so much, in points.
constexpr int kPrice = 20;

void buyGoods(Visit& visit) {
  if (visit.number("num") < 1) return visit.refuse(refused, "购买数量不能为空");
  if (!visit.pay(kPrice * visit.number("num"))) return;
  visit.reply["point"] = visit.role["point"];
  visit.reply["goods"]["A2"] = visit.request["goodsid"], visit.reply["goods"]["A4"] = visit.request["num"];
}

const Actions stores = {
    {"buygoods", "{}", buyGoods},
    {"shop", R"({"point": "$point", "kinds": {"1": "道具"}, "stone": [{"id": 502000, "price": 20, "num": 1, "kind": 1}],
        "item": [{"id": 503002, "price": 10, "num": 1, "kind": 1}], "petitem": [], "fashion": [], "hotsale": []})"},
    {"mysteryshop2", R"({"goods_ver": 1, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502000, "price": 15, "num": 1}], "goods_list": []})"},
    {"refreshmysteryshop", R"({"goods_ver": 2, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502001, "price": 15, "num": 1}], "goods_list": []})"},
    {"timelimitshop",
     R"({"point": "$point", "eventinfo": {"start": "$now-3600", "end": "$now+86400", "desc": "限时商店",
        "goods": [{"attr": {"A2": 502000, "A4": 1}, "price": {"A2": 503037, "A4": 10}, "amount": 5, "desc": ""}]}})"},
    {"buygoodsprice", R"({"price": {"A2": 503037, "A4": 20}})"},
    {"receivereward 27",
     R"({"item": {"attr": [{"A2": 502000, "A4": 1}], "price": {"A2": 503037, "A4": 10}, "amount": 4}})"},
    {"buypurview", "{}", buyPurview},
};

}  // namespace
}  // namespace server
