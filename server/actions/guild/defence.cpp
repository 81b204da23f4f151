#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/entries.h"
#include "server/letters.h"
#include "server/road.h"
#include "server/wins.h"

// The guild's own levels: dungeons, and invasions of monsters in the evening.

namespace server::guilds {
namespace {

// --- Dungeons

constexpr struct Dungeon {
  int level, building, prosperity;  // level id, required building level, the guild's gain
  const char* desc;
} kDungeons[] = {{700141, 1, 20, "山门外的小妖，正好练手。"},
                 {700142, 2, 30, "旧矿洞里有什么在敲石头。"},
                 {700143, 4, 50, "进去过的人都不愿再提。"}};
constexpr int kPrice = 40, kEntriesADay = 2, kEntriesOfAll = 40;

Json::Value& entriesOf(const RequestContext& context, Json::Value& guild, int level) {
  return today(context, self(context, guild))[std::to_string(level)];
}

/// Lists the dungeons. An entry that the player has paid for and not used up is free.
void showDungeons(RequestContext& context, Json::Value& guild, Json::Value& board) {
  int all = 0;
  for (const auto& [level, building, prosperity, desc] : kDungeons) {
    Json::Value& one = board["levellist"].append({});
    const bool isPaid = hasPaidFor(context, level);
    const int left = kEntriesADay - number(entriesOf(context, guild, level)) + isPaid;
    one["levelid"] = level, one["remaintimes"] = left, one["requiredglevel"] = building;
    one["contrcost"] = isPaid ? 0 : kPrice, one["desc"] = desc;
    all += left;
  }
  board["dungeontimesremain"] = all;
  if (Json::Value won; self(context, guild).removeMember("won", &won))
    board["prosperity"] = guild["prosperity"], board["deltaprosperity"] = won;
}

/// Adds the prosperity won in a dungeon. The dungeon board shows it when the player comes back.
void winDungeon(const RequestContext& context, Json::Value& guild, const Dungeon& dungeon) {
  guild["prosperity"] = number(guild["prosperity"]) + dungeon.prosperity;
  Json::Value& won = self(context, guild)["won"];
  won = number(won) + dungeon.prosperity;
}

/// Lets a member into a dungeon. Members who have paid before and not left the dungeon yet enter for free, since the
/// game may have ended before the fight.
void enterDungeon(RequestContext& context, Json::Value& guild) {
  const int level = context.number("levelid");
  const Dungeon* wanted = std::ranges::find(kDungeons, level, &Dungeon::level);
  if (wanted == std::end(kDungeons)) return context.refuse(refused, "没有这个副本");
  if (hasPaidFor(context, level)) {
    context.reply["price"] = thing(ID_GUILD_CONTRIBUTION_, 0);
    return;
  }
  if (levelOf(guild, dungeon) < wanted->building) return context.refuse(refused, "副本等级不足");
  Json::Value& entries = entriesOf(context, guild, level);
  if (number(entries) >= kEntriesADay) return context.refuse(refused, "今日的挑战次数已用完");
  if (!isLeft(context, guild, dungeon) || !take(context, guild, thing(ID_GUILD_CONTRIBUTION_, kPrice))) return;
  useOnce(context, guild, dungeon);
  entries = number(entries) + 1;
  entryInto(context, level)["paid"] = true;
}

// --- Invasions

constexpr int kDefence = 700144, kProsperity = 100;
constexpr int kHour = 20;  // o'clock
constexpr long kLasts = 30 * 60;

Json::Value prizes(const RequestContext& context) {
  const int hero = server::levelOf(context);
  return things({{chooseStone(hero), 5}, {ID_REWARD_SPIRIT_, convertWins(1, ID_REWARD_SPIRIT_, hero)}, {503075, 1}});
}

/// Returns the invaders' level, which grows with that of the player's hero.
int strengthFor(const RequestContext& context) { return std::max(context.number("rolelv") * 3 / 5, 1); }

/// Replies that there are no invaders any more.
void tellPeace(RequestContext& context, Json::Value& guild) {
  tellAll(context, guild, changed);
  context.reply["msg"] = "魔物已经退去";
}

void showInvaders(RequestContext& context, Json::Value& guild) {
  constexpr int kLeader = 310;
  if (attackOn(context, guild, context.number("bid")) == atPeace) return tellPeace(context, guild);
  context.reply["type"] = done;
  context.reply["enemyid"] = kLeader, context.reply["enemylv"] = strengthFor(context);
  context.reply["lostprosperity"] = std::to_string(kProsperity);
  context.reply["desc"] = "魔物围住了建筑，首位击退它们的成员可得重赏。";
  context.reply["reward"] = prizes(context);
}

void defend(RequestContext& context, Json::Value& guild) {
  if (attackOn(context, guild, context.number("bid")) == atPeace) return tellPeace(context, guild);
  context.reply["type"] = done, context.reply["levelid"] = kDefence;
  context.reply["enemylv"] = strengthFor(context);
  context.reply["levelmark"] = guild["invasion"]["mark"];
}

/// Ends the invasion after the first victory, and sends its reward by mail.
void reportDefence(RequestContext& context, Json::Value& guild) {
  const Json::Value invasion = guild["invasion"];
  const bool isOn = attackOn(context, guild, invasion["building"].asInt()) != atPeace;
  if (!isOn || !context.number("result") || context.request["levelmark"] != invasion["mark"]) return;
  guild["invasion"] = Json::objectValue;
  guild["invasion"]["begin"] = nextEvening(timeIn(invasion["end"]), kHour, kLasts);
  const Json::Value all = prizes(context);
  Json::Value won(Json::arrayValue);
  won.append(all[static_cast<Json::ArrayIndex>(context.now) % all.size()]);
  sendLetter(context.role, "您第一个击退了入侵的魔物，仙盟特此致谢。", won);
  note(context, guild, ridOf(context), "击退了入侵的魔物");
  goOn(context, guild);
}

/// Handles the end of a fight in the guild's levels, and replies with the guild's town. In a dungeon, only the first
/// report of a paid entry counts as a victory.
void leaveLevel(RequestContext& context) {
  const bool wasInside = hasPaidFor(context, context.number("levelid"));
  context.runGeneralHandler();
  Json::Value* guild = own(context);
  if (!guild) return;
  if (context.number("levelid") == kDefence) reportDefence(context, *guild);
  const Dungeon* left = std::ranges::find(kDungeons, context.number("levelid"), &Dungeon::level);
  if (left != std::end(kDungeons) && wasInside && context.number("result")) winDungeon(context, *guild, *left);
  tellTown(context, *guild);
}

const Offers atDungeon({dungeon, kEntriesOfAll, showDungeons, 20069});
const Actions registration = {{"gdungeonenter", "{}", forMembers<enterDungeon>},
                              {"gmidefinfo", "{}", forMembers<showInvaders>},
                              {"gmidef", "{}", forMembers<defend>},
                              {"lvvictory 700141", R"({"discardcost": 40})", leaveLevel},
                              {"lvvictory 700142", R"({"discardcost": 40})", leaveLevel},
                              {"lvvictory 700143", R"({"discardcost": 40})", leaveLevel},
                              {"lvvictory 700144", R"({"discardcost": 40})", leaveLevel}};

}  // namespace

Attack attackOn(const RequestContext& context, const Json::Value& guild, int building) {
  const Json::Value& invasion = guild["invasion"];
  if (invasion["building"] != building || context.now < timeIn(invasion["begin"]) ||
      timeIn(invasion["end"]) <= context.now)
    return atPeace;
  return invasion["shielded"].asBool() ? shielded : attacked;
}

long invade(const RequestContext& context, Json::Value& guild) {
  Json::Value& invasion = guild["invasion"];
  long peace = context.now;
  if (invasion.isMember("building") && timeIn(invasion["end"]) <= context.now) {  // no member has won
    if (!invasion["shielded"].asBool()) guild["prosperity"] = std::max(number(guild["prosperity"]) - kProsperity, 0);
    peace = timeIn(invasion["end"]);
    invasion = Json::objectValue;
  }
  if (invasion.isMember("building")) return peace;
  if (!invasion.isMember("begin")) invasion["begin"] = nextEvening(context.now, kHour, kLasts);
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
