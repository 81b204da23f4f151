#pragma once
#include <string>

namespace host {

class Game;
class Screen;

struct ScriptEnd {
  bool held = true;     ///< every line did
  int restartLine = 0;  ///< with which a new process is to go on; 0 = none
};

/// Plays a text file as a player would, from this line on (the first is 1), in steps of the frame
/// interval and as fast as the machine can, or as people do. A line that fails names itself and leaves a picture.
ScriptEnd playScript(const std::string& file, int fromLine, Game& game, Screen* screen, bool inRealTime = false);

}  // namespace host
