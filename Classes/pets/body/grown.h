#pragma once
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"

/// Returns the next stage: its own rows first, then those of the previous stage that it doesn't override. Skills are
/// tried in this order, unless `order` names another one.
FighterKind grown(const FighterKind& before, FighterKind now, const std::vector<unsigned>& order = {});
