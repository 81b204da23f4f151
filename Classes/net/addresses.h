#pragma once
#include <string>
#include <string_view>

// Settings (app_config.h); empty when nobody says them. Without an address nothing is sent there.

std::string getReleaseGameServUrl();  ///< "server", unless the player has chosen another one
std::string getReleaseChatServUrl();  ///< "chat_server"; the game server when there is no other
std::string getReleaseGuideUrl();     ///< "guide_pages"
std::string getReceiptCheckUrl();     ///< "receipt_check"

/// Empty: the usual one. Accounts go there, so that it must be safe.
void useGameServer(std::string url);

/// Whether nobody on the way can listen, or put something else there: https, or this machine.
bool isSafeToLoad(std::string_view url);
