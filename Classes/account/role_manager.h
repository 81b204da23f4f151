#pragma once
#include "Classes/app/requests/feature.h"

class RankedRole;

/// Requests data about the player's own role and those of other players.
class QZRoleManager final : public Feature<QZRoleManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Requests a role's fighting power and popularity, and stores them in `role`. Shows the waiting indicator meanwhile.
  /// Returns false if nothing was sent.
  bool requestRolePowerAndPopularity(RankedRole* role);
  void handleRolePowerAndPopularityInfo(RankedRole* role, const Json::Value& info);

  /// If the current role was lent for a time that is over, offers to keep it for points. Returns false if nothing is
  /// shown.
  bool raiseAlertToUnlockExpiredRoleIfNeccessary();

 private:
  void roleInfoReceived(const Json::Value& reply, RankedRole* role);
};
