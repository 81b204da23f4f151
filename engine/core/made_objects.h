#pragma once
#include <cstdint>

namespace engine {

/// How many objects have been made so far. A frame that makes none should need no memory.
uint64_t countMadeObjects();

}  // namespace engine
