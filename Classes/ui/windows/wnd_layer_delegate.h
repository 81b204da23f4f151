#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Layer;
class Node;
}  // namespace engine

/// Gets the events of a window. Alerts report 3 for OK, 4 for Cancel, and 2 after they have closed. Most other windows
/// report 0 when they close. Other numbers are tags of buttons.
class QZWndLayerDelegate : public virtual Watchable {
 public:
  virtual void onComponentTouched(Layer* /*window*/, Node* /*part*/) {}
  virtual void onComponentTouchedByTag(Layer* /*window*/, int /*tag*/) {}
  virtual void onComponentTouchedByTag(Layer* /*window*/, int /*tag*/, Object* /*about*/) {}
  virtual void wndWillBeRemoved(Layer* /*window*/) {}
};
