#pragma once
#include "Classes/boards/pets/value_bars.h"

// Parts that several boards in this folder use.

/// Returns a pet's picture in a frame, with a mark that tells whether the pet is elite.
Node* createPetIcon(const Pet& pet);
/// Return the rows for a pet's innate values and remaining life, and for its experience.
const std::vector<ValueBar>& innateValueBars();
const std::vector<ValueBar>& experienceBar();
