#pragma once
#include <string>
#include <string_view>

// Addresses from the settings (app_config.h). If one is empty, requests to it fail.

std::string getReleaseGameServUrl();  ///< setting "server", unless the player has chosen another server
std::string getReleaseChatServUrl();  ///< setting "chat_server"; if it is empty, the game server
std::string getReleaseGuideUrl();     ///< setting "guide_pages"
std::string getReceiptCheckUrl();     ///< setting "receipt_check"

/// Sets the game server; empty: the one from the settings. The sign-in goes there, so check the address with
/// `isSafeToLoad`.
void useGameServer(std::string url);

/// Returns whether a connection to this address is protected: it uses https, or stays on this machine.
bool isSafeToLoad(std::string_view url);
