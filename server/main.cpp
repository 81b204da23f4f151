#include <iostream>

#include "engine/files/files.h"
#include "server/game_server.h"

/// Prints its address, and serves until its input ends: so it never outlives the program that needs it.
///   game_server [FILE]      keeps accounts and roles in that file
int main(int count, char** words) {
  engine::files().setSearchPaths({"build/assets/images/hd"});  // the settings, which it shares with the game
  const server::GameServer server(count > 1 ? words[1] : "");
  std::cout << server.getUrl() << std::endl;
  while (std::cin.get() != EOF) {
  }
}
