#pragma once
#include "Classes/lib/game.h"

/// Anything that the player can close.
class QZBoardProtocol : public virtual Watchable {
 public:
  /// By its close button, or without a sender.
  virtual void closeClicked(Object* /*sender*/) {}
  virtual void close() { closeClicked(nullptr); }
};
