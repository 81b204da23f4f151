#include "server/action.h"

namespace server {
namespace {

const Actions gifts = {
    {"firstpayinfo", R"({"state": 0, "goods": [502000, 1]})"},
    {"rolesigninfo", R"({"month": 1, "signcount": 0, "rewardlist": [[{"A2": 503031, "A4": 100}]]})"},
    {"receivereward",
     R"({"point": "$point", "reward": [{"A2": 503031, "A4": 100}], "rewards": [{"A2": 503031, "A4": 100}]})"},
    {"receivereward 26", R"({"reward": [502000, 1]})"},  // first recharge
    {"receivereward 27",
     R"({"item": {"attr": [{"A2": 502000, "A4": 1}], "price": {"A2": 503037, "A4": 10}, "amount": 4}})"},
    {"receivereward 31", R"({"goods": [{"A2": 503031, "A4": 100}], "gift_num": 0})"},  // a gift pack, and many
    {"receivereward 43", R"({"goods": [{"A2": 503031, "A4": 100}], "gift_num": 0})"},
    {"receivereward 42", R"({"msg": "", "island_info": {"island_id": "$.island_id", "name": "试炼岛", "level": 1,
        "reward": {"A2": 503031, "A4": 100}, "occupant_id": 0}})"},
    {"event",
     R"({"event": [{"title": "每日试炼", "type": 16, "eventtime": "今天", "rewardtime": "今天", "desc": "通关一次",
        "targets": [{"eid": 1, "text": "通关一次", "state": 0, "target": 1, "reward": [503031, 100]}]}]})"},
    {"pointevent", R"({"point": 0, "starttime": "$now-3600", "endtime": "$now+86400", "reward": []})"},
    {"allpointevents", R"({"campaigns": {}})"},
    {"mail", R"({"mails": [{"id": 1, "message": "欢迎", "is_user": 0, "attachment": [{"A2": 503031, "A4": 100}]}]})"},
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
