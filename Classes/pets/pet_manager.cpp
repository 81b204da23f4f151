/*
 * Keeps the player's pets in one list, of which at most one is to be in the state FIGHTING. The
 * fighter is found by scanning these states, so code that changes a state has to keep that rule.
 * Catching and loading both add pets through takeIn, which gives each a distinct number other than
 * 0; requests find a pet by it. Catching, releasing, curing and changing the fighter post
 * QZ_EVENT_PET_LIST_CHANGED, while recovery between fights, reordering and loading do not.
 */
#include "Classes/pets/pet_manager.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/levels/short_cut.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/server_time.h"

/// Loaded after the hero and the bag.
static const RoleMember registration({.key = "pet",
                                      .order = 35,
                                      .flag = SavedGame::SAVE_PETS,
                                      .must = Json::arrayValue,
                                      .read =
                                          [](const Json::Value& json) { return pets().deserializeFromJsonValue(json); },
                                      .write = [] { return pets().serializedJsonValue(); }});

namespace {

/// When a developer starts directly in a level, raises the fighting pet to the hero's level. GAME_PET gives the hero a
/// pet of another kind.
struct TrialPet : Object {
  TrialPet() { observe(this, QZ_EVENT_HERO_CAME_SO_FAR, &TrialPet::heroHasGrown); }
  void heroHasGrown(Object*) {
    // Text that isn't a number becomes 0 here. If no pet results, the present fighter stays and
    // just gets the hero's level.
    if (const Ref<Pet> wanted(Pet::create(static_cast<unsigned>(std::atoi(appConfig().get("pet").c_str())))); wanted) {
      wanted->firstInit(false);
      wanted->learnAllSkills();
      // The pet must be caught first, since setOnFightPet refuses a pet that isn't in the list. If
      // the list is full, the previous fighter stays.
      if (pets().catchPet(wanted)) pets().setOnFightPet(wanted);
    }
    const Hero* hero = player().getHero();
    if (Pet* pet = pets().getOnFightPet(); pet && hero) pet->setLevel(hero->getLevel());
  }
};
// This reference keeps the listener alive for as long as the program runs.
const Ref<TrialPet> ear(new TrialPet);

}  // namespace

void QZPetManager::changed(Pet* pet) const { post(QZ_EVENT_PET_LIST_CHANGED, pet); }

bool QZPetManager::owns(const Pet* pet) const { return std::find(pets_.begin(), pets_.end(), pet) != pets_.end(); }

// --- The fighting pet

Pet* QZPetManager::getOnFightPet() const { return findBy(pets_, Pet::FIGHTING, &Pet::getTameState); }

bool QZPetManager::setOnFightPet(Pet* pet) {
  if (!owns(pet) || pet->isHurt()) return false;
  // The old fighter must rest before the new one is marked: the search returns the first pet that
  // is FIGHTING, which could then be the new one.
  if (Pet* before = getOnFightPet()) before->setTameState(Pet::RESTING);
  pet->setTameState(Pet::FIGHTING);
  changed(pet);
  return true;
}

void QZPetManager::restOnFightPet() {
  Pet* pet = getOnFightPet();
  if (!pet) return;
  pet->setTameState(Pet::RESTING);
  changed(pet);
}

// --- Catching and releasing

bool QZPetManager::catchPet(Pet* pet) {
  if (!pet || owns(pet) || isPetsFull()) return false;
  pet->setTameState(Pet::RESTING);
  takeIn(pet);
  changed(pet);
  return true;
}

/// Adds a pet. A new number is never that of a released pet, since a request about that pet may still be open.
void QZPetManager::takeIn(Pet* pet) {
  // The number 0 counts as taken, so a pet without a number gets one.
  const auto isTaken = [&](unsigned number) {
    return !number || std::any_of(pets_.begin(), pets_.end(), [&](auto& one) { return one->getNumber() == number; });
  };
  if (isTaken(pet->getNumber())) {
    // If the clock gives 1000 and the pets have 1000 and 1001, the new pet gets 1002.
    auto number = static_cast<unsigned>(qzGetServerNow());
    while (isTaken(number)) ++number;
    pet->setNumber(number);
  }
  pet->beCatched();
  pets_.emplace_back(pet);
}

void QZPetManager::freePet(Pet* pet) {
  // The list may hold the last reference, and the pet is still needed below for its gear and the
  // event.
  const Ref<Pet> gone(pet);
  if (std::erase(pets_, gone) == 0) return;
  for (const auto& piece : gone->getPetEquips()) bag().addItemToBagForcely(piece);
  gone->setTameState(Pet::WILD);
  changed(gone);
}

// --- Recovery

void QZPetManager::cureHurt(Pet* pet) {
  // A dead pet stays dead. A fighting pet that is cured leaves its place beside the hero, as its
  // state becomes RESTING.
  if (!owns(pet) || pet->getTameState() == Pet::DEAD) return;
  pet->setTameState(Pet::RESTING);
  pet->recover();
  changed(pet);
}

void QZPetManager::refreshPetsProperties() {
  for (const auto& pet : pets_) {
    if (pet->getTameState() == Pet::BADLY_HURT) pet->setTameState(Pet::RESTING);
    if (pet->getTameState() != Pet::DEAD) pet->recover();
    // Checked last, so that a pet without life left ends as DEAD whatever its state was. A fighter
    // that still has life goes on fighting.
    if (pet->getLifeTime() < 1) pet->setTameState(Pet::DEAD);
  }
}

bool QZPetManager::anyPetCanSuperEvolution() {
  const auto ready = std::find_if(pets_.begin(), pets_.end(), [](auto& pet) {
    return pet->getLevel() >= Pet::LEVEL_OF_LAST_STAGE && pet->getStage() + 1 == Pet::LAST_STAGE &&
           pet->getData().evolution_id != 0;
  });
  if (ready == pets_.end()) return false;
  // The others keep their order: if C is ready, A B C D becomes C A B D. This also changes the
  // order in which the pets are saved.
  std::rotate(pets_.begin(), ready, ready + 1);
  return true;
}

bool QZPetManager::anyPetHaveSuperEvolved() const {
  return std::any_of(pets_.begin(), pets_.end(), [](auto& pet) {
    return pet->getLevel() >= Pet::LEVEL_OF_LAST_STAGE && pet->getStage() >= Pet::LAST_STAGE;
  });
}

// --- Saved data

Json::Value QZPetManager::serializedJsonValue() const {
  Json::Value list(Json::arrayValue);
  for (const auto& pet : pets_) list.append(pet->serializedJsonValue());
  // Unread pets go to the end, so their place among the others isn't kept.
  for (const Json::Value& one : unread_) list.append(one);
  return list;
}

bool QZPetManager::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  pets_.clear();
  unread_.clear();
  for (const Json::Value& one : json) {
    // Unlike catchPet, takeIn sets no state itself and has no limit, so a saved fighter can be
    // recognized below and pets beyond MAX_PETS are kept.
    const Ref<Pet> pet(Pet::createFromJson(one));
    pet ? takeIn(pet) : unread_.push_back(one);
  }
  const Pet* fighter = getOnFightPet();  // at most one
  for (const auto& pet : pets_)
    if (pet != fighter && pet->getTameState() == Pet::FIGHTING) pet->setTameState(Pet::RESTING);
  return true;
}
