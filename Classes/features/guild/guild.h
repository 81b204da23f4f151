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

/// Posted when the next invasion, or its end, has changed.
inline constexpr Event<> QZ_EVENT_GUILD_MONSTER_INVASION_INFO_CHANGED{"EVENT_GUILD_MONSTER_INVASION_INFO_CHANGED"};

/// Begin and end of the next attack by monsters on a guild's town.
struct QZGuildMonsterInvasion {
  static const Fields<QZGuildMonsterInvasion>& fields();
  QZCookedNum<long> invasionBeginTime = INT_MAX, invasionEndTime = INT_MAX;
};

/// A guild with the last state received: the player's own, one whose town the player visits, or one in a list.
class QZGuildInfo final : public Object {
 public:
  static const Fields<QZGuildInfo>& fields();
  /// Returns null if the reply has no guild id.
  static QZGuildInfo* create(const Json::Value& json);
  /// Updates the fields that the reply contains, and keeps all others.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<int>, getGID, setGID);
  QZ_PROPERTY(std::string, getName, setName);
  QZ_PROPERTY(std::string, getPresidentName, setPresidentName);
  QZ_PROPERTY(std::string, getInternalAnnouncement, setInternalAnnouncement);  ///< shown to members
  QZ_PROPERTY(std::string, getExternalAnnouncement, setExternalAnnouncement);  ///< shown to others
  QZ_PROPERTY(QZCookedNum<int>, getMemberAmount, setMemberAmount);
  QZ_PROPERTY(QZCookedNum<int>, getMemberAmountMax, setMemberAmountMax);
  QZ_PROPERTY(QZCookedNum<long>, getProsperity, setProsperity);
  QZ_PROPERTY(QZCookedNum<int>, getSkinID, setSkinID);  ///< look of its town
  QZ_PROPERTY(QZCookedNum<int>, getGuildRank, setGuildRank);
  QZ_PROPERTY(QZCookedNum<bool>, getIsApplying, setIsApplying);  ///< the player has applied for membership
  QZ_PROPERTY(QZCookedNum<int>, getWarID, setWarID);
  QZ_PROPERTY(QZCookedNum<bool>, getIsDeclaredByMyGuild, setIsDeclaredByMyGuild);
  QZ_PROPERTY(QZGuildApplySetting, getApplySetting, setApplySetting);
  const QZGuildMonsterInvasion& getMonsterInvasionInfo() const { return invasion_; }

  // --- Members
  using Members = std::vector<Ref<QZGuildMember>>;
  const Members& getMembers() const { return members_; }
  const Members& getApplyingList() const { return applicants_; }
  const std::vector<QZGuildTimeLine>& getTimelines() const { return timelines_; }
  QZGuildMember* getMemberByRID(int rid) const;  ///< null if this player isn't a member
  void addGuildMember(QZGuildMember* member);
  void refreshMemeberList(const Json::Value& list);
  void refreshApplyingList(const Json::Value& list);
  void refreshGuildTimelines(const Json::Value& list);

  // --- Buildings; null if the guild doesn't have that building
  QZGuildBuildingInfo* getBuildingInfo(int id, bool createIfMissing = false);
  /// Returns false if there is no such building.
  bool refreshBuildingInfo(const Json::Value& json, int id, bool createIfMissing);
  /// Reads a list of buildings with "id", or an object with the ids as keys.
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
  int getLevel() const;  ///< level of its hall

  /// Returns the guild's data of another subsystem, such as its wars. One object for each type, created on first use.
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
