#pragma once
#include "Classes/lib/game.h"

/// Who gains what an artifact has.
class ArtifactHolder : public virtual Watchable {
 public:
  virtual void refreshArtifactPropPlus() = 0;
};
