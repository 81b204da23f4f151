#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"

/// An enemy that can be ordered to charge. A hero's suit summons one, lets it charge once, and removes it.
class Charger : public virtual Watchable {
 public:
  /// Runs to and fro for some seconds, invulnerable. `ended` is called once: at the end, when the charge is
  /// interrupted, or at once if it can't begin.
  virtual void charge(const Callback<>& ended) = 0;
};
