#pragma once
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/stage/director.h"
#include "host/shell.h"

namespace host {

/// The running game, and its input: frames, touches, keys, going to the background. Positions are in stage points.
class Game {
 public:
  /// `folder` is where the game keeps its data. It ends in "/".
  explicit Game(const std::string& folder);
  ~Game();

  /// Makes runs repeatable: the wall clock starts at `time`, in seconds since 1970, and advances with the frames.
  /// Replies from servers arrive after a fixed number of frames.
  void followFrames(double time);

  bool launch(std::unique_ptr<engine::Application> application);

  void runFrame(float seconds);

  /// Returns whether a touch handler claimed the touch, or the touch closed a web page.
  bool press(int finger, engine::Point place);
  void move(int finger, engine::Point place);
  void release(int finger, engine::Point place);
  void key(std::string_view control, bool down);

  void leave();  ///< to the background
  void comeBack();

  int getState() const { return state_; }
  double getSeconds() const { return seconds_; }  ///< total length of all frames so far
  Shell& shell() { return shell_; }

 private:
  void showState();
  void tellStandstill();

  Shell shell_;
  std::unique_ptr<engine::Application> application_;
  std::set<std::string, std::less<>> keysDown_;
  int state_ = 0;
  double seconds_ = 0;
  bool away_ = false;
  const double phone_;  // the simulated phone is this many times slower (GAME_PHONE); 0 = none
  double worked_ = 0, longest_ = 0;
};

}  // namespace host
