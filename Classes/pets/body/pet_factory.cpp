#include "Classes/pets/body/pet_factory.h"

#include "Classes/pets/body/pet_object.h"

QZPetFactory* QZPetFactory::sharedFactory() {
  static auto* const factory = new QZPetFactory;  // never destroyed, since it may be used during program exit
  return factory;
}

QZPetObject* QZPetFactory::createPet(Pet* pet, Scheduler* scheduler, ActionManager* manager) {
  return pet ? create(static_cast<unsigned>(pet->getPetID()), pet, scheduler, manager) : nullptr;
}
