#include "Classes/features/guild/member.h"

#include <algorithm>

const Fields<QZGuildMember>& QZGuildMember::fields() {
  using M = QZGuildMember;
  static const Fields<M> rows{{"rid", &M::getRid_, Required},
                              {"roleid", &M::getRoleId_, IfPresent},
                              {"rolelv", &M::getRoleLevel_, IfPresent},
                              {"power", &M::getPower_, IfPresent},
                              {"position", &M::getPosition_, IfPresent},
                              {"contribution", &M::getContribution_, IfPresent},
                              {"contributiontotal", &M::getTotalContribution_, IfPresent},
                              {"lastbuilddate", &M::getLastBuildDate_, IfPresent},
                              {"dateline", &M::getJoinDate_, IfPresent},
                              {"username", &M::getUserName_, IfPresent},
                              {"activenesslevel", &M::getActivenessLevel_, IfPresent}};
  return rows;
}

void QZGuildMember::increaseContribution(int amount) {
  syncContribution(getContribution() + amount);
  setTotalContribution(getTotalContribution() + amount);
}

void QZGuildMember::decreaseContribution(int amount) { syncContribution(std::max(getContribution() - amount, 0)); }

const Fields<QZGuildApplySetting>& QZGuildApplySetting::fields() {
  using S = QZGuildApplySetting;
  static const Fields<S> rows{{"minpower", &S::minFightPower, IfPresent}, {"verify", &S::needAdminVerify, IfPresent}};
  return rows;
}

const Fields<QZGuildTimeLine>& QZGuildTimeLine::fields() {
  using T = QZGuildTimeLine;
  static const Fields<T> rows{
      {"roleid", &T::roleId, IfPresent}, {"dateline", &T::dateLine, IfPresent}, {"msg", &T::message, IfPresent}};
  return rows;
}
