#pragma once

/// The player leaves the game for a while, and comes back.
class Rest {
 public:
  void pause();
  void resume();

  // What the two states do.
  void _pause_impl();
  void _resume_impl();
};
