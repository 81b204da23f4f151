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

/// Something about a guild's building is different; it comes along.
inline constexpr Event<QZGuildBuildingInfo> QZ_EVENT_GUILD_BUILDING_INFO_CHANGED{"EVENT_GUILD_BUILDING_INFO_CHANGED"};

enum GuildBuilding : int {
  GUILD_HALL = 601000,
  GUILD_BLESS = 601001,
  GUILD_MISSIONS = 601002,
  GUILD_STORE = 601003,
  GUILD_WAREHOUSE = 601004,
  GUILD_DUNGEON = 601005,
  GUILD_ALTAR = 601006,
  GUILD_MYSTERY = 601999,  ///< nobody knows yet what it will be
};

/// A kind of building that guilds can have, entered by one row beside what it reads:
///   const GuildBuildingKind::Row registration({.id = GUILD_ALTAR,
///                                         .name = "祭坛",
///                                         .board = BOARD_GUILD_ALTAR,
///                                         .create = [] { return fresh<QZGuildAltarBuilding>(); }});
struct GuildBuildingKind {
  struct Row {
    explicit Row(GuildBuildingKind kind);
  };

  int id;
  int place = INT_MAX;    ///< in lists
  const char* name = "";  ///< where its record has none
  BOARD_ENUM board;       ///< opens in it
  int flag = 0;           ///< of its place, for those who walk about; 0 = none
  std::function<QZGuildBuildingInfo*()> create;

  // Where all members together may do something so often a day
  const char* timesLeft = nullptr;   ///< at its portrait: "全员可购买%d次"
  const char* timesToday = nullptr;  ///< in the hall's list
  int moreTimes = 0;                 ///< the service that lets all go on today; 0 = there is none
  GuildRight moreRight = {};         ///< who may buy that for them
  const char* moreWhat = "";         ///< as the question calls it
};
/// In their places.
std::span<const GuildBuildingKind> guildBuildingKinds();
/// Null for an id that no guild builds.
const GuildBuildingKind* guildBuildingKind(int id);

/// A building of a guild, as the server last told. Each kind reads what it alone has: hall.h and so on.
class QZGuildBuildingInfo : public Object {
 public:
  static const Fields<QZGuildBuildingInfo>& fields();
  enum State : int { FOUNDATION, CONSTRUCTING, NORMAL, UPGRADABLE, UPGRADING };

  /// Null for an id that no guild builds.
  static QZGuildBuildingInfo* create(int id);
  /// Only what it says of the building changes; all who look at it hear so.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  const GuildBuildingKind& getKind() const { return *kind_; }
  int getBuildingID() const { return kind_->id; }
  std::string getBuildingName() const;

  QZ_PROPERTY(QZCookedNum<int>, getBuildingState, setBuildingState);
  QZ_PROPERTY(QZCookedNum<int>, getBuildingLevel, setBuildingLevel);
  QZ_PROPERTY(std::string, getUpgradeDescription, setUpgradeDescription);
  bool isBuilt() const { return getBuildingState() >= NORMAL; }

  // --- Works: it is being built or raised
  time_t getUpgradeTimeRemaining() const;  ///< in seconds; under attack and without a shield it stands still
  float getUpgradeProgress() const;        ///< 0 to 1
  time_t getCompleteTime() const { return completeTime_; }

  // --- Invasions
  bool isUnderAttack() const { return extraState_ & 1; }
  bool isUnderProtected() const { return extraState_ & 2; }
  QZ_PROPERTY(QZCookedNum<int>, getRemainProtectedCount, setRemainProtectedCount);  ///< shields
  QZ_PROPERTY(QZCookedNum<bool>, isNextInvasionTarget, setNextInvasionTarget);

  // --- What the whole guild may still do there today
  QZ_PROPERTY(QZCookedNum<int>, getTotalRemainTimes, setTotalRemainTimes);
  QZ_PROPERTY(QZCookedNum<int>, getMaxTotalRemainTimes, setMaxTotalRemainTimes);
  void useOneTime();

 protected:
  /// What only this kind has. A list that isn't there stays as it was.
  virtual void readOwn(const Json::Value& /*json*/) {}

 private:
  const GuildBuildingKind* kind_ = nullptr;
  QZCookedNum<int> extraState_;
  QZCookedNum<long> duration_, completeTime_, frozenEnd_;
};
