/*
 * Keeps one slot per level with its checkpoint, whether it may be entered and whether it awaits
 * upload. Lookups of checkpoints and upload marks go through the owning level, so while the player
 * is inside an inner level they reach the outer level's slot. Marked slots are composed into JSON;
 * the marks must be cleared only afterwards, or nothing would be composed.
 */
#include "Classes/levels/level_spots.h"

#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"

LevelSpots::Slot LevelSpots::slot(int id) const {
  const auto found = slots_.find(id);
  // Returns a copy, so asking about an unknown level adds no slot; such a level counts as
  // enterable.
  return found == slots_.end() ? Slot() : found->second;
}

QZLevelSpotInfo* LevelSpots::getLevelSpotInfo(int id) const {
  const int owner = ownerOf(id);
  QZLevelSpotInfo* spot = slot(owner).spot;
  return spot && owner != id ? spot->inside(id) : spot;
}

void LevelSpots::setLevelSpotInfo(QZLevelSpotInfo* spot) {
  if (spot) slots_[spot->getSubLevelID()].spot = spot;
}

void LevelSpots::setNeedToUploadSpotInfo(int id, bool upload) {
  slots_[ownerOf(id)].upload = upload;
  if (upload) savedGame().setSaveFlag(SavedGame::SAVE_LEVELS);
}

void LevelSpots::resetAllLevelStatesExceptEndlessAnd98() {
  std::erase_if(slots_, [](const auto& one) { return one.first != kEndlessTower && one.first != kGuardsHall; });
}

Json::Value LevelSpots::composeLevelSpotInfoJsonValue() const {
  Json::Value json;
  for (const auto& [id, slot] : slots_) {
    if (!slot.upload) continue;
    Json::Value& level = json[std::to_string(id)];
    level["canenter"] = slot.canEnter;
    if (slot.spot) level["spotdata"] = slot.spot->serializedJsonValue();
  }
  return json;
}

void LevelSpots::clearFlagsAboutSpotInfoUploadIfNecessary() {
  for (auto& [id, slot] : slots_) slot.upload = false;
}

void LevelSpots::readLevelSpotInfos(const Json::Value& byLevel, const std::vector<int>& asked) {
  if (!byLevel.isObject()) return;
  // Requested levels that the reply leaves out end up without a slot, and so start from the
  // beginning.
  for (const int id : asked) slots_.erase(id);
  for (const std::string& name : byLevel.getMemberNames()) {
    const Json::Value& level = byLevel[name];
    const int id = getIntValueFromJson(name, 0);
    if (!id || !level.isObject()) continue;
    slots_[id] = {.canEnter = getIntValueFromJson(level["canenter"], 1) != 0};
    if (level["spotdata"].empty()) continue;
    QZLevelSpotInfo* spot = QZLevelSpotInfo::create(id);
    // A checkpoint is stored under its own id, so one sent for level 5 that names level 7 would
    // otherwise replace the checkpoint of level 7.
    if (spot && spot->deserializeFromJsonValue(level["spotdata"]) && spot->getSubLevelID() == id)
      setLevelSpotInfo(spot);
    else
      logError("level " + name + " can't go on where it was left");
  }
}
