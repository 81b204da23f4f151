#include "Classes/features/people/person.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/texts.h"

namespace {

using Desc = QZRoleInfoDesc;

void setHero(Person& person, int id) {
  if (isRoleIDValid(id)) person.getDesc().setRoleID(id);
}

/// Sets a piece of gear, or 0 if this version doesn't know its id.
template <void (Desc::*set)(int)>
void wear(Person& person, int id) {
  const bool isKnown = gameData().findData<QZEquipData>(static_cast<unsigned>(id));
  (person.getDesc().*set)(isKnown ? id : 0);
}
template <auto set>
void tell(Person& person, int value) {
  if constexpr (std::is_invocable_v<decltype(set), Person&, int>)
    (person.*set)(value);
  else
    (person.getDesc().*set)(value);
}

/// The lists use different names for the same values.
constexpr struct {
  const char *key, *otherKey;
  void (*read)(Person& person, int value);
} kNumbers[] = {{"rid", "frid", tell<&Desc::setRID>},
                {"roleid", "froleid", setHero},
                {"rolelv", "flevel", tell<&Desc::setRoleLevel>},
                {"power", "fpower", tell<&Desc::setPower>},
                {"popularity", "fpopularity", tell<&Desc::setPopularity>},
                {"spiritpourgrade", "", tell<&Desc::setSpiritPourGrade>},
                {"suitid", "", wear<&Desc::setSuitID>},
                {"weaponid", "", wear<&Desc::setWeaponID>},
                {"wingid", "", wear<&Desc::setWingID>},
                {"rideid", "", wear<&Desc::setRideID>},
                {"gid", "", tell<&Person::setGid>},
                {"price", "", tell<&Person::setPrice>},
                {"duelpoint", "", tell<&Person::setDuelPoint>},
                {"arenapoint", "", tell<&Person::setTournamentPoint>},
                {"powerrank", "", tell<&Person::setPowerRank>}};

/// Reads a piece of a player's gear. In lists of players it only has an id, in a player's details all attributes.
QZEquipItem* readPiece(const Json::Value& piece) {
  if (!piece.isObject()) return nullptr;
  if (!piece.isMember(DATA_ID)) return QZBagManager::deserializeEquipedItemForSimpleDisplay(piece);
  auto* item = dynamic_cast<QZEquipItem*>(createItemByJson(piece));
  if (item) item->setState(QZItem::InBag);  // otherwise it would count as worn by the player's hero
  return item;
}

}  // namespace

Person* Person::create(int rid, std::string_view name) {
  auto* person = fresh<Person>();
  person->desc_->setRoleID(1);  // until it is known
  person->desc_->setRID(rid);
  person->desc_->setRoleName(qzForeignName(std::string(name)));
  return person;
}

Person* Person::create(const Json::Value& json) {
  if (!json.isObject()) return nullptr;
  Person* person = create(0);
  person->read(json);
  return person->getRid() ? person : nullptr;
}

std::vector<Ref<Person>> Person::readAll(const Json::Value& list) {
  std::vector<Ref<Person>> people;
  if (!list.isArray()) return people;
  for (const Json::Value& one : list)
    if (Person* person = create(one)) people.emplace_back(person);
  return people;
}

Person* Person::find(const std::vector<Ref<Person>>& people, int rid) { return findBy(people, rid, &Person::getRid); }

void Person::read(const Json::Value& json) {
  if (!json.isObject()) return;
  if (json["equips"].isArray()) {
    desc_->clearAllEquipedItem();
    for (const Json::Value& piece : json["equips"])
      if (QZEquipItem* item = readPiece(piece)) desc_->setEquipedItem(item);
    desc_->deserializeEquipsPrayPlusFromJsonValue(json["prayequips"]);
  }
  for (const auto& [key, otherKey, read] : kNumbers)
    for (const char* name : {key, otherKey})
      if (json.isMember(name)) read(*this, getIntValueFromJson(json[name], 0));
  for (const char* name : {"name", "username", "fusername"})
    if (json[name].isString()) desc_->setRoleName(qzForeignName(json[name].asString()));
  if (json["gname"].isString()) setGuildName(qzForeignName(json["gname"].asString()));
  setLastLoginTime(static_cast<long>(getLongValueFromJson(json["lastlogin"], getLastLoginTime())));
}

int Person::getTaoismType() const { return QZKarmaManager::calculateTaoismType(desc_->getEquipedKarmaArr()); }
