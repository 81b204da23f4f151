#pragma once
#include <map>
#include <set>
#include <string>

#include "Classes/app/account_roles.h"
#include "Classes/lib/property.h"
#include "Classes/lib/shared_manager.h"
#include "Classes/net/serializable.h"

class QZRoleObj;

/// The record of the role in play: its hero, its points, and what it has done and learnt so far. It lives as
/// long as the role is in play.
class QZPlayer final : public Object, public PlayerRecord, public QZSerializableObj, private SharedManager<QZPlayer> {
 public:
  static QZPlayer* player() { return sharedManager(); }
  static void purgePlayer() { purgeSharedManager(); }

  /// The hero; null until the heroes' room has made it, when the role comes into play. A template, so that only
  /// callers need to know the class.
  template <class Hero = QZRoleObj>
  Hero* getRole() const {
    return static_cast<Hero*>(role_.get());
  }
  void setRole(Object* hero) { role_ = hero; }

  const std::string& getCurrentRoleName() const;
  void setCurrentRoleName(std::string name);
  bool isCurrentRoleHadDeadline() const { return getRoleExpiredTime() > 0; }
  long getRoleExpiredTime() const;  ///< 0 = it stays

  // --- What the server tells
  QZ_PROPERTY(long long, getPoints, setPoints);
  QZ_PROPERTY(bool, getIsPointOverdue, setIsPointOverdue);  ///< somebody has bought more elsewhere
  int getPointEventId() const { return pointEvent_; }
  void setPointEventId(int events) override { pointEvent_ = events; }
  bool isRechargeEventOpen() const { return pointEvent_ != 0; }
  QZ_PROPERTY(bool, hasAnyMail, setMailMark);
  void clearMailMark() { setMailMark(false); }
  QZ_PROPERTY(bool, isLotteryEventOpen, setLotteryEventOpen);
  QZ_PROPERTY(bool, isTimeLimitedEventOpen, setTimeLimitedEventOpen);
  QZ_PROPERTY(bool, getIsTeamDungeonOpened, setIsTeamDungeonOpened);

  // --- Lessons
  unsigned getCurrentGuideSequenceID() const override { return sequence_; }
  void setCurrentGuideSequenceID(unsigned id) { sequence_ = id; }
  QZ_PROPERTY(unsigned, getCurrentGuideStepID, setCurrentGuideStepID);
  bool isGuideSequenceComplete(unsigned id) const;  ///< so is one that has nothing to show
  void markGuideSequenceComplete(unsigned id);
  /// It is still to be learnt, and what it builds on is known.
  bool isGuideSequenceAvailable(unsigned id) const;
  bool isGuideSequenceNeedToBeSkipped(unsigned id) const;
  /// Along with those that build on it.
  void skipGuideSequence(unsigned id);

  // --- Saved with the role
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isObject() || json.empty(); }

 private:
  friend SharedManager<QZPlayer>;
  void init() {}

  Ref<Object> role_;
  int pointEvent_ = 0;
  unsigned sequence_ = 0;
  std::set<unsigned> lessons_;
};
