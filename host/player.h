#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "host/pace.h"
#include "host/process.h"

namespace host {

class Game;
class Screen;

/// The reason why a line of a script failed.
struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Runs a script: sends touches, looks for texts and pictures, and waits. Game time advances only while the script
/// waits or moves a finger, in steps of the frame interval.
class Player {
 public:
  Player(Game& game, Screen* screen);

  /// Runs in real time, for scripts that play together with people.
  void keepPace() { pace_.emplace(); }

  void wait(double seconds);
  /// Runs frames until the check no longer throws. After `seconds`, passes its last exception on.
  void waitUntil(double seconds, const std::function<void()>& check);
  /// Runs the step every `interval` seconds, while other lines of the script go on.
  void repeat(double interval, std::function<void()> step);
  void stopRepeating() { repeats_.clear(); }

  void press(engine::Point place);
  void move(engine::Point place);
  void release();
  void tap(engine::Point place);
  void tapText(const std::string& words);
  void tapPicture(const std::string& name);                      ///< `name` can be "FRAME.png beside WORDS"
  void key(const std::string& control, const std::string& way);  ///< "down" or "up"
  void type(const std::string& words);
  /// Seeds the random numbers now, and again at each change of the game's state.
  void seed(long number);

  void expectState(int state) const;
  void expectText(const std::string& words) const;
  void expectPicture(const std::string& name) const;
  void expectNoText(const std::string& words) const;
  void expectNoPicture(const std::string& name) const;
  void savePicture(const std::string& file);
  void shoot(const std::string& file);  ///< with GAME_SHOTS set, as in tests, draws without saving

  void leaveGame();
  void comeBack();  ///< as after the loss of the GL context
  void setOutcome(const std::string& what, const std::string& outcome);
  /// Starts another game, which runs this script on the same server. It has its own folder for data.
  void startAnother(const std::string& script);
  void killAnother();    ///< the game that was started last
  void killOthers();     ///< if this script fails: they may wait for this game
  void waitForOthers();  ///< until their scripts end; throws if one has failed
  /// Posts to the stand-in server. `what` is "role", or "fault/" followed by an action.
  void tellServer(const std::string& what, const std::string& json);

 private:
  struct Repeat {
    double interval, next;
    std::function<void()> step;
  };
  void frame();
  void tapFirst(const std::vector<engine::Point>& places, const std::string& what);

  Game& game_;
  Screen* screen_;
  engine::Point finger_;
  std::vector<Repeat> repeats_;
  std::vector<std::unique_ptr<Helper>> others_;
  bool repeating_ = false;
  long seed_ = 1;
  int state_ = 0;
  std::optional<Pace> pace_;
};

}  // namespace host
