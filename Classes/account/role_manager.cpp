#include "Classes/account/role_manager.h"

#include "Classes/app/game_managers.h"
#include "Classes/lib/json.h"

namespace {

const GameManager entered({.purge = {23, QZRoleManager::purgeSharedManager}});

constexpr std::string_view TAG_REQUEST_ROLE_INFO = "REQUEST_ROLE_INFO";

}  // namespace

const std::vector<Ask> QZRoleManager::kAsks = {
    {QZ_ACTION_ROLE_INFO, TAG_REQUEST_ROLE_INFO, Waits, &QZRoleManager::roleInfoGotten},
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
