#pragma once
#include <initializer_list>
#include <string_view>

#include "Classes/boards/items/value_rows.h"

class Pet;

/// Creates rows with a pet's values in a fight, two in each line. Without a pet, they show "????".
///   createPetValues(pet, {STR, DEF, CRITICAL, DODGE}, {.row = {80, 16}, .size = 12})
ValueRows* createPetValues(const Pet* pet, std::initializer_list<std::string_view> keys, ValueLook look);

/// Returns two numbers as text, such as "3/12".
std::string outOf(float value, float highest);
