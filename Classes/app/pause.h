#pragma once
#include "Classes/lib/game.h"

/// The player leaves the game for a while, and comes back.
class Pause : public virtual Watchable {
 public:
  void pause();
  void resume();

  // What the two states do.
  void _pause_impl();
  void _resume_impl();
  /// The screen was lost, and perhaps the sound with it.
  void _listenBackToForeground(Object*);

 private:
  void upload(bool withTip);

  bool commitOnResume_ = false;
};
