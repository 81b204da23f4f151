#pragma once
#include "Classes/lib/game.h"

/// Interface of boards and most windows, which the player can close.
class QZBoardProtocol : public virtual Watchable {
 public:
  /// Closes the object. The sender is the close button, or null.
  virtual void closeClicked(Object* /*sender*/) {}
  virtual void close() { closeClicked(nullptr); }
};
