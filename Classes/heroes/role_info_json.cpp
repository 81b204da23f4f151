// Converts hero descriptions to and from JSON.
#include "Classes/heroes/role_info_desc.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/texts.h"

namespace {

using Desc = QZRoleInfoDesc;

/// Values with a key of their own. Missing or invalid ones stay unchanged.
constexpr struct {
  const char* key;
  int (Desc::*get)() const;
  void (Desc::*set)(int);
} kLooks[] = {{"suitid", &Desc::getSuitID, &Desc::setSuitID},
              {"weaponid", &Desc::getWeaponID, &Desc::setWeaponID},
              {"wingid", &Desc::getWingID, &Desc::setWingID}},
  kPieces[] = {{"weapondataid", &Desc::getWeaponDataID, &Desc::setWeaponDataID},
               {"wingdataid", &Desc::getWingDataID, &Desc::setWingDataID},
               {"fashiondataid", &Desc::getFashionDataID, &Desc::setFashionDataID},
               {"magicweapondataid", &Desc::getMagicWeaponDataID, &Desc::setMagicWeaponDataID},
               {"accessoriesdataid", &Desc::getAccessoriesDataID, &Desc::setAccessoriesDataID},
               {"armordataid", &Desc::getArmorDataID, &Desc::setArmorDataID}},
  kRival[] = {{"rid", &Desc::getRID, &Desc::setRID}, {"power", &Desc::getPower, &Desc::setPower}};

template <size_t N>
void read(Desc& desc, const Json::Value& json, const auto(&rows)[N]) {
  // The current value is passed as the default, so a missing key makes the setter write back what
  // was there. Both callers make sure before that `json` is an object.
  for (const auto& [key, get, set] : rows) (desc.*set)(getIntValueFromJson(json[key], (desc.*get)()));
}

/// Returns the pairs as a flat list: id, value, id, value, …
Json::Value flat(const Desc::Skills& skills) {
  // The pairs (3100, 1) and (3200, 2) become [3100, 1, 3200, 2]. No skills give an empty array,
  // not null.
  Json::Value list(Json::arrayValue);
  for (const auto& [id, value] : skills) list.append(id.raw()), list.append(value.raw());
  return list;
}

Desc::Skills readSkills(const Json::Value& list) {
  Desc::Skills skills;
  Problems problems;
  // The problems are dropped on return, so callers aren't told about a list that couldn't be read.
  readValue(list, skills, problems);
  return skills;
}

}  // namespace

void Desc::wear(const Json::Value& items) {
  // Taking everything off comes before the test, so a value that isn't an array leaves the hero
  // without equipment.
  clearAllEquipedItem();
  if (!items.isArray()) return;
  // Entries that don't yield a piece of equipment are skipped. Of two pieces of the same type the
  // later one stays, since setEquipedItem() replaces the earlier.
  for (const Json::Value& one : items)
    if (auto* item = dynamic_cast<QZEquipItem*>(createItemByJson(one))) setEquipedItem(item);
}

bool Desc::deserializeFromJsonValueOfLocalPKInfo(const Json::Value& json) {
  // Tested before the first setter, so a refused description changes nothing.
  if (!json.isObject() || !json.isMember("roleid")) return false;
  setRoleID(getIntValueFromJson(json["roleid"], getRoleID()));
  setRoleLevel(getIntValueFromJson(json["rolelv"], getRoleLevel()));
  setSpiritPourGrade(getIntValueFromJson(json["spiritpourgrade"], getSpiritPourGrade()));
  // Only a positive value is taken over; with 0, a negative or a missing one the earlier value
  // stays.
  if (const float hp = getFloatValueFromJson(json["hp"], 0); hp > 0) setRoleLeftHpFromServer(hp);
  setRoleName(qzForeignName(getStringValueFromJson(json["username"], getStringValueFromJson(json["name"], "[佚名]"))));
  read(*this, json, kRival);
  read(*this, json, kLooks);
  // The order matters from here on: the prayers below look for their pieces among those worn, and
  // the bonuses are summed last, when the pieces, their prayers and the spirit grade are all
  // known.
  wear(json["eqlist"]);
  getArtifact().deserializeFromJsonValue(json["artifactinfo"]);
  // "skill" is used only if "roleskill" isn't an object.
  const Json::Value& skills = json["roleskill"].isObject() ? json["roleskill"] : json["skill"];
  QZSkillManager::makeSkillListToRoleInfoDescFromJson(*this, skills);
  refreshSkillEffectPlus(json["skill_effect_plus"]);
  deserializeEquipsPrayPlusFromJsonValue(json["prayequips"]);
  refreshEquipPropPlus();
  return true;
}

Json::Value Desc::serializedJsonValueOfOLPKInfo() const {
  Json::Value json;
  // The finished sums are sent along with the pieces, and the receiver takes them over instead of
  // computing them.
  json["eqplus"] = RolePropPlus::fields().write(equip_);
  for (const auto& [key, get, set] : kLooks) json[key] = (this->*get)();
  for (const auto& [key, get, set] : kPieces) json[key] = (this->*get)();
  json["equiped_items"] = Json::arrayValue;
  for (const auto& item : worn_) json["equiped_items"].append(item->serializedJsonValue());
  json["ini_skills"] = flat(getInitiativeSkillList());
  json["passive_skills"] = flat(getPassiveSkillList());
  json["skill_effect_plus"] = serializeSkillExtraPlus();
  return json;
}

void Desc::deserializeFromJsonValueOfOLPKInfo(const Json::Value& json) {
  if (!json.isObject()) return;
  // Must come before the record ids are read: taking pieces off and putting them on sets those ids
  // too, and the ones named in the JSON shall win. An id missing there keeps the value from the
  // worn piece.
  wear(json["equiped_items"]);
  read(*this, json, kLooks);
  read(*this, json, kPieces);
  Problems problems;
  // Starts from zero, so that no bonus of the former equipment is left. Calling
  // refreshEquipPropPlus() afterwards would overwrite the sums that were sent.
  equip_ = {};
  RolePropPlus::fields().read(json["eqplus"], equip_, problems);
  setInitialSkillList(readSkills(json["ini_skills"]));
  setPassiveSkillList(readSkills(json["passive_skills"]));
  refreshSkillEffectPlus(json["skill_effect_plus"]);
}

// Needs the equipment to be worn already, as prayers are matched to pieces by item id; those that
// match none are skipped. The sums aren't renewed here, so the caller has to refresh them.
void Desc::deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers) {
  if (!prayers.isArray()) return;
  for (const Json::Value& one : prayers)
    if (auto* item = one.isObject() ? getEquipedItemByGlobalID(getUIntValueFromJson(one["globalitemid"], -1)) : nullptr)
      item->deserializeParyPlusFromJsonValue(one);
}
