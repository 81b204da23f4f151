/*
 * Keeps one list of the separately drawn creatures, built on the first call and shared afterwards.
 * creatureOf() takes the first entry with a matching number, so the numbers must differ.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {

const std::vector<Creature>& drawnCreatures() {
  static const std::vector<Creature> all{bat(),         frog(),        mushroom(),      stoneImp(), fireSprite(),
                                         bull(),        panda(),       archer(),        demon(),    foxCub(),
                                         gust(),        flyingStone(), flyingBoulder(), fireball(), fireWave(),
                                         flyingArrow(), fallingRock(), thrownRock()};
  return all;
}

}  // namespace art
