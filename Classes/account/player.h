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

/// Numbers by id that are forgotten when a new day of play begins, at five in the morning.
struct DayRecord {
  static const Fields<DayRecord>& fields();
  /// True when one has begun.
  bool refresh();
  int get(int id) const;

  long time = 0;  ///< of the last look
  std::map<int, int> numbers;
};

/// What is saved with a role and belongs to no other manager.
struct PlayerProgress {
  static const Fields<PlayerProgress>& fields();

  std::set<unsigned> lessons;  ///< guide sequences that the player has seen to their end
  std::set<int> helps;         ///< what he has been shown of the help
  DayRecord quicksand, chaosGate, drops;
  bool placesLucky = false, placesGrace = false;
  Json::Value unread;
};

/// The record of the role in play: its hero, its points, and what it has done and learnt so far. It lives as
/// long as the role is in play.
class QZPlayer final : public Object, public PlayerRecord, public QZSerializableObj, private SharedManager<QZPlayer> {
 public:
  static QZPlayer* player() { return sharedManager(); }
  static void purgePlayer() { purgeSharedManager(); }

  // --- The role
  /// His hero, wherever he is; null as long as no role is in play.
  Hero* getHero() const;
  void setHero(Hero* hero);
  /// The hero's body on the map or in a town; null until there is one. A template, so that only callers need to know
  /// the class.
  template <class Role = QZRoleObj>
  Role* getRole() const {
    return static_cast<Role*>(role_.get());
  }
  void setRole(Object* role) { role_ = role; }
  const std::string& getCurrentRoleName() const;
  void setCurrentRoleName(std::string name);
  bool isCurrentRoleHadDeadline() const { return getRoleExpiredTime() > 0; }
  long getRoleExpiredTime() const;  ///< 0 = it stays

  // --- What the server tells
  long long getPoints() const override { return points_; }
  void setPoints(long long points) override { points_ = points; }
  QZ_PROPERTY(bool, getIsPointOverdue, setIsPointOverdue);  ///< the points may be others by now
  int getPointEventId() const { return pointEvents_; }      ///< bits
  void setPointEventId(int events) override { pointEvents_ = events; }
  bool isRechargeEventOpen() const { return pointEvents_ != 0; }
  QZ_PROPERTY(bool, hasAnyMail, setMailMark);
  void clearMailMark() { setMailMark(false); }
  QZ_PROPERTY(bool, isLotteryEventOpen, setLotteryEventOpen);
  QZ_PROPERTY(bool, isTimeLimitedEventOpen, setTimeLimitedEventOpen);
  QZ_PROPERTY(bool, getIsTeamDungeonOpened, setIsTeamDungeonOpened);

  // --- Each day
  /// Of a level's reward: 0 to be earned, 1 earned, 2 claimed.
  int getQuicksandDungeonState(int level) const { return progress_.quicksand.get(level); }
  int getChaosgateDungeonState(int level) const { return progress_.chaosGate.get(level); }
  void setQuicksandDungeonState(int level, int state) { change(progress_.quicksand.numbers[level], state); }
  void setChaosgateDungeonState(int level, int state) { change(progress_.chaosGate.numbers[level], state); }
  /// True when a new day has set them back.
  bool refreshQuicksandIfNecessary() { return refresh(progress_.quicksand); }
  bool refreshChaosgateIfNecessary() { return refresh(progress_.chaosGate); }
  /// Counts a drop of this kind. False when there have been enough today.
  bool updateDropLimitNums(int kind);

  // --- Lessons: the guide's sequences. Each may need another one first.
  unsigned getCurrentGuideSequenceID() const override { return sequence_; }  ///< 0 = none is running
  void setCurrentGuideSequenceID(unsigned id) override { sequence_ = id; }
  QZ_PROPERTY(unsigned, getCurrentGuideStepID, setCurrentGuideStepID);
  bool isGuideSequenceComplete(unsigned id) const override;  ///< so is one that has nothing to show
  void markGuideSequenceComplete(unsigned id) override;
  /// It is still to be learnt, and what it builds on is known.
  bool isGuideSequenceAvailable(unsigned id) const;
  bool isGuideSequenceNeedToBeSkipped(unsigned id) const;
  /// Along with those that build on it.
  void skipGuideSequence(unsigned id);
  // What the hero wears in a lesson: items/bag/lesson_items.cpp
  bool equipRequiredItemForGuide(unsigned id);  ///< false when he can't

  // --- Help pages, by what they explain: 1 enhancing, 2 composing, 3 forging, 7 taking apart
  void finishShowHelp(int tag);
  bool isHelpShown(int tag) const { return progress_.helps.contains(tag); }
  const std::vector<int>& getHelpListByTag(int tag) const;

  // --- What is open to the role: the table is in player.cpp
  bool isPetModuleOpen() const;
  bool isMagicWeaponModuleOpen() const;
  bool isAlchemyModuleOpen() const;
  bool isEnhanceFuncOpen() const;
  bool isForgeFuncOpen() const;
  bool isComposeFuncOpen() const;
  bool isKarmaOpened() const;
  bool isGuildModuleOpened(std::string* reason) const;
  bool isHireModuleOpen(std::string* reason) const;
  static constexpr int ARTIFACT_OPENS = 40;  ///< from this level on
  bool isArtifactOpen() const;

  // --- Choices
  int getStickUnitPosType() const { return stickUnit_; }  ///< the joystick's layout
  void setStickUnitPosType(int type) { stickUnit_ = type; }
  bool getAutoPlaceLuckyWhenEnhance() const { return progress_.placesLucky; }
  bool getAutoPlaceGraceWhenEnhance() const { return progress_.placesGrace; }
  void setAutoPlaceLuckyWhenEnhance(bool on) { change(progress_.placesLucky, on); }
  void setAutoPlaceGraceWhenEnhance(bool on) { change(progress_.placesGrace, on); }

  // --- Saved with the role
  Json::Value serializedJsonValue() const override { return PlayerProgress::fields().write(progress_); }
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isObject(); }

  // --- Public API, unused in this repository
  unsigned getRequiredItemForGuide(unsigned id) const;  ///< 0 = nothing special
  int getHelpCountByTag(int tag) const { return static_cast<int>(getHelpListByTag(tag).size()); }
  int getHireModuleRequiredLevel() const;

 private:
  friend SharedManager<QZPlayer>;
  void init();
  bool refresh(DayRecord& record);
  /// Such changes are saved at the next opportunity.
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
