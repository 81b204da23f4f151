#include "tools/contentpack/art/creatures/kinds.h"

namespace art {

const std::vector<Creature>& creatures() {
  static const std::vector<Creature> all{
      bat(),         frog(),          wolf(),     mushroom(), stoneImp(),    fireSprite(),  bull(),      snake(), panda(), archer(), demon(),
      flyingStone(), flyingBoulder(), fireball(), fireWave(), flyingArrow(), fallingRock(), thrownRock()};
  return all;
}

}  // namespace art
