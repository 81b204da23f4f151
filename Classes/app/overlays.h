#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"

namespace engine {
class Node;
}
class QZWndLayerDelegate;

/// What the global manager lays over the running scene. The toolkit makes these things and enters itself
/// with a Provider (registry.h); until it does there are none, and nobody waits for their end.
class Overlays : public virtual Watchable {
 public:
  /// Takes all touches until the event is posted.
  virtual Node* createWaiting(std::string_view /*event*/) { return nullptr; }
  virtual Node* createCallBoard(QZWndLayerDelegate*) { return nullptr; }

  struct Alert {
    std::string text;
    bool blue = false;                         ///< as in the login scenes
    bool cancel = false, close = false;        ///< which buttons it has beside OK
    std::function<void(int option)> answered;  ///< 1 is OK, 2 is not
  };
  virtual Node* createAlert(const Alert&) { return nullptr; }
  virtual int countMessageBoxes() const { return 0; }
};
