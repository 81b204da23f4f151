#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// What a piece becomes that has crossed a disaster. It keeps only half of what the piece had, so each of its levels
/// brings more: enhanced five times, it is better by a fifth than the piece was.
struct Crossing {
  const Json::Value& piece;
  const Json::Value& legend;

  /// Codes of values, such as "str", that anybody reads before or after.
  static std::vector<std::string> values();
  float before(const std::string& value) const;  ///< enhanced five times, with the degree that it takes
  float after(const std::string& value) const;   ///< enhanced five times again
  static constexpr float kBetter = 1.2f;
};

/// Works out how strong legends are, whose rows say only what they are called. Of several pieces that become the same
/// one, the strongest counts.
void strengthenLegends(Tables& tables);

}  // namespace contentpack
