#pragma once
#include "Classes/lib/game.h"

class QZOptionLayer;

/// Knows how to leave the place over which the options are open. Each is asked only where the options offer it.
class QZGoBackToSceneDelegate : public virtual Watchable {
 public:
  virtual void willReturnToMainScene(QZOptionLayer*) {}
  virtual void willReturnToWorldMap(QZOptionLayer*) {}
  virtual void willReturnToHomeTown(QZOptionLayer*) {}
};
