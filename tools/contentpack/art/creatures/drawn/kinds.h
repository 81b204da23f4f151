#pragma once
#include "tools/contentpack/art/creatures/parts/heads.h"
#include "tools/contentpack/art/creatures/parts/tools.h"

namespace art {

/// Creatures with a drawing of their own. Most others are built from parts by a row of kinds.tsv (../plans/).
const std::vector<Creature>& drawnCreatures();

Creature bat();
Creature frog();
Creature mushroom();
Creature stoneImp();
Creature fireSprite();
Creature bull();
Creature panda();
Creature archer();
Creature demon();
Creature foxCub();  ///< the player's first pet

Creature gust();

// Bullets of these creatures
Creature flyingStone();
Creature flyingBoulder();
Creature fireball();
Creature fireWave();
Creature flyingArrow();
Creature fallingRock();
Creature thrownRock();

void stone(const Pen& pen, float size);

}  // namespace art
