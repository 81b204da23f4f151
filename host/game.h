#pragma once
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/stage/director.h"
#include "host/shell.h"

namespace host {

/// The running game, and all that can happen to it from outside: time, fingers, keys, being left.
/// Places are in points of the stage.
class Game {
 public:
  /// It keeps its data in the folder, which ends in "/".
  explicit Game(const std::string& folder);
  ~Game();

  /// For runs that must repeat exactly: the game's clock shows this time, in seconds since 1970, and it
  /// and all answers from servers keep to the frames' pace.
  void followFrames(double time);

  bool launch(std::unique_ptr<engine::Application> application);

  void runFrame(float seconds);

  /// Answers whether anything took the touch.
  bool press(int finger, engine::Point place);
  void move(int finger, engine::Point place);
  void release(int finger, engine::Point place);
  void key(std::string_view control, bool down);

  void leave();  ///< to the background
  void comeBack();

  int getState() const { return state_; }
  double getSeconds() const { return seconds_; }  ///< of all frames so far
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
  const double phone_;  // is so many times as slow as this computer; 0 = nobody asks
  double worked_ = 0, longest_ = 0;
};

}  // namespace host
