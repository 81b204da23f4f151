/*
 * Holds two constant tables for the rest of the server: prices in points by goods' id, and JSON
 * answers by action. The answers are templates, in which strings that begin with a dollar sign
 * stand for values known only at the time of a request. There is no logic here, so a change of an
 * entry changes what the game is told or charged without any other code being touched. Both maps
 * are built during static initialization, whose order between source files is unspecified. So the
 * initializer of a global elsewhere must not read them.
 */
#include "server/answers.h"

namespace server {

// A map keeps the first of two entries with the same id and silently drops the later one, so check
// for an existing id before adding a line. The map is const, so `operator[]` won't compile: look
// ids up with `find` or `at`, and decide there what an id without a price means. The prices are
// plain whole numbers of points; the six limit breaks, for example, rise by 10 from 10 for 20051
// to 60 for 20056.
const std::map<int, int> kPrices = {
    {20001, 398},                              // magic reset
    {20002, 398},                              // a pet's attributes again
    {20003, 398},                              // a pet's skill qualities again
    {20004, 10},                               // skills again
    {20005, 198},                              // revival in a battle
    {20006, 398},                              // quicksand river and chaos gate again
    {20007, 200}, {20008, 400}, {20009, 800},  // aura slots
    {20010, 198},                              // other goods in the mysterious store
    {20015, 50},                               // a mission at once
    {20017, 20},                               // an item shown in the chat
    {20023, 100},                              // other rivals
    {20037, 30},                               // a pet shown in the chat
    {20048, 50},                               // equipment taken apart
    {20051, 10},  {20052, 20},  {20053, 30},   {20054, 40}, {20055, 50}, {20056, 60},  // limit breaks
    {20062, 30},                                                                       // other heroes for hire
    {20083, 60},                                                                       // a guild mission at once
    {20084, 100},                                                                      // the guild's shield
    {20096, 50},                                                                       // a pinned message
    {20103, 200}, {20104, 200},                                                        // declarations of war
    {20106, 20},                                                                       // the guild's warehouse
    {20115, 100},                                                                      // an expired role
    {30035, 500}, {30036, 20},  {30037, 1000},                                         // jumps in the tower
};

// A key is an action, or an action, one space and its type. "receivereward 17" needs its own entry
// because the shape differs: its reward is a bare number, that of type 26 an array of two numbers,
// and the plain one's an array of objects. Placeholders are whole JSON strings: "$now+3600" is a
// time with an offset, "$rid" belongs to the player, and "$.frid" names a field of the request. A
// raw string ends at the first parenthesis followed by a quote, so no text may contain that pair.
// Line breaks are fine between JSON tokens, but not inside a quoted string.
const std::map<std::string, const char*> kAnswers = {
    // Account
    {"serverinfo",
     R"({"servers": [{"service": 1, "name": "试炼之地", "state": 1}], "announcement": "欢迎来到试炼之地"})"},
    {"register",
     R"({"pkservice": {"host": "127.0.0.1", "port": 0}, "announcement": "欢迎来到试炼之地", "rolelist": []})"},
    {"rolecreate", R"({"saveversion": "4.8.0", "eventlist": [], "opendetecttime": 0, "forbidchat": 0, "hiremark": 0,
        "priceversion": 1})"},
    {"roledata", R"({"saveversion": "4.8.0", "eventlist": [], "opendetecttime": 0, "forbidchat": 0, "hiremark": 0,
        "priceversion": 1})"},
    {"bindguest", R"({"msg": "绑定成功"})"},

    // Stores, points and recharge
    {"shop", R"({"point": "$point", "kinds": {"1": "道具"}, "stone": [{"id": 502000, "price": 20, "num": 1, "kind": 1}],
        "item": [{"id": 503002, "price": 10, "num": 1, "kind": 1}], "petitem": [], "fashion": [], "hotsale": []})"},
    {"order", R"({"orderId": 1})"},
    {"orderpolling", R"({"state": 1})"},
    {"mysteryshop2", R"({"goods_ver": 1, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502000, "price": 15, "num": 1}], "goods_list": []})"},
    {"refreshmysteryshop", R"({"goods_ver": 2, "point": "$point", "nextrefreshtime": "$now+3600",
        "goods": [{"id": 502001, "price": 15, "num": 1}], "goods_list": []})"},
    {"point", R"({"point": "$point"})"},
    {"timelimitshop",
     R"({"point": "$point", "eventinfo": {"start": "$now-3600", "end": "$now+86400", "desc": "限时商店",
        "goods": [{"attr": {"A2": 502000, "A4": 1}, "price": {"A2": 503037, "A4": 10}, "amount": 5, "desc": ""}]}})"},
    {"buygoodsprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"rechargeinfo", R"({"monthcardstate": 1, "monthcardwelfarestate": 0, "monthcardlefttime": 0})"},

    // Gifts, campaigns, mail and draws
    {"firstpayinfo", R"({"state": 0, "goods": [502000, 1]})"},
    {"rolesigninfo", R"({"month": 1, "signcount": 0, "rewardlist": [[{"A2": 503031, "A4": 100}]]})"},
    {"receivereward",
     R"({"point": "$point", "reward": [{"A2": 503031, "A4": 100}], "rewards": [{"A2": 503031, "A4": 100}]})"},
    {"receivereward 17", R"({"reward": 502000})"},       // quicksand river
    {"receivereward 26", R"({"reward": [502000, 1]})"},  // first recharge
    {"receivereward 27",
     R"({"item": {"attr": [{"A2": 502000, "A4": 1}], "price": {"A2": 503037, "A4": 10}, "amount": 4}})"},
    {"receivereward 31", R"({"goods": [{"A2": 503031, "A4": 100}], "gift_num": 0})"},  // a gift pack, and many
    {"receivereward 43", R"({"goods": [{"A2": 503031, "A4": 100}], "gift_num": 0})"},
    {"receivereward 36", R"({"result": {"A2": "$.dataid", "A5": "$.itemid", "A4": 1}, "point": "$point", "cost": []})"},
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

    // Missions
    {"tasklist", R"({"dailytask": [], "timelimit": [], "storytask": []})"},
    {"taskupgrade2", R"({"starlv": 2, "rewards": [], "upgradeprice": 20, "aura": 10})"},
    {"taskaccept", R"({"task": {"tid": "$.eid", "state": 2}})"},
    {"gtaskaccept", R"({"task": {"tid": "$.eid", "state": 2}})"},

    // Other players
    {"roletop", R"({"top": {"rolelvranking": [["900001", 30, "青云"]], "rolepowerranking": [["900001", 9000, "青云"]],
        "roleduelranking": [["900001", 100, "青云"]], "rolearenaranking": [["900001", 100, "青云"]],
        "petranking": [{"rid": 900001, "username": "青云", "power": 500, "petid": 210}],
        "giftpackranking": [{"giftpack": 503031, "reward": [], "leftcnt": 1, "resttime": 3600, "category": 0, "gainers": []}]}})"},
    {"roleinfo", R"({"role": {"name": "青云", "power": 9000, "roleid": 1, "rolelv": 30, "equips": [], "duelpoint": 0,
        "arenapoint": 0, "popularity": 12, "powerrank": 1, "spiritpourgrade": 0}})"},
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

    // Player against player
    {"pklist", R"({"userdata": {"msg": "", "top": 100, "power": 100, "times": 5, "point": 0, "rank": 100}, "log": [],
        "list": [{"rid": 900001, "roleid": 1, "power": 9000, "roundscore": 1, "username": "青云", "taoismtype": 1}]})"},
    {"pkenemy", R"({"roleid": 1, "rid": "$.enemyrid", "rolelv": 30, "username": "青云", "power": 9000, "mypower": 100,
        "eqlist": []})"},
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

    // Levels
    {"levelenter", R"({"state": 0, "record": 1})"},
    {"leveldata", R"({"lvdata": "$lvdata", "timelimitlevel": []})"},
    {"ghosttown", R"({"spotinfo": {}, "sublevel": {}, "ghostshop": {"nextrefreshprice": {"A2": 503073, "A4": 10},
        "nextrefreshtime": "$now+3600", "items": []}})"},
    {"ghosttownrank", R"({"ranklist": []})"},
    {"ghostshoprefresh", R"({"ghostshop": {"nextrefreshprice": {"A2": 503073, "A4": 10}, "nextrefreshtime": "$now+3600",
        "items": []}})"},
    {"ghostshopbuy", R"({"reward": [{"A2": 502000, "A4": 1}]})"},
    {"lvvictory", R"({"discardcost": 40})"},
    {"relaylevellist", R"({"level_list": []})"},
    {"relayprogresslist", R"({"progress_list": []})"},

    // Bag, equipment and pets
    {"buytrionesprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buytriones", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buybagprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buybag", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"crossdisasterinfo", R"({"probability": 50, "probbaseequip": 10, "probincreaseequip": 5, "probbasestone": 10,
        "probincreasestone": 5})"},
    {"crossdisaster", R"({"isthrough": true, "target": "$.target", "probability": 50})"},

    // Guild: nobody is in one
    {"ginfo", R"({"list": []})"},
    {"glist", R"({"list": []})"},
    {"gsearch", R"({"list": []})"},
    {"gcreate", R"({"ginfo": {"gid": 1, "gname": "$.gname", "pname": "$rolename", "gmember": 1, "gmembermax": 20,
        "members": [{"rid": "$rid", "position": 1, "username": "$rolename"}]}, "buildinglist": {}})"},
    {"gapplylist", R"({"list": []})"},
    {"gexamine", R"({"list": [], "members": [], "msg": ""})"},
    {"gquit", R"({"list": [], "msg": ""})"},
    {"gkickout", R"({"list": [], "msg": ""})"},
    {"gpromotion", R"({"members": []})"},
    {"gexternal", R"({"external": "$.external"})"},
    {"ginternal", R"({"internal": "$.internal"})"},
    {"gtimeline", R"({"timeline": []})"},
    {"gbless", R"({"reward": [{"A2": 503031, "A4": 100}]})"},
    {"gshopbuy", R"({"reward": [{"A2": 502000, "A4": 1}], "contribution": 0})"},
    {"gdomain", R"({"list": []})"},
    {"ghomeland", R"({"ginfo": {"gid": "$.gid", "gname": "试炼盟"}, "rolelist": []})"},
    {"gbuildinginfo", R"({"type": 1, "state": 1, "level": 1, "contribution": 0})"},
    {"gconstruction", R"({"type": 1, "state": 1, "level": 1})"},
    {"gbuypurviewprice", R"({"price": {"A2": 503037, "A4": 10}, "increasetime": 1})"},
    {"gbupinfo", R"({"type": 1, "upgradematerial": {}, "updoneprice": {"A2": 503037, "A4": 10}, "upcompletetime": 60,
        "upgradeable": true, "level": 1})"},
    {"gbupdone", R"({"type": 1, "price": {"A2": 503037, "A4": 10}, "reward": []})"},
    {"gbup", R"({"type": 1, "state": 2, "level": 1})"},
    {"gbupconditional", R"({"type": 1, "price": {"A2": 503037, "A4": 10}, "reward": []})"},
    {"gbdoneinfo", R"({"type": 1, "price": {"A2": 503037, "A4": 10}})"},
    {"gbdone", R"({"type": 1, "state": 1, "level": 2, "price": {"A2": 503037, "A4": 10}, "reward": []})"},
    {"gmidefinfo", R"({"type": 2, "msg": "没有怪物入侵"})"},
    {"gmidef", R"({"type": 1, "levelid": 700001, "enemylv": 1, "levelmark": 0})"},
    {"gskillup", R"({"contribution": 0, "point": "$point", "damage": 0})"},
    {"gskillsave", R"({"skilllist": []})"},
    {"gprayequipsup", R"({"prayequips": []})"},
    {"gprayequipssave", R"({"prayequips": []})"},
    {"gilist", R"({"ilist": [], "position": 4})"},
    {"gilineup", R"({"updatekey": 1, "target": {}, "lineup": {"1": [], "2": [], "3": []}})"},
    {"girecordinglist", R"({"recordinglist": []})"},
    {"gmakewar", R"({"type": 1, "win_info": []})"},
    {"gbattleteaminfo", R"({"win_sum": 0, "attack": [], "defense": []})"},
    {"gdeployinfo", R"({"member_ver": 1, "team_ver": 1, "member": [], "teams": [[], [], [], [], []]})"},
    {"gsavedeploy", R"({"member_ver": 1, "team_ver": 2, "member": [], "teams": "$.teams"})"},
    {"gserverwarinfo", R"({"infolist": []})"},
    {"gletter", R"({"war_state": 0, "message": "", "letter_list": []})"},
    {"gdecideletter", R"({"war_state": 0, "message": "", "letter_list": []})"},
    {"gforcedeclare", R"({"war_state": 0, "message": "", "letter_list": []})"},
    {"genterdeclarewar",
     R"({"roleid": 1, "rid": "$.target_rid", "rolelv": 30, "username": "青云", "power": 9000, "eqlist": []})"},
};

}  // namespace server
