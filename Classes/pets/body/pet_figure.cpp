/*
 * Builds a pet's resting figure from its skeleton file, for example "skeleton/210.json" for id
 * 210, and sizes it by the first frame.
 */
#include "Classes/pets/body/pet_figure.h"

#include "Classes/pictures/skeleton_animation.h"

QZSkeletonAnimation* createPetFigure(int id) {
  constexpr int kRests = 0;
  auto* figure = QZSkeletonAnimation::createWithAnimationKeyMap("skeleton/" + std::to_string(id) + ".json",
                                                                {{kRests, {"rest", true}}});
  if (!figure) return nullptr;
  figure->setAnimationByKey(kRests);
  figure->setContentSize(figure->getBoundingBoxByFrameIndex(0).size);
  return figure;
}
