#pragma once
#include "Classes/lib/game.h"

/// Interface of everything that the player can close.
class QZBoardProtocol : public virtual Watchable {
 public:
  /// Called by the close button, or without a sender.
  virtual void closeClicked(Object* /*sender*/) {}
  virtual void close() { closeClicked(nullptr); }
};
