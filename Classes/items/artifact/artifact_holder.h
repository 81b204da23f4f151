#pragma once
#include "Classes/lib/game.h"

/// Interface of the hero that owns an artifact. It is called when the artifact's bonuses have changed.
class ArtifactHolder : public virtual Watchable {
 public:
  virtual void refreshArtifactPropPlus() = 0;
};
