/*
 * Holds the tables that tell which attribute bonuses take part in what, and the arithmetic on
 * them. One list drives adding and taking the maximum, one translates the attribute codes of items
 * for setFrom(), and one gives the JSON keys. They differ in length on purpose of use, so a new
 * bonus has to be entered in each table that shall handle it.
 */
#include "Classes/heroes/role_prop_plus.h"

#include "Classes/lib/attributes.h"
#include "Classes/lib/fields.h"

using P = RolePropPlus;

namespace {

// Holds all 16 bonuses of the struct. One left out here would be skipped silently by += and
// copyMaxValueWith().
constexpr P::Bonus kAll[] = {&P::hpExt,
                             &P::hpBase,
                             &P::mpBase,
                             &P::str,
                             &P::def,
                             &P::magDef,
                             &P::critical,
                             &P::dodge,
                             &P::luck,
                             &P::hpRecover,
                             &P::mpRecover,
                             &P::bloodSuckingRate,
                             &P::criticalBloodSuckingRate,
                             &P::criticalExtraDamage,
                             &P::immunity,
                             &P::godpower};

}  // namespace

// hpExt and the two blood sucking rates have no code here, so setFrom() leaves them at 0. The size
// 13 also stands in the header, and setFrom() reads every row, so both must change together.
const ItemBonus kItemBonuses[13] = {
    {HP, &P::hpBase},
    {MP, &P::mpBase},
    {STR, &P::str},
    {DEF, &P::def},
    {MAG_DEF, &P::magDef},
    {LUCK, &P::luck},
    {DODGE, &P::dodge},
    {CRITICAL, &P::critical},
    {HP_RECOVER, &P::hpRecover},
    {MP_RECOVER, &P::mpRecover},
    {IMMUNITY, &P::immunity},
    {GODPOWER, &P::godpower},
    {CRITICAL_EXTRA_DAMAGE, &P::criticalExtraDamage},
};

const Fields<P>& P::fields() {
  // The same keys serve for writing and reading the bonuses exchanged before a duel, so a key
  // renamed on one device would be read as 0 on the other.
  static const Fields<P> rows{{"hpExt", &P::hpExt},
                              {"hpBase", &P::hpBase},
                              {"mpBase", &P::mpBase},
                              {"str", &P::str},
                              {"def", &P::def},
                              {"magDef", &P::magDef},
                              {"critical", &P::critical},
                              {"dodge", &P::dodge},
                              {"luck", &P::luck},
                              {"hpRecover", &P::hpRecover},
                              {"mpRecover", &P::mpRecover},
                              {"bloodSuckingRate", &P::bloodSuckingRate},
                              {"immunity", &P::immunity},
                              {"godpower", &P::godpower}};
  return rows;
}

P& P::operator+=(const P& other) {
  for (const Bonus one : kAll) this->*one += other.*one;
  return *this;
}

void P::copyMaxValueWith(const P& other) {
  // The type is spelled out so that both wrapped numbers are compared as plain floats. Str 10 and
  // def 3 combined with str 4 and def 8 give str 10 and def 8.
  for (const Bonus one : kAll) this->*one = std::max<float>(this->*one, other.*one);
}
