#pragma once
#include "Classes/data/levels/level_ids.h"
#include "Classes/world/field/element_pools.h"
#include "Classes/world/field/field_detection.h"
#include "Classes/world/objects/game_obj_delegate.h"

class QZGameLayer;

/// The part of the fight that spawners use. It receives the new enemies.
class QZEnemyEmitterDelegate : public virtual Watchable {
 public:
  virtual void newEnemyEmitted(QZGameObj* enemy, bool isMain) = 0;
  /// Called for an enemy that falls into the level, before it appears. Other enemies appear without this call.
  virtual void newEnemyWillBeEmitted(QZGameObj*) {}
  virtual bool isEnemyEmittingAllowed() const { return true; }  ///< false: the next enemy must wait
  virtual void updateEndlessEnemyEmittedCount() {}
};

/// The interface of the running fight for its objects. While the next fight loads, `running` returns that fight
/// already.
class QZGameSceneProtocol : public QZGameObjDelegate,
                            public QZGameFieldDetectionDelegate,
                            public QZEnemyEmitterDelegate {
 public:
  QZGameSceneProtocol() { g_shared_game_scene_protocol = this; }
  ~QZGameSceneProtocol() override {
    if (running() == this) g_shared_game_scene_protocol = nullptr;
  }
  static QZGameSceneProtocol* running() { return g_shared_game_scene_protocol; }  ///< null outside a fight

  virtual Node* getScene() { return nullptr; }  ///< for nodes that don't move with the camera
  virtual QZGameObj* getRole() const = 0;       ///< the player's own hero, or a hired one
  virtual QZGameObj* getCurRole() const = 0;    ///< the hero that fights now, perhaps a replacement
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

  /// Adds an object that isn't a fighter to the map, and wakes it.
  void placeOnMap(GAME_ELEMENT_POOL_TYPE type, QZMovableObj& thing, Point place) {
    thing.setCollisionDelegate(this);
    addElementToPool(type, &thing, true);
    thing.addSpriteToMap(getCurGameLayer(), place);
    thing.awake();
  }

  std::vector<Ref<Node>> corpses;  ///< dead bodies on the map

  /// Gives the player the loot of defeated enemies immediately.
  virtual void takeLoot() {}

  /// Called when an enemy has run away and left the picture.
  virtual void enemyRanAway(QZGameObj* enemy) = 0;

  // --- The kind of fight. Objects must ask here, not the app: it may already show another screen.
  virtual unsigned getLevelId() const { return 0; }  ///< 0 in duels and team fights
  bool isTower() const { return getLevelId() == kEndlessTower; }
  /// Returns whether the opponent plays on another device. Then nothing may happen that could differ between the
  /// devices.
  virtual bool isOnline() const { return false; }
  virtual bool isPetAllowed() const { return true; }  ///< whether the player's pet takes part

  virtual float getGameTimeInSecs() const = 0;
  virtual bool isPaused() const { return false; }
  virtual void pause() {}
  virtual void resume() {}
  virtual void pauseByPlayer() {}
  virtual void resumeByPlayer() {}
  virtual void setEnable(bool) {}
  virtual void disturbControls(bool /*disturbed*/) {}  ///< swaps left and right
  /// Returns the damage that this kind of fight adds to a hit.
  virtual float calcLevelExtraDamage(const QZGameObj* /*attacker*/, const QZGameObj* /*target*/, float) const {
    return 0;
  }

  /// Returns whether several devices must show the same fight. Then avoid random effects.
  virtual bool avoidRandomIfPossible() const { return isOnline(); }
  virtual float getHPIncreaseCoeff() const { return 1; }  ///< factor for healing in this level

  /// Shows a picture that announces an important enemy, and pauses the fight meanwhile. Then calls `ended`.
  virtual void showCutIn(const Callback<>& ended) { ended(); }

  /// Replaces the current hero by another one for a while. Returns false if that isn't possible.
  virtual bool switchToReplacementRole(unsigned /*heroId*/) { return false; }
  virtual void switchToNormalRole() {}
  virtual void switchToNormalRoleWithDelay(float /*seconds*/) {}

 private:
  static inline QZGameSceneProtocol* g_shared_game_scene_protocol = nullptr;
};
