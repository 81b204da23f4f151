#include "Classes/account/player.h"

#include "Classes/account/login_manager.h"
#include "Classes/account/role_data.h"
#include "Classes/app/events.h"
#include "Classes/app/game_managers.h"
#include "Classes/app/registry.h"
#include "Classes/lib/json.h"

namespace {

const Provider<PlayerRecord> provided([]() -> PlayerRecord* { return QZPlayer::player(); });
const GameManager entered({.purge = {8, QZPlayer::purgePlayer}});
const RoleMember saved({.key = "player",
                        .order = 20,
                        .flag = SavedGame::SAVE_ROLE,
                        .read =
                            [](const Json::Value& json) { return QZPlayer::player()->deserializeFromJsonValue(json); },
                        .write = [] { return QZPlayer::player()->serializedJsonValue(); }});

constexpr const char* kLessons = "guide";

}  // namespace

const std::string& QZPlayer::getCurrentRoleName() const {
  return QZLoginManager::sharedManager()->getCurrentRoleName();
}
void QZPlayer::setCurrentRoleName(std::string name) {
  QZLoginManager::sharedManager()->setCurrentRoleName(std::move(name));
}
long QZPlayer::getRoleExpiredTime() const { return QZLoginManager::sharedManager()->getRoleExpiredTime(); }

void QZPlayer::markGuideSequenceComplete(unsigned id) {
  if (lessons_.insert(id).second) events().post(QZ_EVENT_PLAYER_INFO_CHANGED);
}

Json::Value QZPlayer::serializedJsonValue() const {
  Json::Value json(Json::objectValue);
  for (const unsigned id : lessons_) json[kLessons].append(id);
  return json;
}

bool QZPlayer::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  lessons_.clear();
  for (const auto& id : json[kLessons]) lessons_.insert(getUIntValueFromJson(id, 0));
  return true;
}
