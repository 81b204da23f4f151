#include "Classes/net/addresses.h"

#include "Classes/lib/app_config.h"

namespace {

std::string chosen;

}  // namespace

std::string getReleaseGameServUrl() { return chosen.empty() ? appConfig().get("server") : chosen; }
void useGameServer(std::string url) { chosen = std::move(url); }

std::string getReleaseChatServUrl() {
  const std::string own = appConfig().get("chat_server");
  return own.empty() ? getReleaseGameServUrl() : own;
}

std::string getReleaseGuideUrl() { return appConfig().get("guide_pages"); }
std::string getReceiptCheckUrl() { return appConfig().get("receipt_check"); }
