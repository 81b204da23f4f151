/*
 * Declares the functions that make the creatures, one at a time except for townsfolk(), which
 * returns a group; creatures() gathers their results into one list.
 */
#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

Creature bat();
Creature frog();
Creature wolf();
Creature mushroom();
Creature stoneImp();
Creature fireSprite();
Creature bull();
Creature snake();
Creature panda();
Creature archer();
Creature demon();
Creature foxCub();  ///< the player's first pet

Creature gust();

std::vector<Creature> townsfolk();
Creature guider();

// What they throw
Creature flyingStone();
Creature flyingBoulder();
Creature fireball();
Creature fireWave();
Creature flyingArrow();
Creature fallingRock();
Creature thrownRock();

// The stone reaches about size units from the origin each way.
void stone(const Pen& pen, float size);

}  // namespace art
