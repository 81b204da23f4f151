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

/// Enemies that come into the fight one after another, at one place. They are all made beforehand. Most walk in; some
/// fall out of the sky in a ball of fire.
class QZEnemyGang : public Object, public QZBulletDelegate, public QZEnemyBulletDelegate {
 public:
  static constexpr float kUsualGap = 3;  ///< seconds

  /// The level manager knows which gang it is, and who is left of it.
  static QZEnemyGang* create(const QZEnemyGangInfo& info, Scheduler* scheduler);
  bool init(const QZEnemyGangInfo& info, Scheduler* scheduler);

  void invasionStart();
  /// Nobody is still to come.
  bool isClear() const { return enemies_.empty(); }
  const std::deque<Ref<QZGameObj>>& getEnemyPool() const { return enemies_; }
  /// It comes as the last one.
  void push(QZGameObj* enemy) { enemies_.push_back(enemy); }
  /// Those still to come never will.
  void cleanup();

  QZ_PROPERTY(Weak<QZEnemyEmitterDelegate>, getDelegate, setDelegate);  ///< takes them in
  QZ_PROPERTY(float, getInvasionGapSeconds, setInvasionGapSeconds, kUsualGap);

  /// What falls, and what its landing does to those who stand there.
  static constexpr unsigned kFireBall = 500503, kBlast = 500502;
  bool falls() const { return entry_ != WALKS_IN; }
  static QZMovableObj::Samples sampleFire();

  void bulletCenterHitTerra(QZBulletObj* ball) override;
  void bulletVinished(QZEnemyBullet* ball) override;

 private:
  enum Entry { WALKS_IN = 0, CUT_IN = 1, FALLS = 2 };  // emit_effect_type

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

/// For who would be far out of the picture: so far outside of its edge, unless the ground lies higher or lower there.
Point atEdgeOfPicture(const QZGameSceneProtocol& fight, Point place, float margin);
