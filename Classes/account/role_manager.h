#pragma once
#include "Classes/app/requests/feature.h"

class RankedRole;

/// Asks the server about roles, the player's own and others'.
class QZRoleManager final : public Feature<QZRoleManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// True when it has asked. Then the waiting indicator runs, and the role knows both at its end.
  bool requestRolePowerAndPopularity(RankedRole* role);
  void handleRolePowerAndPopularityInfo(RankedRole* role, const Json::Value& info);

  /// Some roles are lent for a time. When that of the one in play is over, the player may keep it for points: true.
  bool raiseAlertToUnlockExpiredRoleIfNeccessary();

 private:
  void roleInfoReceived(const Json::Value& reply, RankedRole* role);
};
