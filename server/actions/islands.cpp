#include "server/action.h"

namespace server {
namespace {

const Actions islands = {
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
