#pragma once
#include <json/value.h>

#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

// What the app core asks of the account room. Its managers derive from these and enter themselves with
// a Provider (registry.h); where nobody has, the answers here count.

/// QZSaveLoadManager: the player's progress, and the settings of this device.
class SavedGame : public virtual Watchable {
 public:
  /// What has changed since the last upload. 3 is the role and the bag, -1 everything.
  enum SAVE_FLAG : int {
    SAVE_ROLE = 1,
    SAVE_BAG = 2,
    SAVE_PETS = 4,
    SAVE_LEVELS = 8,
    SAVE_MISSIONS = 16,
    SAVE_DEEDS = 32  ///< those that are open (transactions.h)
  };

  virtual bool loadBaseData() { return true; }  ///< false: there is none that can be used
  virtual void createDefaultSaveData() {}
  virtual void flush() {}  ///< writes all that is to outlast the program, without holding up the frame
  virtual void clearUserdata(bool) {}

  virtual void setSaveFlag(SAVE_FLAG) {}
  virtual int getSaveFlag() const { return 0; }
  /// What has changed, as requests bring it along.
  virtual Json::Value getUserDataJson() { return {}; }
  virtual int getCurrentNumRid() const { return 0; }
  /// A reply settles the changes that its request brought along, not those that came afterwards: these are numbered.
  virtual unsigned getLastChange() const { return 0; }
  virtual void handleSavedataResponse(const Json::Value& /*reply*/) {}
  virtual void clearFlagsAboutSaveData(unsigned /*lastChange*/) {}
  /// True when an upload went out. `event` ends the wait for it, GO_ON when it is empty.
  virtual bool sendUserDataToServer(std::string_view /*event*/) { return false; }
  virtual std::string getUIWaitingEvent() const { return {}; }
  virtual void clearUIWaitingEvent() {}
  virtual void needShowSaveTip(bool) {}

  /// What has changed stays on this device until an upload has succeeded: should the game end before, the next
  /// login sends it.
  virtual void keepUnsentUserData() {}

  /// The last request, while it has no answer.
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

/// QZLoginManager: who is signed in.
class Session : public virtual Watchable {
 public:
  virtual void logout() {}
  virtual int getCurrentRoleDataID() const { return 0; }
};
inline Session& session() { return Provider<Session>::getOrNobody(); }

/// QZPlayer: the record of the current role.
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
