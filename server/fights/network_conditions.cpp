/*
 * Keeps one set of network faults for the whole process, which scripts replace and the fight
 * server reads for each message.
 */
#include "server/fights/network_conditions.h"

#include <mutex>

#include "Classes/lib/json.h"

namespace server {

static std::mutex guard;  // scripts and games use different threads
static NetworkConditions current;

// Missing words become 0, so no earlier fault carries over.
void NetworkConditions::change(const Json::Value& wanted) {
  const auto share = [&](const char* word) { return getFloatValueFromJson(wanted[word], 0); };
  const auto number = [&](const char* word) { return getIntValueFromJson(wanted[word], 0); };
  const std::lock_guard lock(guard);
  current = {.lag = number("lag"),
             .clump = share("clump"),
             .lose = share("lose"),
             .doubled = share("doubled"),
             .mute = number("mute"),
             .cut = number("cut")};
}

// Returns a copy, which stays consistent during a later change.
NetworkConditions NetworkConditions::getCurrent() {
  const std::lock_guard lock(guard);
  return current;
}

}  // namespace server
