#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Layer;
}
class QZAlertLayer;

/// A board that shows the windows of its pages over itself: pages reach no further than their frame.
class QZRiseAlertDelegate : public virtual Watchable {
 public:
  virtual void raiseAlert(QZAlertLayer*) {}
  virtual void raiseCommonLayer(Layer*) {}
  virtual void raiseInfoLayer(Layer*) {}
  virtual Layer* getInfoLayerRaised(int /*index*/) { return nullptr; }
  virtual void alertWillBeRemoved(QZAlertLayer*) {}
};
