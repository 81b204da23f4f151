#pragma once
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"

/// The next stage of a chain: its own rows, and then those of the stage before that it has no newer ones for. In that
/// order it thinks of its skills, unless `order` says another one.
FighterKind grown(const FighterKind& before, FighterKind now, const std::vector<unsigned>& order = {});
