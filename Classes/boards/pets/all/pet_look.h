#pragma once
#include "Classes/boards/pets/value_bars.h"

// What the boards about all pets, and about one, share.

/// A pet in its frame, and on it whether it is elite.
Node* createPetIcon(const Pet& pet);
/// What it was born with, and the life that it has left.
const std::vector<ValueBar>& birthrightBars();
const std::vector<ValueBar>& experienceBar();
