#pragma once
#include "Classes/lib/game.h"

class QZError;

/// The server throws the player out: he reads why, and is back at the login or at the very start.
class KickOut : public virtual Watchable {
 public:
  void kickOutByError(QZError* error);
  /// From the server's word until he is there. Boards whose wait ends meanwhile leave things alone.
  bool isGoingToBeKickedOut() const { return kind_ != none; }
  /// When he has read it. False when there was no kick-out to carry out.
  bool _checkAndTryKickOutToDestination();

 private:
  enum Kind { none, toStart, toLogin };
  void _kickOutToDestination(Object* = nullptr);

  Kind kind_ = none;
  bool waitingForUpload_ = false;
};
