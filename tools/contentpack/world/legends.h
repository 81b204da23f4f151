#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// A piece of gear and the legend that it becomes. The legend keeps only half of the values, so each of its levels
/// gains more: after five levels it is better than the piece by a fifth.
struct Crossing {
  const Json::Value& piece;
  const Json::Value& legend;

  /// Returns the codes of the attributes that the piece or the legend has, such as "str".
  static std::vector<std::string> values();
  float before(const std::string& value) const;  ///< after five levels, with the degree that is required
  float after(const std::string& value) const;   ///< after five levels again
  static constexpr float kBetter = 1.2f;
};

/// Calculates the strength of legends, whose rows only have names. If several pieces become the same legend, the
/// strongest counts.
void strengthenLegends(Tables& tables);

}  // namespace contentpack
