#pragma once
#include <algorithm>
#include <vector>

#include "Classes/data/feature_data.h"
#include "Classes/items/item.h"
#include "Classes/lib/event.h"
#include "Classes/ui/marks/mission_state_spr.h"

class QZGameObjData;
struct MissionKind;

/// A target of a mission, and its progress.
struct MissionTarget {
  enum Content : int { KILLS = 1, LEVEL_IN_TIME = 2, LEVEL_UNHURT = 3 };

  QZMissionContentInfo what;
  QZCookedNum<int> done;

  int getRequired() const { return what.content_type == LEVEL_IN_TIME ? 1 : std::max(1, what.mission_value.raw()); }
  bool isReached() const { return done >= getRequired(); }
};

inline constexpr Event<MissionState> QZ_EVENT_MISSION_COMPLETE{"MISSION_COMPLETE"};

/// A mission: its targets and times, the player's progress and the rewards. This class is used for daily missions; the
/// others derive from it.
class QZMissionItem : public MissionState {
 public:
  using Targets = std::vector<MissionTarget>;
  using Gifts = std::vector<Ref<QZItem>>;
  static constexpr int MAX_LEVEL = 5;  // in stars

  // These read a mission from the server's list, or from saved data. They return null if the id is missing.
  static QZMissionItem* create(const MissionKind& kind, const Json::Value& json);
  static QZMissionItem* createSaved(const MissionKind& kind, const Json::Value& json);
  /// Updates the mission with the server's data. The player's newer progress is kept, except in story missions.
  virtual void updateFromRawMissionJson(const Json::Value& json);
  virtual Json::Value serializedJsonValue() const;

  const MissionKind& getKind() const { return *kind_; }
  int getMissionType() const override;
  QZ_PROPERTY(QZCookedNum<int>, getMissionID, setMissionID);
  int getState() const override { return state_; }
  void setState(int state) { state_ = state; }
  const std::string& getMissionTitle() const { return title_; }
  const std::string& getMissionDesc() const { return desc_; }

  // --- Targets
  const Targets& getMissionTarget() const { return targets_; }
  /// Adds to the progress of an accepted mission. Returns true if it counts.
  bool updateTargetProgress(MissionTarget::Content kind, int id, int amount);
  bool isMissionComplete() const;
  /// Updates the state: its time may begin or end, or it may be finished.
  virtual void updateMissionState();
  /// Accepts a locked mission if the player meets its requirements. Only story missions have some.
  virtual void checkMissionCondition() {}
  virtual void resetMission();  ///< starts the mission again, for example on the next day
  bool isMissionExpired() const { return getState() == EXPIRED; }

  // --- Times
  time_t getMissionStartTime() const { return start_; }
  time_t getMissionEndTime() const { return end_; }
  bool isTimeFromServer() const { return startIsTold_ || endIsTold_; }
  bool getIsMissionStartTimeFromServer() const { return startIsTold_; }
  bool getIsMissionEndTimeFromServer() const { return endIsTold_; }
  void setMissionStartTime(time_t start) { start_ = start, startIsTold_ = true; }

  // --- Rewards, which grow with each star
  const Gifts& getMissionGiftArr() const { return gifts_; }
  QZ_PROPERTY(QZCookedNum<int>, getAuraMin, setAuraMin);
  QZ_PROPERTY(QZCookedNum<int>, getAuraMax, setAuraMax);
  int getLevel() const { return stars_; }
  void setLevel(int stars) { stars_ = std::clamp(stars, 1, MAX_LEVEL); }
  QZ_PROPERTY(QZCookedNum<int>, getUpgradePrice, setUpgradePrice);  ///< price of the next star in points
  /// Sets the amount of an item among the rewards. Adds the item if it is missing.
  void updateGiftItemArr(int id, int amount);
  /// Reads "rewards", "aura", "starlv" and "upgradeprice" of a reply.
  void readRewards(const Json::Value& json);
  void readAura(const Json::Value& aura);  ///< a number, or [minimum, maximum]

 protected:
  virtual void load(const Json::Value& json);  ///< reads the fields of a saved mission
  void readTimes(const Json::Value& json);
  void readTargets(const Json::Value& json);
  virtual void mergeState(int told);
  void becomeComplete();

  Targets targets_;
  Gifts gifts_;
  std::string title_, desc_;
  time_t start_ = 0, end_ = 0;
  bool startIsTold_ = false, endIsTold_ = false;

 private:
  const MissionKind* kind_ = nullptr;
  QZCookedNum<int> state_ = ACCEPTABLE, stars_ = 1;
  bool announced_ = false;
};

/// A bounty on a boss: one at a time, picked at random from the server's list.
class QZWantedMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;

  int getBoss() const { return targets_.empty() ? 0 : targets_.front().what.mission_target.raw(); }
  const QZGameObjData* getCurrentTargetData() const;  ///< null if there is none
  void pickUpNewBossRandomly();                       ///< picks a different boss if the list has one
  long getSecsTillNextRefresh() const;
  QZ_PROPERTY(long, getLastRefreshTime, setLastRefreshTime);
  QZ_PROPERTY(long, getCountdownSeconds, setCountdownSeconds);

 private:
  void load(const Json::Value& json) override;
  std::vector<int> candidates_;
};

/// A mission with its own times, which may add an enemy to a level.
class QZTimeLimitedMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;
  void updateMissionState() override;
  /// Returns the enemy that is still to be defeated in that level: the id of an enemy or a pet; 0: none.
  int getMissionEnemy(int level) const;

 private:
  void load(const Json::Value& json) override;
  void mergeState(int told) override;
  QZCookedNum<int> level_;
};

/// A story mission from the data table. It unlocks when the player meets its requirements, such as level and power, and
/// never expires.
class QZStoryMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;
  void updateMissionState() override;
  void checkMissionCondition() override;

  QZ_PROPERTY(QZCookedNum<int>, getRequireLevel, setRequireLevel);
  QZ_PROPERTY(QZCookedNum<int>, getRequirePower, setRequirePower);
  const std::vector<int>& getRequirePassLevels() const { return requiredLevels_; }
  /// by id: whether it is finished
  const std::map<int, bool>& getRequireCompleteMission() const { return requiredMissions_; }

 private:
  void load(const Json::Value& json) override;
  std::vector<int> requiredLevels_;
  std::map<int, bool> requiredMissions_;
};
