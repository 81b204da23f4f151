#include "server/people.h"

#include "server/action.h"

namespace server {
namespace {

void findRole(Visit& visit) {
  if (findPerson(visit.world, visit.request["rid"]).isNull()) visit.refuse(refused, "角色不存在");
}

const Actions people = {
    {"roletop", R"({"top": {
        "rolelvranking": {"$people": ["$ridtext", "$rolelv", "$username"]},
        "rolepowerranking": {"$people": ["$ridtext", "$power", "$username"]},
        "roleduelranking": {"$people": ["$ridtext", 100, "$username"]},
        "rolearenaranking": {"$people": ["$ridtext", 100, "$username"]},
        "petranking": {"$people": {"rid": "$rid", "username": "$username", "power": 500, "petid": 210}},
        "giftpackranking": [{"giftpack": {"A2": 502400}, "reward": {"A2": 503031, "A4": 100}, "leftcnt": 1,
          "resttime": "$now+3600", "category": 0, "gainers": []}]}})"},
    {"roleinfo", R"({"role": {"$person.rid": {"name": "$username", "roleid": "$roleid", "rolelv": "$rolelv",
        "power": "$power", "popularity": "$popularity", "equips": "$eqlist", "suitid": "$suitid",
        "weaponid": "$weaponid"}}})",
     findRole},
    {"petinfo", R"({"petdata": {"dataid": 211, "level": 24, "petexp": 100, "basehp": 220, "basemp": 120, "basestr": 14,
        "basedef": 2, "hpimprove": 70, "mpimprove": 60, "strimprove": 65, "defimprove": 55, "comprehension": 3,
        "spiritpower": 2, "bonelevel": 3, "lifetime": 96, "tamestate": 1, "iselite": 1,
        "skill": [210020, 210010, 210000]}})"},
    {"addfriend", R"({"friend_info": {"$person.frid": {"frid": "$rid", "froleid": "$roleid", "flevel": "$rolelv",
        "fpower": "$power", "fpopularity": "$popularity", "fusername": "$username", "lastlogin": "$now"}}})"},
    {"friendlist", R"({"friends_num_limit": 50, "friends_list": []})"},
    {"givepopularity", R"({"popularity": 1})"},
    {"popularityrank", R"({"top_rank_list": {"$people": {"rid": "$rid", "popularity": "$popularity",
        "username": "$username", "gname": ""}}, "last_rank_list": []})"},
    {"pkfriend", R"({"$person.frid": "$rival", "mypower": "$power"})"},
};

}  // namespace
}  // namespace server
