/*
 * Collects the single creatures and then the townsfolk into one list, built on the first call. A
 * lambda fills it because the second group has to be appended in a loop.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {

const std::vector<Creature>& creatures() {
  static const std::vector<Creature> all = [] {
    std::vector<Creature> some{bat(),         frog(),        wolf(),          mushroom(), stoneImp(), fireSprite(),
                               bull(),        snake(),       panda(),         archer(),   demon(),    foxCub(),
                               gust(),        flyingStone(), flyingBoulder(), fireball(), fireWave(), flyingArrow(),
                               fallingRock(), thrownRock(),  guider()};
    // The vector from townsfolk() lives until the loop ends and belongs to nobody else, so its
    // elements can be moved out.
    for (Creature& person : townsfolk()) some.push_back(std::move(person));
    return some;
  }();
  return all;
}

}  // namespace art
