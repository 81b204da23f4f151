/*
 * Registers the hall and reads its experience, the contributions left and the ways to contribute.
 * readOwn hands the JSON to updateRecord, which goes by the rows in fields; finish then adds the
 * two items of a way to contribute, which have no rows.
 */
#include "Classes/features/guild/buildings/hall.h"

#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"

// A const at namespace scope has internal linkage, so each building can name its row registration
// without a clash at link time.
const GuildBuildingKind::Row registration({.id = GUILD_HALL,
                                           .place = 0,
                                           .name = "议事楼",
                                           .board = BOARD_GUILD_HALL,
                                           .flag = 128,
                                           .create = [] { return fresh<QZGuildHall>(); },
                                           .timesLeft = "今日全员可建设%d次"});

const Fields<QZGuildHallBuildTypeInfo>& QZGuildHallBuildTypeInfo::fields() {
  static const Fields<QZGuildHallBuildTypeInfo> rows{{"exp", &QZGuildHallBuildTypeInfo::contributeExp, readCount}};
  return rows;
}

void QZGuildHallBuildTypeInfo::finish(const Json::Value& json, Problems&) {
  // GuildDeals::buildHall refuses a way whose price is null, so price must be set before the way
  // can be used.
  price = createItemByJson(json["price"]);
  reward = createItemByJson(json["reward"]);
}

const Fields<QZGuildHall>& QZGuildHall::fields() {
  static const Fields<QZGuildHall> rows{{"exp", &QZGuildHall::getExp_, readCount},
                                        {"nextexp", &QZGuildHall::getNextExp_, readCount},
                                        {"remaintimes", &QZGuildHall::getRemainTimes_, readCount},
                                        {"info", &QZGuildHall::buildTypes_}};
  return rows;
}

void QZGuildHall::readOwn(const Json::Value& json) { updateRecord(*this, json); }

const QZGuildHallBuildTypeInfo* QZGuildHall::getBuildTypeInfo(int type) const { return findAt(buildTypes_, type); }
