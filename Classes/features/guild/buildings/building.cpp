#include "Classes/features/guild/buildings/building.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/buildings/dungeons.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/buildings/missions.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"

namespace {

template <class Building>
constexpr auto create = []() -> QZGuildBuildingInfo* { return fresh<Building>(); };

}  // namespace

std::span<const GuildBuildingKind> guildBuildingKinds() {
  static constexpr GuildBuildingKind kinds[] = {
      {GUILD_HALL, "议事楼", BOARD_GUILD_HALL, 128, 0, {}, "", create<QZGuildHall>},
      {GUILD_WAREHOUSE, "仓库", BOARD_GUILD_WAREHOUSE, 2048, 0, {}, "", create<QZGuildWarehouse>},
      {GUILD_BLESS, "祈福", BOARD_GUILD_BLESS, 256, 20067, guild_rights::MORE_BLESSINGS, "祈福",
       create<QZGuildBlessBuilding>},
      {GUILD_STORE, "商店", BOARD_GUILD_STORE, 1024, 20068, guild_rights::MORE_PURCHASES, "商城购买",
       create<QZGuildStore>},
      {GUILD_DUNGEON, "副本", BOARD_GUILD_DUNGEON, 4096, 20069, guild_rights::MORE_DUNGEONS, "副本挑战",
       create<QZGuildDungeonBuilding>},
      {GUILD_MISSIONS, "任务", BOARD_GUILD_MISSIONS, 512, 0, {}, "", create<QZGuildMissionBuilding>},
      {GUILD_ALTAR, "祭坛", BOARD_GUILD_ALTAR, 0, 0, {}, "", create<QZGuildAltarBuilding>}};
  return kinds;
}

const GuildBuildingKind* guildBuildingKind(int id) {
  const auto kind = std::ranges::find(guildBuildingKinds(), id, &GuildBuildingKind::id);
  return kind == guildBuildingKinds().end() ? nullptr : &*kind;
}

const Fields<QZGuildBuildingInfo>& QZGuildBuildingInfo::fields() {
  using B = QZGuildBuildingInfo;
  static const Fields<B> rows{{"state", &B::getBuildingState_},
                              {"extrastate", &B::extraState_},
                              {"level", &B::getBuildingLevel_, readCount},
                              {"duration", &B::duration_, readCount},
                              {"completetime", &B::completeTime_, readCount},
                              {"frozenend", &B::frozenEnd_, readCount},
                              {"shield_num", &B::getRemainProtectedCount_, readCount},
                              {"is_next_invasion", &B::isNextInvasionTarget_},
                              {"upgradedesc", &B::getUpgradeDescription_, IfPresent},
                              {"totalremaintimes", &B::getTotalRemainTimes_, readCount},
                              {"maxtotalremaintimes", &B::getMaxTotalRemainTimes_, readCount}};
  return rows;
}

QZGuildBuildingInfo* QZGuildBuildingInfo::create(int id) {
  const GuildBuildingKind* kind = guildBuildingKind(id);
  if (!kind) return nullptr;
  QZGuildBuildingInfo* building = kind->create();
  building->kind_ = kind;
  return building;
}

void QZGuildBuildingInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  if (!json.isObject()) return;
  updateRecord(*this, json);
  readOwn(json);
  post(QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, this);
}

void QZGuildBuildingInfo::useOneTime() {
  setTotalRemainTimes(std::max(getTotalRemainTimes() - 1, 0));
  post(QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, this);
}

std::string QZGuildBuildingInfo::getBuildingName() const {
  const auto* record = QZDataManager::sharedManager()->findData<QZGuildBuildingData>(static_cast<unsigned>(kind_->id));
  return record && !record->name.empty() ? record->name : kind_->name;
}

time_t QZGuildBuildingInfo::getUpgradeTimeRemaining() const {
  const bool standsStill = isUnderAttack() && !isUnderProtected();
  return std::max<time_t>(completeTime_ - (standsStill ? frozenEnd_.raw() : qzGetServerNow()), 0);
}

float QZGuildBuildingInfo::getUpgradeProgress() const {
  if (duration_ <= 0) return 1;
  return std::clamp(1 - static_cast<float>(getUpgradeTimeRemaining()) / static_cast<float>(duration_), 0.f, 1.f);
}
