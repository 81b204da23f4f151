#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

Creature frog();
Creature wolf();
Creature archer();
Creature flyingArrow();

}  // namespace art
