#include "Classes/net/addresses.h"

#include "Classes/lib/app_config.h"

std::string getReleaseGameServUrl() { return appConfig().get("server"); }

std::string getReleaseChatServUrl() {
  const std::string own = appConfig().get("chat_server");
  return own.empty() ? getReleaseGameServUrl() : own;
}

std::string getReleaseGuideUrl() { return appConfig().get("guide_pages"); }
std::string getReceiptCheckUrl() { return appConfig().get("receipt_check"); }
