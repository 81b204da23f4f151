#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"

class QZGameObj;
namespace engine {
class Scheduler;
}

/// A hero that was captured. It is invisible and can't move until `release`. That is called automatically after a time,
/// or if the captor or the hero dies or leaves the fight:
///   captive_ = Captive::seize(hero, *this, 3, Captive::SAFE, {this, &QZEnemy430::comeOut});
class Captive : public Object {
 public:
  enum Fate { EXPOSED, SAFE };  ///< whether hits can hurt the captured hero
  /// `released` is called once, whatever the reason, but not when the whole fight ends.
  static Ref<Captive> seize(QZGameObj& hero, QZGameObj& captor, float seconds, Fate fate,
                            const Callback<>& released = {});
  void release();
  bool isHeld() const { return hero_; }

 private:
  void watch(float seconds);
  void hold();

  Ref<QZGameObj> hero_, captor_;
  Weak<Scheduler> clock_;  // a fighter that leaves the fight loses its scheduler
  float left_ = 0;
  Callback<> released_;
};
