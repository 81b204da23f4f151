#include "Classes/account/login_manager.h"

#include "Classes/account/player.h"
#include "Classes/app/game_managers.h"
#include "Classes/app/registry.h"
#include "Classes/lib/json.h"

namespace {

const Provider<Session> provided([]() -> Session* { return QZLoginManager::sharedManager(); });
const GameManager entered({.until = GameManager::Until::startUp, .purge = {0, QZLoginManager::purgeSharedManager}});

}  // namespace

const std::vector<Ask> QZLoginManager::kAsks = {};

void QZLoginManager::handleMailListRefresh(const Json::Value& reply) {
  if (reply.isMember("mailmark")) QZPlayer::player()->setMailMark(getIntValueFromJson(reply["mailmark"], 0) != 0);
}

void QZLoginManager::logout() {
  role_ = {};
  session_.clear();
  events().post(QZ_EVENT_LOGOUT_DONE);
}
