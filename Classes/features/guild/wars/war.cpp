/*
 * Reads wars from JSON: results and members of one war, a guild's letters, and the news about all
 * wars. Plain records list their keys in a table for readEach(), while the larger objects read
 * theirs by hand. For a war, deserializeFromJsonValue() comes first and readTeam() then adds the
 * teams one by one.
 */
#include "Classes/features/guild/wars/war.h"

#include <algorithm>

#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/read_each.h"

using War = QZGuildDeclareWar;

const Fields<War::QZGuildDeclareWinInfo>& War::QZGuildDeclareWinInfo::fields() {
  using W = QZGuildDeclareWinInfo;
  static const Fields<W> rows{{"win_gid", &W::winGID},
                              {"attack_win_count", &W::attackWinCount},
                              {"defense_win_count", &W::defenseWinCount},
                              {"is_me_in", &W::isMeIn},
                              {"win_type", &W::winType}};
  return rows;
}

void War::deserializeFromJsonValue(const Json::Value& json) {
  type = getIntValueFromJson(json["type"], 1);
  winInfos = readEach<QZGuildDeclareWinInfo>(json["win_info"]);
  // Members loaded earlier may be out of date, so a team is missing from the map until readTeam()
  // has read it again.
  teams.clear();
}

void War::readTeam(const Json::Value& json, int team) {
  // Creates the entry on the first reading; a later one overwrites its sum and both lists.
  QZGuildDeclareWarTeam& read = teams[team];
  read.winSum = getIntValueFromJson(json["win_sum"], 0);
  read.attack = QZGuildSnatchWarMemberInfo::readAll(json["attack"]);
  read.defense = QZGuildSnatchWarMemberInfo::readAll(json["defense"]);
  // Moves the player to the front and keeps the order of the others: rids 5, 8, 3 become 3, 5, 8
  // if the player is 3. Without the player the order stays.
  std::stable_partition(read.attack.begin(), read.attack.end(),
                        [](const auto& one) { return one->getRid() == savedGame().getCurrentNumRid(); });
}

const Fields<QZGuildLetterInfo>& QZGuildLetterInfo::fields() {
  using L = QZGuildLetterInfo;
  static const Fields<L> rows{
      {"letter_state", &L::letterState}, {"gid", &L::GID, Required}, {"message", &L::message, IfPresent}};
  return rows;
}

void QZGuildLetter::deserializeFromJsonValue(const Json::Value& json) {
  warState = getIntValueFromJson(json["war_state"], 0);
  message = getStringValueFromJson(json["message"]);
  startTime = getLongValueFromJson(json["start_time"], 0);
  endTime = getLongValueFromJson(json["end_time"], 0);
  // Without an array the old letters stay, and an empty array removes them. The values above fall
  // back to 0 or an empty text instead.
  if (json["letter_list"].isArray()) letters = readEach<QZGuildLetterInfo>(json["letter_list"]);
}

const Fields<QZGuildDeclareWarResultInfo>& QZGuildDeclareWarResultInfo::fields() {
  using R = QZGuildDeclareWarResultInfo;
  static const Fields<R> rows{{"war_state", &R::warState, IfPresent},
                              {"attack_gid", &R::attackGID},
                              {"attack_win_count", &R::attackWinCount},
                              {"defense_gid", &R::defenseGID},
                              {"defense_win_count", &R::defenseWinCount}};
  return rows;
}

const Fields<QZGuildDeclareWarNews>& QZGuildDeclareWarNews::fields() {
  using N = QZGuildDeclareWarNews;
  static const Fields<N> rows{{"start_time", &N::startTime}, {"end_time", &N::endTime}};
  return rows;
}

void QZGuildDeclareWarNews::finish(const Json::Value& json, Problems&) {
  // The results are a nested list with its own table, so they are read here and not by a row of
  // fields().
  results = readEach<QZGuildDeclareWarResultInfo>(json["msg"]);
}
