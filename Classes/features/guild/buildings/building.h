#pragma once
#include <climits>
#include <functional>
#include <span>

#include "Classes/features/guild/rights.h"
#include "Classes/lib/event.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"
#include "Classes/ui/boards/board_kinds.h"

class QZGuildBuildingInfo;

/// A building has changed; the event contains it.
inline constexpr Event<QZGuildBuildingInfo> QZ_EVENT_GUILD_BUILDING_INFO_CHANGED{"EVENT_GUILD_BUILDING_INFO_CHANGED"};

enum GuildBuilding : int {
  GUILD_HALL = 601000,
  GUILD_BLESS = 601001,
  GUILD_MISSIONS = 601002,
  GUILD_STORE = 601003,
  GUILD_WAREHOUSE = 601004,
  GUILD_DUNGEON = 601005,
  GUILD_ALTAR = 601006,
  GUILD_MYSTERY = 601999,  ///< placeholder: a building site
};

/// A kind of building. Each kind registers one row in the file that reads its data:
///   const GuildBuildingKind::Row registration({.id = GUILD_ALTAR,
///                                         .name = "祭坛",
///                                         .board = BOARD_GUILD_ALTAR,
///                                         .create = [] { return fresh<QZGuildAltarBuilding>(); }});
struct GuildBuildingKind {
  struct Row {
    explicit Row(GuildBuildingKind kind);
  };

  int id;
  int place = INT_MAX;    ///< order in lists
  const char* name = "";  ///< name if the data record has none
  BOARD_ENUM board;       ///< the board that it opens
  int flag = 0;           ///< destination flag for characters who walk through the town; 0: none
  std::function<QZGuildBuildingInfo*()> create;

  // For services that all members together can use a limited number of times a day:
  const char* timesLeft = nullptr;   ///< shown at the building's picture: "全员可购买%d次"
  const char* timesToday = nullptr;  ///< shown in the hall's list
  int moreTimes = 0;                 ///< id of the service that raises the limit for today; 0: none
  GuildRight moreRight = {};         ///< right needed to raise the limit
  const char* moreWhat = "";         ///< name of the service, shown before the purchase
};
/// Returns all kinds of buildings in their displayed order.
std::span<const GuildBuildingKind> guildBuildingKinds();
/// Returns null for an unknown id.
const GuildBuildingKind* guildBuildingKind(int id);

/// A building of a guild, with the last state received. Subclasses read the data of their kind: hall.h and so on.
class QZGuildBuildingInfo : public Object {
 public:
  static const Fields<QZGuildBuildingInfo>& fields();
  enum State : int { FOUNDATION, CONSTRUCTING, NORMAL, UPGRADABLE, UPGRADING };

  /// Returns null for an unknown id.
  static QZGuildBuildingInfo* create(int id);
  /// Updates the values that the JSON contains, and posts an event.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  const GuildBuildingKind& getKind() const { return *kind_; }
  int getBuildingID() const { return kind_->id; }
  std::string getBuildingName() const;

  QZ_PROPERTY(QZCookedNum<int>, getBuildingState, setBuildingState);
  QZ_PROPERTY(QZCookedNum<int>, getBuildingLevel, setBuildingLevel);
  QZ_PROPERTY(std::string, getUpgradeDescription, setUpgradeDescription);
  bool isBuilt() const { return getBuildingState() >= NORMAL; }

  // --- Construction and upgrades
  time_t getUpgradeTimeRemaining() const;  ///< in seconds; stops during an attack without a shield
  float getUpgradeProgress() const;        ///< 0 to 1
  time_t getCompleteTime() const { return completeTime_; }

  // --- Invasions
  bool isUnderAttack() const { return extraState_ & 1; }
  bool isUnderProtected() const { return extraState_ & 2; }
  QZ_PROPERTY(QZCookedNum<int>, getRemainProtectedCount, setRemainProtectedCount);  ///< number of shields
  QZ_PROPERTY(QZCookedNum<bool>, isNextInvasionTarget, setNextInvasionTarget);

  // --- Limits for all members, today
  QZ_PROPERTY(QZCookedNum<int>, getTotalRemainTimes, setTotalRemainTimes);
  QZ_PROPERTY(QZCookedNum<int>, getMaxTotalRemainTimes, setMaxTotalRemainTimes);
  void useOneTime();

 protected:
  /// Reads the data of this kind. Missing lists stay unchanged.
  virtual void readOwn(const Json::Value& /*json*/) {}

 private:
  const GuildBuildingKind* kind_ = nullptr;
  QZCookedNum<int> extraState_;
  QZCookedNum<long> duration_, completeTime_, frozenEnd_;
};
