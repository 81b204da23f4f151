/*
 * Turns a pet's values into rows of text. A table tells for each key whether its value is a sum
 * from the pet, shown as a whole number, or just a bonus, formatted by getAttributeValueInStr.
 */
#include "Classes/boards/pets/pet_values.h"

#include <algorithm>

#include "Classes/pets/pet.h"

namespace {

constexpr struct {
  std::string_view key;
  float (Pet::*sum)() const;
  PetPropPlus::Bonus gain;  // used if `sum` is null: such a value consists only of bonuses
} kValues[] = {{HP, &Pet::getSumHPBase},
               {MP, &Pet::getSumMPBase},
               {STR, &Pet::getSumStr},
               {DEF, &Pet::getSumDef},
               {CRITICAL, nullptr, &PetPropPlus::critical},
               {DODGE, nullptr, &PetPropPlus::dodge},
               {HP_RECOVER, nullptr, &PetPropPlus::hpRecover},
               {MP_RECOVER, nullptr, &PetPropPlus::mpRecover}};

// `key` must be in kValues, because the row found is read at once. A new key needs a row there
// first.
std::string valueInStr(const Pet& pet, std::string_view key) {
  const auto& row = *std::find_if(std::begin(kValues), std::end(kValues), [&](auto& one) { return one.key == key; });
  return row.sum ? std::to_string(static_cast<int>((pet.*row.sum)())) : getAttributeValueInStr(key, pet.gain(row.gain));
}

}  // namespace

ValueRows* createPetValues(const Pet* pet, std::initializer_list<std::string_view> keys, ValueLook look) {
  std::vector<ValueRow> rows;
  for (const std::string_view key : keys) rows.push_back({.key = key, .words = pet ? valueInStr(*pet, key) : "????"});
  // `look` is a copy, so this overrides the caller's number of columns without changing the
  // caller's object.
  look.columns = 2;
  return ValueRows::create(nullptr, rows, look);
}

// Cuts off fractions instead of rounding: 79.8 of 100 becomes "79/100".
std::string outOf(float value, float highest) {
  return std::to_string(static_cast<int>(value)) + "/" + std::to_string(static_cast<int>(highest));
}
