#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"

class QZGameObj;
namespace engine {
class Scheduler;
}

/// A hero whom somebody has seized. Nobody sees him, and he can't move, until `release`; that happens by itself when
/// his time is over, and when he or his captor dies or leaves the fight. So a kind has nothing to undo:
///   captive_ = Captive::seize(hero, *this, 3, Captive::SAFE, {this, &QZEnemy430::comeOut});
class Captive : public Object {
 public:
  enum Fate { EXPOSED, SAFE };  ///< whether blows reach him
  /// `released` is called once, whatever was the reason; not when the whole fight is over.
  static Ref<Captive> seize(QZGameObj& hero, QZGameObj& captor, float seconds, Fate fate,
                            const Callback<>& released = {});
  void release();
  bool isHeld() const { return hero_; }

 private:
  void watch(float seconds);
  void hold();

  Ref<QZGameObj> hero_, captor_;
  Weak<Scheduler> clock_;  // who has left the fight has none any more
  float left_ = 0;
  Callback<> released_;
};
