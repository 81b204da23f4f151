#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/entries.h"
#include "server/letters.h"
#include "server/road.h"
#include "server/wins.h"

// The guild's own levels: dungeons, and the monsters that come each evening.

namespace server::guilds {
namespace {

// --- Dungeons

constexpr struct Dungeon {
  int level, building, prosperity;  // what a victory brings the guild
  const char* desc;
} kDungeons[] = {{700141, 1, 20, "山门外的小妖，正好练手。"},
                 {700142, 2, 30, "旧矿洞里有什么在敲石头。"},
                 {700143, 4, 50, "进去过的人都不愿再提。"}};
constexpr int kPrice = 40, kEntriesADay = 2, kEntriesOfAll = 40;

Json::Value& entriesOf(const Visit& visit, Json::Value& guild, int level) {
  return today(visit, self(visit, guild))[std::to_string(level)];
}

/// What he has paid for and not been in is still there, for nothing.
void showDungeons(Visit& visit, Json::Value& guild, Json::Value& board) {
  int all = 0;
  for (const auto& [level, building, prosperity, desc] : kDungeons) {
    Json::Value& one = board["levellist"].append({});
    const bool isPaid = hasPaidFor(visit, level);
    const int left = kEntriesADay - number(entriesOf(visit, guild, level)) + isPaid;
    one["levelid"] = level, one["remaintimes"] = left, one["requiredglevel"] = building;
    one["contrcost"] = isPaid ? 0 : kPrice, one["desc"] = desc;
    all += left;
  }
  board["dungeontimesremain"] = all;
  if (Json::Value won; self(visit, guild).removeMember("won", &won))
    board["prosperity"] = guild["prosperity"], board["deltaprosperity"] = won;
}

/// He reads of it at the dungeons' board, before which he comes out.
void winDungeon(const Visit& visit, Json::Value& guild, const Dungeon& dungeon) {
  guild["prosperity"] = number(guild["prosperity"]) + dungeon.prosperity;
  Json::Value& won = self(visit, guild)["won"];
  won = number(won) + dungeon.prosperity;
}

/// Whoever has paid, but hasn't come out again, goes in for nothing: he may never have been there.
void enterDungeon(Visit& visit, Json::Value& guild) {
  const int level = visit.number("levelid");
  const Dungeon* wanted = std::ranges::find(kDungeons, level, &Dungeon::level);
  if (wanted == std::end(kDungeons)) return visit.refuse(refused, "没有这个副本");
  if (hasPaidFor(visit, level)) {
    visit.reply["price"] = thing(ID_GUILD_CONTRIBUTION_, 0);
    return;
  }
  if (levelOf(guild, dungeon) < wanted->building) return visit.refuse(refused, "副本等级不足");
  Json::Value& entries = entriesOf(visit, guild, level);
  if (number(entries) >= kEntriesADay) return visit.refuse(refused, "今日的挑战次数已用完");
  if (!isLeft(visit, guild, dungeon) || !take(visit, guild, thing(ID_GUILD_CONTRIBUTION_, kPrice))) return;
  useOnce(visit, guild, dungeon);
  entries = number(entries) + 1;
  entryInto(visit, level)["paid"] = true;
}

// --- Invasions

constexpr int kDefence = 700144, kProsperity = 100;
constexpr int kHour = 20;  // o'clock
constexpr long kLasts = 30 * 60;

Json::Value prizes(const Visit& visit) {
  const int hero = server::levelOf(visit);
  return things({{chooseStone(hero), 5}, {ID_REWARD_SPIRIT_, convertWins(1, ID_REWARD_SPIRIT_, hero)}, {503075, 1}});
}

/// As strong as those in other levels for a hero of his.
int strengthFor(const Visit& visit) { return std::max(visit.number("rolelv") * 3 / 5, 1); }

/// For whom no monster is there any more.
void tellPeace(Visit& visit, Json::Value& guild) {
  tellAll(visit, guild, changed);
  visit.reply["msg"] = "魔物已经退去";
}

void showInvaders(Visit& visit, Json::Value& guild) {
  constexpr int kLeader = 310;
  if (attackOn(visit, guild, visit.number("bid")) == atPeace) return tellPeace(visit, guild);
  visit.reply["type"] = done;
  visit.reply["enemyid"] = kLeader, visit.reply["enemylv"] = strengthFor(visit);
  visit.reply["lostprosperity"] = std::to_string(kProsperity);
  visit.reply["desc"] = "魔物围住了建筑，首位击退它们的成员可得重赏。";
  visit.reply["reward"] = prizes(visit);
}

void defend(Visit& visit, Json::Value& guild) {
  if (attackOn(visit, guild, visit.number("bid")) == atPeace) return tellPeace(visit, guild);
  visit.reply["type"] = done, visit.reply["levelid"] = kDefence;
  visit.reply["enemylv"] = strengthFor(visit);
  visit.reply["levelmark"] = guild["invasion"]["mark"];
}

/// The first who wins drives them away, and gets his prize by mail.
void reportDefence(Visit& visit, Json::Value& guild) {
  const Json::Value invasion = guild["invasion"];
  const bool isOn = attackOn(visit, guild, invasion["building"].asInt()) != atPeace;
  if (!isOn || !visit.number("result") || visit.request["levelmark"] != invasion["mark"]) return;
  guild["invasion"] = Json::objectValue;
  guild["invasion"]["begin"] = nextEvening(timeIn(invasion["end"]), kHour, kLasts);
  const Json::Value all = prizes(visit);
  Json::Value won(Json::arrayValue);
  won.append(all[static_cast<Json::ArrayIndex>(visit.now) % all.size()]);
  sendLetter(visit.role, "您第一个击退了入侵的魔物，仙盟特此致谢。", won);
  note(visit, guild, ridOf(visit), "击退了入侵的魔物");
  goOn(visit, guild);
}

/// The player comes out into the guild's town. Only the first report of a paid entry counts as a victory.
void leaveLevel(Visit& visit) {
  const bool wasInside = hasPaidFor(visit, visit.number("levelid"));
  visit.actAsUsual();
  Json::Value* guild = own(visit);
  if (!guild) return;
  if (visit.number("levelid") == kDefence) reportDefence(visit, *guild);
  const Dungeon* left = std::ranges::find(kDungeons, visit.number("levelid"), &Dungeon::level);
  if (left != std::end(kDungeons) && wasInside && visit.number("result")) winDungeon(visit, *guild, *left);
  tellTown(visit, *guild);
}

const Offers atDungeon({dungeon, kEntriesOfAll, showDungeons, 20069});
const Actions entered = {{"gdungeonenter", "{}", forMembers<enterDungeon>},
                         {"gmidefinfo", "{}", forMembers<showInvaders>},
                         {"gmidef", "{}", forMembers<defend>},
                         {"lvvictory 700141", R"({"discardcost": 40})", leaveLevel},
                         {"lvvictory 700142", R"({"discardcost": 40})", leaveLevel},
                         {"lvvictory 700143", R"({"discardcost": 40})", leaveLevel},
                         {"lvvictory 700144", R"({"discardcost": 40})", leaveLevel}};

}  // namespace

Attack attackOn(const Visit& visit, const Json::Value& guild, int building) {
  const Json::Value& invasion = guild["invasion"];
  if (invasion["building"] != building || visit.now < timeIn(invasion["begin"]) || timeIn(invasion["end"]) <= visit.now)
    return atPeace;
  return invasion["shielded"].asBool() ? shielded : attacked;
}

long invade(const Visit& visit, Json::Value& guild) {
  Json::Value& invasion = guild["invasion"];
  long peace = visit.now;
  if (invasion.isMember("building") && timeIn(invasion["end"]) <= visit.now) {  // nobody has driven them away
    if (!invasion["shielded"].asBool()) guild["prosperity"] = std::max(number(guild["prosperity"]) - kProsperity, 0);
    peace = timeIn(invasion["end"]);
    invasion = Json::objectValue;
  }
  if (invasion.isMember("building")) return peace;
  if (!invasion.isMember("begin")) invasion["begin"] = nextEvening(visit.now, kHour, kLasts);
  std::vector<int> built;
  for (const std::string& id : guild["buildings"].getMemberNames())
    if (const int building = std::stoi(id); levelOf(guild, building)) built.push_back(building);
  const long begin = timeIn(invasion["begin"]);
  invasion["end"] = Json::Int64(begin + kLasts);
  invasion["mark"] = static_cast<int>(begin / kLasts);
  invasion["building"] = built[static_cast<size_t>(begin / kLasts) % built.size()];
  return peace;
}

}  // namespace server::guilds
