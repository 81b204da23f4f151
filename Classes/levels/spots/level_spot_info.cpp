/*
 * Holds what the checkpoints of different kinds of levels have in common: the level, the versions
 * it was created with, the things already taken, the time fought and whether the hero has fallen.
 * A new checkpoint takes its versions from the installed app and packages, a loaded one from its
 * JSON.
 */
#include "Classes/levels/spots/level_spot_info.h"

#include "Classes/account/updates/update_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

QZLevelSpotInfo* QZLevelSpotInfo::create(int subLevelId) {
  const SpotKind::Row* kind = SpotKind::find(subLevelId);
  return kind ? kind->create(subLevelId) : nullptr;
}

bool QZLevelSpotInfo::init(int subLevelId) {
  subLevel_ = subLevelId;
  app_ = DATA_VERSION(getAppVersion().data());
  data_ = QZUpdateManager::sharedManager()->getDataPkgVersion();
  resources_ = QZUpdateManager::sharedManager()->getResourcePkgVersion();
  return true;
}

Json::Value QZLevelSpotInfo::serializedJsonValue() const {
  Json::Value json;
  json["sublevelid"] = subLevel_.raw();
  json["spotappversion"] = app_.getText();
  json["spotdatapkgversion"] = data_.getText();
  json["spotrespkgversion"] = resources_.getText();
  // These three members are left out at their defaults, and reading treats a missing "seconds" or
  // "fallen" as 0. Fractions of a second are dropped: 12.9 becomes 12.
  if (!gone_.empty()) json["gone"] = writeValue(gone_);
  if (getHasFallen()) json["fallen"] = 1;
  if (getSecondsFought() > 0) json["seconds"] = static_cast<int>(getSecondsFought());
  return json;
}

bool QZLevelSpotInfo::isValidData(const Json::Value& json) const {
  return json.isObject() && getIntValueFromJson(json["sublevelid"], 0) > 0;
}

bool QZLevelSpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  // Invalid data leaves the checkpoint unchanged. The check is virtual, so a derived class's own
  // version applies here.
  if (!isValidData(json)) return false;
  const auto version = [&](const char* key) { return DATA_VERSION(getStringValueFromJson(json[key]).c_str()); };
  subLevel_ = getIntValueFromJson(json["sublevelid"]);
  app_ = version("spotappversion");
  data_ = version("spotdatapkgversion");
  resources_ = version("spotrespkgversion");
  Problems problems;
  if (json["gone"].isArray()) readValue(json["gone"], gone_, problems);
  // Limits the time to one day: -5 becomes 0.
  setSecondsFought(static_cast<float>(std::clamp<long>(getIntValueFromJson(json["seconds"], 0), 0, kSecondsPerDay)));
  setHasFallen(getIntValueFromJson(json["fallen"], 0) != 0);
  return problems.empty();
}
