/*
 * Fetches the power and popularity of a ranked role, and offers to unlock the current role for
 * points once its time is up.
 */
#include "Classes/account/role_manager.h"

#include "Classes/account/hero_stats.h"
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "engine/stage/scene.h"

namespace {

constexpr std::string_view TAG_REQUEST_ROLE_INFO = "REQUEST_ROLE_INFO";

}  // namespace

const std::vector<RequestType> QZRoleManager::kRequests = {
    {QZ_ACTION_ROLE_INFO, TAG_REQUEST_ROLE_INFO, Waits, &QZRoleManager::roleInfoReceived},
};

bool QZRoleManager::requestRolePowerAndPopularity(RankedRole* role) {
  // The role travels with the request and comes back as the argument of `roleInfoReceived`, which
  // fills it.
  return role && role->getRid() > 0 &&
         sendRequest(TAG_REQUEST_ROLE_INFO, {{"rid", std::to_string(role->getRid())}}, role);
}

void QZRoleManager::roleInfoReceived(const Json::Value& reply, RankedRole* role) {
  handleRolePowerAndPopularityInfo(role, reply["role"]);
}

void QZRoleManager::handleRolePowerAndPopularityInfo(RankedRole* role, const Json::Value& info) {
  // Without an object the role keeps its old values, while a single missing number becomes 0.
  if (!info.isObject()) return;
  role->setPower(getIntValueFromJson(info["power"], 0));
  role->setPopularity(getIntValueFromJson(info["popularity"], 0));
}

bool QZRoleManager::raiseAlertToUnlockExpiredRoleIfNeccessary() {
  const long end = player().getRoleExpiredTime();
  Scene* scene = gameStates()._getRunningScene();
  // An `end` of 0 means no expiry. The role counts as expired from the very second `end`. True
  // only says that the offer was made, not that it was paid.
  if (end <= 0 || qzGetServerNow() < end || !scene) return false;
  pay(*scene, {"该角色的使用期限已到，是否花费%s永久解锁？", QZStoreManager::UNLOCK_ROLE}, [] {
    login().setRoleExpiredTime(0);
    notices().showGameTip("角色已永久解锁");
  });
  return true;
}
