/*
 * Holds sample replies for requests about rankings, characters, chat, hiring and friends. Most
 * entries are only a JSON text, in which "$" words such as "$now" stand for values of the moment.
 * The entry for roleinfo also has a handler, describeRole, which replaces part of the sample with
 * the values of a stored role.
 */
#include "Classes/lib/json.h"
#include "server/action.h"

namespace server {
namespace {

void describeRole(Visit& visit) {
  if (!visit.role.isMember("rid")) return;  // somebody who only exists in the rankings
  // A role whose save has no level yet counts as level 1. Power follows from the level alone:
  // level 30 gives 3000. Fields that are not set here, such as "duelpoint", are left as they are
  // in the reply.
  const int level = getIntValueFromJson(visit.role["savedata"]["role"]["rolelv"], 1);
  Json::Value& shown = visit.reply["role"];
  shown["name"] = visit.role["rolename"];
  shown["roleid"] = visit.role["roleid"];
  shown["rolelv"] = level;
  shown["power"] = 100 * level;
  shown["popularity"] = 0;
  shown["equips"] = Json::arrayValue;
}

// Character 900001 appears in many entries with level 30 and power 9000, so a change to one means
// changing the others. Its id is text in the ranking rows but a number elsewhere. Words that begin
// with "$." take a field of the request, which is how chatsend returns the player's own message.
const Actions players = {
    {"roletop", R"({"top": {"rolelvranking": [["900001", 30, "青云"]], "rolepowerranking": [["900001", 9000, "青云"]],
        "roleduelranking": [["900001", 100, "青云"]], "rolearenaranking": [["900001", 100, "青云"]],
        "petranking": [{"rid": 900001, "username": "青云", "power": 500, "petid": 210}],
        "giftpackranking": [{"giftpack": {"A2": 502400}, "reward": {"A2": 503031, "A4": 100}, "leftcnt": 1,
          "resttime": "$now+3600", "category": 0, "gainers": []}]}})"},
    {"roleinfo", R"({"role": {"name": "青云", "power": 9000, "roleid": 1, "rolelv": 30, "equips": [], "duelpoint": 0,
        "arenapoint": 0, "popularity": 12, "powerrank": 1, "spiritpourgrade": 0}})",
     describeRole},
    {"petinfo", R"({"petdata": {"dataid": 210}})"},
    {"chatreceive", R"({"worldmsgs": [], "personalmsgs": [], "guildmsgs": [], "sysmsgs": [], "topmsgs": []})"},
    {"chatpreview", R"({"unread": 0})"},
    {"chatsend",
     R"({"worldmsgs": [{"message": "$.message", "dateline": "$now", "fusername": "$rolename", "frid": "$rid",
        "cc": "$.cc"}], "personalmsgs": [], "guildmsgs": [], "sysmsgs": [], "topmsgs": []})"},
    {"bulletin", R"({"message": ""})"},
    {"hire", R"({"refreshtimes": 1, "remainhiretimes": 3, "mypower": 100, "list": [{"rid": 900001, "roleid": 1,
        "username": "青云", "power": 9000, "price": 100, "equips": []}]})"},
    {"hirerefresh", R"({"refreshtimes": 0, "list": [{"rid": 900002, "roleid": 1, "username": "白露", "power": 8000,
        "price": 90, "equips": []}]})"},
    {"hireconfirm", R"({"list": []})"},
    {"hirelog", R"({"log_list": []})"},
    {"addfriend", R"({"friend_info": {"frid": 900001, "froleid": 1, "flevel": 30, "fpower": 9000, "fpopularity": 12,
        "fusername": "青云", "lastlogin": "$now"}})"},
    {"friendlist", R"({"friends_num_limit": 50, "friends_list": []})"},
    {"givepopularity", R"({"popularity": 1})"},
    {"popularityrank", R"({"top_rank_list": [{"rid": 900001, "popularity": 12, "username": "青云", "gname": ""}],
        "last_rank_list": []})"},
    {"pkfriend", R"({"roleid": 1, "rid": "$.frid", "rolelv": 30, "username": "青云", "power": 9000, "mypower": 100,
        "eqlist": []})"},
};

}  // namespace
}  // namespace server
