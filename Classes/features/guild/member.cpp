#include "Classes/features/guild/member.h"

#include <algorithm>

#include "Classes/lib/foreign_values.h"

const Fields<QZGuildMember>& QZGuildMember::fields() {
  using M = QZGuildMember;
  static const Fields<M> rows{{"rid", &M::getRid_, Required},
                              {"roleid", &M::getRoleId_, IfPresent},
                              {"rolelv", &M::getRoleLevel_, IfPresent},
                              {"power", &M::getPower_, IfPresent},
                              {"position", &M::getPosition_, IfPresent},
                              {"contribution", &M::getContribution_, readCount, IfPresent},
                              {"contributiontotal", &M::getTotalContribution_, readCount, IfPresent},
                              {"lastbuilddate", &M::getLastBuildDate_, IfPresent},
                              {"dateline", &M::getJoinDate_, IfPresent},
                              {"username", &M::getUserName_, readForeignName, IfPresent},
                              {"activenesslevel", &M::getActivenessLevel_, IfPresent}};
  return rows;
}

void QZGuildMember::increaseContribution(int amount) {
  constexpr long long kMax = 1'000'000'000;
  const auto more = [&](int than) { return static_cast<int>(std::min(0ll + than + amount, kMax)); };
  syncContribution(more(getContribution()));
  setTotalContribution(more(getTotalContribution()));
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
