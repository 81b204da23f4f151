#pragma once
#include <string_view>

#include "Classes/lib/attributes.h"

/// Returns the maximum that prayers at a guild's altar can add to a legend of this degree, in the units of saved items:
/// whole numbers or hundredths. Returns 0 for attributes that prayers don't change. The server picks values up to this
/// limit, and the altar marks those that have reached it.
constexpr float mostPrayedFor(std::string_view attribute, int degree) {
  constexpr int kDegrees = 10;
  constexpr float kImmunity[kDegrees] = {39, 150, 333, 588, 915, 1314, 1785, 2328, 2943, 3630},
                  kGodpower[kDegrees] = {45, 171, 378, 666, 1035, 1485, 2016, 2628, 3321, 4095};
  constexpr struct {
    std::string_view attribute;
    float most;
  } kForEach[] = {{HP, 1000}, {MP, 500}, {STR, 100}, {DEF, 50}, {MAG_DEF, 1}, {CRITICAL, 1}, {DODGE, 1}};
  if (degree < 1 || degree > kDegrees) return 0;
  if (attribute == IMMUNITY) return kImmunity[degree - 1];
  if (attribute == GODPOWER) return kGodpower[degree - 1];
  for (const auto& known : kForEach)
    if (attribute == known.attribute) return known.most * static_cast<float>(degree);
  return 0;
}
