#pragma once
#include <string>

namespace host {

class Game;
class Screen;

struct ScriptEnd {
  bool held = true;     ///< no line failed
  int restartLine = 0;  ///< the line at which a new process must continue; 0 = none
};

/// Runs a script, starting at this line (the first is 1), as fast as the machine can or in real time. A line that fails
/// is logged, and a picture of the screen is saved.
ScriptEnd playScript(const std::string& file, int fromLine, Game& game, Screen* screen, bool inRealTime = false);

}  // namespace host
