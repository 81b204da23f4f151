/*
 * Reads what a building's upgrade needs, and turns the material amounts back into JSON.
 */
#include "Classes/features/guild/buildings/upgrade.h"

using Info = QZGuildBuildingUpgradeInfo;

const Fields<Info::Material>& Info::Material::fields() {
  static const Fields<Material> rows{{"num", &Material::num}, {"requirenum", &Material::requirenum}};
  return rows;
}

const Fields<Info>& Info::fields() {
  static const Fields<Info> rows{{"level", &Info::buildingLevel},
                                 {"upgradematerial", &Info::materials},
                                 {"upcompletetime", &Info::completeTime},
                                 {"upgradeable", &Info::upgradeable},
                                 {"upgradelimitdesc", &Info::limitDescription},
                                 {"desc", &Info::question}};
  return rows;
}

void Info::finish(const Json::Value& json, Problems&) {
  // Without updoneprice the price stays as it was, which is null on a new object.
  if (json.isMember("updoneprice")) doneNowPrice = createItemByJson(json["updoneprice"]);
  isTold = true;
}

Json::Value Info::getCurrentWarehouseMaterialInfoJson() const {
  // Starting from an object value makes an empty material map give {} instead of null.
  Json::Value stock(Json::objectValue);
  // JSON keys are strings, hence to_string; only num is sent, not requirenum.
  for (const auto& [id, material] : materials) stock[std::to_string(id)] = material.num.raw();
  return stock;
}
