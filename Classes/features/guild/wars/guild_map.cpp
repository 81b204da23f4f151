#include "Classes/features/guild/wars/guild_map.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/app/global_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/find.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_MAP_INFO = "REQUEST_GUILD_MAP_INFO",
                           TAG_REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO = "REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO",
                           TAG_REQUEST_GUILD_SNATCH_WAR_MAP_INFO = "REQUEST_GUILD_SNATCH_WAR_MAP_INFO",
                           TAG_REQUEST_GUILD_FAIRY_ISLAND_INFO = "REQUEST_GUILD_FAIRY_ISLAND_INFO",
                           TAG_REQUEST_GUILD_JOIN_SNATCH_WAR = "REQUEST_GUILD_JOIN_SNATCH_WAR",
                           TAG_REQUEST_GUILD_SNATCH_LINEUP_INFO = "REQUEST_GUILD_SNATCH_LINEUP_INFO",
                           TAG_REQEUST_GUILD_JOIN_SUBSTITUTE = "REQEUST_GUILD_JOIN_SUBSTITUTE",
                           TAG_REQUEST_GUILD_SAVE_SNATCH_LINEUP = "REQUEST_GUILD_SAVE_SNATCH_LINEUP",
                           TAG_REQUEST_GUILD_SNATCH_WAR_RECORDING_LIST = "REQEUST_GUILD_SNATCH_WAR_RECORDING_LIST",
                           TAG_REQEUST_GUILD_PLAY_SNATCH_RECORDING = "REQEUST_GUILD_PLAY_SNATCH_RECORDING";

}  // namespace

const std::vector<RequestType> GuildMap::kRequests = {
    {88, "gdomain", TAG_REQUEST_GUILD_MAP_INFO, Waits | ErrorTip, &GuildMap::mapReceived},
    {89, "gdomaindetail", TAG_REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO, ErrorTip, &GuildMap::seatTold},
    {110, "gilist", TAG_REQUEST_GUILD_SNATCH_WAR_MAP_INFO, Waits | ErrorTip, &GuildMap::islandsReceived},
    {111, "giinfo", TAG_REQUEST_GUILD_FAIRY_ISLAND_INFO, Waits | ErrorTip, &GuildMap::islandReceived},
    {112, "gideclarewar", TAG_REQUEST_GUILD_JOIN_SNATCH_WAR, Waits | ErrorTip, &GuildMap::joined, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::JOIN_SNATCH_WAR, "盟主和副盟主才能报名参战噢！")},
    {113, "gilineup", TAG_REQUEST_GUILD_SNATCH_LINEUP_INFO, Waits | ErrorTip, &GuildMap::lineupReceived, "",
     needs(Need::GUILD, "你还没有进入任何仙盟噢！")},
    {114, "gilineupsave", TAG_REQUEST_GUILD_SAVE_SNATCH_LINEUP, Waits | ErrorTip, &GuildMap::lineupSaved, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::JOIN_SNATCH_WAR, "盟主和副盟主才能调整阵容噢！")},
    {115, "gijoinarmy", TAG_REQEUST_GUILD_JOIN_SUBSTITUTE, Waits | ErrorTip, &GuildMap::substituteJoined, "",
     needs(Need::MEMBER, "你没有加入任何仙盟噢")},
    {116, "girecordinglist", TAG_REQUEST_GUILD_SNATCH_WAR_RECORDING_LIST, Waits | ErrorTip, &GuildMap::videosReceived},
    {117, "giplayrecording", TAG_REQEUST_GUILD_PLAY_SNATCH_RECORDING, Waits | ErrorTip, &GuildMap::recordingReceived,
     "对战录像已损坏"}};

// --- All guilds

bool GuildMap::enterGuildMap() { return sendRequest(TAG_REQUEST_GUILD_MAP_INFO); }

bool GuildMap::mapReceived(const Json::Value& reply) {
  if (reply["ginfo"].isObject()) guilds().readOwnGuild(reply);
  guilds_.clear();
  if (reply["list"].isArray())
    for (const Json::Value& one : reply["list"])
      if (QZGuildInfo* guild = QZGuildInfo::create(one)) {
        guilds_.emplace_back(guild);
        guild->setGuildRank(static_cast<int>(guilds_.size()));
      }
  game().setState(GameStates::STATE_TO_GUILD_MAP);
  return true;
}

