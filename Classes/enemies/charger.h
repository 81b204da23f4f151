#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"

/// An interface: an enemy who can be told to charge, whatever he would do by himself. A hero's suit calls one to his
/// side, lets him run once, and sends him away again.
class Charger : public virtual Watchable {
 public:
  /// From where he stands, in the direction in which he looks, to the end of the level; meanwhile nothing wounds him.
  /// `ended` is called once: when the charge is over or was cut short, or at once when he can't begin.
  virtual void charge(const Callback<>& ended) = 0;
};
