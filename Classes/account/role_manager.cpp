#include "Classes/account/role_manager.h"

#include "Classes/account/bearer.h"
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/prices.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

namespace {

constexpr std::string_view TAG_REQUEST_ROLE_INFO = "REQUEST_ROLE_INFO", TAG_REQUEST_UNLOCK_ROLE = "REQUEST_UNLOCK_ROLE";
constexpr int kUnlocking = 20115;  // among the goods

}  // namespace

const std::vector<Ask> QZRoleManager::kAsks = {
    {QZ_ACTION_ROLE_INFO, TAG_REQUEST_ROLE_INFO, Waits, &QZRoleManager::roleInfoGotten},
    {QZ_ACTION_BUY_PURVIEW, TAG_REQUEST_UNLOCK_ROLE, UserData | Saves | Waits | ErrorTip, &QZRoleManager::roleUnlocked},
};

bool QZRoleManager::requestRolePowerAndPopularity(RankedRole* role) {
  return role && role->getRid() > 0 && ask(TAG_REQUEST_ROLE_INFO, {{"rid", std::to_string(role->getRid())}}, role);
}

void QZRoleManager::roleInfoGotten(const Json::Value& reply, RankedRole* role) {
  handleRolePowerAndPopularityInfo(role, reply["role"]);
}

void QZRoleManager::handleRolePowerAndPopularityInfo(RankedRole* role, const Json::Value& info) {
  if (!info.isObject()) return;
  role->setPower(getIntValueFromJson(info["power"], 0));
  role->setPopularity(getIntValueFromJson(info["popularity"], 0));
}

bool QZRoleManager::raiseAlertToUnlockExpiredRoleIfNeccessary() {
  const long end = QZPlayer::player()->getRoleExpiredTime();
  if (end <= 0 || qzGetServerNow() < end) return false;
  const std::string text = "该角色的使用期限已到，是否花费" + std::to_string(priceOf(kUnlocking)) + "点券永久解锁？";
  auto* game = QZGlobalManager::sharedManager();
  game->registerErrorHandler(TAG_REQUEST_UNLOCK_ROLE, this);
  game->showErrorAlert(make<QZError>(QZError::ERROR_ACTION, std::string(TAG_REQUEST_UNLOCK_ROLE), text), false,
                       QZGlobalManager::ALERT_OK_CANCEL);
  return true;
}

bool QZRoleManager::anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) {
  if (error->getErrorTag() == TAG_REQUEST_UNLOCK_ROLE && option.getOption() == 1)
    ask(TAG_REQUEST_UNLOCK_ROLE, {{"goodsid", kUnlocking}, {"priceversion", getPriceVersion()}});
  return true;
}

void QZRoleManager::roleUnlocked(const Json::Value& reply) {
  QZPlayer* player = QZPlayer::player();
  player->setPoints(getLongValueFromJson(reply["point"], player->getPoints() - priceOf(kUnlocking)));
  QZLoginManager::sharedManager()->setRoleExpiredTime(0);
  QZGlobalManager::sharedManager()->showGameTip("角色已永久解锁");
}
