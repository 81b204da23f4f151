#include <iostream>

#include "Classes/lib/ciphers/cipher.h"
#include "engine/files/files.h"
#include "server/game_server.h"

/// An update package with a text file. Scripts replace the "/manifest" by one that lists it.
constexpr const char* kNews =
    "UEsDBBQAAAAAAAAAwUZnY8WQDQAAAA0AAAAIAAAAbmV3cy50eHTmlrDnmoTkuIDlpKkKUEsBAhQDFAAAAAAAAADBRmdjxZANAAAADQAAAAgAAAAA"
    "AAAAAAAAAKQBAAAAAG5ld3MudHh0UEsFBgAAAAABAAEANgAAADMAAAAAAA==";

/// Prints the server's address, and serves until standard input ends. So it never outlives the program that started it.
///   game_server [FILE]      stores accounts and roles in that file
int main(int count, char** words) {
  engine::files().setSearchPaths({"build/assets/images/hd"});  // for the settings and tables of the game
  server::GameServer server(count > 1 ? words[1] : "");
  server.publish("/news.zip", *base64_decode(kNews));
  std::cout << server.getUrl() << std::endl;
  while (std::cin.get() != EOF) {
  }
}
