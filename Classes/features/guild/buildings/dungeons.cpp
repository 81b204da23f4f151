/*
 * Describes the dungeon building in its registration row, reads its JSON and finds dungeons by
 * level id. readOwn fills the list that getDungeon searches, and fields ties the JSON keys of one
 * dungeon to its members. A pointer from getDungeon points into that list, so it must not be kept
 * across a later readOwn, which may replace the list.
 */
#include "Classes/features/guild/buildings/dungeons.h"

#include "Classes/lib/find.h"
#include "Classes/lib/read_each.h"

const GuildBuildingKind::Row registration({.id = GUILD_DUNGEON,
                                           .place = 4,
                                           .name = "副本",
                                           .board = BOARD_GUILD_DUNGEON,
                                           .flag = 4096,
                                           .create = [] { return fresh<QZGuildDungeonBuilding>(); },
                                           .timesLeft = "全员可挑战%d次",
                                           .timesToday = "全员总挑战次数：",
                                           .moreTimes = 20069,
                                           .moreRight = guild_rights::MORE_DUNGEONS,
                                           .moreWhat = "副本挑战"});

const Fields<QZGuildDungeonInfo>& QZGuildDungeonInfo::fields() {
  using D = QZGuildDungeonInfo;
  static const Fields<D> rows{{"levelid", &D::levelId, Required},
                              {"remaintimes", &D::remainChallengeTimes},
                              {"requiredglevel", &D::requiredGuildLevel, IfPresent},
                              {"contrcost", &D::contributionCost, IfPresent},
                              {"desc", &D::dungeonDesc, IfPresent}};
  return rows;
}

void QZGuildDungeonBuilding::readOwn(const Json::Value& json) {
  // An array, even an empty one, replaces the whole list; other values keep the dungeons known so
  // far.
  if (json["levellist"].isArray()) dungeons_ = readEach<QZGuildDungeonInfo>(json["levellist"]);
  // The current count is the fallback: with 3 entries left, JSON without dungeontimesremain keeps
  // 3.
  setDungeonTimesRemain(getIntValueFromJson(json["dungeontimesremain"], getDungeonTimesRemain()));
}

QZGuildDungeonInfo* QZGuildDungeonBuilding::getDungeon(int level) {
  return findBy(dungeons_, level, [](const auto& one) { return one.levelId.raw(); });
}
