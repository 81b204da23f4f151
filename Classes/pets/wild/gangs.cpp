#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/wild/strengths.h"
#include "Classes/world/objects/movable_spr.h"

// Pets that come with a level's gangs, or that a boss summons, have the best qualifications of their kind.

static const GangMember perfectPets(200, 299, [](const GangEnemies& who) -> QZGameObj* {
  const Ref<Pet> pet(Pet::createPerfectPet(static_cast<unsigned>(who.id), Pet::MAX_LEVEL));
  QZPetObject* body = QZPetFactory::sharedFactory()->createPet(pet);
  if (!body) return nullptr;
  who.isMain ? prepareAsBoss(*body) : prepareAsEnemy(*body);
  body->getSprite(true);
  return body;
});
