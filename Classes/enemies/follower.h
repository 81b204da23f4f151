#pragma once
#include "Classes/lib/game.h"

/// An interface: a fighter who is as strong as his master, times these factors. They count when he comes to his side.
class Follower : public virtual Watchable {
 public:
  QZ_PROPERTY(float, getStrCoeff, setStrCoeff, 1);
  QZ_PROPERTY(float, getDefCoeff, setDefCoeff, 1);
  QZ_PROPERTY(float, getHpCoeff, setHpCoeff, 1);
};
