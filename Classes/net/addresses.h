#pragma once
#include <string>

// Settings (app_config.h); empty when nobody says them. Without an address nothing is sent there.

std::string getReleaseGameServUrl();  ///< "server"
std::string getReleaseChatServUrl();  ///< "chat_server"; the game server when there is no other
std::string getReleaseGuideUrl();     ///< "guide_pages"
std::string getReceiptCheckUrl();     ///< "receipt_check"
