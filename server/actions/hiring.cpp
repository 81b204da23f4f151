#include "server/action.h"

namespace server {
namespace {

const Actions hiring = {
    {"hire", R"({"refreshtimes": 1, "remainhiretimes": 3, "mypower": "$power", "list": {"$people": {"rid": "$rid",
        "roleid": "$roleid", "username": "$username", "power": "$power", "price": 100, "equips": "$equips",
        "suitid": "$suitid", "weaponid": "$weaponid"}}})"},
    {"hirerefresh", R"({"refreshtimes": 0, "list": {"$people": {"rid": "$rid", "roleid": "$roleid",
        "username": "$username", "power": "$power", "price": 90, "equips": "$equips", "suitid": "$suitid",
        "weaponid": "$weaponid"}}})"},
    {"hireconfirm", R"({"list": []})"},
    {"hirelog", R"({"log_list": []})"},
};

}  // namespace
}  // namespace server
