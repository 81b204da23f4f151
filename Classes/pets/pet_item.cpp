/*
 * Wraps a pet as an item, so that it can be shown and given as a reward. The reward handler puts
 * the pet among the player's pets, and gives it random values first if it isn't born yet. `show`
 * links an item to its pet and copies name and attributes; a born pet is saved with its own data,
 * an unborn one as a plain item.
 */
#include "Classes/pets/pet_item.h"

#include "Classes/items/bag/reward.h"
#include "Classes/pets/pet_manager.h"

namespace {

const ItemKind<QZPetItem> registration(PET_DATA);

/// Adds the pet to the player's pets instead of the bag.
const Reward comes({.type = PET_DATA,
                    .take =
                        [](QZItem& item) {
                          const auto* one = dynamic_cast<QZPetItem*>(&item);
                          // Checked before the birth, so that a refused pet stays unborn.
                          if (!one || pets().isPetsFull()) return false;
                          if (!one->getPet()->isBorn()) one->getPet()->firstInit(false);
                          return pets().catchPet(one->getPet());
                        },
                    .fits = [](unsigned count) { return pets().getPets().size() + count <= QZPetManager::MAX_PETS; },
                    .full = "宠物已满"});

}  // namespace

QZPetItem* QZPetItem::create(Pet* pet) {
  // init first makes a new pet of the same kind, which `show` then replaces with the given one.
  auto* item = pet ? make<QZPetItem>(&pet->getData(), 0u, Values::lowest) : nullptr;
  if (item) item->show(pet);
  return item;
}

bool QZPetItem::init(const QZObjData* data, unsigned, Values values) {
  QZItem::init(data, 0, values);  // id 0, unlike ordinary items
  const Ref<Pet> pet(data ? Pet::create(data->id) : nullptr);
  if (pet) show(pet);
  return pet;
}

void QZPetItem::show(Pet* pet) {
  pet_ = pet;
  setName(pet->getName());
  // An unborn pet has no attributes to copy yet. The values are a snapshot: later changes of the
  // pet reach the item when `show` is called again.
  if (!pet->isBorn()) return;
  const std::pair<const char*, float> values[] = {{HP, pet->getSumHPBase()},
                                                  {MP, pet->getSumMPBase()},
                                                  {STR, pet->getSumStr()},
                                                  {DEF, pet->getSumDef()},
                                                  {MAG_DEF, pet->gain(&PetPropPlus::magDefRate)},
                                                  {CRITICAL, pet->gain(&PetPropPlus::critical)},
                                                  {DODGE, pet->gain(&PetPropPlus::dodge)},
                                                  {HP_RECOVER, pet->gain(&PetPropPlus::hpRecover)},
                                                  {MP_RECOVER, pet->gain(&PetPropPlus::mpRecover)}};
  for (const auto& [key, value] : values) setAttribute(key, value);
}

Json::Value QZPetItem::serializedJsonValue() const {
  return pet_->isBorn() ? pet_->serializedJsonValue() : QZItem::serializedJsonValue();
}

bool QZPetItem::isValidData(const Json::Value& json) const {
  return json.isMember(DATA_ID) ? numberFromJson<unsigned>(json, DATA_ID) == getData()->id : pet_->isValidData(json);
}

bool QZPetItem::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  // DATA_ID marks the data of a plain item. The unborn pet from init already fits it, so there is
  // nothing more to read.
  if (json.isMember(DATA_ID)) return true;
  const Ref<Pet> pet(Pet::createFromJson(json));
  if (pet) show(pet);
  return pet;
}
