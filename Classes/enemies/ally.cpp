/*
 * Creates, places and removes enemies who fight for a master. createAlly copies the master's side,
 * targets and delegates, placeAlly puts the ally on the map and wakes him, and dismissAlly ends
 * his stay.
 */
#include "Classes/enemies/ally.h"

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

QZEnemyObj* createAlly(unsigned id, QZGameObj& master) {
  // The layer is tested here because its region is needed below.
  QZEnemyObj* ally =
      QZGameSceneProtocol::running() && master.getGameLayer()
          ? QZEnemyFactory::sharedFactory()->createEnemy(id, master.getScheduler(), master.getActionManager())
          : nullptr;
  if (!ally) return nullptr;
  ally->setMaster(&master);
  ally->setGroupIndex(master.getGroupIndex());
  ally->setGroupIndexOfTarget(master.getGroupIndexOfTarget());
  ally->setDelegate(master.getDelegate());
  ally->setCollisionDelegate(master.getCollisionDelegate());
  ally->setLimitationRegion(master.getGameLayer()->getLevelTotalRegion());
  return ally;
}

void placeAlly(QZEnemyObj& ally, QZGameObj& master, float ahead, float up) {
  constexpr int kPlayerSide = 1;
  // Needs the fight and the layer to be there still; neither is tested again.
  ally.addSpriteToMap(master.getGameLayer(), master.getPosition() + Point{master.forward(ahead), up});
  QZGameSceneProtocol::running()->addElementToPool(
      master.getGroupIndex() == kPlayerSide ? POOL_PLAYER_SIDE_STATIC : POOL_ENEMIES, &ally, false);
  ally.setOrientation(master.getOrientation());
  ally.awake();
}

void dismissAlly(QZEnemyObj& ally) {
  // Keeps him alive until cleanup, even if the delegate lets go of him.
  const Ref<QZEnemyObj> alive(&ally);
  if (ally.getSleep()) return;  // he has fallen
  if (QZGameObjDelegate* delegate = ally.getDelegate()) delegate->objIsDead(&ally);
  ally.cleanup();
}
