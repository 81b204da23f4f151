#pragma once
#include "Classes/world/fighters/fighter_factory.h"

class Pet;
class QZPetObject;

/// Creates the bodies of pets. The id of a kind is that of its record: 210 is `pet210` in kinds/foxes.cpp.
class QZPetFactory : public FighterFactory<QZPetObject> {
 public:
  static QZPetFactory* sharedFactory();

  /// Creates the body of a pet for a map or a town. By default it uses the scheduler and action manager of the running
  /// fight or town.
  QZPetObject* createPet(Pet* pet, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
};

/// Registers a kind, in one file for each family:  const PetClass<QZPetObject> pet210{210, {…}};
template <class T>
using PetClass = FighterClass<T, QZPetFactory>;
