#pragma once
#include <json/value.h>

#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

// Interfaces through which other modules call the classes of `account/`. Each class registers itself with a Provider
// (registry.h). Where none is registered, the defaults here apply.

/// The player's progress, and the settings of this device. Implemented by QZSaveLoadManager.
class SavedGame : public virtual Watchable {
 public:
  /// The parts that have changed since the last upload, as bits. -1 stands for all.
  enum SAVE_FLAG : int {
    SAVE_ROLE = 1,
    SAVE_BAG = 2,
    SAVE_PETS = 4,
    SAVE_LEVELS = 8,
    SAVE_MISSIONS = 16,
    SAVE_DEEDS = 32  ///< pending transactions (transactions.h)
  };

  virtual bool loadBaseData() { return true; }  ///< returns false if there is no usable data
  virtual void createDefaultSaveData() {}
  virtual void flush() {}  ///< writes everything that must be kept to the disk, without blocking the frame
  virtual void clearUserdata(bool) {}

  virtual void setSaveFlag(SAVE_FLAG) {}
  virtual int getSaveFlag() const { return 0; }
  /// Returns the changed parts in the form in which requests include them.
  virtual Json::Value getUserDataJson() { return {}; }
  virtual int getCurrentNumRid() const { return 0; }
  /// Returns the number of the last change. A reply only confirms the changes that its request included.
  virtual unsigned getLastChange() const { return 0; }
  virtual void handleSavedataResponse(const Json::Value& /*reply*/) {}
  virtual void clearFlagsAboutSaveData(unsigned /*lastChange*/) {}
  /// Starts an upload and returns true if there was something to upload. `event` ends the waiting indicator; if it is
  /// empty, GO_ON does.
  virtual bool sendUserDataToServer(std::string_view /*event*/) { return false; }
  virtual std::string getUIWaitingEvent() const { return {}; }
  virtual void clearUIWaitingEvent() {}
  virtual void needShowSaveTip(bool) {}

  /// Saves the changes on this device until an upload has succeeded. If the game ends before, they are uploaded after
  /// the next sign-in.
  virtual void keepUnsentUserData() {}

  /// Stores the last announced request until it is answered (announced_requests.cpp).
  virtual void saveToCache(const Json::Value& /*request*/) {}
  virtual Json::Value getCache() const { return {}; }
  virtual void clearCache() {}

  virtual void recordTimeForKey(std::string_view /*key*/, long /*time*/) {}
  virtual bool isMusicOn() const { return true; }
  virtual bool isSoundOn() const { return true; }
  virtual void saveMusicSwitchSetting(bool) {}
  virtual void saveSoundSwitchSetting(bool) {}
};
inline SavedGame& savedGame() { return Provider<SavedGame>::getOrNobody(); }

/// The signed-in account. Implemented by QZLoginManager.
class Session : public virtual Watchable {
 public:
  virtual void logout() {}
  virtual int getCurrentRoleDataID() const { return 0; }
};
inline Session& session() { return Provider<Session>::getOrNobody(); }

/// The record of the current role. Implemented by QZPlayer.
class PlayerRecord : public virtual Watchable {
 public:
  virtual long long getPoints() const { return 0; }
  virtual void setPoints(long long) {}
  virtual bool getIsPointOverdue() const { return false; }
  virtual void setPointEventId(int) {}

  // --- Lessons
  virtual unsigned getCurrentGuideSequenceID() const { return 0; }
  virtual void setCurrentGuideSequenceID(unsigned) {}
  virtual void setCurrentGuideStepID(unsigned) {}
  virtual bool isGuideSequenceComplete(unsigned) const { return false; }
  virtual void markGuideSequenceComplete(unsigned) {}
};
inline PlayerRecord& playerRecord() { return Provider<PlayerRecord>::getOrNobody(); }
