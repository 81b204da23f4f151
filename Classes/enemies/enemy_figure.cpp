/*
 * Builds a board's picture from a temporary enemy, which the local Ref releases on return.
 */
#include "Classes/enemies/enemy_figure.h"

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

Node* createEnemyFigure(const QZGameObjData& who) {
  constexpr int kRests = 0;
  const Ref<QZEnemyObj> enemy(QZEnemyFactory::sharedFactory()->createEnemy(&who));
  if (!enemy) return nullptr;
  // An enemy that can't create this animation falls back to a clip of its frames.
  if (Node* figure = enemy->createAnimation(kRests)) return figure;
  enemy->getSprite(true);  // loads its pictures
  const QZAnimation* frames = enemy->getAnimationByKey(kRests);
  return frames ? frames->displayClip() : nullptr;
}
