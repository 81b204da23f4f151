#pragma once
#include <initializer_list>
#include <string_view>

#include "Classes/boards/items/value_rows.h"

class Pet;

/// What a pet is worth in a fight, two values in a line; without a pet they are unknown.
///   createPetValues(pet, {STR, DEF, CRITICAL, DODGE}, {.row = {80, 16}, .size = 12})
ValueRows* createPetValues(const Pet* pet, std::initializer_list<std::string_view> keys, ValueLook look);

/// Such as "3/12".
std::string outOf(float value, float highest);
