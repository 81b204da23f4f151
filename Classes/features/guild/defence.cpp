/*
 * Opens guild dungeons and handles the defence of buildings against invaders. A dungeon is paid
 * for with contribution, and its cost is then set to 0 in the shared building data. A defence has
 * two requests: the first fills an Invaders object with the enemies and rewards, the second fills
 * it again and leaves an errand with the level manager. Both pass the caller's object on to the
 * handler, which must cope with null.
 */
#include "Classes/features/guild/defence.h"

#include "Classes/account/player.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/layout/ask.h"

namespace {

using Invaders = QZGuildMonsterInvasionDefenseInfo;

constexpr std::string_view TAG_REQUEST_GUILD_DUNGEON_ENTER = "REQUEST_GUILD_DUNGEON_ENTER",
                           TAG_REQUEST_GUILD_MI_DEF_INFO = "REQUEST_GUILD_MI_DEF_INFO",
                           TAG_REQUEST_GUILD_MI_DEF = "REQUEST_GUILD_MI_DEF";

RequestSender::Body fieldsOf(const Invaders& info) {
  // Without a hero the level is sent as 1, so the body has a number in any case.
  const Hero* hero = player().getHero();
  return {{"bid", info.buildingIDToDefend.raw()}, {"rolelv", hero ? hero->getLevel() : 1}};
}

/// If no enemies are left, shows the server's message about why.
Outcome gone(const Json::Value& reply) {
  const Json::Value& why = reply["msg"];
  // isString comes first because asCString requires a string value; the dereference then rules out
  // an empty message.
  return why.isString() && *why.asCString() ? listChanged(reply, why.asCString()) : listChanged(reply);
}

}  // namespace

const Fields<Invaders>& Invaders::fields() {
  static const Fields<Invaders> rows{{"enemyid", &Invaders::enemyID},
                                     {"enemylv", &Invaders::enemyLevel},
                                     {"lostprosperity", &Invaders::lostProsperityRule},
                                     {"desc", &Invaders::desc},
                                     {"levelid", &Invaders::levelID}};
  return rows;
}

void Invaders::finish(const Json::Value& json, Problems&) {
  // A reply without reward keeps the rewards from an earlier one, so the second request doesn't
  // wipe what the first one fetched.
  if (json.isMember("reward")) rewards = previewsOf(json["reward"]);
  isTold = true;
}

const std::vector<RequestType> GuildDefence::kRequests = {
    {85, "gdungeonenter", TAG_REQUEST_GUILD_DUNGEON_ENTER, Spends, &GuildDefence::dungeonOpened, "",
     needs(Need::GUILD, "出错啦，您不属于任何仙盟")},
    {102, "gmidefinfo", TAG_REQUEST_GUILD_MI_DEF_INFO, 0, &GuildDefence::invadersTold, "获取魔物入侵防御信息失败",
     needs(Need::GUILD, "您不在仙盟中，无法获取入侵魔物的信息")},
    {103, "gmidef", TAG_REQUEST_GUILD_MI_DEF, 0, &GuildDefence::sentToDefend, "获取关卡信息失败",
     needs(Need::GUILD, "您不在仙盟中，无法挑战入侵魔物")}};

// --- Dungeons

static QZGuildDungeonInfo* findDungeon(int level) {
  QZGuildDungeonBuilding* place = guilds().get<QZGuildDungeonBuilding>();
  // Null means either that the building isn't known or that it has no such level; both callers
  // treat the two alike.
  return place ? place->getDungeon(level) : nullptr;
}

bool GuildDefence::requestToEnterGuildDungeon(int level) {
  if (!maySendRequest(TAG_REQUEST_GUILD_DUNGEON_ENTER)) return false;
  const QZGuildDungeonInfo* dungeon = findDungeon(level);
  if (!dungeon) return ui::refuse("请先选择副本");
  // The cost starts at INT_MAX, so a dungeon whose cost hasn't been received isn't taken for a
  // free one. After dungeonOpened it is 0.
  return buy(TAG_REQUEST_GUILD_DUNGEON_ENTER, {dungeon->contributionCost, ID_GUILD_CONTRIBUTION_},
             {{"levelid", level}});
}

Outcome GuildDefence::dungeonOpened(const Json::Value&, const Json::Value& asked) {
  // The dungeon is looked up again by the requested level, because the list may have been replaced
  // while the request was on its way.
  if (QZGuildDungeonInfo* dungeon = findDungeon(getIntValueFromJson(asked["levelid"], 0)))
    dungeon->contributionCost = 0;  // already paid, until the player has left the dungeon
  return true;
}

// --- Invasions

bool GuildDefence::requestToDefendMonsterInvasion(Invaders& info) {
  return sendRequest(TAG_REQUEST_GUILD_MI_DEF_INFO, fieldsOf(info), &info);
}

Outcome GuildDefence::invadersTold(const Json::Value& reply, Invaders* info) {
  // A non-empty why means that the invaders are gone or something else is to be told; info then
  // stays as it was.
  if (const Outcome news = gone(reply); *news.why) return news;
  if (info) updateRecord(*info, reply);
  return info != nullptr;
}

bool GuildDefence::_requestToDefendMonsterInvasion(Invaders& info) {
  return sendRequest(TAG_REQUEST_GUILD_MI_DEF, fieldsOf(info), &info);
}

Outcome GuildDefence::sentToDefend(const Json::Value& reply, Invaders* info) {
  if (const Outcome news = gone(reply); *news.why) return news;
  const QZGuildInfo* guild = guilds().getGuild();
  // The default -1 makes a reply without levelid fail the check below. The building number 0
  // stands in only when info is null, which the same check rejects.
  const int level = getIntValueFromJson(reply["levelid"], -1), building = info ? info->buildingIDToDefend.raw() : 0;
  if (!guild || !info || level <= 0) return false;
  // The record must be updated before the errand is set, since the errand copies enemyLevel from
  // it.
  updateRecord(*info, reply);
  levels().setErrand({.level = level,
                      .guild = guild->getGID(),
                      .building = building,
                      .mark = getIntValueFromJson(reply["levelmark"], 0),
                      .enemyLevel = info->enemyLevel,
                      .wayBack = GameStates::UI_AUTO_DEST{building}});
  return true;
}
