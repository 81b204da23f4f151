#pragma once
#include "Classes/lib/game.h"

/// An enemy that can fight for a master. Its strength is the master's, times these factors, from the moment when it is
/// summoned.
class Follower : public virtual Watchable {
 public:
  QZ_PROPERTY(float, getStrCoeff, setStrCoeff, 1);
  QZ_PROPERTY(float, getDefCoeff, setDefCoeff, 1);
  QZ_PROPERTY(float, getHpCoeff, setHpCoeff, 1);
};
