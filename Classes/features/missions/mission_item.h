#pragma once
#include <algorithm>
#include <vector>

#include "Classes/data/feature_data.h"
#include "Classes/items/item.h"
#include "Classes/lib/event.h"
#include "Classes/ui/marks/mission_state_spr.h"

class QZGameObjData;
struct MissionKind;

/// What a mission asks for, and how far he has come.
struct MissionTarget {
  enum Content : int { KILLS = 1, LEVEL_IN_TIME = 2, LEVEL_UNHURT = 3 };

  QZMissionContentInfo what;
  QZCookedNum<int> done;

  int getRequired() const { return what.content_type == LEVEL_IN_TIME ? 1 : std::max(1, what.mission_value.raw()); }
  bool isReached() const { return done >= getRequired(); }
};

inline constexpr Event<MissionState> QZ_EVENT_MISSION_COMPLETE{"MISSION_COMPLETE"};

/// A mission: what there is to do until when, how far the player has come, and what he gets. This one serves for those
/// of each day; the others derive from it.
class QZMissionItem : public MissionState {
 public:
  using Targets = std::vector<MissionTarget>;
  using Gifts = std::vector<Ref<QZItem>>;
  static constexpr int MAX_LEVEL = 5;  // stars

  // Of the server's list, or of what was saved. Null when nobody could ask for it.
  static QZMissionItem* create(const MissionKind& kind, const Json::Value& json);
  static QZMissionItem* createSaved(const MissionKind& kind, const Json::Value& json);
  /// What the server says of it now. It doesn't undo what the player has done meanwhile.
  virtual void updateFromRawMissionJson(const Json::Value& json);
  virtual Json::Value serializedJsonValue() const;

  const MissionKind& getKind() const { return *kind_; }
  int getMissionType() const override;
  QZ_PROPERTY(QZCookedNum<int>, getMissionID, setMissionID);
  int getState() const override { return state_; }
  void setState(int state) { state_ = state; }
  const std::string& getMissionTitle() const { return title_; }
  const std::string& getMissionDesc() const { return desc_; }

  // --- What there is to do
  const Targets& getMissionTarget() const { return targets_; }
  /// While he works on it: so many more of these. True when it counts.
  bool updateTargetProgress(MissionTarget::Content kind, int id, int amount);
  bool isMissionComplete() const;
  /// Its time begins or ends, or he is done.
  virtual void updateMissionState();
  /// He may be ready for it now.
  virtual void checkMissionCondition() {}
  virtual void resetMission();  ///< for another day
  bool isMissionExpired() const { return getState() == EXPIRED; }

  // --- When
  time_t getMissionStartTime() const { return start_; }
  time_t getMissionEndTime() const { return end_; }
  bool isTimeFromServer() const { return startIsTold_ || endIsTold_; }
  bool getIsMissionStartTimeFromServer() const { return startIsTold_; }
  bool getIsMissionEndTimeFromServer() const { return endIsTold_; }
  void setMissionStartTime(time_t start) { start_ = start, startIsTold_ = true; }

  // --- What he gets for it, and more of it for each star
  const Gifts& getMissionGiftArr() const { return gifts_; }
  QZ_PROPERTY(QZCookedNum<int>, getAuraMin, setAuraMin);
  QZ_PROPERTY(QZCookedNum<int>, getAuraMax, setAuraMax);
  int getLevel() const { return stars_; }
  void setLevel(int stars) { stars_ = std::clamp(stars, 1, MAX_LEVEL); }
  QZ_PROPERTY(QZCookedNum<int>, getUpgradePrice, setUpgradePrice);  ///< of the next one, in points
  /// In place of what was promised of it.
  void updateGiftItemArr(int id, int amount);
  /// "rewards", "aura", "starlv" and "upgradeprice" of any answer.
  void readRewards(const Json::Value& json);
  void readAura(const Json::Value& aura);  ///< a number, or [least, most]

 protected:
  virtual void load(const Json::Value& json);  ///< what is only in saved ones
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

/// The bounty on a boss: one at a time, drawn from those that the server offers.
class QZWantedMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;

  int getBoss() const { return targets_.empty() ? 0 : targets_.front().what.mission_target.raw(); }
  const QZGameObjData* getCurrentTargetData() const;  ///< null when there is none to fight
  void pickUpNewBossRandomly();                       ///< another one, if there is
  long getSecsTillNextRefresh() const;
  QZ_PROPERTY(long, getLastRefreshTime, setLastRefreshTime);
  QZ_PROPERTY(long, getCountdownSeconds, setCountdownSeconds);

 private:
  void load(const Json::Value& json) override;
  std::vector<int> candidates_;
};

/// It has a time of its own, and may send a foe of its own into a level.
class QZTimeLimitedMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;
  void updateMissionState() override;
  /// Whom he still has to beat in that level: a record of an enemy or of a pet; 0 = nobody.
  int getMissionEnemy(int level) const;

 private:
  void load(const Json::Value& json) override;
  void mergeState(int told) override;
  QZCookedNum<int> level_;
};

/// Out of the table: it waits until he is strong enough, and for ever.
class QZStoryMissionItem final : public QZMissionItem {
 public:
  void updateFromRawMissionJson(const Json::Value& json) override;
  Json::Value serializedJsonValue() const override;
  void updateMissionState() override;
  void checkMissionCondition() override;

  QZ_PROPERTY(QZCookedNum<int>, getRequireLevel, setRequireLevel);
  QZ_PROPERTY(QZCookedNum<int>, getRequirePower, setRequirePower);
  const std::vector<int>& getRequirePassLevels() const { return requiredLevels_; }
  const std::map<int, bool>& getRequireCompleteMission() const { return requiredMissions_; }  ///< by id: done?

 private:
  void load(const Json::Value& json) override;
  std::vector<int> requiredLevels_;
  std::map<int, bool> requiredMissions_;
};
