/*
 * Keeps the registry of building kinds and the state that all buildings share. Rows register
 * themselves while the program starts, and create looks up an id there to make the right subclass.
 * Each update then reads the shared fields, lets the subclass read its own through readOwn, and
 * posts the change event last, so that listeners see complete data.
 */
#include "Classes/features/guild/buildings/building.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"

// A static inside a function exists from its first use. Rows in other source files may register
// before the globals of this one are set up, so a plain global wouldn't do.
static std::vector<GuildBuildingKind>& kinds() {
  static std::vector<GuildBuildingKind> registered;
  return registered;
}

GuildBuildingKind::Row::Row(GuildBuildingKind kind) {
  const auto place = [](const GuildBuildingKind& one) { return std::pair(one.place, one.id); };
  // Inserting at the sorted position makes the order independent of which file registers first.
  // Kinds are sorted by place, then by id, so those without a place come last. The key is still
  // intact here, as std::move alone moves nothing.
  kinds().insert(std::ranges::upper_bound(kinds(), place(kind), {}, place), std::move(kind));
}

std::span<const GuildBuildingKind> guildBuildingKinds() { return kinds(); }

const GuildBuildingKind* guildBuildingKind(int id) { return findBy(guildBuildingKinds(), id, &GuildBuildingKind::id); }

const Fields<QZGuildBuildingInfo>& QZGuildBuildingInfo::fields() {
  using B = QZGuildBuildingInfo;
  // "completetime" and "frozenend" are points in server time, "duration" is a length in seconds.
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
  // Must be set before the building is used: its id and name are read through kind_ without a
  // check for null.
  building->kind_ = kind;
  return building;
}

void QZGuildBuildingInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  // Anything but an object changes nothing and posts no event.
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
  const auto* record = gameData().findData<QZGuildBuildingData>(static_cast<unsigned>(kind_->id));
  return record && !record->name.empty() ? record->name : kind_->name;
}

time_t QZGuildBuildingInfo::getUpgradeTimeRemaining() const {
  // During an attack without a shield, the fixed end of the freeze replaces the current time, so
  // the result stands still: completion at 1000 and a freeze until 900 give 100 throughout. With a
  // shield, time goes on.
  const bool standsStill = isUnderAttack() && !isUnderProtected();
  return std::max<time_t>(completeTime_ - (standsStill ? frozenEnd_.raw() : qzGetServerNow()), 0);
}

float QZGuildBuildingInfo::getUpgradeProgress() const {
  // Without a duration the work counts as done, which also avoids dividing by 0. Otherwise 50 of
  // 200 seconds remaining give 0.75.
  if (duration_ <= 0) return 1;
  return std::clamp(1 - static_cast<float>(getUpgradeTimeRemaining()) / static_cast<float>(duration_), 0.f, 1.f);
}
