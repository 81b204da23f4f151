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

/// Why a player can't go on as told.
struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Somebody who plays by a script: a finger, an eye and a watch. The game's time goes on only while
/// he waits or moves his finger, in steps of the frame interval.
class Player {
 public:
  Player(Game& game, Screen* screen);

  /// Frames last as long as for people: he plays with some.
  void keepPace() { pace_.emplace(); }

  void wait(double seconds);
  /// Until the check throws no more; its last word counts when the time is over.
  void waitUntil(double seconds, const std::function<void()>& check);
  /// Does it again and again while other things go on.
  void repeat(double interval, std::function<void()> step);
  void stopRepeating() { repeats_.clear(); }

  void press(engine::Point place);
  void move(engine::Point place);
  void release();
  void tap(engine::Point place);
  void tapText(const std::string& words);
  void tapPicture(const std::string& name);                      ///< also "FRAME.png beside WORDS"
  void key(const std::string& control, const std::string& way);  ///< "down" or "up"
  void type(const std::string& words);
  /// Chance begins anew now, and in the same way on each screen from here on.
  void seed(long number);

  void expectState(int state) const;
  void expectText(const std::string& words) const;
  void expectPicture(const std::string& name) const;
  void expectNoText(const std::string& words) const;
  void expectNoPicture(const std::string& name) const;
  void savePicture(const std::string& file);
  void shoot(const std::string& file);  ///< not saved while tests run that nobody watches (GAME_SHOTS)

  void leaveGame();
  void comeBack();  ///< the screen was lost meanwhile
  void setOutcome(const std::string& what, const std::string& outcome);
  /// One more game by its own script, on the same server; with data of its own, which it finds again.
  void startAnother(const std::string& script);
  void killAnother();    ///< the newest, as if its phone's battery were empty
  void killOthers();     ///< if this script fails: they may wait for this game
  void waitForOthers();  ///< to the end of their scripts, which must hold, too
  void tellServer(const std::string& what, const std::string& json);  ///< "role", or "fault/" and an action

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
