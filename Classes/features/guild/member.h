#pragma once
#include <climits>
#include <string>

#include "Classes/lib/fields.h"
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

/// A member of a guild, or an applicant.
class QZGuildMember final : public Object {
 public:
  static const Fields<QZGuildMember>& fields();
  enum Position : int { PRESIDENT = 1, ELDER = 2, MEMBER = 3, VICE_PRESIDENT = 7, BUILDER = 8 };

  QZ_PROPERTY(QZCookedNum<int>, getRid, setRid);        ///< id of the role
  QZ_PROPERTY(QZCookedNum<int>, getRoleId, setRoleId);  ///< number of the hero
  QZ_PROPERTY(QZCookedNum<int>, getRoleLevel, setRoleLevel);
  QZ_PROPERTY(QZCookedNum<int>, getPower, setPower);
  QZ_PROPERTY(QZCookedNum<int>, getPosition, updatePosition, MEMBER);
  QZ_PROPERTY(QZCookedNum<int>, getContribution, syncContribution);  ///< contribution that the member can still spend
  QZ_PROPERTY(QZCookedNum<int>, getTotalContribution, setTotalContribution);
  QZ_PROPERTY(QZCookedNum<long>, getLastBuildDate, setLastBuildDate);
  QZ_PROPERTY(QZCookedNum<long>, getJoinDate, setJoinDate);
  QZ_PROPERTY(std::string, getUserName, setUserName);
  QZ_PROPERTY(QZCookedNum<int>, getActivenessLevel, setActivenessLevel);

  void increaseContribution(int amount);
  void decreaseContribution(int amount);  ///< never below 0
};

/// The guild's rules for applicants.
struct QZGuildApplySetting {
  static const Fields<QZGuildApplySetting>& fields();
  QZCookedNum<int> minFightPower = 10000;
  QZCookedNum<bool> needAdminVerify = true;
};

/// An entry in the guild's history.
struct QZGuildTimeLine {
  static const Fields<QZGuildTimeLine>& fields();
  int roleId = 0;  ///< the hero whose face is shown beside the entry
  long dateLine = 0;
  std::string message;
};
