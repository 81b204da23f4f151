#include "server/action.h"

namespace server {
namespace {

const Actions gifts = {
    {"firstpayinfo", R"({"state": 0, "goods": [502000, 1]})"},
    {"rolesigninfo", R"({"month": 1, "signcount": 0, "rewardlist": [[{"A2": 503031, "A4": 100}]]})"},
    {"receivereward",
     R"({"point": "$point", "reward": [{"A2": 503031, "A4": 100}], "rewards": [{"A2": 503031, "A4": 100}]})"},
    {"receivereward 26", R"({"reward": [502000, 1]})"},  // first recharge
    {"event",
     R"({"event": [{"title": "每日试炼", "type": 16, "eventtime": "今天", "rewardtime": "今天", "desc": "通关一次",
        "targets": [{"eid": 1, "text": "通关一次", "state": 0, "target": 1, "reward": [503031, 100]}]}]})"},
    {"pointevent", R"({"point": 0, "starttime": "$now-3600", "endtime": "$now+86400", "reward": []})"},
    {"allpointevents", R"({"campaigns": {}})"},
};

}  // namespace
}  // namespace server
