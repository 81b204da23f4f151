#pragma once
#include <vector>

#include "Classes/account/hiring.h"
#include "Classes/app/requests/feature.h"
#include "Classes/features/people/person.h"

class Hero;

/// An entry in the log of hired heroes.
struct QZHireLogInfo {
  static const Fields<QZHireLogInfo>& fields();

  std::string name;
  int power = 0, cost = 0;
  long hired = 0, used = 0;  ///< times; 0: not yet
};

/// Heroes of other players that fight a level in place of the player's own, for points: the list, the hired one, and
/// the one in the current fight.
class QZHireManager final : public Feature<QZHireManager>, public Hiring {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestHireList();
  bool requestToRefreshHireList();
  bool requstToConfirmHire(const Person& hero);
  /// Returns false if the log is already loaded.
  bool requestHireLog();

  const std::vector<Ref<Person>>& getHireList() const { return list_; }
  const std::vector<QZHireLogInfo>& getHireLog() const { return log_; }
  /// Returns the hero that is hired for the next level. Null if there is none, or the list wasn't received yet.
  Person* getHireRoleInfoShowInBoard() const { return waiting_; }
  int getRemainHireTimes() const { return left_; }  ///< today
  int getMyPower() const { return power_; }
  bool isListRefreshFree() const { return refreshes_ == 0; }
  bool getIsHireRoleExist() const { return exists_; }
  void setIsHireRoleExist(bool exists) { exists_ = exists; }

  // --- The hired hero during a level
  bool getIsUsingHireRole() const override;
  HeroStats* getHiredHero() const override;
  int getBattleRoleId() const override;
  QZSkillManager* getSkillManager() const override;
  bool isHireRoleAvailableForLevel(int subLevelId) const override;
  bool handleRoleDataFromJsonVale(const Json::Value& json) override;
  bool emptyHireInfoAfterHireRoleUsedIfNecessary() override;

 private:
  void addTo(Json::Value& body) override;
  void listReceived(const Json::Value& reply);
  bool refreshed(const Json::Value& reply);
  void hired(const Json::Value& reply, const Json::Value& asked);
  void logReceived(const Json::Value& reply);

  std::vector<Ref<Person>> list_;
  Ref<Person> waiting_;
  std::vector<QZHireLogInfo> log_;
  bool exists_ = false, logKnown_ = false;
  QZCookedNum<int> left_, refreshes_, power_;

  Ref<Hero> hero_;  // the hero in the current fight
  Ref<QZSkillManager> skills_;
};

inline QZHireManager& hires() { return *QZHireManager::sharedManager(); }
