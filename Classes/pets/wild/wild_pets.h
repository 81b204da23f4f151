#pragma once
#include <vector>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/world/objects/game_obj.h"

class Pet;

/// A pet that belongs to nobody. It fights the hero like an enemy, but doesn't hold up his level; one of the magic
/// weapons catches it. Those that come with a level's gangs are perfect, and nobody catches them (gangs.cpp).

/// In the place of somebody who has fallen: one of those that he may leave. False when none comes.
bool dropWildPet(QZGameObj& fallen, const std::vector<DropInfo>& drops, float luck);
bool placeWildPet(Pet* pet, QZGameObj& fallen);
/// What they show.
QZMovableObj::Samples sampleWildPets(const std::vector<DropInfo>& drops);
