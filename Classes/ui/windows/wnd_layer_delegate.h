#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Layer;
class Node;
}  // namespace engine

/// A listener: it hears what happens in a window. Alerts report 3 for OK, 4 for Cancel and 2 when they have closed,
/// most other windows 0 when they close; further numbers are the tags of their buttons.
class QZWndLayerDelegate : public virtual Watchable {
 public:
  virtual void onComponentTouched(Layer* /*window*/, Node* /*part*/) {}
  virtual void onComponentTouchedByTag(Layer* /*window*/, int /*tag*/) {}
  virtual void onComponentTouchedByTag(Layer* /*window*/, int /*tag*/, Object* /*about*/) {}
  virtual void wndWillBeRemoved(Layer* /*window*/) {}
};
