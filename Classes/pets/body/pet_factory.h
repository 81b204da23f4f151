#pragma once
#include "Classes/world/fighters/fighter_factory.h"

class Pet;
class QZPetObject;

/// Makes the bodies of pets. The number of a kind is that of its record: 210 is `pet210` in kinds/foxes.cpp.
class QZPetFactory : public FighterFactory<QZPetObject> {
 public:
  static QZPetFactory* sharedFactory();

  /// For who acts on a map or in a town. Those without a clock of their own get that of the running fight or town.
  QZPetObject* createPet(Pet* pet, Scheduler* scheduler = nullptr, ActionManager* manager = nullptr);
};

/// Enters a kind, in a file for each chain:  const PetClass<QZPetObject> pet210{210, {…}};
template <class T>
using PetClass = FighterClass<T, QZPetFactory>;
