#pragma once
#include "Classes/data/levels/level_ids.h"
#include "Classes/world/field/element_pools.h"
#include "Classes/world/field/field_detection.h"
#include "Classes/world/objects/game_obj_delegate.h"

class QZGameLayer;

/// The fight as a spawner sees it: it takes in those who join while it goes on.
class QZEnemyEmitterDelegate : public virtual Watchable {
 public:
  virtual void newEnemyEmitted(QZGameObj* enemy, bool isMain) = 0;
  /// It is on its way, and will be there soon.
  virtual void newEnemyWillBeEmitted(QZGameObj*) {}
  virtual bool isEnemyEmittingAllowed() const { return true; }  ///< false: whoever is next waits
  virtual void updateEndlessEnemyEmittedCount() {}
};

/// The fight as all that lives in it sees it. One runs at a time; while the next one loads, both exist, and the younger
/// one counts.
class QZGameSceneProtocol : public QZGameObjDelegate,
                            public QZGameFieldDetectionDelegate,
                            public QZEnemyEmitterDelegate {
 public:
  QZGameSceneProtocol() { g_shared_game_scene_protocol = this; }
  ~QZGameSceneProtocol() override {
    if (running() == this) g_shared_game_scene_protocol = nullptr;
  }
  static QZGameSceneProtocol* running() { return g_shared_game_scene_protocol; }  ///< null outside a fight

  virtual Node* getScene() { return nullptr; }  ///< what stands on it doesn't move with the camera
  virtual QZGameObj* getRole() const = 0;       ///< the player's hero, or the one he has hired
  virtual QZGameObj* getCurRole() const = 0;    ///< who fights now: somebody else may stand in
  virtual QZGameObj* getCurPet() const = 0;
  virtual QZGameLayer* getCurGameLayer() const = 0;
  virtual Scheduler* getFightScheduler() const = 0;
  virtual ActionManager* getFightActionManager() const = 0;

  virtual QZGameElementPoolCluster& getCurElementPoolCluster() = 0;
  void addElementToPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later) {
    getCurElementPoolCluster().addElementToPool(type, element, later);
  }
  void removeElementFromPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later) {
    getCurElementPoolCluster().removeElementFromPool(type, element, later);
  }

  /// Something that stands on the map beside the fighters: there it is, awake, and touches whom it touches.
  void placeOnMap(GAME_ELEMENT_POOL_TYPE type, QZMovableObj& thing, Point place) {
    thing.setCollisionDelegate(this);
    addElementToPool(type, &thing, true);
    thing.addSpriteToMap(getCurGameLayer(), place);
    thing.awake();
  }

  std::vector<Ref<Node>> corpses;  ///< bodies that lie on the map

  /// Gives the player the loot of enemies at once.
  virtual void takeLoot() {}

  /// An enemy has run out of sight.
  virtual void enemyRanAway(QZGameObj* enemy) = 0;

  // --- What kind of fight it is. Who takes part asks it, never the app, which may show something else.
  virtual unsigned getLevelId() const { return 0; }  ///< 0 in a duel
  bool isTower() const { return getLevelId() == kEndlessTower; }
  /// Against somebody on a device of his own: all that could go one way here and another one there doesn't happen.
  virtual bool isOnline() const { return false; }
  virtual bool isPetAllowed() const { return true; }  ///< whether the player's comes along

  virtual float getGameTimeInSecs() const = 0;
  virtual bool isPaused() const { return false; }
  virtual void pause() {}
  virtual void resume() {}
  virtual void pauseByPlayer() {}
  virtual void resumeByPlayer() {}
  virtual void setEnable(bool) {}
  virtual void disturbControls(bool /*disturbed*/) {}  ///< left becomes right
  /// What this kind of fight adds to a blow.
  virtual float calcLevelExtraDamage(const QZGameObj* /*attacker*/, const QZGameObj* /*target*/, float) const {
    return 0;
  }

  /// Several devices must see the same: nothing by chance that isn't needed.
  virtual bool avoidRandomIfPossible() const { return isOnline(); }
  virtual float getHPIncreaseCoeff() const { return 1; }  ///< what healing is worth in this level

  /// Somebody important comes. The fight rests until the player has seen that.
  virtual void showCutIn(const Callback<>& ended) { ended(); }

  /// Another hero takes the place of the one who fights now. False: that can't be.
  virtual bool switchToReplacementRole(unsigned /*heroId*/) { return false; }
  virtual void switchToNormalRole() {}
  virtual void switchToNormalRoleWithDelay(float /*seconds*/) {}

 private:
  static inline QZGameSceneProtocol* g_shared_game_scene_protocol = nullptr;
};
