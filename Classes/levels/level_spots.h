#pragma once
#include <json/value.h>

#include <map>

#include "Classes/levels/spots/level_spot_info.h"

/// The player's checkpoints: the levels that he may go on with, for each where he has left off, and whether the server
/// still has to hear of it.
class LevelSpots {
 public:
  /// A door leads from one level into another and back: there, the first one's spot counts, with what it has `inside`.
  /// Whoever enters that level by itself hasn't come from anywhere.
  void goInside(int level, int owner) { inside_ = {level, owner}; }
  void comeOut() { inside_ = {}; }
  int ownerOf(int level) const { return level == inside_.level ? inside_.owner : level; }

  /// Null when that level begins anew.
  QZLevelSpotInfo* getLevelSpotInfo(int id) const;
  /// Under its own level.
  void setLevelSpotInfo(QZLevelSpotInfo* spot);

  bool getCanEnter(int id) const { return slot(id).canEnter; }
  void setCanEnter(int id, bool can) { slots_[id].canEnter = can; }
  bool canGoOnFightingInLevel(int id) const { return getCanEnter(id) && getLevelSpotInfo(id); }

  void setNeedToUploadSpotInfo(int id, bool upload);

  void resetLevelState(int id) { slots_[ownerOf(id)] = {.canEnter = false}; }

  // --- As the server keeps them, by level
  /// Those that it has to hear of; null when there are none.
  Json::Value composeLevelSpotInfoJsonValue() const;
  void clearFlagsAboutSpotInfoUploadIfNecessary();
  /// In place of those that it was asked for. One that can't be read is left out: that level begins anew.
  void readLevelSpotInfos(const Json::Value& byLevel, const std::vector<int>& asked = {});

  // --- Public API, unused in this repository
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
