#pragma once
#include <json/value.h>

#include <map>

#include "Classes/levels/spots/level_spot_info.h"

/// The player's checkpoints: for each level that can be resumed, where the player has left it, and whether that must
/// still be uploaded.
class LevelSpots {
 public:
  /// Some levels are entered through a door of another one. While the player is inside, the checkpoint is part of the
  /// outer level's. If such a level is entered directly, it has a checkpoint of its own.
  void goInside(int level, int owner) { inside_ = {level, owner}; }
  void comeOut() { inside_ = {}; }
  int ownerOf(int level) const { return level == inside_.level ? inside_.owner : level; }

  /// Returns null if the level has no checkpoint.
  QZLevelSpotInfo* getLevelSpotInfo(int id) const;
  /// Stores a checkpoint for the level that it belongs to.
  void setLevelSpotInfo(QZLevelSpotInfo* spot);

  bool getCanEnter(int id) const { return slot(id).canEnter; }
  void setCanEnter(int id, bool can) { slots_[id].canEnter = can; }
  bool canGoOnFightingInLevel(int id) const { return getCanEnter(id) && getLevelSpotInfo(id); }

  void setNeedToUploadSpotInfo(int id, bool upload);

  void resetLevelState(int id) { slots_[ownerOf(id)] = {.canEnter = false}; }

  // --- Server format, by level
  /// Returns the checkpoints to upload; null if there are none.
  Json::Value composeLevelSpotInfoJsonValue() const;
  void clearFlagsAboutSpotInfoUploadIfNecessary();
  /// Replaces the checkpoints of the requested levels. One that can't be read is dropped: its level starts from the
  /// beginning.
  void readLevelSpotInfos(const Json::Value& byLevel, const std::vector<int>& asked = {});

  // --- Public API, unused in the game
  void clearLevelSpotInfo(int id) { slots_[id].spot = nullptr; }
  bool getNeedToUploadSpotInfo(int id) const { return slot(ownerOf(id)).upload; }
  void resetAllLevelStatesExceptEndlessAnd98();

 private:
  struct Slot {
    Ref<QZLevelSpotInfo> spot;
    bool canEnter = true, upload = false;
  };
  Slot slot(int id) const;

  std::map<int, Slot> slots_;
  struct {
    int level = 0, owner = 0;
  } inside_;
};
