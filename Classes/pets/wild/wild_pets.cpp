#include "Classes/pets/wild/wild_pets.h"

#include <algorithm>

#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/drops.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/skilled_spr.h"

namespace {

constexpr unsigned kFirst = 210, kLast = 299;  // other ids in the same lists are items

/// Returns the pets in the list that may appear in this level.
std::vector<unsigned> petsIn(const std::vector<DropInfo>& drops, unsigned level) {
  std::vector<unsigned> pets;
  for (const DropInfo& list : drops)
    for (const unsigned id : list.items)
      if (kFirst <= id && id <= kLast && (!list.marker || list.marker == level)) pets.push_back(id);
  return pets;
}

bool isWildOneHere(QZGameSceneProtocol& fight) {
  const auto& foes = fight.getCurElementPoolCluster().getStagedPoolByType(POOL_ENEMIES);
  return std::any_of(foes.begin(), foes.end(),
                     [](const auto& foe) { return dynamic_cast<const QZPetObject*>(foe.get()) != nullptr; });
}

}  // namespace

/// Places only one wild pet at a time, since each is as strong as the player's own pets.
bool dropWildPet(QZGameObj& fallen, const std::vector<DropInfo>& drops, float luck) {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight || fight->isTower() || isWildOneHere(*fight) || petsIn(drops, fight->getLevelId()).empty()) return false;
  const auto roll = qzChance();
  const Ref<Pet> pet(Pet::create(dropIDInLevel(drops, fight->getLevelId(), roll, kFirst, kLast, luck)));
  if (!pet) return false;
  pet->firstInit(false);
  pet->setLevel(static_cast<int>(fallen.getLevel()));
  return placeWildPet(pet, fallen);
}

bool placeWildPet(Pet* pet, QZGameObj& fallen) {
  auto* fight = QZGameSceneProtocol::running();
  if (!pet->isBorn()) pet->firstInit(false);
  const Ref<QZPetObject> body(QZPetFactory::sharedFactory()->createPet(pet));
  if (!fight || !body) return false;
  constexpr float kPlayful = .5f;  // does less damage, so that it can be caught
  body->multiplyStrWithRate(kPlayful);
  body->setHoldsUpLevel(false);
  body->setPosition(fallen.getPosition());
  fight->newEnemyEmitted(body, false);
  // Shows the name, so that players see what they can catch.
  if (auto* looks = dynamic_cast<QZSkilledSpr*>(body->getSprite())) looks->setNameVisible(true);
  if (QZGameObj* prey = fallen.getTargetOfHatred()) body->setTargetOfHatred(prey);
  // Protects the pet briefly from hits that were meant for the fallen enemy.
  battles().applyBuffToGameObj(QZGameObj::AFTER_REVIVAL, body, nullptr);
  return true;
}

QZMovableObj::Samples sampleWildPets(const std::vector<DropInfo>& drops) {
  QZMovableObj::Samples samples;
  const auto* fight = QZGameSceneProtocol::running();
  for (const unsigned id : petsIn(drops, fight ? fight->getLevelId() : 0)) {
    const Ref<Pet> pet(Pet::create(id));
    if (!pet) continue;
    samples.add(QZPetObject::samplesOf(*pet));
    for (const DropInfo& list : pet->getData().drop_info)
      for (const unsigned thing : list.items) addSampleLoot(samples, thing);
  }
  return samples;
}
