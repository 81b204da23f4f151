#pragma once
#include <deque>

#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/world/bullets/bullet_delegates.h"
#include "Classes/world/objects/movable_obj.h"
#include "engine/core/geometry.h"

namespace engine {
class Scheduler;
}
class QZEnemyEmitterDelegate;
class QZGameObj;
class QZGameSceneProtocol;
struct QZEnemyGangInfo;

/// Enemies that appear one after the other at the same place. They are all created before. Most walk in; some fall from
/// the sky in a fireball.
class QZEnemyGang : public Object, public QZBulletDelegate, public QZEnemyBulletDelegate {
 public:
  static constexpr float kUsualGap = 3;  ///< in seconds

  /// Creates the gang. The level manager knows which gang this is, and which of its enemies are left.
  static QZEnemyGang* create(const QZEnemyGangInfo& info, Scheduler* scheduler);
  bool init(const QZEnemyGangInfo& info, Scheduler* scheduler);

  void invasionStart();
  /// Returns whether all enemies have appeared or are falling.
  bool isClear() const { return enemies_.empty(); }
  const std::deque<Ref<QZGameObj>>& getEnemyPool() const { return enemies_; }
  /// Adds an enemy at the end.
  void push(QZGameObj* enemy) { enemies_.push_back(enemy); }
  /// Removes the enemies that haven't appeared yet.
  void cleanup();

  QZ_PROPERTY(Weak<QZEnemyEmitterDelegate>, getDelegate, setDelegate);  ///< adds the enemies to the fight
  QZ_PROPERTY(float, getInvasionGapSeconds, setInvasionGapSeconds, kUsualGap);

  /// The fireball, and the explosion when it lands.
  static constexpr unsigned kFireBall = 500503, kBlast = 500502;
  bool falls() const { return entry_ != WALKS_IN; }
  static QZMovableObj::Samples sampleFire();

  void bulletCenterHitTerra(QZBulletObj* ball) override;
  void bulletVinished(QZEnemyBullet* ball) override;

 private:
  enum Entry { WALKS_IN = 0, CUT_IN = 1, FALLS = 2 };  // values of emit_effect_type

  void start(float);
  void emitNext(float);
  void emit(QZGameObj& enemy);
  void enter(QZGameObj& enemy, Point place);
  void fall(QZGameObj& enemy);
  template <class Bullet>
  static Bullet* createFire(unsigned id);
  static void shakeHero();

  Ref<Scheduler> scheduler_;
  Point entrance_;
  int entry_ = WALKS_IN;
  float delay_ = 0, hpShare_ = 1;
  bool isMain_ = false;
  std::deque<Ref<QZGameObj>> enemies_;
};

/// Moves a place that is far off screen to `margin` outside of the screen's edge, unless the ground has another height
/// there.
Point atEdgeOfPicture(const QZGameSceneProtocol& fight, Point place, float margin);