bool GuildMap::requireGuildIslandEntranceInfo(QZGuildInfo* guild) {
  const QZGuildInfo* own = guilds().getGuild();
  return guild && sendRequest(TAG_REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO,
                              {{"gid", guild->getGID()}, {"my_gid", own ? own->getGID() : 0}}, guild);
}

void GuildMap::seatTold(const Json::Value& reply, QZGuildInfo* guild) {
  guild->deserializeAndUpdateFromJsonValue(reply);
  if (QZGuildInfo* own = guilds().getGuild()) own->setWarID(getIntValueFromJson(reply["my_warid"], own->getWarID()));
  post(QZ_EVENT_GUILD_SEAT_TOLD, guild);
}

QZGuildInfo* GuildMap::getGuildIslandInfoByRank(int rank) const {
  const bool isThere = 0 < rank && static_cast<size_t>(rank) <= guilds_.size();
  return isThere ? guilds_[static_cast<size_t>(rank) - 1].get() : nullptr;
}

int GuildMap::getGuildRankByGID(int gid) const {
  const auto guild = std::ranges::find(guilds_, gid, [](const auto& one) { return one->getGID(); });
  return guild == guilds_.end() ? -1 : static_cast<int>(guild - guilds_.begin()) + 1;
}

QZGuildInfo* GuildMap::getEnemy() const {
  const QZGuildInfo* own = guilds().getGuild();
  if (!own || !own->getWarID()) return nullptr;
  return findIf(guilds_,
                [&](const auto& one) { return one->getWarID() == own->getWarID() && one->getGID() != own->getGID(); });
}

int GuildMap::getAvailabelActionToOtherGuild(const QZGuildInfo* guild) {
  const QZGuildInfo* own = guilds().getGuild();
  if (!guild) return 0;
  if (!own) return VISIT | APPLY;
  if (own->getGID() == guild->getGID()) return ENTER | DEPLOY;
  if (guild->getWarID()) return guild->getWarID() == own->getWarID() ? DECLARED | MAKE_WAR : VISIT | DECLARE_WAR;
  return VISIT | (guild->getIsDeclaredByMyGuild() ? DECLARED : DECLARE_WAR);
}

// --- The islands

bool GuildMap::enterGuildSnatchWarMap() {
  constexpr int kLevel = 30;
  if (playerHero().getLevel() < kLevel) return ui::refuse("30级后开放仙盟争夺战");
  return sendRequest(TAG_REQUEST_GUILD_SNATCH_WAR_MAP_INFO);
}

bool GuildMap::islandsReceived(const Json::Value& reply) {
  if (!reply["ilist"].isArray()) return false;
  islands_.clear();
  for (const Json::Value& one : reply["ilist"])
    if (auto* island = QZGuildFairyIslandInfo::create(one)) islands_.emplace_back(island);
  game().setState(GameStates::STATE_TO_GUILD_SNATCH_MAP);
  return true;
}

std::string GuildMap::getGuildFairyIslandName(int number) const {
  const auto island = std::ranges::find(islands_, number, [](const auto& one) { return one->getIslandNumber(); });
  return island == islands_.end() ? "神秘仙岛" : (*island)->getIslandName();
}

bool GuildMap::requestGuildFairyIslandInfo(QZGuildFairyIslandInfo* island) {
  return island && sendRequest(TAG_REQUEST_GUILD_FAIRY_ISLAND_INFO, {{"islandid", island->getIslandNumber()}}, island);
}

void GuildMap::islandReceived(const Json::Value& reply, QZGuildFairyIslandInfo* island) {
  island->deserializeAndUpdateFromJsonValue(reply);
}

bool GuildMap::requestToJoinGuildSnatchWar(QZGuildFairyIslandInfo* island) {
  constexpr int kJoined = 1;
  if (!island || !maySendRequest(TAG_REQUEST_GUILD_JOIN_SNATCH_WAR)) return false;
  if (island->getJoinStatus() == kJoined) return ui::refuse("已经报名参战咯！");
  return sendRequest(TAG_REQUEST_GUILD_JOIN_SNATCH_WAR, {{"islandid", island->getIslandNumber()}}, island);
}

void GuildMap::joined(const Json::Value& reply, QZGuildFairyIslandInfo* island) {
  island->deserializeAndUpdateFromJsonValue(reply);
  island->setIsGuildApplied(true);
  ui::showTip("仙盟参战成功！");
}

// --- Line-ups

QZGuildSnatchWarLineupInfo* GuildMap::getLineup() {
  QZGuildInfo* guild = guilds().getGuild();
  return guild ? &guild->part<QZGuildSnatchWarLineupInfo>() : nullptr;
}

