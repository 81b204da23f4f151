/*
 * Reads the blessings on offer and counts down how many are left. A received list replaces the old
 * one as a whole. Between replies, decreaseGuildBlessTimesByType lowers the counts locally after a
 * purchase: the one of the blessing and, except for one type, the total that all members share in
 * the base class.
 */
#include "Classes/features/guild/buildings/bless.h"

#include <algorithm>

#include "Classes/features/gifts/item_list.h"
#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"

const GuildBuildingKind::Row registration({.id = GUILD_BLESS,
                                           .place = 2,
                                           .name = "祈福",
                                           .board = BOARD_GUILD_BLESS,
                                           .flag = 256,
                                           .create = [] { return fresh<QZGuildBlessBuilding>(); },
                                           .timesLeft = "全员可祈福%d次",
                                           .timesToday = "今日总祈福次数：",
                                           .moreTimes = 20067,
                                           .moreRight = guild_rights::MORE_BLESSINGS,
                                           .moreWhat = "祈福"});

const Fields<QZGuildBlessTypeInfo>& QZGuildBlessTypeInfo::fields() {
  using B = QZGuildBlessTypeInfo;
  static const Fields<B> rows{{"type", &B::blessType, Required},
                              {"remaintimes", &B::remainTimes, readCount},
                              {"limitlevel", &B::requiredGuildLevel, IfPresent},
                              {"name", &B::blessName, IfPresent},
                              {"desc", &B::blessDescription, IfPresent}};
  return rows;
}

void QZGuildBlessTypeInfo::finish(const Json::Value& json, Problems&) {
  // The price may come under either key; "price" wins if both are there.
  blessPrice = createItemByJson(json[json.isMember("price") ? "price" : "costs"]);
  rewardList = previewsOf(json["reward"]);
}

void QZGuildBlessBuilding::readOwn(const Json::Value& json) {
  // A missing or empty list keeps the known blessings. A new one invalidates the pointers that
  // getGuildBlessInfoByType returned before.
  if (json["list"].isArray() && !json["list"].empty()) types_ = readEach<QZGuildBlessTypeInfo>(json["list"]);
}

const QZGuildBlessTypeInfo* QZGuildBlessBuilding::getGuildBlessInfoByType(int type) const {
  return findBy(types_, type, [](const auto& one) { return one.blessType.raw(); });
}

// With 3 left of a type and 10 in total, buying type 1 leaves 2 and 9, while buying type 2 leaves
// 2 and 10.
void QZGuildBlessBuilding::decreaseGuildBlessTimesByType(int type) {
  constexpr int kForOneself = 2;
  // Lowered before useOneTime, whose event then finds both counts up to date. Neither count falls
  // below 0.
  for (auto& info : types_)
    if (info.blessType == type) info.remainTimes = std::max(info.remainTimes - 1, 0);
  // The event is posted by useOneTime, so a blessing of type 2 posts none here.
  if (type != kForOneself) useOneTime();
}
