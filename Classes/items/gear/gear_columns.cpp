/*
 * Ties each attribute to its columns in the tables of hero gear, pet gear and stones, so that code
 * can loop over attributes without naming columns. The rows hold pointers to members, not values;
 * a caller applies them to a record, as in `data.*row.petEquip.min`. The table is constant and
 * lives as long as the program, so the spans and row pointers handed out stay valid.
 */
#include "Classes/items/gear/gear_columns.h"

#include "Classes/lib/attributes.h"
#include "Classes/lib/find.h"

namespace {

using E = QZEquipData;
using P = QZPetEquipData;
using S = QZStoneData;

// Columns follow the order of GearColumns, and all have the same type, so a swapped pair still
// compiles. Shorter lists leave the rest null. In the hero columns of CRITICAL, DODGE and MAG_DEF,
// `max` is null because a new piece has a fixed value; their `_max` column is the sixth, the limit
// for enhancements. Moved to second place, it would be reported by highest() as the best new
// value. Empty braces mean that the table lacks the attribute: pet gear skips GODPOWER, IMMUNITY,
// MAG_DEF and LUCK. LUCK has one column, for heroes, and can't grow through it.
constexpr GearAttribute kAttributes[] = {
    {HP,
     EXTRA_HP_IMPROVE,
     {&E::hp_min, &E::hp_max, &E::hp_improve, &E::hp_raise_degree_improve, &E::hp_improve_raise_degree_improve},
     {&P::hp_min, &P::hp_max, &P::hp_improve, &P::hp_raise_degree_improve, &P::hp_improve_raise_degree_improve},
     {&S::hp_min, &S::hp_max}},
    {MP,
     EXTRA_MP_IMPROVE,
     {&E::mp_min, &E::mp_max, &E::mp_improve, &E::mp_raise_degree_improve, &E::mp_improve_raise_degree_improve},
     {&P::mp_min, &P::mp_max, &P::mp_improve, &P::mp_raise_degree_improve, &P::mp_improve_raise_degree_improve},
     {&S::mp_min, &S::mp_max}},
    {STR,
     EXTRA_STR_IMPROVE,
     {&E::str_min, &E::str_max, &E::str_improve, &E::str_raise_degree_improve, &E::str_improve_raise_degree_improve},
     {&P::str_min, &P::str_max, &P::str_improve, &P::str_raise_degree_improve, &P::str_improve_raise_degree_improve},
     {&S::str_min, &S::str_max}},
    {DEF,
     EXTRA_DEF_IMPROVE,
     {&E::def_min, &E::def_max, &E::def_improve, &E::def_raise_degree_improve, &E::def_improve_raise_degree_improve},
     {&P::def_min, &P::def_max, &P::def_improve, &P::def_raise_degree_improve, &P::def_improve_raise_degree_improve},
     {&S::def_min, &S::def_max}},
    {GODPOWER,
     EXTRA_GODPOWER_IMPROVE,
     {&E::godpower_min, &E::godpower_max, &E::godpower_improve, &E::godpower_raise_degree_improve,
      &E::godpower_improve_raise_degree_improve},
     {},
     {&S::god_power_min, &S::god_power_max}},
    {IMMUNITY,
     EXTRA_IMMUNITY_IMPROVE,
     {&E::immunity_min, &E::immunity_max, &E::immunity_improve, &E::immunity_raise_degree_improve,
      &E::immunity_improve_raise_degree_improve},
     {},
     {&S::immunity_min, &S::immunity_max}},
    {MAG_DEF,
     EXTRA_MAG_DEF_IMPROVE,
     {&E::magDef, nullptr, &E::magDef_improve, &E::magDef_raise_degree_improve, &E::magDef_improve_raise_degree_improve,
      &E::magDef_max},
     {},
     {&S::magDef_min, &S::magDef_max}},
    {DODGE,
     EXTRA_DODGE_IMPROVE,
     {&E::dodge, nullptr, &E::dodge_improve, &E::dodge_raise_degree_improve, &E::dodge_improve_raise_degree_improve,
      &E::dodge_max},
     {&P::dodge_min, &P::dodge_max, &P::dodge_improve, &P::dodge_raise_degree_improve,
      &P::dodge_improve_raise_degree_improve, &P::dodge_enhance_plus_limit},
     {&S::dodge_min, &S::dodge_max}},
    {CRITICAL,
     EXTRA_CRITICAL_IMPROVE,
     {&E::critical, nullptr, &E::critical_improve, &E::critical_raise_degree_improve,
      &E::critical_improve_raise_degree_improve, &E::critical_max},
     {&P::critical_min, &P::critical_max, &P::critical_improve, &P::critical_raise_degree_improve,
      &P::critical_improve_raise_degree_improve, &P::critical_enhance_plus_limit},
     {&S::critical_min, &S::critical_max}},
    {HP_RECOVER,
     EXTRA_HP_RECOVER_IMPROVE,
     {&E::hp_recover, nullptr, &E::hp_recover_improve, &E::hp_recover_raise_degree_improve,
      &E::hp_recover_improve_raise_degree_improve},
     {&P::hp_recover_min, &P::hp_recover_max, &P::hp_recover_improve, &P::hp_recover_raise_degree_improve,
      &P::hp_recover_improve_raise_degree_improve},
     {&S::hp_recover_min, &S::hp_recover_max}},
    {MP_RECOVER,
     EXTRA_MP_RECOVER_IMPROVE,
     {&E::mp_recover, nullptr, &E::mp_recover_improve, &E::mp_recover_raise_degree_improve,
      &E::mp_recover_improve_raise_degree_improve},
     {&P::mp_recover_min, &P::mp_recover_max, &P::mp_recover_improve, &P::mp_recover_raise_degree_improve,
      &P::mp_recover_improve_raise_degree_improve},
     {&S::mp_recover_min, &S::mp_recover_max}},
    {LUCK, nullptr, {&E::luck}, {}},
};

}  // namespace

// Loops get the rows in the order above, so pet gear also rolls its values in this order.
std::span<const GearAttribute> gearAttributes() { return kAttributes; }

// Comparing with a string_view compares the text, not the pointers, so keys from other places
// match, too. DEGREE, for example, has no row and gives null, which callers must check before they
// use the columns.
const GearAttribute* gearAttribute(std::string_view key) {
  return findIf(kAttributes, [&](auto& one) { return one.key == key; });
}
