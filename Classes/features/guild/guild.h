#pragma once
#include <climits>
#include <map>
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/features/guild/member.h"

class QZGuildAltarBuilding;
class QZGuildBlessBuilding;
class QZGuildDungeonBuilding;
class QZGuildHall;
class QZGuildStore;
class QZGuildWarehouse;

/// When monsters come, or for how long they stay.
inline constexpr Event<> QZ_EVENT_GUILD_MONSTER_INVASION_INFO_CHANGED{"EVENT_GUILD_MONSTER_INVASION_INFO_CHANGED"};

/// When monsters come into a guild's town.
struct QZGuildMonsterInvasion {
  static const Fields<QZGuildMonsterInvasion>& fields();
  QZCookedNum<long> invasionBeginTime = INT_MAX, invasionEndTime = INT_MAX;
};

/// A guild as the server last told: the player's own, one whose town he visits, or one of a list.
class QZGuildInfo final : public Object {
 public:
  static const Fields<QZGuildInfo>& fields();
  /// Null when it doesn't say which one.
  static QZGuildInfo* create(const Json::Value& json);
  /// Only what it says of the guild changes.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<int>, getGID, setGID);
  QZ_PROPERTY(std::string, getName, setName);
  QZ_PROPERTY(std::string, getPresidentName, setPresidentName);
  QZ_PROPERTY(std::string, getInternalAnnouncement, setInternalAnnouncement);  ///< for its members
  QZ_PROPERTY(std::string, getExternalAnnouncement, setExternalAnnouncement);  ///< for everybody else
  QZ_PROPERTY(QZCookedNum<int>, getMemberAmount, setMemberAmount);
  QZ_PROPERTY(QZCookedNum<int>, getMemberAmountMax, setMemberAmountMax);
  QZ_PROPERTY(QZCookedNum<long>, getProsperity, setProsperity);
  QZ_PROPERTY(QZCookedNum<int>, getSkinID, setSkinID);  ///< its town's
  QZ_PROPERTY(QZCookedNum<int>, getGuildRank, setGuildRank);
  QZ_PROPERTY(QZCookedNum<bool>, getIsApplying, setIsApplying);  ///< the player has asked it to take him
  QZ_PROPERTY(QZCookedNum<int>, getWarID, setWarID);
  QZ_PROPERTY(QZCookedNum<bool>, getIsDeclaredByMyGuild, setIsDeclaredByMyGuild);
  QZ_PROPERTY(QZGuildApplySetting, getApplySetting, setApplySetting);
  const QZGuildMonsterInvasion& getMonsterInvasionInfo() const { return invasion_; }

  // --- People
  using Members = std::vector<Ref<QZGuildMember>>;
  const Members& getMembers() const { return members_; }
  const Members& getApplyingList() const { return applicants_; }
  const std::vector<QZGuildTimeLine>& getTimelines() const { return timelines_; }
  QZGuildMember* getMemberByRID(int rid) const;  ///< null when he doesn't belong to it
  void addGuildMember(QZGuildMember* member);
  void refreshMemeberList(const Json::Value& list);
  void refreshApplyingList(const Json::Value& list);
  void refreshGuildTimelines(const Json::Value& list);

  // --- Buildings. Null for one that it hasn't got.
  QZGuildBuildingInfo* getBuildingInfo(int id, bool createIfMissing = false);
  /// False when it has no such building.
  bool refreshBuildingInfo(const Json::Value& json, int id, bool createIfMissing);
  /// A list, where each says its "id", or an object with their ids as names.
  void refreshBuildingListInfo(const Json::Value& list);
  template <class Building>
  Building* get() const {
    for (const auto& [id, building] : buildings_)
      if (auto* found = dynamic_cast<Building*>(building.get())) return found;
    return nullptr;
  }
  QZGuildHall* getGuildHall() const;
  QZGuildBlessBuilding* getGuildBlessBuilding() const;
  QZGuildWarehouse* getGuildWarehouse() const;
  QZGuildAltarBuilding* getGuildAltarBuilding() const;
  bool hasAnyBuildingBeingInvated() const;
  int getLevel() const;  ///< its hall's

  /// What other rooms know of this guild, such as its wars: one object of each kind, made when it is first asked for.
  template <class Part>
  Part& part() {
    for (const auto& part : parts_)
      if (auto* found = dynamic_cast<Part*>(part.get())) return *found;
    return static_cast<Part&>(*parts_.emplace_back(fresh<Part>()));
  }

  // --- Public API, unused in this repository
  QZ_PROPERTY(QZCookedNum<long>, getCreateDate, setCreateDate);
  QZGuildStore* getGuildStore() const;
  QZGuildDungeonBuilding* getGuildDungeonBuilding() const;

 private:
  Members members_, applicants_;
  std::vector<QZGuildTimeLine> timelines_;
  std::map<int, Ref<QZGuildBuildingInfo>> buildings_;
  QZGuildMonsterInvasion invasion_;
  std::vector<Ref<Object>> parts_;
};
