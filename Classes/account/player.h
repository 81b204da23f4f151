#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/cooked_num.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"
#include "Classes/lib/shared_manager.h"
#include "Classes/net/serializable.h"

class Hero;
class QZRoleObj;

/// Numbers by id for the current game day, which begins at five in the morning. Call `refresh` before you read them.
struct DayRecord {
  static const Fields<DayRecord>& fields();
  /// Deletes the numbers if a new day has begun. Returns whether it has.
  bool refresh();
  int get(int id) const;

  long time = 0;  ///< server time of the last deletion
  std::map<int, int> numbers;
};

/// The part of a role's saved data that belongs to no other manager.
struct PlayerProgress {
  static const Fields<PlayerProgress>& fields();

  std::set<unsigned> lessons;  ///< guide sequences that the player has completed
  std::set<int> helps;         ///< tags of help pages that the player has seen
  DayRecord quicksand, chaosGate, drops;
  bool placesLucky = false, placesGrace = false;
  Json::Value unread;
};

/// The current role: its hero, its points and its progress in lessons. It is purged together with the role.
class QZPlayer final : public Object, public PlayerRecord, public QZSerializableObj, private SharedManager<QZPlayer> {
 public:
  static QZPlayer* player() { return sharedManager(); }
  static void purgePlayer() { purgeSharedManager(); }

  // --- The role
  /// Returns the data of the player's own hero. Null without a role.
  Hero* getHero() const;
  void setHero(Hero* hero);
  /// Public API, unused in this repository. Returns the object that was passed to `setRole`, or null. This is a
  /// template, so that only callers need to know the class.
  template <class Role = QZRoleObj>
  Role* getRole() const {
    return static_cast<Role*>(role_.get());
  }
  void setRole(Object* role) { role_ = role; }
  const std::string& getCurrentRoleName() const;
  void setCurrentRoleName(std::string name);
  bool isCurrentRoleHadDeadline() const { return getRoleExpiredTime() > 0; }
  long getRoleExpiredTime() const;  ///< 0: never expires

  // --- Data from the server
  long long getPoints() const override { return points_; }
  void setPoints(long long points) override { points_ = points; }
  QZ_PROPERTY(bool, getIsPointOverdue, setIsPointOverdue);  ///< whether the number of points is outdated
  int getPointEventId() const { return pointEvents_; }      ///< a bit for each running event
  void setPointEventId(int events) override { pointEvents_ = events; }
  bool isRechargeEventOpen() const { return pointEvents_ != 0; }
  QZ_PROPERTY(bool, hasAnyMail, setMailMark);
  QZ_PROPERTY(bool, isLotteryEventOpen, setLotteryEventOpen);
  QZ_PROPERTY(bool, isTimeLimitedEventOpen, setTimeLimitedEventOpen);
  QZ_PROPERTY(bool, getIsTeamDungeonOpened, setIsTeamDungeonOpened);

  // --- Daily values
  /// State of a level's daily reward: 0 not earned yet, 1 earned, 2 claimed.
  int getQuicksandDungeonState(int level) const { return progress_.quicksand.get(level); }
  int getChaosgateDungeonState(int level) const { return progress_.chaosGate.get(level); }
  void setQuicksandDungeonState(int level, int state) { change(progress_.quicksand.numbers[level], state); }
  void setChaosgateDungeonState(int level, int state) { change(progress_.chaosGate.numbers[level], state); }
  /// Resets these rewards if a new day has begun. Returns whether it has.
  bool refreshQuicksandIfNecessary() { return refresh(progress_.quicksand); }
  bool refreshChaosgateIfNecessary() { return refresh(progress_.chaosGate); }
  /// Counts a drop of this kind. Returns false if the daily limit was already reached.
  bool updateDropLimitNums(int kind);

  // --- Lessons, also called guide sequences. A lesson may require another one.
  unsigned getCurrentGuideSequenceID() const override { return sequence_; }  ///< 0: no lesson is running
  void setCurrentGuideSequenceID(unsigned id) override { sequence_ = id; }
  QZ_PROPERTY(unsigned, getCurrentGuideStepID, setCurrentGuideStepID);
  bool isGuideSequenceComplete(unsigned id) const override;  ///< true for lessons without steps, too
  void markGuideSequenceComplete(unsigned id) override;
  /// Returns whether a lesson can start: it isn't completed, but the one that it requires is.
  bool isGuideSequenceAvailable(unsigned id) const;
  bool isGuideSequenceNeedToBeSkipped(unsigned id) const;
  /// Marks a lesson as completed, and all lessons that require it.
  void skipGuideSequence(unsigned id);
  // Equips what a lesson requires. Returns false if that fails. Defined in items/bag/lesson_items.cpp.
  bool equipRequiredItemForGuide(unsigned id);

  // --- Help pages. Tags: 1 enhancing, 2 composing, 3 forging, 5 first steps, 7 aura balls
  void finishShowHelp(int tag);
  bool isHelpShown(int tag) const { return progress_.helps.contains(tag); }
  const std::vector<int>& getHelpListByTag(int tag) const;

  // --- Features that open at a certain level (table in player.cpp)
  bool isPetModuleOpen() const;
  bool isMagicWeaponModuleOpen() const;
  bool isAlchemyModuleOpen() const;
  bool isEnhanceFuncOpen() const;
  bool isForgeFuncOpen() const;
  bool isComposeFuncOpen() const;
  bool isKarmaOpened() const;
  bool isGuildModuleOpened(std::string* reason) const;
  bool isHireModuleOpen(std::string* reason) const;
  static constexpr int ARTIFACT_OPENS = 40;  ///< required level
  bool isArtifactOpen() const;

  // --- The player's settings
  int getStickUnitPosType() const { return stickUnit_; }  ///< the joystick's layout
  void setStickUnitPosType(int type) { stickUnit_ = type; }
  bool getAutoPlaceLuckyWhenEnhance() const { return progress_.placesLucky; }
  bool getAutoPlaceGraceWhenEnhance() const { return progress_.placesGrace; }
  void setAutoPlaceLuckyWhenEnhance(bool on) { change(progress_.placesLucky, on); }
  void setAutoPlaceGraceWhenEnhance(bool on) { change(progress_.placesGrace, on); }

  // --- Saving
  Json::Value serializedJsonValue() const override { return PlayerProgress::fields().write(progress_); }
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isObject(); }

  // --- Public API, unused in this repository
  void clearMailMark() { setMailMark(false); }
  unsigned getRequiredItemForGuide(unsigned id) const;  ///< 0: none
  int getHelpCountByTag(int tag) const { return static_cast<int>(getHelpListByTag(tag).size()); }
  int getHireModuleRequiredLevel() const;

 private:
  friend SharedManager<QZPlayer>;
  void init();
  bool refresh(DayRecord& record);
  /// Changes a member of the progress, and marks the progress as unsaved.
  template <class T>
  void change(T& member, const T& value) {
    if (member != value) member = value, progressChanged();
  }
  static void progressChanged();

  Ref<Hero> hero_;
  Ref<Object> role_;
  QZCookedNum<long long> points_;
  int pointEvents_ = 0;
  unsigned sequence_ = 0;
  int stickUnit_ = 0;
  PlayerProgress progress_;
};

inline QZPlayer& player() { return *QZPlayer::player(); }
