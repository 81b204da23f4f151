/*
 * Registers the store and keeps its goods, which readStoreItems makes from the JSON.
 * GuildDeals::bought later lowers their stock in place.
 */
#include "Classes/features/guild/buildings/store.h"

const GuildBuildingKind::Row registration({.id = GUILD_STORE,
                                           .place = 3,
                                           .name = "商店",
                                           .board = BOARD_GUILD_STORE,
                                           .flag = 1024,
                                           .create = [] { return fresh<QZGuildStore>(); },
                                           .timesLeft = "全员可购买%d次",
                                           .timesToday = "今日总购买次数：",
                                           .moreTimes = 20068,
                                           .moreRight = guild_rights::MORE_PURCHASES,
                                           .moreWhat = "商城购买"});

void QZGuildStore::readOwn(const Json::Value& json) {
  // JSON without a goods array keeps the present list, including stock that purchases have lowered
  // since.
  if (json["goods"].isArray()) goods_ = readStoreItems(json["goods"]);
}
