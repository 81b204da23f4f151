#include <iostream>

#include "Classes/lib/ciphers/cipher.h"
#include "engine/files/files.h"
#include "server/game_server.h"

/// An update package for scripts, with a text in it. A "/manifest" of theirs names it.
constexpr const char* kNews =
    "UEsDBBQAAAAAAAAAwUZnY8WQDQAAAA0AAAAIAAAAbmV3cy50eHTmlrDnmoTkuIDlpKkKUEsBAhQDFAAAAAAAAADBRmdjxZANAAAADQAAAAgAAAAA"
    "AAAAAAAAAKQBAAAAAG5ld3MudHh0UEsFBgAAAAABAAEANgAAADMAAAAAAA==";

/// Prints its address, and serves until its input ends: so it never outlives the program that needs it.
///   game_server [FILE]      keeps accounts and roles in that file
int main(int count, char** words) {
  engine::files().setSearchPaths({"build/assets/images/hd"});  // the settings, which it shares with the game
  server::GameServer server(count > 1 ? words[1] : "");
  server.publish("/news.zip", *base64_decode(kNews));
  std::cout << server.getUrl() << std::endl;
  while (std::cin.get() != EOF) {
  }
}
