#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/core/color.h"
#include "engine/stage/node.h"

class QZGameObj;

/// A flickering line from one fighter to another, which has an effect at intervals. It breaks when one of them dies, or
/// when they are too far apart.
///   DrainLine::draw(*this, *target, {.colour = {50, 50, 255}}, [this](QZGameObj& target) { … });
class DrainLine : public Node {
 public:
  struct Look {
    Color colour{230, 100, 220};
    float seconds = 3, every = 1;  ///< duration and interval of the effect
    float longest = 232;
  };
  /// Returns null if `from` isn't on a map.
  static DrainLine* draw(QZGameObj& from, QZGameObj& to, const Look& look, const Callback<QZGameObj&>& flows);
  void vanish();

  void draw(Canvas& canvas) override;

 private:
  void advance(float seconds);

  Ref<QZGameObj> from_, to_;
  Weak<Scheduler> clock_;  // a fighter that leaves the fight loses its scheduler
  Look look_;
  Callback<QZGameObj&> flows_;
  float age_ = 0;
  int done_ = 0;
};
