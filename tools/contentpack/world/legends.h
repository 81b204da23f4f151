#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// A piece of gear and the legend that it becomes. The legend keeps only half of the values, so each of its levels
/// gains more: after five levels it is better than the piece by a fifth.
struct Crossing {
  const Json::Value& piece;
  const Json::Value& legend;

  /// Returns the codes of all attributes that are compared, such as "str".
  static std::vector<std::string> values();
  float before(const std::string& value) const;  ///< the piece's value after five levels, with the required degree
  float after(const std::string& value) const;   ///< the legend's value after five levels
  static constexpr float kBetter = 1.2f;
};

/// Calculates the strength of legends, whose rows only have names. If several pieces become the same legend, the
/// strongest counts.
void strengthenLegends(Tables& tables);

}  // namespace contentpack
