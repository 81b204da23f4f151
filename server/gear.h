#pragma once
#include "Classes/lib/attributes.h"
#include "server/action.h"

namespace server {

/// What a piece's enhancement is worth, in steps of its record: later levels bring more of them.
inline int stepsOf(const Json::Value& piece) {
  const int level = number(piece[ENHANCE_ATTR_PLUS]);
  return level <= 5 ? level : level < 10 ? (level - 5) * (level - 4) + 5 : 8 * level - 47;
}

}  // namespace server
