/*
 * Looks up addresses anew at each call. The player's choice, kept in one string for the whole
 * process, comes before the setting, and chat falls back to the game server's result.
 */
#include "Classes/net/addresses.h"

#include "Classes/lib/app_config.h"

namespace {

std::string chosen;

}  // namespace

std::string getReleaseGameServUrl() { return chosen.empty() ? appConfig().get("server") : chosen; }
void useGameServer(std::string url) { chosen = std::move(url); }

bool isSafeToLoad(std::string_view url) {
  if (url.starts_with("https://")) return true;
  for (const std::string_view here : {"http://127.0.0.1", "http://localhost"}) {
    if (!url.starts_with(here)) continue;
    // With ":8080/a" after the host, `port` is ":8080". Without a slash the count stays huge, and
    // `substr` takes the rest.
    const std::string_view port = url.substr(here.size(), url.find('/', here.size()) - here.size());
    // Allows only a port after the host: in http://localhost@example.com, the host is example.com
    if (port.empty() || (port[0] == ':' && port.find_first_not_of("0123456789", 1) == port.npos)) return true;
  }
  return false;
}

std::string getReleaseChatServUrl() {
  const std::string own = appConfig().get("chat_server");
  return own.empty() ? getReleaseGameServUrl() : own;
}

std::string getReleaseGuideUrl() { return appConfig().get("guide_pages"); }
std::string getReceiptCheckUrl() { return appConfig().get("receipt_check"); }
