#pragma once
#include "Classes/lib/game.h"

/// Pauses the game while the app is in the background.
class Pause : public virtual Watchable {
 public:
  void pause();
  void resume();

  // Implementation of the states PAUSED and RESUMED.
  void _pause_impl();
  void _resume_impl();
  /// Starts the music again when the graphics context was lost, since the audio device may have been lost, too.
  void _listenBackToForeground(Object*);

 private:
  void upload(bool withTip);

  bool commitOnResume_ = false;
};
