/*
 * Registers the warehouse and keeps one record for each material that can be donated. readOwn
 * replaces the records, while refreshDonateInfo updates one in place from the reply to a donation.
 */
#include "Classes/features/guild/buildings/warehouse.h"

#include "Classes/features/gifts/item_list.h"
#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"

const GuildBuildingKind::Row registration(
    {.id = GUILD_WAREHOUSE, .place = 1, .name = "仓库", .board = BOARD_GUILD_WAREHOUSE, .flag = 2048, .create = [] {
       return fresh<QZGuildWarehouse>();
     }});

const Fields<QZGuildWarehouseDonateInfo>& QZGuildWarehouseDonateInfo::fields() {
  using D = QZGuildWarehouseDonateInfo;
  static const Fields<D> rows{{"maxamount", &D::maxInventory, readCount},
                              {"currentamount", &D::curInventory, readCount},
                              {"limitlevel", &D::limitLevel},
                              {"maxdonatecount", &D::maxDonateAmount, IfPresent},
                              {"cooldown", &D::nextDonatableTimeLine, IfPresent}};
  return rows;
}

void QZGuildWarehouseDonateInfo::finish(const Json::Value& json, Problems& problems) {
  // An update may lack attr, so the known item stays. A new record without one is reported,
  // because getMaterialID dereferences materialItem unchecked.
  if (const Ref<QZItem> known = createPreviewItemByJson(json["attr"])) materialItem = known;
  if (json["reward"].isArray()) rewards = previewsOf(json["reward"]);
  if (!materialItem) problems.push_back(".attr: must be an item that this game knows");
}

void QZGuildWarehouse::readOwn(const Json::Value& json) {
  // An empty array is ignored, so it doesn't clear the materials already known.
  if (json["list"].isArray() && !json["list"].empty()) infos_ = readEach<QZGuildWarehouseDonateInfo>(json["list"]);
}

const QZGuildWarehouseDonateInfo* QZGuildWarehouse::getDonateInfo(int material) const {
  return findBy(infos_, material, &QZGuildWarehouseDonateInfo::getMaterialID);
}

void QZGuildWarehouse::refreshDonateInfo(int material, const Json::Value& json) {
  for (auto& info : infos_)
    if (info.getMaterialID() == material) updateRecord(info, json);
  // Listeners are told after the records have changed, so they read the new amounts; the event is
  // posted even if no material matched.
  post(QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, this);
}
