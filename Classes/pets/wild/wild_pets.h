#pragma once
#include <vector>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/world/objects/game_obj.h"

class Pet;

/// Wild pets. They fight the hero like enemies, but needn't be defeated to finish a level. Some magic weapons catch
/// them, if their record allows it. Those of a level's gangs are stronger, and must be defeated (gangs.cpp).

/// May place one of these pets where an enemy has fallen. Returns whether it did.
bool dropWildPet(QZGameObj& fallen, const std::vector<DropInfo>& drops, float luck);
bool placeWildPet(Pet* pet, QZGameObj& fallen);
/// Returns samples of the pets in these lists, for preloading.
QZMovableObj::Samples sampleWildPets(const std::vector<DropInfo>& drops);
