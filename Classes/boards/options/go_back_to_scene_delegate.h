#pragma once
#include "Classes/lib/game.h"

class QZOptionLayer;

/// Leaves the scene over which the options are open. A scene only implements the ways that the options offer there.
class QZGoBackToSceneDelegate : public virtual Watchable {
 public:
  virtual void willReturnToMainScene(QZOptionLayer*) {}
  virtual void willReturnToWorldMap(QZOptionLayer*) {}
  virtual void willReturnToHomeTown(QZOptionLayer*) {}
};
