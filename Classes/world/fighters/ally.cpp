/*
 * Brings a helper fighter into the running fight on its master's side, and takes it out again.
 * `placeAlly` copies clock, side, delegates and limits from the master before the ally enters the
 * map and wakes, so that it doesn't act with missing settings. `dismissAlly` reports the ally to
 * its delegate first and cleans up last.
 */
#include "Classes/world/fighters/ally.h"

#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"

bool placeAlly(QZGameObj& ally, QZGameObj& master, float ahead, float up) {
  auto* fight = QZGameSceneProtocol::running();
  QZGameLayer* layer = master.getGameLayer();
  // Checked before the first setter, so a refused ally stays unchanged.
  if (!fight || !layer) return false;
  ally.setScheduler(master.getScheduler());
  ally.setActionManager(master.getActionManager());
  ally.setMaster(&master);
  ally.setGroupIndex(master.getGroupIndex());
  ally.setGroupIndexOfTarget(master.getGroupIndexOfTarget());
  ally.setDelegate(master.getDelegate());
  ally.setCollisionDelegate(master.getCollisionDelegate());
  ally.setLimitationRegion(layer->getLevelTotalRegion());
  ally.setHoldsUpLevel(false);
  ally.addSpriteToMap(layer, master.getPosition() + Point{master.forward(ahead), up});
  fight->addElementToPool(master.getGroupIndex() == QZGameObj::PLAYER_GROUP ? POOL_PLAYER_SIDE_STATIC : POOL_ENEMIES,
                          &ally, false);
  ally.setOrientation(master.getOrientation());
  ally.awake();
  return true;
}

void dismissAlly(QZGameObj& ally) {
  // Keeps the ally valid if the delegate or `cleanup` drops the last other reference.
  const Ref<QZGameObj> alive(&ally);
  if (ally.getSleep()) return;  // the ally is dead already
  if (QZGameObjDelegate* delegate = ally.getDelegate()) delegate->objIsDead(&ally);
  ally.cleanup();
}
