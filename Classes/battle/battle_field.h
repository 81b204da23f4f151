#pragma once
#include <cmath>

#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"

/// A fight without a screen: a map, a clock of its own, all who take part, and who hits whom. Scenes put a picture
/// around it; tests and benchmarks let it run by itself.
class BattleField : public QZGameSceneProtocol {
 public:
  BattleField();
  ~BattleField() override;

  void setGameLayer(QZGameLayer* layer);
  /// Puts him on the map, awake.
  void setRole(QZRoleObj* hero, Point position);
  /// Whoever fights now, after his death: he is there again.
  void placeCurRole(Point position);
  void setPet(QZGameObj* pet) { pet_ = pet; }
  /// The hero's pet, on his side. The one before it leaves; null: so he goes alone.
  void placePet(QZGameObj* pet, Point position = {});
  void placeEnemy(QZGameObj* enemy, Point position, bool isBoss = false);
  /// On the player's side, but moved by himself.
  void placeFriend(QZGameObj* fighter, Point position);

  /// All in one of the pools for foes.
  template <class See>
  void forEachFoe(GAME_ELEMENT_POOL_TYPE pool, See see) const {
    for (const auto& element : pools_.getStagedPoolByType(pool)) see(static_cast<QZGameObj&>(*element));
  }

  /// One frame. A long one counts as a tenth of a second, so that nobody leaps through a wall.
  void advance(float seconds);
  /// For who goes on with a fight: so long it has lasted already.
  void setGameTimeInSecs(float seconds) { time_ = seconds; }
  /// All leave the map, and the clock stops for good.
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
  /// Somebody else fights for the player from now on.
  virtual void curRoleChanged() {}

 private:
  /// Fighters by their place from left to right, so that a hit test meets only who is near.
  struct Standing {
    float left;
    size_t number;  // in the pools: of two at one place, the same is hit first on each device
    Ref<QZGameObj> fighter;
  };
  void lineUp();
  void hitFoes(QZCollision::CollisionObject& object);
  void hitPlayerSide(QZCollision::CollisionObject& object);
  void join(QZGameObj& fighter, Point position);
  static void takeSide(QZGameObj& fighter, int group);
  void relieve(QZRoleObj& gone, QZRoleObj& successor);
  void buryDead();
  /// All whom the condition means, one group after the other.
  template <class See>
  void forEachTarget(int condition, const Targets* excluded, See see) const;
  /// The one with the smallest rank; those of rank `kNever` don't count.
  template <class Rank>
  QZGameObj* pick(int condition, const Targets* excluded, Rank rank) const;

  Ref<QZGameLayer> layer_;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  QZGameElementPoolCluster pools_;
  Ref<QZRoleObj> role_, replacement_;
  float normalRoleAt_ = INFINITY;  // then the replacement leaves
  Ref<QZGameObj> pet_;
  std::vector<Standing> line_;
  float widest_ = 0;
  float time_ = 0;
  Weak<QZGameObj> sneer_;
  float sneerUntil_ = 0;
};
