#include "server/action.h"

namespace server {
namespace {

const Actions duels = {
    {"pklist", R"({"userdata": {"msg": "", "top": 100, "power": 100, "times": 5, "point": 0, "rank": 100}, "log": [],
        "list": [{"rid": 900001, "roleid": 1, "power": 9000, "roundscore": 1, "username": "青云", "taoismtype": 1}]})"},
    {"pkenemy", R"({"roleid": 1, "rid": "$.enemyrid", "rolelv": 30, "username": "青云", "power": 9000, "mypower": 100,
        "eqlist": [], "roleskill": {"passive_skill": [{"skillid": 200, "skillgrade": 10}], "initiative_skill": [
        {"skillid": 1110, "skillindex": 1}, {"skillid": 1130, "skillindex": 2}, {"skillid": 1220, "skillindex": 3},
        {"skillid": 1240, "skillindex": 4}]}})"},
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
