#pragma once
#include "Classes/lib/game.h"

class QZError;

/// Sends the player back to the login scene or the start-up, after an alert with the reason: the server demands it, or
/// several connections have failed.
class KickOut : public virtual Watchable {
 public:
  void kickOutByError(QZError* error);
  /// Returns true from the alert until the player has left. Boards then ignore the results of their requests.
  bool isGoingToBeKickedOut() const { return kind_ != none; }
  /// Carries out the kick-out, after the player has closed the alert. Returns false if there was none.
  bool _checkAndTryKickOutToDestination();

 private:
  enum Kind { none, toStart, toLogin };
  void _kickOutToDestination(Object* = nullptr);

  Kind kind_ = none;
  bool waitingForUpload_ = false;
};
