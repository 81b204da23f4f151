/*
 * Keeps what is known of one guild: its own fields, members, applicants, timelines, buildings and
 * the current invasion. create makes a guild from JSON, and deserializeAndUpdateFromJsonValue
 * spreads each later update over these parts. Building data goes through refreshBuildingInfo,
 * which finds or creates the building and lets it read its own JSON. Buildings are created on
 * first mention, so code that asks for one must expect null until then. The guild's level isn't
 * stored here but read from the hall.
 */
#include "Classes/features/guild/guild.h"

#include <algorithm>

#include "Classes/features/guild/buildings/altar.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/buildings/dungeons.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/lib/find.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/read_each.h"

const Fields<QZGuildMonsterInvasion>& QZGuildMonsterInvasion::fields() {
  using I = QZGuildMonsterInvasion;
  static const Fields<I> rows{{"invasionbegin", &I::invasionBeginTime, IfPresent},
                              {"invasionend", &I::invasionEndTime, IfPresent}};
  return rows;
}

const Fields<QZGuildInfo>& QZGuildInfo::fields() {
  using G = QZGuildInfo;
  // The rows point at the members behind QZ_PROPERTY, which are named after the getter with an
  // underscore added.
  static const Fields<G> rows{{"gid", &G::getGID_},
                              {"gname", &G::getName_, readForeignName, IfPresent},
                              {"pname", &G::getPresidentName_, readForeignName, IfPresent},
                              {"internal", &G::getInternalAnnouncement_, IfPresent},
                              {"external", &G::getExternalAnnouncement_, IfPresent},
                              {"gmember", &G::getMemberAmount_, readCount},
                              {"gmembermax", &G::getMemberAmountMax_, readCount},
                              {"dateline", &G::getCreateDate_},
                              {"prosperity", &G::getProsperity_, readCount},
                              {"skinid", &G::getSkinID_},
                              {"gtop", &G::getGuildRank_},
                              {"isapply", &G::getIsApplying_},
                              {"warid", &G::getWarID_},
                              {"declared", &G::getIsDeclaredByMyGuild_}};
  return rows;
}

QZGuildInfo* QZGuildInfo::create(const Json::Value& json) {
  // A gid that is missing or 0 means there is no guild, so no object is made.
  if (!json.isObject() || getIntValueFromJson(json["gid"], 0) == 0) return nullptr;
  auto* guild = fresh<QZGuildInfo>();
  guild->deserializeAndUpdateFromJsonValue(json);
  return guild;
}

void QZGuildInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  if (!json.isObject()) return;
  updateRecord(*this, json);
  // An empty array is ignored here, so a partial update can't clear the members;
  // refreshMemeberList does accept one.
  if (json["members"].isArray() && !json["members"].empty()) members_ = readEachObject<QZGuildMember>(json["members"]);
  updateRecord(getApplySetting_, json["applysetting"]);
  if (json.isMember("glevel")) {  // the hall's data is in the same object as the guild's
    // The JSON is const and the hall expects its level under another key, hence the copy. For
    // {"gid": 7, "glevel": 5, "exp": 120} the hall gets level 5 and experience 120.
    Json::Value hall = json;
    hall["level"] = json["glevel"];
    refreshBuildingInfo(hall, GUILD_HALL, true);
  }
  // This comes after the hall's update, so an entry for the hall in the list has the last word.
  refreshBuildingListInfo(json["buildinglist"]);
  if (json.isMember("monsterinvasion")) {
    updateRecord(invasion_, json["monsterinvasion"]);
    post(QZ_EVENT_GUILD_MONSTER_INVASION_INFO_CHANGED);
  }
}

// --- Members

QZGuildMember* QZGuildInfo::getMemberByRID(int rid) const {
  return findBy(members_, rid, [](const auto& one) { return one->getRid(); });
}

void QZGuildInfo::addGuildMember(QZGuildMember* member) {
  // Removing a member with the same rid first keeps rids unique; the new object goes to the end of
  // the list.
  std::erase_if(members_, [&](const auto& one) { return one->getRid() == member->getRid(); });
  members_.emplace_back(member);
}

void QZGuildInfo::refreshMemeberList(const Json::Value& list) {
  members_ = readEachObject<QZGuildMember>(list);
  // The amount follows the list at once, so an empty list sets it to 0.
  setMemberAmount(static_cast<int>(members_.size()));
}

void QZGuildInfo::refreshApplyingList(const Json::Value& list) { applicants_ = readEachObject<QZGuildMember>(list); }

void QZGuildInfo::refreshGuildTimelines(const Json::Value& list) { timelines_ = readEach<QZGuildTimeLine>(list); }

// --- Buildings

QZGuildBuildingInfo* QZGuildInfo::getBuildingInfo(int id, bool createIfMissing) {
  // A known building is returned as the same object, so its state and pointers to it survive
  // updates.
  if (const auto known = buildings_.find(id); known != buildings_.end()) return known->second;
  QZGuildBuildingInfo* building = createIfMissing ? QZGuildBuildingInfo::create(id) : nullptr;
  // An id that create can't handle gives null, which isn't stored; hasAnyBuildingBeingInvated
  // relies on this when it dereferences each entry.
  if (building) buildings_.emplace(id, building);
  return building;
}

bool QZGuildInfo::refreshBuildingInfo(const Json::Value& json, int id, bool createIfMissing) {
  QZGuildBuildingInfo* building = getBuildingInfo(id, createIfMissing);
  if (building) building->deserializeAndUpdateFromJsonValue(json);
  // The pointer becomes a bool: true means that the building exists, not that the JSON changed
  // something.
  return building;
}

void QZGuildInfo::refreshBuildingListInfo(const Json::Value& list) {
  // The list comes in two forms: [{"id": 3, "level": 2}] or {"3": {"level": 2}}. A missing list is
  // null and matches neither, so nothing changes.
  if (list.isArray())
    for (const Json::Value& one : list)
      if (one.isObject()) refreshBuildingInfo(one, getIntValueFromJson(one["id"], 0), true);
  if (list.isObject())
    for (const std::string& id : list.getMemberNames())
      refreshBuildingInfo(list[id], getIntValueFromJson(Json::Value(id), 0), true);
}

QZGuildHall* QZGuildInfo::getGuildHall() const { return get<QZGuildHall>(); }
QZGuildBlessBuilding* QZGuildInfo::getGuildBlessBuilding() const { return get<QZGuildBlessBuilding>(); }
QZGuildStore* QZGuildInfo::getGuildStore() const { return get<QZGuildStore>(); }
QZGuildWarehouse* QZGuildInfo::getGuildWarehouse() const { return get<QZGuildWarehouse>(); }
QZGuildDungeonBuilding* QZGuildInfo::getGuildDungeonBuilding() const { return get<QZGuildDungeonBuilding>(); }
QZGuildAltarBuilding* QZGuildInfo::getGuildAltarBuilding() const { return get<QZGuildAltarBuilding>(); }

bool QZGuildInfo::hasAnyBuildingBeingInvated() const {
  return std::ranges::any_of(buildings_, [](const auto& one) { return one.second->isUnderAttack(); });
}

int QZGuildInfo::getLevel() const {
  const QZGuildHall* hall = getGuildHall();
  // 0 means that the hall's data hasn't arrived yet.
  return hall ? hall->getBuildingLevel() : 0;
}