bool GuildMap::requestGuildSnatchLineupInfo() { return sendRequest(TAG_REQUEST_GUILD_SNATCH_LINEUP_INFO); }

void GuildMap::lineupReceived(const Json::Value& reply) {
  if (auto* lineup = getLineup()) lineup->deserializeFromJsonValue(reply);
}

bool GuildMap::saveGuildSnatchLineupInfo(const QZGuildSnatchWarLineupInfo::Squads& squads,
                                         const QZGuildSnatchWarLineupInfo::Targets& targets) {
  if (!maySendRequest(TAG_REQUEST_GUILD_SAVE_SNATCH_LINEUP)) return false;
  auto* wanted = fresh<QZGuildSnatchWarLineupInfo>();
  wanted->squads = squads, wanted->targets = targets, wanted->updateKey = getLineup()->updateKey;
  Body fields;
  fields.all = wanted->serializedJsonValue();
  return sendRequest(TAG_REQUEST_GUILD_SAVE_SNATCH_LINEUP, fields, wanted);
}

/// Applies the saved line-up, or the server's if another member has changed it meanwhile.
void GuildMap::lineupSaved(const Json::Value& reply, QZGuildSnatchWarLineupInfo* saved) {
  auto* lineup = getLineup();
  if (!lineup) return ui::showTip("仙盟信息获取失败！");
  if (reply["errorMsg"].isString()) {
    lineup->deserializeFromJsonValue(reply);
    return ui::showTip(reply["errorMsg"].asString());
  }
  lineup->squads = saved->squads, lineup->targets = saved->targets;
  lineup->updateKey = saved->updateKey + 1;
  ui::showTip("保存成功！");
}

bool GuildMap::requestToJoinSubstitute() { return sendRequest(TAG_REQEUST_GUILD_JOIN_SUBSTITUTE); }
void GuildMap::substituteJoined(const Json::Value&) { ui::showTip("报名成功！"); }

// --- Recordings

bool GuildMap::requestGuildSnatchVideoList(QZGuildSnatchRecordInfo* record) {
  if (!record) return ui::refuse("请指定要观看的对战仙盟");
  return sendRequest(TAG_REQUEST_GUILD_SNATCH_WAR_RECORDING_LIST, {{"battleid", record->battleID}}, record);
}

void GuildMap::videosReceived(const Json::Value& reply, QZGuildSnatchRecordInfo* record) {
  record->refreshVideoList(reply["recordinglist"]);
}

bool GuildMap::requestGuildPlaySnatchRecordingInfo(QZGuildSnatchRecordInfo* battle, int recording) {
  return battle && sendRequest(TAG_REQEUST_GUILD_PLAY_SNATCH_RECORDING, {{"recordingid", recording}}, battle);
}

/// The left hero holds the island, and takes more damage the longer its guild has held it. The recorded random numbers
/// start with an additional 0.
bool GuildMap::recordingReceived(const Json::Value& reply, const Json::Value& asked, QZGuildSnatchRecordInfo* battle) {
  constexpr float kTires = .2f, kPause = 2;  // seconds in which the board shows how the players meet
  DuelSetup bout{.left = Rival::read(reply["role1"]), .right = Rival::read(reply["role2"])};
  if (!bout.left.desc || !bout.right.desc) return false;
  bout.left.weariness = kTires * static_cast<float>(std::max(0, getIntValueFromJson(reply["wastagenum"], 0)));
  const auto number = [](const Json::Value& value) { return static_cast<uint32_t>(getLongValueFromJson(value, 0)); };
  const auto [lowest, highest] = std::minmax({number(reply["randmin"]), number(reply["randmax"])});
  bout.chance = {.drawn = {0}, .lowest = lowest, .highest = highest};
  if (reply["randlist"].isArray())
    for (const Json::Value& one : reply["randlist"]) bout.chance.drawn.push_back(number(one));
  bout.goHome = [battle = Ref(battle)] {
    game().setAutoReachUI(GameStates::DEST_SNATCH_REPLAYS, battle);
    game().setState(GameStates::STATE_TO_GUILD_SNATCH_MAP);
  };
  recording_ = std::move(bout);
  battle->lastWatched = getIntValueFromJson(asked["recordingid"], 0);
  game().setStateWithDelay(GameStates::STATE_TO_GUILD_SNATCH_WAR, kPause);
  return true;
}
