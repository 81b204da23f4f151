#pragma once
#include "Classes/lib/game.h"

/// Gets the bonuses of an artifact: its hero.
class ArtifactHolder : public virtual Watchable {
 public:
  virtual void refreshArtifactPropPlus() = 0;
};
