#include "server/action.h"

namespace server {
namespace {

const Actions duels = {
    {"pklist", R"({"userdata": {"msg": "", "top": 100, "power": "$power", "times": 5, "point": 0, "rank": 100},
        "log": [], "list": {"$people": {"rid": "$rid", "roleid": "$roleid", "power": "$power", "username": "$username",
        "roundscore": 1, "taoismtype": 1}}})"},
    {"pkenemy", R"({"$person.enemyrid": "$rival", "mypower": "$power"})"},
    {"pkwin", R"({"aura": 10, "msg": ""})"},
    {"olpkresult", R"({"score": 0, "rank": 100})"},
    {"olpkinfo", R"({"role": {"power": 100, "point": 0, "win": 0, "fail": 0, "rank": 100, "draw": 0}})"},
    {"islandlist", R"({"left_snatch_count": 3, "search_cost": {"A2": 503037, "A4": 10}, "islandlist": [{"island_id": 1,
        "name": "试炼岛", "level": 1, "reward": {"A2": 503031, "A4": 100}, "occupant_id": 0}]})"},
    {"islandinfo", R"({"island_id": 1, "map_id": 1, "name": "试炼岛", "level": 1, "reward": {"A2": 503031, "A4": 100},
        "occupant_id": 0})"},
    {"snatchisland", R"({"result": 1, "power": 100})"},
    {"snatchend", R"({"left_snatch_count": 2, "search_cost": {"A2": 503037, "A4": 10}, "islandlist": []})"},
    {"defenselog", R"({"log": []})"},
};

}  // namespace
}  // namespace server
