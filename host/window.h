#pragma once

namespace host {

class Game;
class Screen;

/// Passes mouse and keyboard to the game, and runs it in real time. Returns when the window is closed or the game has
/// ended.
void playInWindow(Game& game, Screen& screen);

}  // namespace host
