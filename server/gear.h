#pragma once
#include "Classes/lib/attributes.h"
#include "server/action.h"

namespace server {

/// Returns by how many steps a piece's enhancement raises its attributes. Higher levels add more steps.
inline int stepsOf(const Json::Value& piece) {
  const int level = number(piece[ENHANCE_ATTR_PLUS]);
  return level <= 5 ? level : level < 10 ? (level - 5) * (level - 4) + 5 : 8 * level - 47;
}

}  // namespace server
