#include "Classes/ai_heroes/townsfolk.h"

#include "Classes/account/login_manager.h"
#include "Classes/ai_heroes/fighter.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/lib/json.h"
#include "Classes/lib/texts.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"

namespace {

enum Column : Json::ArrayIndex { HERO, SUIT, WEAPON, PET, NAME, WING, GEAR, RIDE };

Pet* petOf(int id) {
  Pet* pet = id > 0 ? Pet::create(static_cast<unsigned>(id)) : nullptr;
  if (pet) pet->beCatched();
  return pet;
}

QZRoleObj* createOne(const Json::Value& row) {
  if (!row.isArray()) return nullptr;
  const auto at = [&](Column column) { return row.get(column, Json::Value()); };
  const int hero = getIntValueFromJson(at(HERO), 0);
  if (!gameData().findData<QZRoleData>(static_cast<unsigned>(hero))) return nullptr;
  QZRoleInfoDesc* desc = QZRoleInfoDesc::create();
  desc->setRoleID(hero);
  desc->setRoleName(qzForeignName(getStringValueFromJson(at(NAME))));
  const Json::Value gear = at(GEAR);
  if (gear.isObject() && gear["equips"].isArray())
    for (const Json::Value& piece : gear["equips"])
      if (QZEquipItem* item = QZBagManager::deserializeEquipedItemForSimpleDisplay(piece)) desc->setEquipedItem(item);
  const auto wear = [&](Column column, void (QZRoleInfoDesc::*set)(int)) {
    const int id = getIntValueFromJson(at(column), 0);
    if (gameData().findData<QZEquipData>(static_cast<unsigned>(id))) (desc->*set)(id);
  };
  wear(SUIT, &QZRoleInfoDesc::setSuitID);
  wear(WEAPON, &QZRoleInfoDesc::setWeaponID);
  wear(WING, &QZRoleInfoDesc::setWingID);
  QZRoleObj* one = createRoleByRoleInfoDesc(desc, nullptr);
  if (!one) return nullptr;
  one->setMind(fresh<Fighter>());
  one->getMind()->setPet(QZPetFactory::sharedFactory()->createPet(petOf(getIntValueFromJson(at(PET), 0))));
  one->getHero().setUseArtifact(getIntValueFromJson(at(RIDE), 0) != 0);
  wear(RIDE, &QZRoleInfoDesc::setRideID);
  return one;
}

/// Creates the heroes after each sign-in.
struct SignInListener : Object {
  SignInListener() { observe(this, QZ_EVENT_LOGIN_DONE, &SignInListener::signedIn); }
  void signedIn(Box<Json::Value>* reply) { login().setDummyRoleList(createTownsfolk(reply->value["rolelist"])); }
};
const Ref<SignInListener> ear(new SignInListener);

}  // namespace

std::vector<Ref<QZRoleObj>> createTownsfolk(const Json::Value& list) {
  std::vector<Ref<QZRoleObj>> people;
  if (!list.isArray()) return people;
  for (const Json::Value& row : list)
    if (QZRoleObj* one = createOne(row)) people.emplace_back(one);
  return people;
}
