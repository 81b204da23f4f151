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

/// A level was won for the first time, or with more stars than before.
inline constexpr Event<> QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED{"QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED"};

/// Role level needed for the other world maps.
inline constexpr int kOtherWorldMapsLevel = 75;

/// A level that the player has won. In JSON its id is relative to 700000.
struct PassedLevel {
  static const Fields<PassedLevel>& fields();
  static constexpr int kFirstId = 700000;

  int id() const { return kFirstId + number; }

  QZCookedNum<int> number;
  QZCookedNum<unsigned> stars;
};

/// The saved progress of a role.
struct LevelRecord {
  static const Fields<LevelRecord>& fields();

  std::vector<PassedLevel> passed;        ///< in the order of the first victory
  std::deque<QZCookedNum<int>> toUnlock;  ///< places whose opening the world map still has to show
  QZCookedNum<int> highestFloor;          ///< highest floor won or skipped in the endless tower
  std::set<int> giftPacks;                ///< ids of gift packs bought after levels
};

/// The player's progress. The places on the world map are super levels. Each contains sub-levels, which are the levels
/// that can be played.
class LevelProgress : public QZSerializableObj {
 public:
  // --- Sub-levels
  bool isSubLevelPassed(int id) const { return find(id) != nullptr; }
  unsigned getSubLevelStarsCount(int id) const;
  bool isSubLevelLocked(int id) const;
  bool isSubLevelPassedToday(int id) const;
  std::string getSubLevelName(const QZSubLevelData* level) const;
  std::string getSubLevelName(int id) const;
  /// The highest floor of the endless tower that the player has ever won or skipped.
  int getHighestFloorIndex() const { return record_.highestFloor; }
  /// Returns whether the level's world map needs a higher role level.
  bool isWorldMapSubLevelInLocked(int id) const;
  /// Returns the message for a level that needs a higher role level.
  static std::string tooYoung(int requiredLevel);
  GameStates::GLOBAL_STATE getDestGameStateAfterLeaveLevel(int id) const;
  /// Returns whether the level is entered through a building in a guild's town.
  static bool belongsToGuild(int id);

  // --- Super levels
  bool isSuperLevelLocked(int id) const;
  /// returns whether a place is closed, and nothing the player does can open it
  bool isSuperLevelClosed(int id) const;
  /// Returns whether a place has an open level, and a level that isn't won yet.
  bool isSuperLevelFilckering(int id) const;
  /// Returns the open levels of a place, in the order of the table.
  std::vector<const QZSubLevelData*> getOpenSubLevels(int superId) const;
  /// the place whose list is shown
  QZ_PROPERTY(QZCookedNum<int>, getCurrentActiveSuperLevelID, setCurrentActiveSuperLevelID);
  QZ_PROPERTY(int, getNextSuperLevelID, setNextSuperLevelID);  ///< opened by the last victory; 0: none
  void resetNextSuperLevelID() { setNextSuperLevelID(0); }

  /// Places that are highlighted on the world map. The map updates the list when it is marked as dirty.
  const std::vector<int>& getFilckeringLevels() const { return flickering_; }
  bool getMarkFlickerLevelDirty() const { return flickeringDirty_; }
  void markFlickeringLevelsDirty() { flickering_.clear(), flickeringDirty_ = true; }
  void addFlickeringLevel(int id) { flickering_.push_back(id), flickeringDirty_ = false; }

  bool isAnySuperLevelRequierUnlocking() const { return !record_.toUnlock.empty(); }
  int popIDOfAnySuperLevelRequireUnlocking();  ///< 0: none

  // --- Changes
  /// Keeps the higher number of stars. Returns the level's record, or null for an unknown one.
  const QZSubLevelData* passSubLevel(int id, unsigned stars);
  void floorPassed(int floor);  ///< in the endless tower
  void updateTodayPassedSubLevels(int id);
  void recordGiftPackPurchased(int identity);
  bool isGiftPackPurchased(int identity) const { return record_.giftPacks.contains(identity); }

  // --- Saved data, part of the role
  Json::Value serializedJsonValue() const override;
  /// Reads the progress. Never lowers what the player has reached.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
  bool deserializeTodayPassLevelFromJsonValue(const Json::Value& ids);

  // --- Public API, unused in this repository
  int getSubLevelCnt(int superId) const { return static_cast<int>(getOpenSubLevels(superId).size()); }
  void passFirstSubLevelBySuperLevelID(int superId);
  void passAllSubLevelaBeforeSuperLevelID(int superId);

 protected:
  /// Returns whether the player has an item that opens a place.
  virtual bool holdsKey(int itemId) const = 0;

 private:
  const PassedLevel* find(int id) const;
  void unlockAfter(int id);

  LevelRecord record_;
  std::set<int> today_;  // levels won today
  time_t day_ = 0;       // the day that `today_` belongs to
  std::vector<int> flickering_;
  bool flickeringDirty_ = true;
};
