#include "Classes/account/player.h"

#include "Classes/account/login_manager.h"
#include "Classes/account/role_data.h"
#include "Classes/app/events.h"
#include "Classes/app/game_managers.h"
#include "Classes/app/registry.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/guide_data.h"
#include "Classes/lib/json.h"
#include "Classes/ui/guide/guide_manager.h"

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

bool QZPlayer::isGuideSequenceComplete(unsigned id) const {
  if (lessons_.contains(id)) return true;
  const auto* lesson = _GUIDE_SEQ_DATA_BY_ID(id);
  return lesson && lesson->steps.empty();
}

bool QZPlayer::isGuideSequenceAvailable(unsigned id) const {
  const auto* lesson = _GUIDE_SEQ_DATA_BY_ID(id);
  return lesson && !isGuideSequenceComplete(id) &&
         (lesson->required_seq_id == 0 || isGuideSequenceComplete(lesson->required_seq_id));
}

bool QZPlayer::isGuideSequenceNeedToBeSkipped(unsigned id) const {
  return QZGuideManager::sharedManager()->isGuideSequenceNeedToBeSkipped(static_cast<int>(id));
}

void QZPlayer::skipGuideSequence(unsigned id) {
  markGuideSequenceComplete(id);
  for (const auto& record : QZDataManager::sharedManager()->queryDataListByType(GUIDE_SEQUENCE_DATA)) {
    const auto& lesson = static_cast<const QZGuideSeqData&>(*record);
    if (lesson.required_seq_id == id && !isGuideSequenceComplete(lesson.id)) skipGuideSequence(lesson.id);
  }
}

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
