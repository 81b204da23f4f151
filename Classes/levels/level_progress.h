#pragma once
#include <deque>
#include <set>

#include "Classes/app/game_states.h"
#include "Classes/lib/event.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"
#include "Classes/net/serializable.h"

class QZLevelData;
class QZSubLevelData;

/// A level has been won for the first time, or better than before.
inline constexpr Event<> QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED{"QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED"};

/// What a hero must have reached before he comes to the other maps of the world.
inline constexpr int kOtherWorldMapsLevel = 75;

/// A level that the player has won. In JSON its id is counted from the first of all.
struct PassedLevel {
  static const Fields<PassedLevel>& fields();
  static constexpr int kFirstId = 700000;

  int id() const { return kFirstId + number; }

  QZCookedNum<int> number;
  QZCookedNum<unsigned> stars;
};

/// What is saved of it with a role.
struct LevelRecord {
  static const Fields<LevelRecord>& fields();

  std::vector<PassedLevel> passed;        ///< in the order of their first time
  std::deque<QZCookedNum<int>> toUnlock;  ///< places that the world map has still to open before the player's eyes
  QZCookedNum<int> highestFloor;          ///< of the endless tower
  std::set<int> giftPacks;                ///< bought at the ends of levels, by their identity
};

/// How far the player has come. The places on the world map are super levels, each with sub-levels: those are played.
class LevelProgress : public QZSerializableObj {
 public:
  // --- Sub-levels
  bool isSubLevelPassed(int id) const { return find(id) != nullptr; }
  unsigned getSubLevelStarsCount(int id) const;
  bool isSubLevelLocked(int id) const;
  bool isSubLevelPassedToday(int id) const;
  std::string getSubLevelName(const QZSubLevelData* level) const;
  std::string getSubLevelName(int id) const;
  /// Of the endless tower: the highest floor that he has ever beaten.
  int getHighestFloorIndex() const { return record_.highestFloor; }
  /// Its world map needs a higher role level.
  bool isWorldMapSubLevelInLocked(int id) const;
  /// What he reads then.
  static std::string tooYoung(int requiredLevel);
  GameStates::GLOBAL_STATE getDestGameStateAfterLeaveLevel(int id) const;
  /// Its way in is a building in a guild's town.
  static bool belongsToGuild(int id);

  // --- Super levels
  bool isSuperLevelLocked(int id) const;
  bool isSuperLevelClosed(int id) const;  ///< for good: nothing the player does opens it
  /// Something new is to be done there.
  bool isSuperLevelFilckering(int id) const;
  /// What its list shows, in the order of the data.
  std::vector<const QZSubLevelData*> getOpenSubLevels(int superId) const;
  QZ_PROPERTY(QZCookedNum<int>, getCurrentActiveSuperLevelID, setCurrentActiveSuperLevelID);  ///< whose list is shown
  QZ_PROPERTY(int, getNextSuperLevelID, setNextSuperLevelID);  ///< opened by the last win; 0 = none
  void resetNextSuperLevelID() { setNextSuperLevelID(0); }

  /// Those that flicker on the world map, which finds out when the list is dirty.
  const std::vector<int>& getFilckeringLevels() const { return flickering_; }
  bool getMarkFlickerLevelDirty() const { return flickeringDirty_; }
  void markFlickeringLevelsDirty() { flickering_.clear(), flickeringDirty_ = true; }
  void addFlickeringLevel(int id) { flickering_.push_back(id), flickeringDirty_ = false; }

  bool isAnySuperLevelRequierUnlocking() const { return !record_.toUnlock.empty(); }
  int popIDOfAnySuperLevelRequireUnlocking();  ///< 0 = none

  // --- Changes
  /// The better number of stars counts. Answers the level's record, null for an unknown one.
  const QZSubLevelData* passSubLevel(int id, unsigned stars);
  void floorPassed(int floor);  ///< of the endless tower
  void updateTodayPassedSubLevels(int id);
  void recordGiftPackPurchased(int identity);
  bool isGiftPackPurchased(int identity) const { return record_.giftPacks.contains(identity); }

  // --- Saved with the role
  Json::Value serializedJsonValue() const override;
  /// What he has reached stays, whatever an answer leaves out.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
  bool deserializeTodayPassLevelFromJsonValue(const Json::Value& ids);

  // --- Public API, unused in this repository
  int getSubLevelCnt(int superId) const { return static_cast<int>(getOpenSubLevels(superId).size()); }
  void passFirstSubLevelBySuperLevelID(int superId);
  void passAllSubLevelaBeforeSuperLevelID(int superId);

 protected:
  /// The player has an item that opens a place.
  virtual bool holdsKey(int itemId) const = 0;

 private:
  const PassedLevel* find(int id) const;
  void unlockAfter(int id);

  LevelRecord record_;
  std::set<int> today_;  // for the first time
  time_t day_ = 0;       // which that is
  std::vector<int> flickering_;
  bool flickeringDirty_ = true;
};
