#pragma once
#include <deque>

#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/core/geometry.h"

namespace engine {
class Scheduler;
}
class QZEnemyEmitterDelegate;
class QZGameObj;
struct QZEnemyGangInfo;

/// Enemies that come into the fight one after another, at one place. They are all made beforehand.
class QZEnemyGang : public Object {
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

 private:
  void start(float);
  void emitNext(float);

  Ref<Scheduler> scheduler_;
  Point entrance_;
  float delay_ = 0;
  bool isMain_ = false;
  std::deque<Ref<QZGameObj>> enemies_;
};
