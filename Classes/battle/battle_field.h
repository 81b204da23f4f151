#pragma once
#include <cmath>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"

/// A fight without a screen: map, clock, fighters and hits. Scenes display it; tests and benchmarks run it directly.
class BattleField : public QZGameSceneProtocol {
 public:
  BattleField();
  ~BattleField() override;

  void setGameLayer(QZGameLayer* layer);
  /// Puts the hero on the map and activates it.
  void setRole(QZRoleObj* hero, Point position);
  /// Puts the defeated hero back on the map. Call its `revive` afterwards.
  void placeCurRole(Point position);
  void setPet(QZGameObj* pet) { pet_ = pet; }
  /// Puts the hero's pet on the map in place of the former one. Null: no pet.
  void placePet(QZGameObj* pet, Point position = {});
  void placeEnemy(QZGameObj* enemy, Point position, bool isBoss = false);
  /// Puts an ally on the map that the player doesn't control.
  void placeFriend(QZGameObj* fighter, Point position);

  /// Calls `see` for all fighters in one of the enemies' pools.
  template <class See>
  void forEachFoe(GAME_ELEMENT_POOL_TYPE pool, See see) const {
    for (const auto& element : pools_.getStagedPoolByType(pool)) see(static_cast<QZGameObj&>(*element));
  }

  /// Advances the fight by one frame of at most 0.1 seconds, so that no fighter moves through a wall.
  void advance(float seconds);
  /// Sets the time already fought, for a fight that is resumed.
  void setGameTimeInSecs(float seconds) { time_ = seconds; }
  /// Removes all fighters and stops the clock for good.
  void clear();

  QZRoleObj* getRole() const override;
  QZRoleObj* getCurRole() const override;
  QZGameObj* getCurPet() const override { return pet_; }
  QZGameLayer* getCurGameLayer() const override { return layer_; }
  Scheduler* getFightScheduler() const override { return scheduler_; }
  ActionManager* getFightActionManager() const override { return actionManager_; }
  QZGameElementPoolCluster& getCurElementPoolCluster() override { return pools_; }
  float getGameTimeInSecs() const override { return time_; }

  void newEnemyEmitted(QZGameObj* enemy, bool isMain) override;
  void handleCollision(QZCollision::CollisionObject* object) override;
  void objIsDead(QZGameObj* fighter) override;
  void setSneer(QZGameObj* fighter) override;
  void enemyRanAway(QZGameObj* enemy) override { enemy->cleanup(); }
  bool switchToReplacementRole(unsigned heroId) override;
  void switchToNormalRole() override;
  void switchToNormalRoleWithDelay(float seconds) override { normalRoleAt_ = time_ + seconds; }

  QZGameObj* scanTargets(const Rect& area, int condition, const Targets* excluded) override;
  QZGameObj* seekNearestTarget(Point from, int condition, const Targets* excluded) override;
  QZGameObj* seekNearestTarget(Point from, float radius, int condition, const Targets* excluded) override;
  QZGameObj* seekFarthestTarget(Point from, int condition, const Rect& area, const Targets* excluded) override;
  Targets seekTargetInRegion(Point center, float radius, int condition) override;
  QZBulletObj* queryThreateningBullets(const QZCollision::CollisionObject& box,
                                       const std::function<bool(const QZBulletObj&)>& counts) override;

 protected:
  /// Called when another hero has become the current one.
  virtual void curRoleChanged() {}

 private:
  /// An enemy that can be hit. The list of them is sorted from left to right, so that a hit test only checks those
  /// nearby.
  struct Standing {
    float left;
    size_t number;  // order in the pools. It breaks ties, so that all devices hit the same fighter first
    Ref<QZGameObj> fighter;
  };
  void lineUp();
  void hitFoes(QZCollision::CollisionObject& object);
  void hitPlayerSide(QZCollision::CollisionObject& object);
  void join(QZGameObj& fighter, Point position);
  static void takeSide(QZGameObj& fighter, int group);
  void relieve(QZRoleObj& gone, QZRoleObj& successor);
  void buryDead();
  /// Calls `see` for all fighters that match the condition, group by group.
  template <class See>
  void forEachTarget(int condition, const Targets* excluded, See see) const;
  /// Returns the fighter with the smallest rank. `kNever` leaves a fighter out. A fighter that sneers comes first,
  /// whatever its rank.
  template <class Rank>
  QZGameObj* pick(int condition, const Targets* excluded, Rank rank) const;

  Ref<QZGameLayer> layer_;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  QZGameElementPoolCluster pools_;
  Ref<QZRoleObj> role_, replacement_;
  float normalRoleAt_ = INFINITY;  // when the replacement hero leaves
  Ref<QZGameObj> pet_;
  std::vector<Standing> line_;
  float widest_ = 0;
  float time_ = 0;
  Weak<QZGameObj> sneer_;
  float sneerUntil_ = 0;
};
