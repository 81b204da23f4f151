#include "Classes/lib/json.h"
#include "server/action.h"

namespace server {
namespace {

void order(Visit& visit) { visit.role["ordered"] = visit.request["point"]; }

void settleOrder(Visit& visit) {
  visit.role["point"] = getIntValueFromJson(visit.role["point"], 0) + getIntValueFromJson(visit.role["ordered"], 0);
  visit.role.removeMember("ordered");
}

const Actions recharge = {
    {"order", R"({"orderId": 1})", order},
    {"orderpolling", R"({"state": 1})", settleOrder},
    {"point", R"({"point": "$point"})"},
    {"rechargeinfo", R"({"monthcardstate": 1, "monthcardwelfarestate": 0, "monthcardlefttime": 0})"},
    {"welfareinfo", R"({"monthcardstate": 1, "monthcardwelfarestate": 0, "monthcardlefttime": 0, "advertise": {},
        "olduserbackinfo": {"is_show_frame": 0, "user_invitation_code": 0}})"},
    {"lotteryinfo", R"({"info": [{"lottery_id": 1, "state": 1, "one_lottery_cost": {"A2": 503037, "A4": 10},
        "ten_lottery_cost": {"A2": 503037, "A4": 90}, "next_free_lottery_time": "$now+3600", "free_tip": "", "ten_tip": "",
        "goodslist": [{"special": 0, "item": {"A2": 502000, "A4": 1}}]}]})"},
    {"drawlottery", R"({"rewards": [{"A2": 502000, "A4": 1}], "point": "$point", "info": {"lottery_id": "$.lottery_id",
        "state": 1, "one_lottery_cost": {"A2": 503037, "A4": 10}, "ten_lottery_cost": {"A2": 503037, "A4": 90},
        "next_free_lottery_time": "$now+3600", "free_tip": "", "ten_tip": "", "goodslist": []}})"},
};

}  // namespace
}  // namespace server
