#include "Classes/levels/tower/endless_spot_info.h"

#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"

static const SpotKind kinds[] = {
    SpotKind({.firstLevel = kEndlessTower,
              .create = createSpot<QZLevelEndlessSpotInfo>,
              .sentOnEntering = true,
              .place = [](int floor) { return "第" + std::to_string(floor) + "层"; }}),
    SpotKind({.firstLevel = kGuardsHall, .create = createSpot<QZLevelNormalSpotInfo>, .sentOnEntering = true}),
};

QZLevelEndlessSpotInfo* towerRun() {
  return dynamic_cast<QZLevelEndlessSpotInfo*>(levels().getLevelSpotInfo(kEndlessTower));
}

bool QZLevelEndlessSpotInfo::updateSpotInfoWithFloorIdx(int floor, bool fresh) {
  const bool newBlock = fresh || baseFloorIndexFromSub(floor) != baseFloorIndexFromSub(getCurFloorIndex());
  setCurFloorIndex(floor);
  if (fresh) setRestReviveTimes(kRevivals);
  return !newBlock || QZLevelNormalSpotInfo::initLevelSpotInfo();
}

QZLevelSpotInfo::Start QZLevelEndlessSpotInfo::getStart() const {
  return {.section = static_cast<size_t>(floorIndexToFirstSection(getCurFloorIndex()))};
}

QZLevelSpotInfo* QZLevelEndlessSpotInfo::inside(int level) const {
  return level == kGuardsHall ? getLevel98SpotInfo() : level == kRunningLevel ? getCorridorSpotInfo() : nullptr;
}

int QZLevelEndlessSpotInfo::getLevelInside() const {
  return getHasEnteredCorridor() && getCorridorSpotInfo() ? kRunningLevel : 0;
}

// --- As the server keeps it

const Fields<QZLevelEndlessSpotInfo>& QZLevelEndlessSpotInfo::fields() {
  using T = QZLevelEndlessSpotInfo;
  static const Fields<T> rows{{"flooridx", &T::getCurFloorIndex_},
                              {"restrevivetimes", &T::getRestReviveTimes_, IfPresent},
                              {"hasentered", &T::getHasEnteredBonusLevel_},
                              {"typeforquestion", &T::getBonusTypeForQuestionPortal_},
                              {"typeforexclamation", &T::getBonusTypeFroExclamationPortal_},
                              {"bonusportalfloor", &T::getBonusPortalFloor_},
                              {"hundunappearfloor", &T::getHunDunAppearFloor_},
                              {"level98doorfloor", &T::getLevel98PortalFloor_},
                              {"hasenteredlevel98", &T::getHasEnteredLevel98_},
                              {"hasenteredcorridor", &T::getHasEnteredCorridor_},
                              {"level98effectbycorridor", &T::level98EffectByCorridor_},
                              {"hunduneffectbycorridor", &T::hunDunEffectByCorridor_}};
  return rows;
}

static Ref<QZLevelSpotInfo> readSpot(int level, const Json::Value& json) {
  const Ref<QZLevelSpotInfo> spot = json.isObject() ? QZLevelSpotInfo::create(level) : nullptr;
  return spot && spot->deserializeFromJsonValue(json) ? spot : nullptr;
}

Json::Value QZLevelEndlessSpotInfo::serializedJsonValue() const {
  Json::Value json = QZLevelNormalSpotInfo::serializedJsonValue();
  const Json::Value own = fields().write(*this);
  for (const std::string& key : own.getMemberNames()) json[key] = own[key];
  if (const auto* spot = getLevel98SpotInfo()) json["level98spotinfo"] = spot->serializedJsonValue();
  if (const auto* spot = getCorridorSpotInfo()) json["corridorspotinfo"] = spot->serializedJsonValue();
  return json;
}

bool QZLevelEndlessSpotInfo::isValidData(const Json::Value& json) const {
  for (const char* key : {"spotappversion", "spotdatapkgversion", "spotrespkgversion", "flooridx", "bonusportalfloor",
                          "typeforexclamation", "typeforquestion"})
    if (!json.isObject() || !json.isMember(key)) return false;
  return QZLevelNormalSpotInfo::isValidData(json);
}

bool QZLevelEndlessSpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(json)) return false;
  Problems problems;
  fields().read(json, *this, problems);
  setCurFloorIndex(std::max(1, getCurFloorIndex()));
  setLevel98SpotInfo(readSpot(kGuardsHall, json["level98spotinfo"]));
  setCorridorSpotInfo(readSpot(kRunningLevel, json["corridorspotinfo"]));
  return problems.empty();
}
