#pragma once

namespace host {

class Game;
class Screen;

/// Lets somebody play: mouse and keyboard go to the game, and its time is the clock's. Returns when
/// the window is closed or the game has ended.
void playInWindow(Game& game, Screen& screen);

}  // namespace host
