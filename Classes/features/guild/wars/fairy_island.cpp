#include "Classes/features/guild/wars/fairy_island.h"

#include <algorithm>
#include <map>

#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"

const Fields<QZGuildSnatchApplyInfo>& QZGuildSnatchApplyInfo::fields() {
  using A = QZGuildSnatchApplyInfo;
  static const Fields<A> rows{
      {"gid", &A::GID}, {"gname", &A::gName, readForeignName, IfPresent}, {"prosperity", &A::prosperity, readCount}};
  return rows;
}

// --- Battles

const Fields<QZGuildSnatchRecordVideoInfo>& QZGuildSnatchRecordVideoInfo::fields() {
  using V = QZGuildSnatchRecordVideoInfo;
  static const Fields<V> rows{{"recordingid", &V::recordingID, Required}, {"winnerrid", &V::winnerRid}};
  return rows;
}

void QZGuildSnatchRecordVideoInfo::finish(const Json::Value& json, Problems&) {
  const Json::Value& roles = json["roles"];
  if (!roles.isObject()) return;
  for (const char* side : {"1", "2"})
    if (roles[side].isObject()) players[*side - '1'] = QZGuildSnatchWarMemberInfo::create(roles[side]);
}

QZGuildSnatchRecordInfo* QZGuildSnatchRecordInfo::create(const Json::Value& json) {
  const Json::Value& players = json["players"];
  if (!players.isArray() || players.size() < 2) return nullptr;
  auto* record = fresh<QZGuildSnatchRecordInfo>();
  record->battleID = getIntValueFromJson(json["battleid"], 0);
  for (Json::ArrayIndex side = 0; side < 2; ++side) {
    if (!players[side].isObject()) return nullptr;
    record->sides[side] = {getIntValueFromJson(players[side]["gid"], 0),
                           getIntValueFromJson(players[side]["glevel"], 0),
                           qzForeignName(getStringValueFromJson(players[side]["gname"]))};
  }
  return record;
}

void QZGuildSnatchRecordInfo::refreshVideoList(const Json::Value& list) {
  videos = readEach<QZGuildSnatchRecordVideoInfo>(list);
  std::map<int, int> wins;
  for (const auto& video : videos)
    for (const auto& player : video.players)
      if (player && video.isWinner(player->getRid())) ++wins[player->getRid()];
  for (auto& video : videos)
    for (size_t side = 0; side < 2; ++side)
      if (video.players[side]) video.winTimes[side] = wins[video.players[side]->getRid()];
}

QZGuildSnatchWarMemberInfo::List QZGuildSnatchRecordInfo::getPlayerList(size_t side) const {
  QZGuildSnatchWarMemberInfo::List all;
  for (const auto& video : videos)
    if (const auto& player = video.players[side];
        player && std::ranges::none_of(all, [&](const auto& one) { return one->getRid() == player->getRid(); }))
      all.push_back(player);
  return all;
}

const Fields<QZGuildSnatchBattleInfo>& QZGuildSnatchBattleInfo::fields() {
  using B = QZGuildSnatchBattleInfo;
  static const Fields<B> rows{{"gid", &B::GID},
                              {"gname", &B::gName, readForeignName, IfPresent},
                              {"starttime", &B::startTime, IfPresent},
                              {"iswin", &B::isWin}};
  return rows;
}

void QZGuildSnatchBattleInfo::finish(const Json::Value& json, Problems&) {
  if (json.isMember("battleid")) record = QZGuildSnatchRecordInfo::create(json);
}

// --- The island

const Fields<QZGuildFairyIslandInfo>& QZGuildFairyIslandInfo::fields() {
  using I = QZGuildFairyIslandInfo;
  static const Fields<I> rows{{"isdeclared", &I::getIsGuildApplied_},
                              {"hostgid", &I::getHostGID_},
                              {"hostgname", &I::getHostGName_, readForeignName, IfPresent},
                              {"myguildstatus", &I::getJoinStatus_},
                              {"type", &I::getRewardID_},
                              {"isjoinstopped", &I::getIsJoinStopped_}};
  return rows;
}

QZGuildFairyIslandInfo* QZGuildFairyIslandInfo::create(const Json::Value& json) {
  if (!json.isObject() || !json.isMember("islandid")) return nullptr;
  auto* island = fresh<QZGuildFairyIslandInfo>();
  island->deserializeAndUpdateFromJsonValue(json);
  return island;
}

void QZGuildFairyIslandInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  if (!json.isObject()) return;
  updateRecord(*this, json);
  setIslandNumber(getIntValueFromJson(json["islandid"], getIslandNumber()));
  if (json["name"].isString()) setIslandName(json["name"].asString());
  setIsLandLevel(getIntValueFromJson(json["level"], getIsLandLevel()));
  setContinuousOccupyCount(getIntValueFromJson(json["wastagenum"], getContinuousOccupyCount()));
  setOccupyWastage(getIntValueFromJson(json["wastage_base"], getOccupyWastage()));
  setIslandType(typeOf(getRewardID()));
  if (const Json::Value& reward = json["reward"]; reward.isObject()) {
    presidentReward = createItemByJson(reward["president"]);
    vicepresidentReward = createItemByJson(reward["vicepresident"]);
    participantorReward = createItemByJson(reward["participantor"]);
    othersReward = createItemByJson(reward["others"]);
  }
  if (json["competitors"].isArray()) competitors = readEach<QZGuildSnatchApplyInfo>(json["competitors"]);
  if (json["battlerecording"].isArray()) battles = readEach<QZGuildSnatchBattleInfo>(json["battlerecording"]);
  if (!json["guildrecording"].isArray()) return;
  records.clear();
  for (const Json::Value& one : json["guildrecording"])
    if (auto* record = one.isObject() ? QZGuildSnatchRecordInfo::create(one) : nullptr) records.emplace_back(record);
}
